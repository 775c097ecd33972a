/*
 * Checks the order of component callbacks when objects are created, activated, destroyed, pooled
 * or carried over to another scene. Part and Row write each callback they receive to a list, and
 * the tests compare that list with the expected sequence. Part can also run an action inside a
 * callback, which lets a test change the scene in the middle of an activation or teardown. World
 * is static, so a test creates its TestWorld before any object.
 */
namespace Eightfold.Engine.Tests.Scenes;

public class LifeTests
{
    private interface IHittable;

    private sealed class Part : SceneComponent, IHittable
    {
        public readonly List<string> Told = [];
        public Action<Part>? WhenCreated;
        public Action<Part>? WhenActivated;
        public Action<Part>? WhenTornDown;

        protected internal override void OnCreated() => Tell("created", WhenCreated);
        protected internal override void OnActivated() => Tell("activated", WhenActivated);
        protected internal override void OnFirstFrame() => Told.Add("first frame");
        protected internal override void OnEveryFrame() => Told.Add("every frame");
        protected internal override void OnDeactivated() => Told.Add("deactivated");
        protected internal override void OnTeardown() => Tell("teardown", WhenTornDown);

        /// <summary>
        /// Notes the callback before running the action, so whatever the action sets off is listed
        /// after it, as in "activated, deactivated, teardown".
        /// </summary>
        private void Tell(string what, Action<Part>? then)
        {
            Told.Add(what);
            then?.Invoke(this);
        }

        /// <summary>
        /// Empties the list as well, so the next call returns only what came since. It works on a
        /// destroyed component too, because the list is an ordinary object.
        /// </summary>
        public string Hear()
        {
            var told = string.Join(", ", Told);
            Told.Clear();
            return told;
        }
    }

    /// <summary>List row that the caller fills after its creation, before it is activated.</summary>
    public sealed class Row : SceneComponent
    {
        public readonly List<string> Told = [];
        public string Label = "nobody";
        public Row? Below;

        /// <summary>
        /// OrNull turns a destroyed component into a real null, which ?. needs because it ignores
        /// an overloaded == operator. The entry shows that the template's values, the reference to
        /// the inner row and the scene lookup are all ready at this point.
        /// </summary>
        protected internal override void OnCreated() =>
            Told.Add($"created as {Label} with {Below.OrNull()?.Object.Path}, found: {World.Scenes.Find<Row>(includeInactive: true) == this}");

        protected internal override void OnActivated() => Told.Add($"activated as {Label}, below: {Below.OrNull()?.Told.Count}");

        protected internal override void OnFirstFrame() => Told.Add($"first frame as {Label}");
    }

    [Fact]
    public void ACopyIsMadeFilledAndShownInOneGo()
    {
        using var world = new TestWorld();
        World.Assets.Register(typeof(LifeTests).Assembly);
        var template = Template.FromText("""
            <object name="row" active="false">
              <Row label="template" below="inner" />
              <object name="inner"><Row /></object>
            </object>
            """);
        // The template is inactive, so Create runs OnCreated but not OnActivated. The caller's
        // label is therefore in place before the row is activated.
        var row = template.Create().Get<Row>()!;
        row.Label = "caller";
        row.Object.ActiveSelf = true;
        world.Step();
        // "below: 1" means that the inner row had only its "created" entry, so the parent is
        // activated before its child.
        Assert.Equal(
            ["created as template with row/inner, found: True", "activated as caller, below: 1", "first frame as caller"], row.Told);
    }

    [Fact]
    public void ADestroyedObjectIsNullAndGoneAtOnce()
    {
        using var world = new TestWorld();
        var parent = new SceneObject("parent");
        var made = new SceneObject("made", parent.Transform);
        IHittable part = made.Add<Part>();
        made.DestroyNow();
        Assert.Equal(0, parent.Transform.ChildCount);
        // The cast matters: on the interface type, == would compare references and find the
        // destroyed component not null.
        Assert.True(made == null && made!.Transform == null && (Part)part == null);
        Assert.False(EngineObject.IsAlive(part));
        Assert.Null(part.OrNull());
        Assert.Null(made.Get<Part>());

        // Destroy takes effect at the end of the frame. Until then, other code can still use the object.
        parent.Destroy();
        Assert.True(parent != null);
        world.Step();
        Assert.True(parent == null);
    }

    /// <summary>
    /// Immediate and deferred destruction must give the same sequence. An object that destroys
    /// itself in OnCreated is never activated and so gets no "deactivated" either.
    /// </summary>
    [Theory]
    [InlineData("created", false)]
    [InlineData("created", true)]
    [InlineData("activated", false)]
    [InlineData("activated", true)]
    public void WhatDestroysItselfOnArrivalGetsNothingMore(string when, bool now)
    {
        using var world = new TestWorld();
        void DestroySelf(Part part)
        {
            if (now) part.Object.DestroyNow();
            else part.Object.Destroy();
        }
        var made = new SceneObject("made");
        var neighbour = made.Add<Part>();
        world.Step();
        // Drops the entries from creation and the first step, so that only the effects of the
        // destruction are compared.
        neighbour.Hear();
        var part = made.Add<Part>(part =>
        {
            if (when == "created") part.WhenCreated = DestroySelf;
            else part.WhenActivated = DestroySelf;
        });
        world.Step(2);
        Assert.Equal(when == "created" ? "created, teardown" : "created, activated, deactivated, teardown", part.Hear());
        // The neighbour sits on the same object and goes with it. It gets no further "every
        // frame", not even when Destroy waits for the end of the frame.
        Assert.Equal("deactivated, teardown", neighbour.Hear());
    }

