/*
 * Checks that running frames allocate no managed memory once the world has warmed up. Twenty
 * workers register their routines, subscriptions and tweens in OnFirstFrame, then take sparks from
 * one shared pool in each frame. The first 600 frames may allocate; Garbage.Measure must report 0
 * for the next 600. The log is checked last, because a callback that fails early would do too
 * little work to prove anything.
 */
using R3;

namespace Eightfold.Engine.Tests.Time;

public class FrameAllocationTests
{
    /// <summary>Uses waits, streams, tweens and a pool in every frame, like the busiest parts of the game.</summary>
    private sealed class BusyComponent : SceneComponent
    {
        private int _count;

        public Pool? Sparks;

        protected internal override void OnFirstFrame()
        {
            Wait[] waits =
            [
                Wait.NextFrame, Wait.EndOfFrame, Wait.FixedStep, Wait.Drawn, Wait.Seconds(0.05f), Wait.RealSeconds(0.05f),
                Wait.For(() => _count % 2 == 0),
            ];
            // Each wait is created once and yielded again in every round of its loop, so the loops
            // themselves create no new objects.
            foreach (var wait in waits) Start(Loop(wait));
            World.Streams.EveryFrame.Subscribe(_ => _count++).AddTo(this);
            World.Streams.EveryFixedStep.Subscribe(_ => _count++).AddTo(this);
            World.Streams.Interval(0.01f).Subscribe(_ => _count++).AddTo(this);
            Transform.ScaleTo(2, 0.3f).Loop(yoyo: true);
            Transform.RotateBy(new(0, 0, 360), 0.7f).Loop().OnUpdate(() => _count++);
            Object.Sequence().Then(Transform.MoveTo(new(3, 0, 0), 0.2f)).ThenWait(0.1f).Then(() => _count++).Loop();
        }

        protected internal override void OnFixedStep() => Transform.Position += new System.Numerics.Vector3(0.1f, 0, 0);

        protected internal override void OnEveryFrame()
        {
            var spark = Sparks!.Take(Transform.Position);
            // The lookups are part of the measured work. Their condition must hold, or the spark
            // is not returned and the pool has to create more.
            if (World.Scenes.Find<BusyComponent>() != null && Object.Get<BusyComponent>() is { } worker && worker.Object.Child("x/y") == null)
                Sparks.Return(spark);
        }

        protected internal override void OnLateFrame() => _count++;

        private IEnumerator<Wait> Loop(Wait wait)
        {
            while (true)
            {
                yield return wait;
                _count++;
            }
        }
    }

    [Fact]
    public void FramesDoNotAllocate()
    {
        using var world = new TestWorld();
        var sparks = new Pool("spark", parent =>
        {
            var spark = new SceneObject("spark", parent);
            // Sparks stays null on this component, so OnEveryFrame would fail if it ran here.
            spark.Add<BusyComponent>().Enabled = false;
            return spark;
        });
        for (var i = 0; i < 20; i++) new SceneObject("worker").Add<BusyComponent>(component => component.Sparks = sparks);
        world.Step(600);
        Assert.Equal(0, Garbage.Measure(() => world.Step(600)));
        Assert.Empty(world.LoggedProblems);
    }
}
