/*
 * Checks the pixels that text leaves on the screen. Each test starts its own world with a
 * BitmapGraphics of a chosen window size, adds a label through AddLabel, runs frames and reads the
 * window back. The world must exist before the label, and a frame must be drawn before reading.
 * FindDrawnArea and FindDrawnCenterY turn the pixels into bounds and a position to compare with
 * the layout.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class TextRenderingTests
{
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1440)]
    public void DrawnTextHasItsMeasuredSize(int width, int height)
    {
        using var world = new TestWorld(new BitmapGraphics(width, height));
        var label = AddLabel("HEH");
        world.Step(2);

        var drawnArea = FindDrawnArea(width, height);
        // The canvas scales with the window's height: at 720 pixels the scale is 2/3, so capitals
        // of a size of 100 are expected to be 100 * 0.727 * 2/3 = 48.5 pixels high.
        var scale = height / 1080f;
        var expected = new Vector2(label.PreferredWidth, label.Size * 0.727f) * scale;
        // The drawn width is a little smaller, since the measured one includes the empty space
        // beside the outer letters.
        Assert.InRange(drawnArea.Width, expected.X * 0.85f, expected.X);
        Assert.InRange(drawnArea.Height, expected.Y - 1, expected.Y + 2);
        Assert.InRange((drawnArea.Center - new Vector2(width, height) / 2).Length(), 0, 1.5f);
    }

    /// <summary>A text must not tremble on a button that moves slowly, or on a list that is scrolled pixel by pixel.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(1)]
    [InlineData(0.3f, 1)]
    public void MovingTextIsDrawnWhereItIs(float pixelsPerFrame, int skippedFrames = 0)
    {
        using var world = new TestWorld(new BitmapGraphics(1920, 1080));
        var label = AddLabel("Eight");
        // Starts between two pixels, so that staying on the grid is not a coincidence of the
        // position.
        label.Rect.AnchoredPosition = new Vector2(0, 0.5f);
        world.Step(2);
        var drawnY = FindDrawnCenterY();
        for (var frame = 0; frame < 6; frame++)
        {
            label.Rect.AnchoredPosition += new Vector2(0, pixelsPerFrame);
            // Frames that aren't drawn must not make a moving text seem to rest, so the expected
            // movement is the same as without them.
            for (var i = 0; i < skippedFrames; i++) World.RunFrame(draw: false);
            world.Step();
            var previousY = drawnY;
            // Rows count downwards while the label moves up, so the previous position minus the
            // new one is positive. The second frame is not checked, because it also makes up for
            // the rounding of the first.
            drawnY = FindDrawnCenterY();
            // The text stays on the pixel grid if it moves only once. In the second frame, it leaves the grid.
            if (frame == 0) Assert.Equal(MathF.Round(previousY - drawnY), previousY - drawnY, 0.05f);
            else if (frame > 1) Assert.Equal(pixelsPerFrame, previousY - drawnY, 0.1f);
        }
    }

    [Fact]
    public void TextIsRedrawnAfterItsGlyphsWereEvicted()
    {
        using var world = new TestWorld(new BitmapGraphics(960, 540));
        var label = AddLabel("Eightfold");
        world.Step(2);
        var before = World.Painter.Graphics.Read(null);

        // Hidden labels don't use their glyphs, so these may be evicted while the loop fills the
        // pages.
        label.Object.ActiveSelf = false;
        var face = Fonts.GetFace(FontWeight.Bold, italic: false);
        var glyph = face.OutlineFont.GetGlyph('M');
        // Each outline width makes a new key and thus another large glyph. The frames in between
        // let the label's glyphs go unused for a while.
        for (var outline = 0; outline < 240; outline++)
        {
            if (outline % 40 == 0) world.Step(2);
            World.Glyphs.Get(face, new GlyphKey(face.Id, glyph, 400, 0, outline / 4f, 0));
        }

        label.Object.ActiveSelf = true;
        world.Step();
        // Compares each byte, so a glyph that is missing or taken from a reused place would show.
        Assert.Equal(before, World.Painter.Graphics.Read(null));
    }

    [Fact]
    public void HugeGlyphsLeaveTheWhiteAreaOfTheirPageFree()
    {
        using var world = new TestWorld(new BitmapGraphics(960, 540));
        var face = Fonts.GetFace(FontWeight.Bold, italic: false);
        var glyph = face.OutlineFont.GetGlyph('H');
        // Tries sizes around the largest that still get a page, and skips those that get none. The
        // zero position is the corner of the page, where a glyph would cover the white area.
        for (var size = 1380; size < 1420; size++)
            if (World.Glyphs.Get(face, new GlyphKey(face.Id, glyph, size, 0, 0, 0)) is { Page: not null } image)
                Assert.NotEqual(default, image.Position);
    }

    /// <summary>The white text can only be seen on its white background by its shadow.</summary>
    [Fact]
    public void ShadowIsDarkByDefault()
    {
        using var world = new TestWorld(new BitmapGraphics(960, 540));
        AddLabel("Eightfold").Shadow = new Vector2(0, -6);
        // The image sits on the label's parent, so it is drawn behind the text although it is
        // added later.
        World.Scenes.Find("canvas")!.Add<Image>();
        world.Step(2);
        Assert.Contains(World.Painter.Graphics.Read(null), channel => channel < 64);
    }

    /// <summary>
    /// Reuses the canvas if the scene has one. The label is far larger than the texts in here need,
    /// so they stay on one line, centred in the window.
    /// </summary>
    private static Text AddLabel(string content)
    {
        var canvas = World.Scenes.Find("canvas") is { } existing ? existing : SceneObject.CreateUi("canvas");
        if (canvas.Get<Canvas>() == null) canvas.Add<Canvas>();
        var label = SceneObject.CreateUi(content, canvas.Transform).Add<Text>();
        label.Rect.Size = new Vector2(1600, 400);
        label.Size = 100;
        label.Content = content;
        return label;
    }

    /// <summary>Centre of everything drawn, weighted by its brightness.</summary>
    private static float FindDrawnCenterY()
    {
        var pixels = World.Painter.Graphics.Read(null);
        var (sum, weightedSum) = (0d, 0d);
        // Takes red as the brightness. Pixels have 4 bytes and rows 1920 pixels, so byte 7684 is
        // pixel 1921 in row 1. This only works for windows of that width.
        for (var i = 0; i < pixels.Length; i += 4)
            (sum, weightedSum) = (sum + pixels[i], weightedSum + pixels[i] * (double)(i / 4 / 1920));
        return (float)(weightedSum / sum);
    }

    /// <summary>Bounds of all pixels that aren't black.</summary>
    private static Area FindDrawnArea(int width, int height)
    {
        var pixels = World.Painter.Graphics.Read(null);
        // The bounds start inside out, so the first pixel found sets both corners. The maximum is
        // one further, which makes a single pixel 1 wide. Faint edge pixels, with red up to 64,
        // don't count.
        var (min, max) = (new Vector2(width, height), Vector2.Zero);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                if (pixels[(y * width + x) * 4] > 64)
                    (min, max) = (Vector2.Min(min, new Vector2(x, y)), Vector2.Max(max, new Vector2(x + 1, y + 1)));
        return Area.Between(min, max);
    }
}
