/*
 * Checks that templates written as XML become live objects: attributes and child elements fill
 * component members, nested templates can be overridden, mistakes are logged with their line, and
 * UI elements land where their anchors say. A test parses a text with Template.FromText, or with
 * Create when it needs just one instance, and then inspects components through Get and Child. A
 * text parsed with a path can be named by a use element in another text. LoggedProblems of the
 * test world shows what the engine complained about.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold.Engine.Tests;

public sealed class TemplateTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so each case gets a freshly
    /// started world. Field initialisers run before the constructor body, so the world is running
    /// when the assembly is registered.
    /// </summary>
    private readonly TestWorld _world = new();

    /// <summary>
    /// Makes the types of this assembly known, so that elements such as Sample and Maker find their
    /// classes.
    /// </summary>
    public TemplateTests() => World.Assets.Register(typeof(TemplateTests).Assembly);

    public void Dispose() => _world.Dispose();

    public enum Mood { Calm, Wild }

    /// <summary>
    /// Mixes fields and properties, since templates fill both. Names match regardless of case: the
    /// attribute speed fills Speed.
    /// </summary>
    public class Sample : SceneComponent
    {
        public float Speed;
        public int? Level { get; set; }
        public Mood Mood { get; set; }
        public Vector2 Reach { get; set; }
        public Color Color { get; set; }
        public Curve? Growth { get; set; }
        public SceneObject? Target;
        /// <summary>
        /// No attribute sets this in the first test. It is filled from the descendant object that
        /// is called other, so the name alone makes the link.
        /// </summary>
        public Sample? Other { get; set; }
        public Sample[] Row = [];
        public List<Prize> Prizes { get; } = [];
        public Dictionary<Mood, int> Prices = [];
        public Listeners<int> Happened { get; } = new();
        public event Action? Done;
        public List<string> Calls = [];

        /// <summary>
        /// Filled from the object named hidden, two levels below the root, so neither the leading
        /// underscore nor the depth prevents the match.
        /// </summary>
        [FromTemplate] private Sample? _hidden = null;
        public Sample? Hidden => _hidden;

        public void Note(int number) => Calls.Add($"note {number}");
        public void Finish() => Calls.Add("finish");
        /// <summary>
        /// C# lets only the declaring class raise an event, so the test needs this method.
        /// </summary>
        public void RaiseDone() => Done?.Invoke();
    }

    /// <summary>Needs another component, which templates have to provide.</summary>
    public class Needy : SceneComponent
    {
        /// <summary>
        /// The error case with a lone Needy has no object called button, so a problem that names it
        /// is logged.
        /// </summary>
        [FromTemplate] public Sample Button = null!;
    }

    public class Prize
    {
        public string Name = "";
        public int Count { get; set; } = 1;
        public SceneObject? Shown;
    }

    /// <summary>
    /// Used as an element name inside prizes, where it puts a derived class into a list of the base
    /// class.
    /// </summary>
    public class Gem : Prize
    {
        public Color Color;
    }

    [Fact]
    public void MembersAreFilledFromAttributesElementsAndDescendants()
    {
        var sample = Create("""
            <object name="root" position="1 2.5 -100">
              <Sample speed="1.5" level="3" mood="wild" reach="600 80" color="#FF0000" growth="0 1, 0.5 2"
                      target="deep/inner" row="row/*" happened="Note" done="Note(7)">
                <prizes>
                  <item name="coin" count="5" shown="deep" />
                  <Gem name="ruby" color="#0F0" />
                </prizes>
                <prices><item key="Wild" value="9" /></prices>
              </Sample>
              <object name="deep"><object name="inner" active="false"><Sample speed="2" /></object></object>
              <object name="row"><object><Sample /></object><object><Sample /></object></object>
              <object name="other"><object name="hidden"><Sample speed="4" /></object><Sample speed="3" /></object>
            </object>
            """).Get<Sample>()!;

        Assert.Equal((1.5f, 3, Mood.Wild, new Vector2(600, 80), new Color(1, 0, 0)),
            (sample.Speed, sample.Level, sample.Mood, sample.Reach, sample.Color));
        // The curve has the points (0, 1) and (0.5, 2). 0.25 lies halfway between them, which
        // gives 1.5.
        Assert.Equal(1.5f, sample.Growth!.At(0.25f), 0.001f);
        Assert.Equal("root/deep/inner", sample.Target!.Path);
        Assert.False(sample.Target.IsActive);
        Assert.Equal(2, sample.Row.Length);
        // The component on the object itself wins over the one on its child hidden, although the
        // child comes first in the text.
        Assert.Equal(3, sample.Other!.Speed);
        Assert.Equal(4, sample.Hidden!.Speed);
        Assert.Equal("deep", sample.Prizes[0].Shown!.Name);
        Assert.Equal(new Color(0, 1, 0), Assert.IsType<Gem>(sample.Prizes[1]).Color);
        Assert.Equal(9, sample.Prices[Mood.Wild]);
        // A bare method name receives the notified value, here 4, while Note(7) ignores the event
        // and passes its fixed argument.
        sample.Happened.Notify(4);
        sample.RaiseDone();
        Assert.Equal(["note 4", "note 7"], sample.Calls);
        Assert.Equal(new Vector3(1, 2.5f, -100), sample.Transform.Position);
        Assert.Empty(_world.LoggedProblems);
    }

    [Fact]
    public void InstancesShareNoMutableState()
    {
        // Both instances come from one template. A shared list would make Assert.Single fail, and
        // a shared item would turn up with the name spent.
        var template = Template.FromText("""<object><Sample><prizes><item name="coin" /></prizes></Sample></object>""");
        var first = template.Create().Get<Sample>()!;
        first.Prizes[0].Name = "spent";
        first.Prizes.Add(new Prize());
        Assert.Equal("coin", Assert.Single(template.Create().Get<Sample>()!.Prizes).Name);
    }

    [Fact]
    public void NestedTemplatesCanBeOverriddenAtEachLevel()
    {
        Template.FromText("""
            <object name="button" size="200 60">
              <Sample speed="1" level="1"><prizes><item name="coin" /></prizes></Sample>
              <object name="label"><Sample speed="1" /></object>
            </object>
            """, "ui/button");
        // The Sample element in here changes the component that ui/button already has instead of
        // adding a second one.
        Template.FromText("""
            <object name="row">
              <use template="ui/button" name="ok" x="5"><Sample speed="2" /></use>
            </object>
            """, "ui/row");
        var root = Create("""
            <use template="ui/row" name="mine">
              <object name="ok" y="7">
                <Sample level="3" />
                <object name="label"><Sample level="8" /></object>
                <object name="badge" />
              </object>
              <object name="ok/label" tag="deep" />
            </use>
            """);

        var button = root.Child("ok")!;
        Assert.Equal("mine/ok", button.Path);
        // x comes from ui/row and y from the outermost text, so overriding one coordinate keeps
        // the other.
        Assert.Equal(new Vector2(5, 7), ((UiTransform)button.Transform).AnchoredPosition);
        var sample = button.Get<Sample>()!;
        // Each value comes from another level: the speed from ui/row, the level from the outermost
        // text and the prize from ui/button.
        Assert.Equal((2f, 3, "coin"), (sample.Speed, sample.Level, sample.Prizes[0].Name));
        var label = button.Child("label")!;
        // The label is overridden twice, by a nested object element and by the path ok/label, and
        // both take effect. Its speed is still that of ui/button.
        Assert.Equal((1f, 8, "deep"), (label.Get<Sample>()!.Speed, label.Get<Sample>()!.Level, label.Tag));
        Assert.NotNull(button.Child("badge"));
        Assert.Equal(200, Template.FromText("""<use template="ui/button" />""").Create().Get<Sample>()!.Rect.Size.X);
        Assert.Empty(_world.LoggedProblems);
    }

    [Fact]
    public void SceneStartsOnceItsSpritesAreLoaded()
    {
        // Holds back the painting of the sprite until the test opens it, so the scene can be
        // observed while an image is pending.
        using var imageGate = new ManualResetEventSlim();
        World.Assets.AddToCache("late/sky", World.Assets.Atlas.CreateSprite("late/sky", new Vector2(10), _ => imageGate.Wait()));
        // The scene mentions the sprite only indirectly: Maker refers to cloud, and cloud to the
        // sprite. Loading has to follow that reference, or the scene would start too early.
        Template.FromText("""<object><Image sprite="late/sky" /></object>""", "cloud");
        Template.FromText("""<object name="stage"><Maker makes="cloud" /></object>""", "scenes/stage");
        var load = World.Scenes.Load("stage");
        _world.Step(2);
        Assert.False(load.IsDone);
        imageGate.Set();
        // Waiting finishes the image, but the load only completes in a frame, so one more step is
        // needed.
        World.Assets.Atlas.WaitForAll();
        _world.Step();
        Assert.True(load.IsDone);
        Assert.Equal("cloud", World.Scenes.Find<Maker>()!.Makes!.Path);

        // Loading an unknown scene doesn't throw. It shows a placeholder that names the missing
        // path, including the scenes folder.
        World.Scenes.Load("nowhere");
        _world.Step();
        Assert.Contains("scenes/nowhere", World.Scenes.Find<Placeholder>()!.Problem);
    }

    /// <summary>Refers to a template, which is loaded together with the scene.</summary>
    public class Maker : SceneComponent
    {
        public Template? Makes;
    }

    /// <summary>
    /// Template a names b before b exists, which is no problem yet. The cycle is only noticed on
    /// creation, which has to end with a single message instead of recursing without limit.
    /// </summary>
    [Fact]
    public void RecursiveTemplateIsLogged()
    {
        Template.FromText("""<object><use template="b" /></object>""", "a");
        var template = Template.FromText("""<object><use template="a" /></object>""", "b");
        template.Create();
        Assert.Contains("contains itself", Assert.Single(_world.LoggedProblems));
    }

    [Theory]
    [InlineData("<object>\n<Image>\n</object>", 3, "end tag")]
    [InlineData("<object>\n  <Missing />\n</object>", 2, "Missing")]
    [InlineData("<object>\n  <thing />\n</object>", 2, "thing")]
    [InlineData("<object>\n  <Sample\n  sped=\"1\" />\n</object>", 3, "sped")]
    [InlineData("<object colour=\"1\" />", 1, "colour")]
    [InlineData("<object>\n<Sample speed=\"1,5\" />\n</object>", 2, "1,5")]
    [InlineData("<object>\n<Sample mood=\"angry\" />\n</object>", 2, "angry")]
    [InlineData("<object>\n<Sample target=\"nowhere\" />\n</object>", 2, "nowhere")]
    [InlineData("<object>\n<Sample row=\"nowhere/*\" />\n</object>", 2, "nowhere/*")]
    [InlineData("<object>\n<Sample done=\"Vanish\" />\n</object>", 2, "Vanish")]
    [InlineData("<object>\n<Sample>\n<prizes>\n<item names=\"a\" /></prizes></Sample>\n</object>", 4, "names")]
    [InlineData("<object>\n<Image sprite=\"no/where\" />\n</object>", 2, "no/where")]
    [InlineData("<object>\n<Text key=\"nonsense\" />\n</object>", 2, "nonsense")]
    [InlineData("<object>\n<use template=\"no/where\" />\n</object>", 2, "no/where")]
    [InlineData("<object>\n<Needy />\n</object>", 2, "button")]
    public void ErrorIsLoggedWithItsLineAndTheRestIsCreated(string xml, int line, string expectedText)
    {
        // Knows no key, so that nonsense counts as missing.
        World.Assets.Localization.Source = _ => null;
        var template = Template.FromText(xml, "menu");
        var root = template.Create();
        var problem = Assert.Single(template.Problems);
        Assert.StartsWith($"menu.xml({line}): ", problem);
        Assert.Contains(expectedText, problem);
        Assert.Equal([problem], _world.LoggedProblems);
        Assert.True(root.IsActive);
    }

    [Fact]
    public void NumbersAreParsedIndependentlyOfTheCulture()
    {
        var previousCulture = CultureInfo.CurrentCulture;
        // German writes decimals with a comma and groups digits with a dot, so a parser that
        // follows the culture would read 1.5 as 15.
        CultureInfo.CurrentCulture = new CultureInfo("de-DE");
        try
        {
            Assert.Equal(1.5f, Create("""<object><Sample speed="1.5" /></object>""").Get<Sample>()!.Speed);
        }
        finally
        {
            CultureInfo.CurrentCulture = previousCulture;
        }
    }

    /// <summary>
    /// The expected x and y are the lower left corner, with y pointing up. For top, x is 1920 / 2 -
    /// 600 / 2 = 660 and y is 1080 - 60 - 80 = 940. For fill, the margins are left, bottom, right
    /// and top, so the width is 1920 - 10 - 30 = 1880. With stretch left, the margin only applies
    /// to the stretched axis, so x stays 0.
    /// </summary>
    [Theory]
    [InlineData("""anchor="top" y="-60" size="600 80" """, 660, 940, 600, 80)]
    [InlineData("""anchor="top right" x="-40" y="-40" size="72" """, 1808, 968, 72, 72)]
    [InlineData("""anchor="fill" margin="10 20 30 40" """, 10, 20, 1880, 1020)]
    [InlineData("""anchor="stretch left" size="300" margin="50" """, 0, 50, 300, 980)]
    [InlineData("""anchor="0.5 0.5" pivot="0 1" x="5" size="10 20" """, 965, 520, 10, 20)]
    public void ElementsArePlacedByTheirAnchors(string attributes, float x, float y, float width, float height)
    {
        // The pivot of 0 puts the root's origin into its lower left corner, so transformed points
        // can be compared with distances from that corner.
        var root = Create($"""<object size="1920 1080" pivot="0"><object name="child" {attributes} /></object>""");
        var child = (UiTransform)root.Child("child")!.Transform;
        Assert.Equal(new Vector2(width, height), child.Size);
        Assert.Equal(new Vector3(x, y, 0), child.TransformPoint(new Vector3(child.Area.Min, 0)));
    }

    private static SceneObject Create(string xml) => Template.FromText(xml).Create();
}
