/*
 * Runs behaviour trees frame by frame and compares the order in which their actions start and end.
 * Actions write "+name" and "-name" to a shared log, RunAndTakeLog clears it, steps the world and
 * returns the new entries. Conditions write nothing, so their effect shows in the actions that
 * they start or interrupt. The tests change _seesTarget and _isHurt between steps, and the
 * conditions read them through lambdas.
 */
namespace Eightfold.Engine.Tests.Behaviour;

public sealed class BehaviourTreeTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly List<string> _log = [];
    private bool _seesTarget;
    private bool _isHurt;

    public void Dispose() => _world.Dispose();

    /// <summary>Logs its start and end, and returns the given statuses frame by frame. The last status repeats.</summary>
    private sealed class LoggingAction(string name, List<string> log, params BehaviourStatus[] statuses) : BehaviourAction
    {
        private int _frame;

        protected internal override void OnStart()
        {
            log.Add("+" + name);
            // A restarted action begins with its first status again.
            _frame = 0;
        }

        protected internal override BehaviourStatus OnUpdate() => statuses[Math.Min(_frame++, statuses.Length - 1)];

        protected internal override void OnEnd() => log.Add("-" + name);
    }

    private LoggingAction CreateAction(string name, params BehaviourStatus[] statuses) => new(name, _log, statuses);

    /// <summary>
    /// The object is named "unit", by which a test can find it later.
    /// </summary>
    private BehaviourTree CreateTree(BehaviourTask root) => new SceneObject("unit").Add<BehaviourTree>(tree => tree.Tasks.Add(root));

    private string RunAndTakeLog(int frames = 1)
    {
        // Entries written between two calls are lost, so a test that needs them reads _log
        // directly.
        _log.Clear();
        _world.Step(frames);
        return string.Join(" ", _log);
    }

    [Fact]
    public void SequencesAndSelectorsContinueWithinAFrame()
    {
        var tree = CreateTree(new SelectorTask
        {
            Tasks =
            {
                new SequenceTask
                {
                    Tasks =
                    {
                        CreateAction("a", BehaviourStatus.Success),
                        CreateAction("b", BehaviourStatus.Running, BehaviourStatus.Failure),
                        CreateAction("c", BehaviourStatus.Success),
                    },
                },
                new InverterTask { Tasks = { CreateAction("d", BehaviourStatus.Success) } },
                CreateAction("e", BehaviourStatus.Running, BehaviourStatus.Success),
                CreateAction("f", BehaviourStatus.Success),
            },
        });
        // A finished task hands over to the next one in the same frame. Only a running one ends
        // the frame's work.
        Assert.Equal("+a -a +b", RunAndTakeLog());
        // The failure of b ends the sequence, so c never starts. The inverter turns d's success
        // into a failure, and the selector goes on to e.
        Assert.Equal("-b +d -d +e", RunAndTakeLog());
        Assert.Equal(BehaviourStatus.Running, tree.Status);
        Assert.Equal("-e", RunAndTakeLog());
        Assert.Equal(BehaviourStatus.Success, tree.Status);
        // A tree that has finished starts again in the next frame.
        Assert.Equal("+a -a +b", RunAndTakeLog());
        tree.Object.ActiveSelf = false;
        // Deactivation ends the running task at once, without another frame.
        Assert.Equal("-b", _log[^1]);
        Assert.Equal("", RunAndTakeLog());
        tree.Object.ActiveSelf = true;
        // The tree begins at its root again instead of resuming b.
        Assert.Equal("+a -a +b", RunAndTakeLog());
    }

    /// <summary>
    /// The columns are the logs at the start, once the target is seen, once the unit is hurt and
    /// once it has healed. LowerPriority lets the branch interrupt patrol, but not itself, so chase
    /// continues when hurt. Both also ends chase when its own conditions fail.
    /// </summary>
    [Theory]
    [InlineData(BehaviourAbort.None, "+patrol", "", "", "")]
    [InlineData(BehaviourAbort.LowerPriority, "+patrol", "-patrol +chase", "", "")]
    [InlineData(BehaviourAbort.Both, "+patrol", "-patrol +chase", "-chase +patrol", "-patrol +chase")]
    public void ChangedConditionsInterruptTasksAsTheAbortModeAllows(BehaviourAbort aborts, string initialLog, string logOnceSeen, string logOnceHurt,
        string logOnceHealed)
    {
        CreateTree(new SelectorTask
        {
            Tasks =
            {
                new SequenceTask
                {
                    AbortScope = aborts,
                    Tasks =
                    {
                        new PredicateCondition(() => _seesTarget),
                        new InverterTask { Tasks = { new PredicateCondition(() => _isHurt) } },
                        CreateAction("chase", BehaviourStatus.Running),
                    },
                },
                CreateAction("patrol", BehaviourStatus.Running),
            },
        });
        Assert.Equal(initialLog, RunAndTakeLog(3));
        _seesTarget = true;
        Assert.Equal(logOnceSeen, RunAndTakeLog(3));
        _isHurt = true;
        Assert.Equal(logOnceHurt, RunAndTakeLog(3));
        _isHurt = false;
        Assert.Equal(logOnceHealed, RunAndTakeLog(3));
    }

    [Fact]
    public void FailedBranchIsNotRetriedUntilItsConditionsChange()
    {
        _seesTarget = true;
        CreateTree(new SelectorTask
        {
            Tasks =
            {
                new SequenceTask { AbortScope = BehaviourAbort.Both,
                    Tasks = { new PredicateCondition(() => _seesTarget), CreateAction("chase", BehaviourStatus.Failure) } },
                CreateAction("patrol", BehaviourStatus.Running),
            },
        });
        // The condition is true in all five frames, but chase runs once: a branch is tried again
        // when its condition changes, not because it holds.
        Assert.Equal("+chase -chase +patrol", RunAndTakeLog(5));
        _seesTarget = false;
        // The change to false doesn't disturb patrol, as the branch couldn't run anyway.
        Assert.Equal("", RunAndTakeLog(2));
        _seesTarget = true;
        Assert.Equal("-patrol +chase -chase +patrol", RunAndTakeLog(5));
    }

    [Fact]
    public void ParallelTasksRunUntilTheirConditionFails()
    {
        _seesTarget = true;
        CreateTree(new ParallelTask
        {
            AbortScope = BehaviourAbort.Self,
            Tasks = { new PredicateCondition(() => _seesTarget), CreateAction("a", BehaviourStatus.Running, BehaviourStatus.Success),
                CreateAction("b", BehaviourStatus.Running) },
        });
        Assert.Equal("+a +b", RunAndTakeLog());
        // The finished a isn't restarted while b keeps the parallel task running.
        Assert.Equal("-a", RunAndTakeLog(2));
        _seesTarget = false;
        // The failed condition ends b. There is no second entry for a, which had already ended.
        Assert.Equal("-b", RunAndTakeLog());
    }

    [Fact]
    public void RepeatersCountAndInterruptsEndTasks()
    {
        CreateTree(new SequenceTask
        {
            Tasks =
            {
                new RepeaterTask { Count = 3, Tasks = { CreateAction("a", BehaviourStatus.Success) } },
                new UntilFailureTask { Tasks = { CreateAction("b", BehaviourStatus.Running, BehaviourStatus.Failure) } },
            },
        });
        // The repeater runs its task once per frame, so b starts in the third frame.
        Assert.Equal("+a -a +a -a +a -a +b", RunAndTakeLog(3));
        // In the first frame b fails, which completes the tree. In the second the tree starts
        // anew, with one repetition of a.
        Assert.Equal("-b +a -a", RunAndTakeLog(2));

        _world.Step();
        // Removes the first tree, whose entries would mix with those of the next one in the shared
        // log.
        World.Scenes.Find("unit")!.DestroyNow();
        var interrupt = new InterruptibleTask { Name = "rage", Tasks = { CreateAction("c", BehaviourStatus.Running) } };
        // Finds the task to interrupt by the same name, "rage", and decides the status with which
        // it ends.
        var performInterrupt = new PerformInterruptTask { Name = "rage", InterruptedTasksSucceed = true };
        CreateTree(new ParallelTask
        {
            Tasks =
            {
                interrupt,
                new SequenceTask { Tasks = { new WaitTask { Seconds = 0.05f }, performInterrupt } },
                CreateAction("d", BehaviourStatus.Running),
            },
        });
        // The wait of 0.05 seconds isn't over after three frames, but it is within the next three.
        // Then only c ends, and d goes on.
        Assert.Equal("+c +d", RunAndTakeLog(3));
        Assert.Equal("-c", RunAndTakeLog(3));
        Assert.Equal(BehaviourStatus.Success, interrupt.Status);
    }

    [Fact]
    public void TreeFromATemplateRunsWithoutAllocating()
    {
        // Makes this assembly's IsNamed and Rename known, so that the template can use them as
        // elements.
        World.Assets.Register(typeof(BehaviourTreeTests).Assembly);
        var unit = Template.FromText("""
            <object name="unit">
              <BehaviourTree>
                <SelectorTask>
                  <SequenceTask abortScope="both">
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
        // Covers the short wait and the renaming. The new name makes the inverted condition
        // succeed, so the first branch takes over with its wait of 9 seconds. What these steps
        // allocate isn't measured.
        _world.Step(60);
        Assert.Equal(0, Garbage.Measure(() => _world.Step(60)));
        // The long wait outlasts both runs, so the tree is still running.
        Assert.Equal(("ghost", BehaviourStatus.Running), (unit.Name, unit.Get<BehaviourTree>()!.Status));
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>
    /// Compares the name anew at each update, so a renaming changes the result and can trigger an
    /// abort.
    /// </summary>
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
