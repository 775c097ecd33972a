/*
 * Each test gets a fresh window of 192 x 108 pixels and a world that draws into it, places sprites
 * with AddSprite and compares single pixels of a screenshot. The test sprites are generated in
 * code, so the expected colours follow from simple arithmetic. RenderFrame runs a frame and
 * captures it, and ColorAt translates world positions to pixels and rounds their colours to three
 * hex digits. Warnings and errors from the log are gathered in _loggedProblems, which the tests
 * check at their end.
 */
using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine.Tests.Drawing;

/// <summary>Renders in a real window and checks the resulting pixels.</summary>
public sealed class WindowTests : IDisposable
{
    private static readonly Color Red = new(1, 0, 0);
    /// <summary>
    /// Field initialisers run before the constructor's body, so on Linux the virtual display is
    /// there and DISPLAY is set before the window opens.
    /// </summary>
    private readonly VirtualScreen _screen = new();
    private readonly List<string> _loggedProblems = [];
    private readonly Window _window;
    private readonly Camera _camera;
    private readonly Sprite _sprite;

    public WindowTests()
    {
        // Subscribed first, so that problems while the window opens and the world starts are
        // recorded, too.
        Log.MessageLogged += OnMessageLogged;
        _window = new Window("test", 192, 108);
        _window.Open();
        World.Start(new WorldOptions(TestWorld.ContentFolder, _window.Graphics));
        // The blue of 0.8 appears as #00C in the expected colours, since 0.8 * 255 = 204 and 204 /
        // 17 = 12.
        _camera = new SceneObject("camera").Add<Camera>(camera => camera.Background = new Color(0, 0, 0.8f));
        _sprite = CreateTestSprite();
    }

    public void Dispose()
    {
        // Tears down in reverse order: the world draws with the window's graphics, and the window
        // needs its display.
        World.Stop();
        _window.Dispose();
        _screen.Dispose();
        Log.MessageLogged -= OnMessageLogged;
    }

    [Fact]
    public void SpritesHaveTheRequestedColours()
    {
        AddSprite(-8, sprite => { });
        // Blends with the background: white gives 0.4 red and green and 0.4 + 0.6 * 0.8 = 0.88
        // blue, which is #66D. Black leaves 0.6 * 0.8 = 0.48 blue, which is #007.
        AddSprite(-5, sprite => sprite.Color = new Color(1, 1, 1, 0.4f));
        // White saturates to #FFF, while black adds nothing and leaves the background's #00C.
        AddSprite(-2, sprite => sprite.Additive = true);
        // The tint replaces black and leaves white as it is.
        AddSprite(1, sprite => sprite.DarkTint = Red);
        AddSprite(4, sprite => sprite.FlipX = true);
        AddSprite(7, sprite => sprite.Material = new Material("grey"));
        World.RunFrame();
        AssertRow("#FFF #000  #66D #007  #FFF #00C  #FFF #F00  #000 #FFF  #FFF #000");

        // Post-processing passes and a lower resolution must not flip the image.
        _camera.PostProcessingPasses.Add(new Material("grey").Set("amount", 0));
        // With an amount of 0 the pass keeps the colours, so the same row is expected after the
        // image went through it.
        AssertRow("#FFF #000  #66D #007  #FFF #00C  #FFF #F00  #000 #FFF  #FFF #000");
        _camera.PostProcessingPasses.Add(new Material("grey"));
        World.Painter.Resolution = new Vector2(96, 54);
        var grey = RenderFrame();
        // The third point lies between the first two sprites. The blue background there has become
        // a dark grey, which proves that the pass covers the whole image. Positions are the same
        // as at full resolution.
        Assert.Equal("#FFF #000 #111", $"{ColorAt(grey, -8.5f, 0.5f)} {ColorAt(grey, -7.5f, 0.5f)} {ColorAt(grey, -6.5f, 0.5f)}");
        Assert.Empty(_loggedProblems);
    }

    [Fact]
    public void MaskedSpriteIsOnlyVisibleWithinItsMasks()
    {
        // The sprite is disabled, so that it only appears through its masks. It spans x from -15
        // to 15, with its white half left of 0 and its black half right of it.
        var maskedSprite = AddSprite(0, sprite => (sprite.Size, sprite.Enabled) = (new Vector2(30, 4), false));
        foreach (var x in (int[])[-8, 5])
        {
            var mask = new SceneObject("mask").Add<SpriteMask>(mask => mask.Sprite = CreateMaskSprite());
            mask.Transform.Position = new Vector3(x, 0, 0);
            mask.MaskedRenderers.Add(maskedSprite);
        }
        var screenshot = RenderFrame();
        // The large sprite only shows through the opaque left half of each mask: its white side in the first mask, its black side in the second.
        Assert.Equal("#FFF #00C #00C", $"{ColorAt(screenshot, -8.5f, 0.5f)} {ColorAt(screenshot, -7.5f, 0.5f)} {ColorAt(screenshot, -5, 0.5f)}");
        // The second point is in the transparent half of the second mask. The third is in the
        // sprite's lower half, which is green.
        Assert.Equal("#000 #00C #0F0", $"{ColorAt(screenshot, 4.5f, 0.5f)} {ColorAt(screenshot, 5.5f, 0.5f)} {ColorAt(screenshot, 4.5f, -0.5f)}");
        Assert.Empty(_loggedProblems);
    }

