namespace Eightfold.Engine.Tests.Behaviour;

public sealed class BehaviourTreeTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly List<string> _log = [];
    private bool _sees;
    private bool _isHurt;

    public void Dispose() => _world.Dispose();

    /// <summary>Logs its start and end, and returns the given statuses frame by frame. The last status repeats.</summary>
    private sealed class Step(string name, List<string> log, params BehaviourStatus[] answers) : BehaviourAction
    {
        private int _frame;

        protected internal override void OnStart()
        {
            log.Add("+" + name);
            _frame = 0;
        }

        protected internal override BehaviourStatus OnUpdate() => answers[Math.Min(_frame++, answers.Length - 1)];

        protected internal override void OnEnd() => log.Add("-" + name);
    }

    private Step Takes(string name, params BehaviourStatus[] answers) => new(name, _log, answers);

    private BehaviourTree Plant(BehaviourTask root) => new SceneObject("unit").Add<BehaviourTree>(tree => tree.Tasks.Add(root));

    private string Run(int frames = 1)
    {
        _log.Clear();
        _world.Step(frames);
        return string.Join(" ", _log);
    }

    [Fact]
    public void SequencesAndSelectorsGoOnWithinAFrame()
    {
        var tree = Plant(new SelectorTask
        {
            Tasks =
            {
                new SequenceTask
                {
                    Tasks =
                    {
                        Takes("a", BehaviourStatus.Success),
                        Takes("b", BehaviourStatus.Running, BehaviourStatus.Failure),
                        Takes("c", BehaviourStatus.Success),
                    },
                },
                new InverterTask { Tasks = { Takes("d", BehaviourStatus.Success) } },
                Takes("e", BehaviourStatus.Running, BehaviourStatus.Success),
                Takes("f", BehaviourStatus.Success),
            },
        });
        Assert.Equal("+a -a +b", Run());
        Assert.Equal("-b +d -d +e", Run());
        Assert.Equal(BehaviourStatus.Running, tree.Status);
        Assert.Equal("-e", Run());
        Assert.Equal(BehaviourStatus.Success, tree.Status);
        Assert.Equal("+a -a +b", Run());
        tree.Object.ActiveSelf = false;
        Assert.Equal("-b", _log[^1]);
        Assert.Equal("", Run());
        tree.Object.ActiveSelf = true;
        Assert.Equal("+a -a +b", Run());
    }

    [Theory]
    [InlineData(BehaviourAbort.None, "+patrol", "", "", "")]
    [InlineData(BehaviourAbort.LowerPriority, "+patrol", "-patrol +chase", "", "")]
    [InlineData(BehaviourAbort.Both, "+patrol", "-patrol +chase", "-chase +patrol", "-patrol +chase")]
    public void AnAnswerThatChangesInterruptsWhatItMay(BehaviourAbort aborts, string calm, string seen, string lost, string seenAgain)
    {
        Plant(new SelectorTask
        {
            Tasks =
            {
                new SequenceTask
                {
                    Aborts = aborts,
                    Tasks =
                    {
                        new PredicateTask(() => _sees),
                        new InverterTask { Tasks = { new PredicateTask(() => _isHurt) } },
                        Takes("chase", BehaviourStatus.Running),
                    },
                },
                Takes("patrol", BehaviourStatus.Running),
            },
        });
        Assert.Equal(calm, Run(3));
        _sees = true;
        Assert.Equal(seen, Run(3));
        _isHurt = true;
        Assert.Equal(lost, Run(3));
        _isHurt = false;
        Assert.Equal(seenAgain, Run(3));
    }

    [Fact]
    public void ABranchThatFailedThoughItsQuestionsHeldIsNotTriedInEveryFrame()
    {
        _sees = true;
        Plant(new SelectorTask
        {
            Tasks =
            {
                new SequenceTask { Aborts = BehaviourAbort.Both, Tasks = { new PredicateTask(() => _sees), Takes("chase", BehaviourStatus.Failure) } },
                Takes("patrol", BehaviourStatus.Running),
            },
        });
        Assert.Equal("+chase -chase +patrol", Run(5));
        _sees = false;
        Assert.Equal("", Run(2));
        _sees = true;
        Assert.Equal("-patrol +chase -chase +patrol", Run(5));
    }

    [Fact]
    public void ParallelTasksEndTogether()
    {
        _sees = true;
        Plant(new ParallelTask
        {
            Aborts = BehaviourAbort.Self,
            Tasks = { new PredicateTask(() => _sees), Takes("a", BehaviourStatus.Running, BehaviourStatus.Success), Takes("b", BehaviourStatus.Running) },
        });
        Assert.Equal("+a +b", Run());
        Assert.Equal("-a", Run(2));
        _sees = false;
        Assert.Equal("-b", Run());
    }

    [Fact]
    public void RepeatersCountAndInterruptsEndThem()
    {
        Plant(new SequenceTask
        {
            Tasks =
            {
                new RepeaterTask { Count = 3, Tasks = { Takes("a", BehaviourStatus.Success) } },
                new UntilFailureTask { Tasks = { Takes("b", BehaviourStatus.Running, BehaviourStatus.Failure) } },
            },
        });
        Assert.Equal("+a -a +a -a +a -a +b", Run(3));
        Assert.Equal("-b +a -a", Run(2));

        _world.Step();
        World.Scenes.Find("unit")!.DestroyNow();
        var interrupt = new InterruptTask { Name = "rage", Tasks = { Takes("c", BehaviourStatus.Running) } };
        var ending = new PerformInterruptTask { Name = "rage", Succeeds = true };
        Plant(new ParallelTask
        {
            Tasks =
            {
                interrupt,
                new SequenceTask { Tasks = { new WaitTask { Seconds = 0.05f }, ending } },
                Takes("d", BehaviourStatus.Running),
            },
        });
        Assert.Equal("+c +d", Run(3));
        Assert.Equal("-c", Run(3));
        Assert.Equal(BehaviourStatus.Success, interrupt.Status);
    }

    [Fact]
    public void ATemplateWritesATreeAndItMakesNoGarbage()
    {
        World.Assets.Register(typeof(BehaviourTreeTests).Assembly);
        var unit = Template.FromText("""
            <object name="unit">
              <BehaviourTree>
                <SelectorTask>
                  <SequenceTask aborts="both">
                    <InverterTask><IsNamed name="unit" /></InverterTask>
                    <WaitTask seconds="9" />
                  </SequenceTask>
                  <SequenceTask>
                    <WaitTask seconds="0.1" />
                    <RepeaterTask count="2"><Rename to="ghost" /></RepeaterTask>
                  </SequenceTask>
                </SelectorTask>
              </BehaviourTree>
            </object>
            """).Create();
        _world.Step(60);
        Assert.Equal(0, Garbage.Of(() => _world.Step(60)));
        Assert.Equal(("ghost", BehaviourStatus.Running), (unit.Name, unit.Get<BehaviourTree>()!.Status));
        Assert.Empty(_world.Complaints);
    }

    public sealed class IsNamed : BehaviourCondition
    {
        public string Name { get; set; } = "";

        protected internal override BehaviourStatus OnUpdate() => Object.Name == Name ? BehaviourStatus.Success : BehaviourStatus.Failure;
    }

    public sealed class Rename : BehaviourAction
    {
        public string To { get; set; } = "";

        protected internal override BehaviourStatus OnUpdate()
        {
            Object.Name = To;
            return BehaviourStatus.Success;
        }
    }
}
