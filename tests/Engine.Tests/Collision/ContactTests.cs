/*
 * Checks which contact and hit callbacks colliders get, and in what order. CreateBox gives a box a
 * ContactRecorder, which appends a text for every callback; a test changes the scene, steps the
 * world and compares the texts taken from the recorders. Since TakeCallbacks also empties the
 * list, an expected text covers just the steps since the previous take.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class ContactTests
{
    /// <summary>Creates a world in which each frame lasts 0.02 s of game time, which is exactly one fixed step.</summary>
    private static TestWorld CreateWorld()
    {
        var world = new TestWorld();
        // An unscaled frame lasts 1/60 s, and 1.2 / 60 = 0.02. Without this, some frames would run
        // no fixed step and the expected counts of "stay" would be wrong.
        World.Time.Scale.Request("a step in every frame", 1.2f);
        return world;
    }

    private sealed class ContactRecorder : SceneComponent
    {
        public readonly List<string> Callbacks = [];
        public Action<Collider>? OnBegin;

        protected internal override void OnContactBegin(Collider other)
        {
            Callbacks.Add("begin " + other.Name);
            OnBegin?.Invoke(other);
        }

        protected internal override void OnContactStay(Collider other) => Callbacks.Add("stay " + other.Name);
        protected internal override void OnContactEnd(Collider other) => Callbacks.Add("end " + other.Name);

        /// <summary>
        /// The normal points from the other collider towards the recorder: a box that is hit from
        /// its right records -1.
        /// </summary>
        protected internal override void OnHitBegin(Hit hit) => Callbacks.Add($"hit {hit.Collider.Name} {hit.Normal.X:0}");
        protected internal override void OnHitEnd(Collider other) => Callbacks.Add("apart " + other.Name);

        public string TakeCallbacks()
        {
            var callbacks = string.Join(", ", Callbacks);
            Callbacks.Clear();
            return callbacks;
        }
    }

    private static ContactRecorder CreateBox(string name, float x, bool isTrigger = true)
    {
        var sceneObject = new SceneObject(name);
        sceneObject.Transform.Position = new Vector3(x, 0, 0);
        sceneObject.Add<BoxCollider>(box => box.IsTrigger = isTrigger);
        return sceneObject.Add<ContactRecorder>();
    }

    [Fact]
    public void BoxesMovedByCodeBeginKeepAndEndContact()
    {
        using var world = CreateWorld();
        var (a, b) = (CreateBox("a", 0), CreateBox("b", 5));
        world.Step(2);
        Assert.Equal("", a.TakeCallbacks() + b.TakeCallbacks());

        // The boxes are one unit wide, so at a distance of 0.5 they overlap. The depth of -100
        // must make no difference.
        b.Transform.Position = new Vector3(0.5f, 0, -100);
        world.Step();
        Assert.Equal(("begin b", "begin a"), (a.TakeCallbacks(), b.TakeCallbacks()));
        world.Step(2);
        Assert.Equal(("stay b, stay b", "stay a, stay a"), (a.TakeCallbacks(), b.TakeCallbacks()));

        // Both changes happen between two steps, yet the contact counts as a new one. Only a is
        // told of the end, because a deactivated object loses its callbacks.
        b.Object.ActiveSelf = false;
        b.Object.ActiveSelf = true;
        world.Step();
        Assert.Equal(("end b, begin b", "begin a"), (a.TakeCallbacks(), b.TakeCallbacks()));

        // Here the object itself stays active, so b is told of the end as well.
        b.Object.Get<BoxCollider>()!.Enabled = false;
        world.Step(2);
        Assert.Equal(("end b", "end a"), (a.TakeCallbacks(), b.TakeCallbacks()));

        b.Object.Get<BoxCollider>()!.Enabled = true;
        world.Step();
        a.Object.Layer = 3;
        // Contact that already exists has to end when its two layers stop colliding, without any
        // movement.
        World.Collisions.Layers.SetCollision(0, 3, false);
        world.Step(2);
        Assert.Equal(("begin b, end b", "begin a, end a"), (a.TakeCallbacks(), b.TakeCallbacks()));
    }

    [Fact]
    public void DestroyedObjectsGetNoCallbacksButTheirContactsEndForOthers()
    {
        using var world = CreateWorld();
        var (a, b, c) = (CreateBox("a", 0), CreateBox("b", 0.2f), CreateBox("c", 0.4f));
        world.Step(1);
        Assert.Equal("begin b, begin c", a.TakeCallbacks());
        b.TakeCallbacks();
        c.TakeCallbacks();

        a.Object.ActiveSelf = false;
        world.Step();
        Assert.Equal(("end a, stay c", "end a, stay b"), (b.TakeCallbacks(), c.TakeCallbacks()));

        // a was activated last. So c is first notified of b, then b of c, then both of a.
        a.Object.ActiveSelf = true;
        // This destroys a while the callbacks of the step are still being delivered, before a has
        // heard of b or c.
        b.OnBegin = other => other.Object.DestroyNow();
        world.Step();
        Assert.Equal("", a.TakeCallbacks());
        Assert.Equal(("stay c, begin a", "stay b"), (b.TakeCallbacks(), c.TakeCallbacks()));
        world.Step();
        // b gets an end because it was told of the beginning. c never was, so it gets neither.
        Assert.Equal(("end a, stay c", "stay b"), (b.TakeCallbacks(), c.TakeCallbacks()));
        Assert.Empty(world.LoggedProblems);
    }

    [Fact]
    public void SolidCollidersHitEachOther()
    {
        using var world = CreateWorld();
        var (a, b) = (CreateBox("a", 0, isTrigger: false), CreateBox("b", 0.9f, isTrigger: false));
        world.Step(3);
        Assert.Equal(("hit b -1", "hit a 1"), (a.TakeCallbacks(), b.TakeCallbacks()));

        // The pair changes from a hit to a trigger contact within one step, and the hit ends
        // before the contact begins.
        b.Object.Get<BoxCollider>()!.IsTrigger = true;
        world.Step();
        Assert.Equal(("apart b, begin b", "apart a, begin a"), (a.TakeCallbacks(), b.TakeCallbacks()));
    }
}