    [Fact]
    public void EveryShaderCompiles()
    {
        // Turns paths into shader names: shaders/grey.glsl becomes grey.
        var shaders = World.Assets.FindFiles("shaders", ".glsl").Select(file => file["shaders/".Length..^".glsl".Length]).ToList();
        Assert.NotEmpty(shaders);
        foreach (var shader in shaders) AddSprite(0, sprite => sprite.Material = new Material(shader));
        World.RunFrame();
        Assert.Empty(_loggedProblems);

        // A broken shader is logged, and its sprites are drawn without it.
        var content = Directory.CreateTempSubdirectory();
        Directory.CreateDirectory(Path.Combine(content.FullName, "shaders"));
        File.WriteAllText(Path.Combine(content.FullName, "shaders", "broken.glsl"), "vec4 shade()\n{\n    return nonsense;\n}\n");
        // Restarts the world on a content folder that only holds the broken shader. The window's
        // graphics are passed on, so the texture of _sprite stays usable, but the camera has to be
        // created anew.
        World.Stop();
        World.Start(new WorldOptions(content.FullName, _window.Graphics));
        new SceneObject("camera").Add<Camera>();
        AddSprite(0, sprite => sprite.Material = new Material("broken"));
        Assert.Equal("#FFF", ColorAt(RenderFrame(), -0.5f, 0.5f));
        Assert.Contains(_loggedProblems, problem => problem.Contains("broken.glsl"));
        // The unknown name is in the third line of the shader's file, and the log has to point
        // there.
        Assert.Contains(_loggedProblems, problem => problem.Contains(":3"));
        content.Delete(recursive: true);
    }

    /// <summary>
    /// The given action runs after the defaults are set, so it can override them, such as the size
    /// of 2 x 2 units.
    /// </summary>
    private SpriteRenderer AddSprite(float x, Action<SpriteRenderer> configure)
    {
        var sceneObject = new SceneObject("picture");
        sceneObject.Transform.Position = new Vector3(x, 0, 0);
        return sceneObject.Add<SpriteRenderer>(sprite =>
        {
            (sprite.Sprite, sprite.Size) = (_sprite, new Vector2(2));
            configure(sprite);
        });
    }

    /// <summary>Checks a pixel in the upper left and one in the upper right quarter of each sprite. The sprites are 3 units apart.</summary>
    private static void AssertRow(string colors)
    {
        var screenshot = RenderFrame();
        // Two colours belong to each sprite, so i / 2 is the sprite and i % 2 its half. For i = 3,
        // x is -8 + 1 * 3 + 0.5 = -4.5. Double spaces only group the pairs for the reader.
        var actual = colors.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select((_, i) => ColorAt(screenshot, -8 + i / 2 * 3 + (i % 2 == 0 ? -0.5f : 0.5f), 0.5f));
        Assert.Equal(colors.Replace("  ", " "), string.Join(' ', actual));
    }

    private static SKBitmap RenderFrame()
    {
        World.RunFrame();
        using var image = World.Painter.TakeScreenshot();
        return SKBitmap.FromImage(image);
    }

    private static string ColorAt(SKBitmap screenshot, float x, float y)
    {
        // The window's centre is at pixel (96, 54), a unit is 10 pixels and y points up in the
        // world but down in the image: (-8.5, 0.5) is pixel (11, 49).
        var color = screenshot.GetPixel((int)(96 + x * 10), (int)(54 - y * 10));
        return $"#{Digit(color.Red)}{Digit(color.Green)}{Digit(color.Blue)}";

        // Rounds to 4 bits per channel, since graphics cards differ in the lowest bits.
        static string Digit(byte channel) => ((int)MathF.Round(channel / 17f)).ToString("X");
    }

    /// <summary>White at the upper left, black at the upper right, green below.</summary>
    private static Sprite CreateTestSprite() => CreateSprite((x, y) => y >= 4 ? new Color(0, 1, 0) : x < 4 ? Color.White : Color.Black);

    /// <summary>White on the left, transparent on the right.</summary>
    private static Sprite CreateMaskSprite() => CreateSprite((x, _) => x < 4 ? Color.White : new Color(0, 0, 0, 0));

    private static Sprite CreateSprite(Func<int, int, Color> colorAt)
    {
        var pixels = new byte[8 * 8 * 4];
        // Rows run from top to bottom with 8 pixels of 4 bytes each: i = 12 is column 4 of row 1
        // and starts at byte 48.
        for (var i = 0; i < 64; i++) BitConverter.TryWriteBytes(pixels.AsSpan(i * 4), colorAt(i % 8, i / 8).Packed);
        var texture = World.Painter.Graphics.CreateTexture(8, 8);
        World.Painter.Graphics.Write(texture, 0, 0, 8, 8, pixels);
        return new Sprite("test", new Vector2(200)) { Texture = texture, UvArea = new Area(0, 0, 1, 1) };
    }

    private void OnMessageLogged(LogLevel level, string text)
    {
        if (level != LogLevel.Info) _loggedProblems.Add(text);
    }
}
