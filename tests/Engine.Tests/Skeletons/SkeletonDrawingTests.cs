/*
 * Runs a world on files in a temporary folder and looks at the vertices that reach a recording
 * graphics device. The constructor writes the rig, a skin, the motion and an object template, then
 * starts the world and creates the clock from the template. Images are loaded in the background,
 * so most tests run one frame to request them, wait for the atlas, and run another frame to see
 * the result. DrawAndGetHeights turns that result into a short text, in which the order of the
 * numbers is the drawing order and each height identifies a part.
 */
using System.Numerics;
using Eightfold.Engine.Tests.Drawing;

namespace Eightfold.Engine.Tests;

/// <summary>Checks what a skeleton draws, using a clock of two parts: a post, and a hand that rotates on it.</summary>
public sealed class SkeletonDrawingTests : IDisposable
{
    /// <summary>
    /// The post is 100 units high, the hand 60, and the hand of the long skin 90. All heights
    /// differ, so a drawn quad can be recognized by its height alone. A quad is two units higher
    /// than its shape: 102, 62 and 92.
    /// </summary>
    private const string RigSvg = """
        <svg xmlns="http://www.w3.org/2000/svg" data-motion="clock" data-size="2.33">
          <g id="post" transform="translate(0 -100)"><path d="M-5 0L5 0L5 100L-5 100Z"/></g>
          <g id="hand" data-parent="post" transform="translate(0 -100)"><path d="M-2 0L2 0L2 60L-2 60Z"/></g>
          <g data-skin="long"><g id="long.hand"><path d="M-2 0L2 0L2 90L-2 90Z"/></g></g>
        </svg>
        """;

    /// <summary>
    /// In the neutral pose, the hand's rotation is 0, so the height of its quad is that of its
    /// image.
    /// </summary>
    private const string MotionJson = """
        {
          "rig": { "turns": { "time": "hand" } },
          "poses": { "neutral": { "time": 0 } },
          "animations": { "tick": { "loop": true, "keys": [[0, "neutral"], [60, "neutral", "linear", { "time": 360 }]] } }
        }
        """;

    /// <summary>
    /// xUnit creates an instance for each test, so each test has its own folder and can add files
    /// to it.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly RecordingGraphics _graphics = new();
    private readonly Skeleton _clock;

    public SkeletonDrawingTests()
    {
        WriteFile("rigs/clock.svg", RigSvg);
        // The replacement shortens only the default hand from 60 to 30 units; the path of the long
        // skin ends in 90 and doesn't match.
        WriteFile("skins/hands/short.svg", RigSvg.Replace("L2 60L-2 60", "L2 30L-2 30"));
        WriteFile("motions/clock.motion.json", MotionJson);
        WriteFile("things/clock.xml", """<object name="clock"><Skeleton data="clock" /></object>""");
        World.Start(new WorldOptions(_folder, _graphics));
        World.Skeletons.LightColor = Color.Transparent;
        new SceneObject("camera").Add<Camera>();
        _clock = World.Assets.Template("things/clock")!.Create().Get<Skeleton>()!;
    }

    public void Dispose()
    {
        World.Stop();
        Directory.Delete(_folder, recursive: true);
    }

