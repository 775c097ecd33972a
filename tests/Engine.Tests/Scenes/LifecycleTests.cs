/*
 * Checks which callbacks a scene component receives, and in what order, while objects are built
 * from templates, switched on, destroyed, reused or moved between scenes. CallbackLogger, Row and
 * AppEventLogger collect the callbacks as text, and the assertions compare whole sequences, so a
 * missing or extra callback fails too. Actions attached to a CallbackLogger run inside its
 * callbacks and change the scene at that very moment. Time advances only through TestWorld.Step,
 * which also completes deferred destruction and scene loads.
 */
namespace Eightfold.Engine.Tests.Scenes;

public class LifecycleTests
{
    private interface IHittable;

    private sealed class CallbackLogger : SceneComponent, IHittable
    {
        public readonly List<string> Callbacks = [];
        /// <summary>
        /// Must be set in the configuring callback of Add, which runs before OnCreated. Set after
        /// Add, it would come too late.
        /// </summary>
        public Action<CallbackLogger>? WhenCreated;
        public Action<CallbackLogger>? WhenActivated;
        public Action<CallbackLogger>? WhenTornDown;

        protected internal override void OnCreated() => Record("created", WhenCreated);
        protected internal override void OnActivated() => Record("activated", WhenActivated);
        protected internal override void OnFirstFrame() => Callbacks.Add("first frame");
        protected internal override void OnEveryFrame() => Callbacks.Add("every frame");
        protected internal override void OnDeactivated() => Callbacks.Add("deactivated");
        protected internal override void OnTeardown() => Record("teardown", WhenTornDown);

        /// <summary>
        /// The entry is added first, so callbacks caused by the action follow it in the list. With
        /// DestroyNow in OnCreated, the result is "created, teardown".
        /// </summary>
        private void Record(string callback, Action<CallbackLogger>? action)
        {
            Callbacks.Add(callback);
            action?.Invoke(this);
        }

        /// <summary>
        /// Returns the entries since the last call, joined by commas, and clears them, so a test
        /// can check one phase after another.
        /// </summary>
        public string TakeCallbacks()
        {
            var callbacks = string.Join(", ", Callbacks);
            Callbacks.Clear();
            return callbacks;
        }
    }

    /// <summary>List row that the caller fills after its creation, before it is activated.</summary>
    public sealed class Row : SceneComponent
    {
        public readonly List<string> Callbacks = [];
        public string Label = "nobody";
        public Row? Below;

        /// <summary>
        /// Records the state at creation: the label from the template, the path of the referenced
        /// row and whether a search that includes inactive objects already finds this one. OrNull
        /// makes ?. work for destroyed components, whose references are not really null.
        /// </summary>
        protected internal override void OnCreated() =>
            Callbacks.Add($"created as {Label} with {Below.OrNull()?.Object.Path}, found: {World.Scenes.Find<Row>(includeInactive: true) == this}");

        /// <summary>
        /// Counts the entries of the lower row to reveal how far that one has come at this moment.
        /// </summary>
        protected internal override void OnActivated() => Callbacks.Add($"activated as {Label}, below: {Below.OrNull()?.Callbacks.Count}");

        protected internal override void OnFirstFrame() => Callbacks.Add($"first frame as {Label}");
    }

    [Fact]
    public void TemplateInstanceCanBeFilledBeforeItsActivation()
    {
        using var world = new TestWorld();
        // Registers this assembly before the template is used, since the text refers to the Row
        // component by its type name.
        World.Assets.Register(typeof(LifecycleTests).Assembly);
        var template = Template.FromText("""
            <object name="row" active="false">
              <Row label="template" below="inner" />
              <object name="inner"><Row /></object>
            </object>
            """);
        var row = template.Create().Get<Row>()!;
        // Creation has already run with the label "template", and activation waits for ActiveSelf,
        // so this change falls between the two.
        row.Label = "caller";
        row.Object.ActiveSelf = true;
        world.Step();
        // One entry in the inner row stands for its creation. It is activated after the outer row,
        // otherwise the count would be 2.
        Assert.Equal(
            ["created as template with row/inner, found: True", "activated as caller, below: 1", "first frame as caller"], row.Callbacks);
    }