    /// <summary>
    /// Each child changes the list of siblings while the parent is going through it. No child may
    /// be skipped or activated twice, including the one that is added on the way.
    /// </summary>
    [Fact]
    public void ChildrenMayComeGoAndMoveWhileTheirParentIsSwitchedOn()
    {
        using var world = new TestWorld();
        var parent = new SceneObject("parent") { ActiveSelf = false };
        Part Child(Action<Part> whenActivated) =>
            new SceneObject("child", parent.Transform).Add<Part>(part => part.WhenActivated = whenActivated);
        Part? late = null;
        var leaves = Child(part => part.Object.DestroyNow());
        var moves = Child(part => part.Transform.SetAsLastSibling());
        var makes = Child(part => late = new SceneObject("late", parent.Transform).Add<Part>());
        var hides = Child(part => part.Object.ActiveSelf = false);
        var last = Child(_ => { });
        Part[] all = [leaves, moves, makes, hides, last];
        // Components under an inactive parent are created at once but not activated.
        foreach (var part in all) Assert.Equal("created", part.Hear());

        parent.ActiveSelf = true;
        Assert.Equal(
            ["activated, deactivated, teardown", "activated", "activated", "activated, deactivated", "activated"],
            all.Select(part => part.Hear()));
        Assert.Equal("created, activated", late!.Hear());
    }

    [Fact]
    public void NothingMadeWhileASceneClosesReachesTheNext()
    {
        using var world = new TestWorld();
        Part? ghost = null;
        SceneObject? childOfKept = null;
        // The ghost is made while the old scene is being torn down, the moment at which it could
        // slip into the next scene.
        new SceneObject("old").Add<Part>(part => part.WhenTornDown = _ => ghost = new SceneObject("ghost").Add<Part>());
        var kept = new SceneObject("kept");
        kept.PersistAcrossScenes();
        // The child is added after its parent was made persistent, and must follow it into the
        // persistent scene.
        childOfKept = new SceneObject("child", kept.Transform);
        var keptPart = childOfKept.Add<Part>();
        World.Time.Scale.Request("slow", 0.2f);

        var progress = 0f;
        // The last argument reports the progress of loading. The scene changes in a step once this
        // reaches 1; at 0.5 the old scene stays current.
        var load = World.Scenes.Load("next", () => new SceneObject("new"), () => progress);
        progress = 0.5f;
        world.Step(2);
        Assert.Equal(("start", 0.5f, false), (World.Scenes.Current.Name, load.Progress, load.IsDone));
        progress = 1;
        world.Step();

        Assert.True(load.IsDone);
        Assert.Equal(["new"], World.Scenes.Current.Roots.Select(root => root.Name));
        // The ghost is torn down without ever being activated.
        Assert.Equal("created, teardown", ghost!.Hear());
        Assert.DoesNotContain("deactivated", keptPart.Hear());
        Assert.Equal(World.Scenes.Persistent, childOfKept.Scene);
        // The request for 0.2 was never withdrawn by the test, so the scene change must have
        // dropped it.
        Assert.Equal(1, World.Time.Scale.Value);
    }

    [Fact]
    public void APoolSkipsTheDeadAndIgnoresASecondReturn()
    {
        using var world = new TestWorld();
        var pool = new Pool("arrow", parent => new SceneObject("", parent));
        var (a, b) = (pool.Take(new(1, 2, 3)), pool.Take(default));
        Assert.Equal(("arrow_00", "arrow_01"), (a.Name, b.Name));
        var generation = a.Generation;
        // b is returned twice and then destroyed, so the pool must pass over it and hand out a,
        // with a new position and a new generation.
        pool.Return(a);
        pool.Return(b);
        pool.Return(b);
        b.DestroyNow();
        Assert.Same(a, pool.Take(new(4, 5, 6)));
        Assert.Equal(new(4, 5, 6), a.Transform.Position);
        Assert.NotEqual(generation, a.Generation);
        Assert.NotSame(a, pool.Take(default));
        pool.Return(a);
        // Destroy leaves the object usable until the end of the frame, but the pool must already
        // treat it as gone.
        a.Destroy();
        Assert.NotSame(a, pool.Take(default));

        World.Scenes.Load("next", () => { });
        world.Step();
        // Numbering starts again at 00, so the pool kept nothing from the closed scene.
        Assert.Equal("arrow_00", pool.Take(default).Name);
    }

    [Fact]
    public void TheAppTellsWhoeverIsActive()
    {
        using var world = new TestWorld();
        var told = new List<string>();
        new SceneObject("on").Add<Listener>(listener => listener.Told = told);
        // Never active, so it gets the teardown but no focus, pause or quit. Both listeners write
        // to one list, which shows the order across objects.
        new SceneObject("off") { ActiveSelf = false }.Add<Listener>(listener => listener.Told = told);
        World.SetFocus(false);
        World.SetFocus(true);
        World.Quit();
        Assert.True(World.IsQuitting);
        World.Stop();
        Assert.Equal(["focus False", "pause True", "focus True", "pause False", "quit", "teardown", "teardown"], told);
    }

    private sealed class Listener : SceneComponent
    {
        public List<string> Told = [];
        protected internal override void OnAppFocused(bool focused) => Told.Add($"focus {focused}");
        protected internal override void OnAppPaused(bool paused) => Told.Add($"pause {paused}");
        protected internal override void OnAppQuitting() => Told.Add("quit");
        protected internal override void OnTeardown() => Told.Add("teardown");
    }
}
