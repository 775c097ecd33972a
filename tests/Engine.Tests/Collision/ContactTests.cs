using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class ContactTests
{
    /// <summary>Creates a world in which each frame lasts 0.02 s of game time, which is exactly one fixed step.</summary>
    private static TestWorld StepWorld()
    {
        var world = new TestWorld();
        World.Time.Scale.Request("a step in every frame", 1.2f);
        return world;
    }

    private sealed class Listener : SceneComponent
    {
        public readonly List<string> Told = [];
        public Action<Collider>? OnBegin;

        protected internal override void OnContactBegin(Collider other)
        {
            Told.Add("begin " + other.Name);
            OnBegin?.Invoke(other);
        }

        protected internal override void OnContactStay(Collider other) => Told.Add("stay " + other.Name);
        protected internal override void OnContactEnd(Collider other) => Told.Add("end " + other.Name);

        protected internal override void OnHitBegin(Hit hit) => Told.Add($"hit {hit.Collider.Name} {hit.Normal.X:0}");
        protected internal override void OnHitEnd(Collider other) => Told.Add("apart " + other.Name);

        public string Hear()
        {
            var told = string.Join(", ", Told);
            Told.Clear();
            return told;
        }
    }

    private static Listener Box(string name, float x, bool isTrigger = true)
    {
        var made = new SceneObject(name);
        made.Transform.Position = new Vector3(x, 0, 0);
        made.Add<BoxCollider>(box => box.IsTrigger = isTrigger);
        return made.Add<Listener>();
    }

    [Fact]
    public void TwoBoxesMovedByCodeMeetStayAndPart()
    {
        using var world = StepWorld();
        var (a, b) = (Box("a", 0), Box("b", 5));
        world.Step(2);
        Assert.Equal("", a.Hear() + b.Hear());

        b.Transform.Position = new Vector3(0.5f, 0, -100);
        world.Step();
        Assert.Equal(("begin b", "begin a"), (a.Hear(), b.Hear()));
        world.Step(2);
        Assert.Equal(("stay b, stay b", "stay a, stay a"), (a.Hear(), b.Hear()));

        b.Object.ActiveSelf = false;
        b.Object.ActiveSelf = true;
        world.Step();
        Assert.Equal(("end b, begin b", "begin a"), (a.Hear(), b.Hear()));

        b.Object.Get<BoxCollider>()!.Enabled = false;
        world.Step(2);
        Assert.Equal(("end b", "end a"), (a.Hear(), b.Hear()));

        b.Object.Get<BoxCollider>()!.Enabled = true;
        world.Step();
        a.Object.Layer = 3;
        World.Collisions.Layers.SetCollision(0, 3, false);
        world.Step(2);
        Assert.Equal(("begin b, end b", "begin a, end a"), (a.Hear(), b.Hear()));
    }

    [Fact]
    public void TheDeadHearNothingAndTheOthersHearOfTheirEnd()
    {
        using var world = StepWorld();
        var (a, b, c) = (Box("a", 0), Box("b", 0.2f), Box("c", 0.4f));
        world.Step(1);
        Assert.Equal("begin b, begin c", a.Hear());
        b.Hear();
        c.Hear();

        a.Object.ActiveSelf = false;
        world.Step();
        Assert.Equal(("end a, stay c", "end a, stay b"), (b.Hear(), c.Hear()));

        // a was activated last. So c is first notified of b, then b of c, then both of a.
        a.Object.ActiveSelf = true;
        b.OnBegin = other => other.Object.DestroyNow();
        world.Step();
        Assert.Equal("", a.Hear());
        Assert.Equal(("stay c, begin a", "stay b"), (b.Hear(), c.Hear()));
        world.Step();
        Assert.Equal(("end a, stay c", "stay b"), (b.Hear(), c.Hear()));
        Assert.Empty(world.Complaints);
    }

    [Fact]
    public void TwoSolidOnesHitEachOther()
    {
        using var world = StepWorld();
        var (a, b) = (Box("a", 0, isTrigger: false), Box("b", 0.9f, isTrigger: false));
        world.Step(3);
        Assert.Equal(("hit b -1", "hit a 1"), (a.Hear(), b.Hear()));

        b.Object.Get<BoxCollider>()!.IsTrigger = true;
        world.Step();
        Assert.Equal(("apart b, begin b", "apart a, begin a"), (a.Hear(), b.Hear()));
    }
}
