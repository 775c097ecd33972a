using Eightfold.Engine;

namespace Eightfold.Engine.Tests;

public class FrameTests
{
    private sealed class Probe : SceneComponent
    {
        public static readonly List<string> Seen = [];
        protected internal override void OnCreated() => Seen.Add("created");
        protected internal override void OnActivated() => Seen.Add("activated");
        protected internal override void OnFirstFrame() => Seen.Add("first");
        protected internal override void OnEveryFrame() => Seen.Add("every");
        protected internal override void OnLateFrame() => Seen.Add("late");
        protected internal override void OnDeactivated() => Seen.Add("deactivated");
        protected internal override void OnTeardown() => Seen.Add("teardown");
    }

    [Fact]
    public void AComponentLivesInOrder()
    {
        using var world = new TestWorld();
        Probe.Seen.Clear();
        var made = new SceneObject("probe");
        made.Add<Probe>();
        world.Step();
        made.Destroy();
        world.Step();
        Assert.Equal(["created", "activated", "first", "every", "late", "every", "late", "deactivated", "teardown"], Probe.Seen);
        Assert.True(made == null);
    }
}