    private void WriteFile(string path, string text)
    {
        var file = Path.Combine(_folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>Otherwise, a unit would be invisible for a moment when it appears.</summary>
    [Fact]
    public void ImagesAreLoadedBeforeUnitFirstAppears()
    {
        WriteFile("rigs/pooled.svg", RigSvg);
        WriteFile("things/pooled.xml", """<object name="pooled"><Skeleton data="pooled" /></object>""");
        var unit = World.Assets.Template("things/pooled")!.CreateInactive();
        // The unit is still inactive in this frame, so its images are loaded only if creating it
        // was enough to request them.
        World.RunFrame();
        World.Assets.Atlas.WaitForAll();
        unit.ActiveSelf = true;
        Assert.True(unit.Get<Skeleton>()!.IsSkinReady);
    }

    /// <summary>Otherwise, a hero would flash in his default colours when he appears in a costume.</summary>
    [Fact]
    public void RecolouredUnitIsReadyOnceItsOwnImagesAreLoaded()
    {
        DrawAndGetHeights();
        _clock.Glow = new Color(1, 0, 0);
        // No frame has run since the colour was set, so the setter alone must make the skin count
        // as not ready.
        Assert.False(_clock.IsSkinReady);
        World.Assets.Atlas.WaitForAll();
        Assert.True(_clock.IsSkinReady);
    }

    /// <summary>Heights of the drawn quads in drawing order, in hundredths of a world unit.</summary>
    private string DrawAndGetHeights(bool waitsForSprites = true)
    {
        if (waitsForSprites)
        {
            // The first frame makes the skeletons request their images. Without waiting for these,
            // the next frame would still show the previous ones.
            World.RunFrame();
            World.Assets.Atlas.WaitForAll();
        }
        World.RunFrame();
        var heights = new List<string>();
        // A quad consists of two triangles, that is six vertices in a row.
        for (var i = 0; i < _graphics.Vertices.Length; i += 6)
        {
            var quad = _graphics.Vertices.Slice(i, 6).ToArray();
            // Quads whose colour is zero are invisible and left out. A quad from Y = 0 to Y = 1.02
            // gives "102".
            if (quad[0].Color != 0) heights.Add($"{MathF.Round((quad.Max(c => c.Position.Y) - quad.Min(c => c.Position.Y)) * 100)}");
        }
        return string.Join(' ', heights);
    }

    private sealed class FlagRenderer : Renderer
    {
        /// <summary>
        /// A height of 0.1 world units appears as "10", unlike any part of the clock.
        /// </summary>
        protected internal override void Draw(Batch batch) => batch.Fill(Matrix3x2.Identity, new Area(0, 0, 1, 0.1f), Color.White);
    }

    [Fact]
    public void SkeletonWithoutDataDrawsAPlaceholder()
    {
        // The clock is hidden so that the six vertices, one quad, can only come from the skeleton
        // without data.
        _clock.Object.ActiveSelf = false;
        new SceneObject("nobody").Add<Skeleton>();
        World.RunFrame();
        World.Assets.Atlas.WaitForAll();
        World.RunFrame();
        Assert.Equal(6, _graphics.Vertices.Length);
    }

    [Fact]
    public void PartsUseSkinsSpritesOrdersAndAttachedRenderers()
    {
        Assert.Equal("102 62", DrawAndGetHeights());
        Assert.Equal(1, _graphics.Calls.Length);

        _clock.ApplySkins("long");
        Assert.Equal("102 92", DrawAndGetHeights());
        _clock.ApplySkins("long", "hands/short");
        // While the new skin's images are still loading, the old ones stay visible, so that the
        // hand doesn't disappear for a moment.
        Assert.Equal("102 92", DrawAndGetHeights(waitsForSprites: false));
        // The skin named last wins: the hand is 32 high, although the long skin has one, too.
        Assert.Equal("102 32", DrawAndGetHeights());
        _clock.ApplySkins();

        var hand = _clock.Part("hand")!;
        // An order of -1 moves the hand before the post. The flag attached to it moves along and
        // is drawn right after it.
        hand.Order = -1;
        _clock.Part("hand")!.AttachedRenderer = new SceneObject("flag").Add<FlagRenderer>();
        Assert.Equal("62 10 102", DrawAndGetHeights());
        hand.Sprite = World.Assets.Atlas.CreateSprite("sword", new Vector2(8, 80), canvas => canvas.Clear());
        // A sprite made in code has exactly its given height of 80, without the two additional
        // units of the rig's images.
        Assert.Equal("80 10 102", DrawAndGetHeights());
        hand.Visible = false;
        // Hiding a part hides only its own image, not the attached renderer.
        Assert.Equal("10 102", DrawAndGetHeights());
        // The reset restores the part's image, order and visibility, but keeps the attached
        // renderer: the flag is still drawn, now after the hand in its usual place.
        _clock.ResetPose();
        Assert.Equal("102 62 10", DrawAndGetHeights());
        hand.AttachedRenderer = null;
        // A detached flag is still an active object in the scene, so it continues to be drawn.
        Assert.Equal("102 62 10", DrawAndGetHeights());
    }

    [Fact]
    public void UiSkeletonStandsOnTheLowerEdgeAndFadesWithItsGroup()
    {
        var panel = SceneObject.CreateUi("panel");
        panel.Transform.Object.Add<Canvas>();
        var element = SceneObject.CreateUi("clock", panel.Transform);
        var rect = (UiTransform)element.Transform;
        rect.SizeDelta = new Vector2(100, 600);
        element.Add<Skeleton>(s => s.Data = World.Assets.Get<SkeletonData>("clock"));
        // Without the other clock, the lowest vertex must belong to the one in the panel.
        _clock.Object.Destroy();
        World.RunFrame();
        World.Assets.Atlas.WaitForAll();
        World.RunFrame();
        var lowestY = _graphics.Vertices.ToArray().Min(vertex => vertex.Position.Y);
        // The element is 600 high and centred, so its lower edge is at -600 / 2 = -300.
        Assert.Equal(-300, lowestY, 1.5f);
        panel.Add<UiGroup>(group => group.Alpha = 0);
        World.RunFrame();
        // A fully faded group must not submit vertices at all, not even transparent ones.
        Assert.Equal(0, _graphics.Vertices.Length);
    }
}