    [Fact]
    public void DestroyedObjectEqualsNullImmediately()
    {
        using var world = new TestWorld();
        var parent = new SceneObject("parent");
        var sceneObject = new SceneObject("made", parent.Transform);
        // Declared as the interface to cover code that knows a component only by what it can do.
        // There, == null compares plain references, so IsAlive and OrNull have to detect the
        // destruction.
        IHittable component = sceneObject.Add<CallbackLogger>();
        sceneObject.DestroyNow();
        // The parent loses the child at once, without waiting for a step.
        Assert.Equal(0, parent.Transform.ChildCount);
        Assert.True(sceneObject == null && sceneObject!.Transform == null && (CallbackLogger)component == null);
        Assert.False(EngineObject.IsAlive(component));
        Assert.Null(component.OrNull());
        Assert.Null(sceneObject.Get<CallbackLogger>());

        // Destroy takes effect at the end of the frame. Until then, other code can still use the object.
        parent.Destroy();
        Assert.True(parent != null);
        world.Step();
        Assert.True(parent == null);
    }

    /// <summary>
    /// The four cases combine the callback in which the object destroys itself with immediate or
    /// deferred destruction. The timing must make no difference to the callbacks that follow.
    /// </summary>
    [Theory]
    [InlineData("created", false)]
    [InlineData("created", true)]
    [InlineData("activated", false)]
    [InlineData("activated", true)]
    public void ObjectDestroyedByItsOwnCallbackGetsNoFurtherOnes(string callback, bool immediately)
    {
        using var world = new TestWorld();
        void DestroySelf(CallbackLogger component)
        {
            if (immediately) component.Object.DestroyNow();
            else component.Object.Destroy();
        }
        var sceneObject = new SceneObject("made");
        // This component was there before the destruction and shows that the whole object goes,
        // not just the component that asked for it.
        var neighbour = sceneObject.Add<CallbackLogger>();
        world.Step();
        neighbour.TakeCallbacks();
        var component = sceneObject.Add<CallbackLogger>(component =>
        {
            if (callback == "created") component.WhenCreated = DestroySelf;
            else component.WhenActivated = DestroySelf;
        });
        // The deferred Destroy needs a step to take effect, and the second step would reveal
        // callbacks that arrive after the teardown.
        world.Step(2);
        // Teardown follows in both cases, but "deactivated" appears only if "activated" came
        // before it.
        Assert.Equal(callback == "created" ? "created, teardown" : "created, activated, deactivated, teardown", component.TakeCallbacks());
        Assert.Equal("deactivated, teardown", neighbour.TakeCallbacks());
    }

    [Fact]
    public void ChildrenCanChangeWhileTheirParentIsActivated()
    {
        using var world = new TestWorld();
        var parent = new SceneObject("parent") { ActiveSelf = false };
        // Adds a child under the inactive parent, so its action doesn't run until the parent is
        // switched on.
        CallbackLogger Child(Action<CallbackLogger> whenActivated) =>
            new SceneObject("child", parent.Transform).Add<CallbackLogger>(component => component.WhenActivated = whenActivated);
        CallbackLogger? createdSibling = null;
        var destroysItself = Child(component => component.Object.DestroyNow());
        // Moving to the end shifts the following siblings forward. An activation that simply
        // counted through the positions would skip one of them and reach this one twice.
        var movesItself = Child(component => component.Transform.SetAsLastSibling());
        var createsSibling = Child(component => createdSibling = new SceneObject("late", parent.Transform).Add<CallbackLogger>());
        var deactivatesItself = Child(component => component.Object.ActiveSelf = false);
        var last = Child(_ => { });
        CallbackLogger[] all = [destroysItself, movesItself, createsSibling, deactivatesItself, last];
        foreach (var component in all) Assert.Equal("created", component.TakeCallbacks());

        parent.ActiveSelf = true;
        // The entries are in the order of the array, not of activation. A single "activated" for
        // the moved child shows that it was reached once.
        Assert.Equal(
            ["activated, deactivated, teardown", "activated", "activated", "activated, deactivated", "activated"],
            all.Select(component => component.TakeCallbacks()));
        // The sibling created during the activation is activated exactly once, although it joins a
        // list that is being worked through.
        Assert.Equal("created, activated", createdSibling!.TakeCallbacks());
    }

