using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine.Tests.Drawing;

/// <summary>Renders in a real window and checks the resulting pixels.</summary>
public sealed class WindowTests : IDisposable
{
    private static readonly Color Red = new(1, 0, 0);
    private readonly VirtualScreen _screen = new();
    private readonly List<string> _complaints = [];
    private readonly Window _window;
    private readonly Camera _camera;
    private readonly Sprite _sprite;

    public WindowTests()
    {
        Log.MessageLogged += Listen;
        _window = new Window("test", 192, 108);
        _window.Open();
        World.Start(new WorldOptions(TestWorld.ContentFolder, _window.Graphics));
        _camera = new SceneObject("camera").Add<Camera>(camera => camera.Background = new Color(0, 0, 0.8f));
        _sprite = Checked();
    }

    public void Dispose()
    {
        World.Stop();
        _window.Dispose();
        _screen.Dispose();
        Log.MessageLogged -= Listen;
    }

    [Fact]
    public void PixelsHaveTheColoursAskedFor()
    {
        Put(-8, sprite => { });
        Put(-5, sprite => sprite.Color = new Color(1, 1, 1, 0.4f));
        Put(-2, sprite => sprite.Additive = true);
        Put(1, sprite => sprite.Dark = Red);
        Put(4, sprite => sprite.FlipX = true);
        Put(7, sprite => sprite.Material = new Material("grey"));
        World.Frame();
        AssertRow("#FFF #000  #66D #007  #FFF #00C  #FFF #F00  #000 #FFF  #FFF #000");

        // Post-processing passes and a lower resolution must not flip the image.
        _camera.Passes.Add(new Material("grey").Set("amount", 0));
        AssertRow("#FFF #000  #66D #007  #FFF #00C  #FFF #F00  #000 #FFF  #FFF #000");
        _camera.Passes.Add(new Material("grey"));
        World.Painter.Resolution = new Vector2(96, 54);
        var grey = Frame();
        Assert.Equal("#FFF #000 #111", $"{At(grey, -8.5f, 0.5f)} {At(grey, -7.5f, 0.5f)} {At(grey, -6.5f, 0.5f)}");
        Assert.Empty(_complaints);
    }

    [Fact]
    public void AMaskShowsOnlyItsShape()
    {
        var inside = Put(0, sprite => (sprite.Size, sprite.Enabled) = (new Vector2(30, 4), false));
        foreach (var x in (int[])[-8, 5])
        {
            var mask = new SceneObject("mask").Add<SpriteMask>(mask => mask.Sprite = Holed());
            mask.Transform.Position = new Vector3(x, 0, 0);
            mask.MaskedRenderers.Add(inside);
        }
        var picture = Frame();
        // The large sprite only shows through the opaque left half of each mask: its white side in the first mask, its black side in the second.
        Assert.Equal("#FFF #00C #00C", $"{At(picture, -8.5f, 0.5f)} {At(picture, -7.5f, 0.5f)} {At(picture, -5, 0.5f)}");
        Assert.Equal("#000 #00C #0F0", $"{At(picture, 4.5f, 0.5f)} {At(picture, 5.5f, 0.5f)} {At(picture, 4.5f, -0.5f)}");
        Assert.Empty(_complaints);
    }

    [Fact]
    public void EveryShaderCompiles()
    {
        var shaders = World.Assets.FindFiles("shaders", ".glsl").Select(file => file["shaders/".Length..^".glsl".Length]).ToList();
        Assert.NotEmpty(shaders);
        foreach (var shader in shaders) Put(0, sprite => sprite.Material = new Material(shader));
        World.Frame();
        Assert.Empty(_complaints);

        // A broken shader is logged, and its sprites are drawn without it.
        var content = Directory.CreateTempSubdirectory();
        Directory.CreateDirectory(Path.Combine(content.FullName, "shaders"));
        File.WriteAllText(Path.Combine(content.FullName, "shaders", "broken.glsl"), "vec4 shade()\n{\n    return nonsense;\n}\n");
        World.Stop();
        World.Start(new WorldOptions(content.FullName, _window.Graphics));
        new SceneObject("camera").Add<Camera>();
        Put(0, sprite => sprite.Material = new Material("broken"));
        Assert.Equal("#FFF", At(Frame(), -0.5f, 0.5f));
        Assert.Contains(_complaints, complaint => complaint.Contains("broken.glsl"));
        Assert.Contains(_complaints, complaint => complaint.Contains(":3"));
        content.Delete(recursive: true);
    }

    private SpriteRenderer Put(float x, Action<SpriteRenderer> fill)
    {
        var home = new SceneObject("picture");
        home.Transform.Position = new Vector3(x, 0, 0);
        return home.Add<SpriteRenderer>(sprite =>
        {
            (sprite.Sprite, sprite.Size) = (_sprite, new Vector2(2));
            fill(sprite);
        });
    }

    /// <summary>Checks a pixel in the upper left and one in the upper right quarter of each sprite. The sprites are 3 units apart.</summary>
    private static void AssertRow(string colors)
    {
        var picture = Frame();
        var seen = colors.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select((_, i) => At(picture, -8 + i / 2 * 3 + (i % 2 == 0 ? -0.5f : 0.5f), 0.5f));
        Assert.Equal(colors.Replace("  ", " "), string.Join(' ', seen));
    }

    private static SKBitmap Frame()
    {
        World.Frame();
        using var image = World.Painter.TakeScreenshot();
        return SKBitmap.FromImage(image);
    }

    private static string At(SKBitmap picture, float x, float y)
    {
        var color = picture.GetPixel((int)(96 + x * 10), (int)(54 - y * 10));
        return $"#{Digit(color.Red)}{Digit(color.Green)}{Digit(color.Blue)}";

        // Rounds to 4 bits per channel, since graphics cards differ in the lowest bits.
        static string Digit(byte part) => ((int)MathF.Round(part / 17f)).ToString("X");
    }

    /// <summary>White at the upper left, black at the upper right, green below.</summary>
    private static Sprite Checked() => Paint((x, y) => y >= 4 ? new Color(0, 1, 0) : x < 4 ? Color.White : Color.Black);

    /// <summary>White on the left, transparent on the right.</summary>
    private static Sprite Holed() => Paint((x, _) => x < 4 ? Color.White : new Color(0, 0, 0, 0));

    private static Sprite Paint(Func<int, int, Color> paint)
    {
        var pixels = new byte[8 * 8 * 4];
        for (var i = 0; i < 64; i++) BitConverter.TryWriteBytes(pixels.AsSpan(i * 4), paint(i % 8, i / 8).Packed);
        var texture = World.Painter.Graphics.CreateTexture(8, 8);
        World.Painter.Graphics.Write(texture, 0, 0, 8, 8, pixels);
        return new Sprite("test", new Vector2(200)) { Texture = texture, UvArea = new Area(0, 0, 1, 1) };
    }

    private void Listen(LogLevel level, string text)
    {
        if (level != LogLevel.Info) _complaints.Add(text);
    }
}