    /// <summary>
    /// Follows three kinds of objects through a scene change: one created during the teardown, one
    /// kept with its child, and one built for the next scene.
    /// </summary>
    [Fact]
    public void ObjectsCreatedDuringSceneTeardownAreDestroyed()
    {
        using var world = new TestWorld();
        CallbackLogger? ghost = null;
        SceneObject? childOfKept = null;
        new SceneObject("old").Add<CallbackLogger>(component => component.WhenTornDown = _ => ghost = new SceneObject("ghost").Add<CallbackLogger>());
        var kept = new SceneObject("kept");
        // Comes before the child is created, so the child has to take over the persistent scene
        // from its parent.
        kept.PersistAcrossScenes();
        childOfKept = new SceneObject("child", kept.Transform);
        var keptComponent = childOfKept.Add<CallbackLogger>();
        World.Time.Scale.Request("slow", 0.2f);

        var progress = 0f;
        var load = World.Scenes.Load("next", () => new SceneObject("new"), () => progress);
        // At half the progress, two steps must leave the "start" scene current. At 1, a single
        // step completes the change.
        progress = 0.5f;
        world.Step(2);
        Assert.Equal(("start", 0.5f, false), (World.Scenes.Current.Name, load.Progress, load.IsDone));
        progress = 1;
        world.Step();

        Assert.True(load.IsDone);
        // Neither the kept object nor the ghost is among the roots of the new scene.
        Assert.Equal(["new"], World.Scenes.Current.Roots.Select(root => root.Name));
        Assert.Equal("created, teardown", ghost!.TakeCallbacks());
        // Being kept must not switch the component off and on again. Frame callbacks may be in the
        // text, so only the absence of "deactivated" is checked.
        Assert.DoesNotContain("deactivated", keptComponent.TakeCallbacks());
        Assert.Equal(World.Scenes.Persistent, childOfKept.Scene);
        // The slow-motion request ends with the scene that was current when it was made.
        Assert.Equal(1, World.Time.Scale.Value);
    }

    [Fact]
    public void PoolSkipsDestroyedObjectsAndIgnoresASecondReturn()
    {
        using var world = new TestWorld();
        // The factory leaves the name empty, and the pool names its objects by prefix and a number
        // with two digits.
        var pool = new Pool("arrow", parent => new SceneObject("", parent));
        var (a, b) = (pool.Take(new(1, 2, 3)), pool.Take(default));
        Assert.Equal(("arrow_00", "arrow_01"), (a.Name, b.Name));
        var generation = a.Generation;
        pool.Return(a);
        pool.Return(b);
        // A second return must not enter the object twice, or two callers could later share it.
        pool.Return(b);
        b.DestroyNow();
        Assert.Same(a, pool.Take(new(4, 5, 6)));
        Assert.Equal(new(4, 5, 6), a.Transform.Position);
        // A different generation lets code that remembers the old number notice that the object
        // has been reused.
        Assert.NotEqual(generation, a.Generation);
        Assert.NotSame(a, pool.Take(default));
        pool.Return(a);
        // The object lives on until the end of the frame, yet the pool must not hand it out any
        // more.
        a.Destroy();
        Assert.NotSame(a, pool.Take(default));

        // Without a progress callback the load completes in one step. The pool is then empty and
        // counts from 00 again.
        World.Scenes.Load("next", () => { });
        world.Step();
        Assert.Equal("arrow_00", pool.Take(default).Name);
    }

    [Fact]
    public void AppEventsReachActiveObjects()
    {
        using var world = new TestWorld();
        var events = new List<string>();
        new SceneObject("on").Add<AppEventLogger>(listener => listener.Events = events);
        new SceneObject("off") { ActiveSelf = false }.Add<AppEventLogger>(listener => listener.Events = events);
        // Losing focus also pauses the app, and regaining it resumes. In both directions the focus
        // event comes before the pause event.
        World.SetFocus(false);
        World.SetFocus(true);
        World.Quit();
        Assert.True(World.IsQuitting);
        World.Stop();
        // Two teardowns but one of each other event: the inactive object was created and is torn
        // down like the active one, but hears nothing in between.
        Assert.Equal(["focus False", "pause True", "focus True", "pause False", "quit", "teardown", "teardown"], events);
    }

    private sealed class AppEventLogger : SceneComponent
    {
        public List<string> Events = [];
        protected internal override void OnAppFocused(bool focused) => Events.Add($"focus {focused}");
        protected internal override void OnAppPaused(bool paused) => Events.Add($"pause {paused}");
        protected internal override void OnAppQuitting() => Events.Add("quit");
        protected internal override void OnTeardown() => Events.Add("teardown");
    }
}
