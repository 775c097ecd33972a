/*
 * Runs the engine's sprite atlas on bitmaps in memory and reads back the pixels that it has drawn.
 * The constructor starts the static World on a temporary content folder and Dispose stops it, so
 * tests write their SVG files first and then request sprites. Drawing finishes later than the
 * request, so a test calls WaitForAll before it looks at pixels. Tests of the disk cache restart
 * the world in the same folder, which leaves the files as the link between two runs. Log messages
 * are collected, as several tests demand none or exactly one.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Eightfold.Engine.Tests;

public sealed class AtlasTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("content").FullName;
    private readonly BitmapGraphics _graphics = new(1920, 1080);
    private readonly List<string> _logMessages = [];

    public AtlasTests()
    {
        // Subscribed before the start, so that messages from the start are collected too.
        Log.MessageLogged += OnMessageLogged;
        World.Start(new WorldOptions(_folder, _graphics));
    }

    public void Dispose()
    {
        // The world stops before its folder is deleted. The log event is static and would
        // otherwise keep this instance and go on calling it.
        World.Stop();
        Log.MessageLogged -= OnMessageLogged;
        Directory.Delete(_folder, recursive: true);
    }

    private void OnMessageLogged(LogLevel level, string text) => _logMessages.Add(text);

    [Fact]
    public void SpriteSizeIsKnownBeforeItsPixelsAreReady()
    {
        // The view box starts at 10, 10, so the blue rectangle covers the sprite's left half, x
        // from 0 to 9, and the half-transparent red one shows in the right half.
        WriteFile("art/common/box.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="10 10 20 10" data-pivot="0.5 0" data-border="3">
              <rect x="10" y="10" width="20" height="10" fill="#ff0000" fill-opacity="0.5"/>
              <rect x="10" y="10" width="10" height="10" fill="#0000ff"/>
            </svg>
            """);
        var sprite = World.Assets.Sprite("common/box")!;
        // Size, pivot and border come from the attributes of the root element, so layout can use
        // them before anything is drawn.
        Assert.Equal((new Vector2(20, 10), new Vector2(0.5f, 0), new Vector4(3)), (sprite.Size, sprite.Pivot, sprite.Border));
        Assert.False(((IAsset)sprite).IsReady);

        World.Assets.Atlas.WaitForAll();
        Assert.Equal((20, 10), SizeInPixels(sprite));
        // Opaque blue, as the red byte is the lowest one.
        Assert.Equal(0xFFFF0000u, PixelAt(sprite, 1, 1));
        // Colours are premultiplied: red 255 at an opacity of 0.5 is stored as 0x80, like the
        // alpha.
        Assert.Equal(0x80000080u, PixelAt(sprite, 15, 9));
        // The sprite's edge pixels are repeated around it, so that neighbours don't bleed in.
        Assert.Equal(0xFFFF0000u, PixelAt(sprite, -1, -1));
        Assert.Equal(0x80000080u, PixelAt(sprite, 20, 10));
        Assert.Empty(_logMessages);

        var oldTexture = sprite.Texture!;
        // Twice the output height doubles the resolution, from 20 x 10 to 40 x 20 pixels. The old
        // texture stays in use until the new one is ready, so the sprite doesn't vanish meanwhile,
        // and is then released.
        World.Assets.Atlas.OutputHeight = 2160;
        Assert.Same(oldTexture, sprite.Texture);
        World.Assets.Atlas.WaitForAll();
        Assert.Equal((40, 20), SizeInPixels(sprite));
        Assert.DoesNotContain(oldTexture, _graphics.Textures);
    }

    /// <summary>A clipped edge isn't noticeable on a small icon, but it is on an enlarged sprite.</summary>
    [Fact]
    public void EnlargedSpriteShowsContentBeyondItsEdge()
    {
        WriteFile(
            "art/blade.svg",
            """
            <svg xmlns="http://www.w3.org/2000/svg" width="10" height="10" data-pivot="0.5 0"><rect x="4" y="-1" width="2" height="8" fill="#f00"/></svg>
            """);
        var sprite = World.Assets.Sprite("blade")!;
        var large = sprite.Enlarged(4);
        // The margin of 2 is added on each side and isn't part of the body size: 10 + 2 + 2 = 14.
        Assert.Equal((sprite.BodySize, new Vector4(2)), (large.BodySize, large.Margin));
        // The pivot stays at the same point of the drawing. It was at (5, 0), the margin moves it
        // to (7, 2), and it is stored as a fraction of the new size 14.
        Assert.Equal(new Vector2(7, 2) / 14, large.Pivot);
        World.Assets.Atlas.WaitForAll();
        // The enlarged sprite has 14 units at 4 pixels each, so 56.
        Assert.Equal((10, 56), (WidthInPixels(sprite), WidthInPixels(large)));

        static int WidthInPixels(Sprite sprite) => (int)MathF.Round(sprite.UvArea.Size.X * sprite.Texture!.Width);
    }

    [Fact]
    public void SmallSpritesShareAPageAndLargeOnesHaveTheirOwn()
    {
        // The fixed seed gives the same sizes in each run.
        var random = new Random(5);
        var sprites = new List<Sprite>();
        for (var i = 0; i < 200; i++)
        {
            // Each sprite gets its own number as its colour. Numbers up to 200 fit into the blue
            // byte, so a pixel tells which sprite it belongs to.
            var color = new SKColor((uint)(0xFF000000 | i + 1));
            sprites.Add(World.Assets.Atlas.CreateSprite($"{i}", new Vector2(random.Next(10, 200), random.Next(10, 200)), canvas => canvas.Clear(color)));
        }
        var large = World.Assets.Atlas.CreateSprite("sky", new Vector2(1920, 1080), canvas => canvas.Clear(SKColors.White));
        World.Assets.Atlas.WaitForAll();

        Assert.Equal((1920, 1080), (large.Texture!.Width, large.Texture.Height));
        Assert.InRange(sprites.Select(sprite => sprite.Texture).Distinct().Count(), 1, 2);
        // Checks a pixel inside and, at two opposite corners, the second pixel beyond the edge. A
        // neighbour placed too close would show its own number there. SKColor has red above blue
        // and PixelAt blue above red, so the two bytes are swapped back: 0xFFC80000 becomes 200.
        foreach (var (sprite, number) in sprites.Select((sprite, i) => (sprite, (uint)i + 1)))
            foreach (var (x, y) in ((int, int)[])[(-2, -2), ((int)sprite.Size.X + 1, (int)sprite.Size.Y + 1), (5, 5)])
                Assert.Equal(number, PixelAt(sprite, x, y) >> 16 & 255 | (PixelAt(sprite, x, y) & 255) << 16);
    }

    /// <summary>The next scene can show a sprite at once, or request it while it is built, such as that of a boss who appears later.</summary>
    [Fact]
    public void LargeTextureThatTheNextSceneDoesNotUseIsReleased()
    {
        var sky = World.Assets.Atlas.CreateSprite("sky", new Vector2(1920, 1080), canvas => canvas.Clear(SKColors.White));
        var boss = World.Assets.Atlas.CreateSprite("boss", new Vector2(1920, 1080), canvas => canvas.Clear(SKColors.Red));
        var sea = World.Assets.Atlas.CreateSprite("sea", new Vector2(1920, 1080), canvas => canvas.Clear(SKColors.Blue));
        World.Assets.Atlas.WaitForAll();
        // These reads come before the scene change and so don't protect a texture in the next
        // scene.
        var (skyTexture, bossTexture, seaTexture) = (sky.Texture!, boss.Texture!, sea.Texture!);
        // Asking for IsReady during the build is enough to keep the boss, though nothing shows it
        // yet.
        World.Scenes.Load("next", () => _ = boss.IsReady);
        World.RunFrame();
        // Reading Texture counts as use, which keeps the sky. The sea is looked up in the graphics
        // instead, as reading its Texture would count too.
        Assert.Same(skyTexture, sky.Texture);
        // Unused textures aren't released in the first frame, which leaves the new scene time to
        // show them.
        Assert.Contains(seaTexture, _graphics.Textures);
        for (var i = 0; i < 120; i++) World.RunFrame();
        Assert.Same(skyTexture, sky.Texture);
        Assert.Same(bossTexture, boss.Texture);
        Assert.DoesNotContain(seaTexture, _graphics.Textures);
        // Release isn't final. The sprite has no texture for now, but gets one again once the
        // atlas has drawn it anew.
        Assert.Null(sea.Texture);
        World.Assets.Atlas.WaitForAll();
        Assert.NotNull(sea.Texture);
    }

    /// <summary>Players can stay on the home screen for hours and open many panels there.</summary>
    [Theory]
    [InlineData(5, 5)]
    [InlineData(15, 1)]
    public void UnusedLargeTexturesAreReleasedWithinAScene(int spriteCount, int expectedTextures)
    {
        // World is static, so the one from the constructor has to stop before another can start
        // with smaller graphics. Dispose stops the new one.
        World.Stop();
        var graphics = new BitmapGraphics(192, 108);
        World.Start(new WorldOptions(_folder, graphics));
        World.RunFrame();
        var sprites = Enumerable.Range(0, spriteCount)
            .Select(i => World.Assets.Atlas.CreateSprite($"{i}", new Vector2(8000, 300), canvas => canvas.Clear(SKColors.White))).ToList();
        World.Assets.Atlas.WaitForAll();
        World.Assets.Atlas.TrimCache();
        // Only sprite 0 is read after the trim. Of 15 textures one is left after 120 frames, while
        // 5 are few enough to be kept without use.
        Assert.NotNull(sprites[0].Texture);
        for (var i = 0; i < 120; i++) World.RunFrame();
        Assert.Equal(expectedTextures, graphics.Textures.Count);
    }

    [Fact]
    public void LargeTextureOmitsEmptyRows()
    {
        // Only the rows 800 to 899 are painted.
        var hill = World.Assets.Atlas.CreateSprite("hill", new Vector2(1920, 1080),
            canvas => canvas.DrawRect(0, 800, 1920, 100, new SKPaint { Color = SKColors.Red }));
        World.Assets.Atlas.WaitForAll();
        // The texture has the 100 painted rows and 16 more, instead of 1080.
        Assert.Equal((1920, 116), (hill.Texture!.Width, hill.Texture.Height));
        // The UV area still stands for the whole sprite, so it reaches far beyond the texture:
        // 1080 / 116 is a height of about 9.3.
        Assert.Equal((1920, 1080), SizeInPixels(hill));
        // The rows next to the painted ones are in the texture and transparent.
        Assert.Equal((0u, 0xFF0000FFu, 0xFF0000FFu, 0u), (PixelAt(hill, 9, 799), PixelAt(hill, 9, 800), PixelAt(hill, 9, 899), PixelAt(hill, 9, 900)));
    }

    [Fact]
    public void CachedImagesAreRebuiltWhenChangedOrDamaged()
    {
        // Writes the drawing in the given colour, restarts the world and returns the middle pixel,
        // which comes from the cache or from a new drawing.
        uint PixelAfterRestart(string color)
        {
            WriteFile("art/a/dot.svg", $"<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'><rect width='9' height='9' fill='{color}'/></svg>");
            RestartWithCache();
            var sprite = World.Assets.Sprite("a/dot")!;
            World.Assets.Atlas.WaitForAll();
            return PixelAt(sprite, 4, 4);
        }

        Assert.Equal(0xFF0000FF, PixelAfterRestart("#f00"));
        var cacheFile = Assert.Single(CachedFiles);
        var cachedBytes = File.ReadAllBytes(cacheFile);
        Assert.Equal(0xFF0000FF, PixelAfterRestart("#f00"));
        // Half a file stands for a write that was cut short. The picture must still be right, and
        // the cache file must be replaced by one with the same bytes as before.
        File.WriteAllBytes(cacheFile, cachedBytes[..(cachedBytes.Length / 2)]);
        Assert.Equal(0xFF0000FF, PixelAfterRestart("#f00"));
        Assert.Equal(cachedBytes, File.ReadAllBytes(cacheFile));
        Assert.Equal(0xFF00FF00, PixelAfterRestart("#0f0"));
        // A damaged cache file is no problem worth a message, as it can be rebuilt.
        Assert.Empty(_logMessages);
    }

    /// <summary>The costumes of heroes have other colours than the heroes' drawings.</summary>
    [Fact]
    public void RecolouredRigsAreCachedSeparately()
    {
        WriteFile("rigs/eye.svg",
            "<svg xmlns='http://www.w3.org/2000/svg' data-glow='#f00'><g id='eye'><rect x='-20' y='-20' width='40' height='40' fill='#f00'/></g><g id='lid'/></svg>");
        // The glow colour replaces the one that the file declares in data-glow, so the square
        // appears in the given colour.
        uint PixelAfterRestart(Color glow)
        {
            RestartWithCache();
            var rig = World.Assets.Get<Rig>("eye")!;
            var sheet = rig.GetSheet(glow);
            World.Assets.Atlas.WaitForAll();
            // The area is a fraction of the sheet, so its centre is multiplied by the sheet's size
            // in pixels.
            var center = sheet.GetImages(rig.Parts[0]).Cells[0].Cell.SheetArea.Center;
            var (width, height) = SizeInPixels(sheet.Sprite);
            return PixelAt(sheet.Sprite, (int)(center.X * width), (int)(center.Y * height));
        }

        // The first run fills the cache and the second one finds it filled. If the colour weren't
        // part of a picture's identity, the blue request would get the red picture.
        for (var run = 0; run < 2; run++)
            Assert.Equal((0xFF0000FF, 0xFFFF0000), (PixelAfterRestart(new Color(1, 0, 0)), PixelAfterRestart(new Color(0, 0, 1))));
        Assert.Equal(2, CachedFiles.Length);
    }

    /// <summary>For example while an editor saves the file.</summary>
    [Fact]
    public void PlaceholderReplacesASpriteWhoseFileHasDisappeared()
    {
        WriteFile("art/a/dot.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>");
        RestartWithCache();
        var sprite = World.Assets.Sprite("a/dot")!;
        // The sprite has read its size from the file by now, but its pixels are still missing from
        // the cache, so drawing needs the file again.
        File.Delete(Path.Combine(_folder, "art/a/dot.svg"));
        World.Assets.Atlas.WaitForAll();
        // The placeholder is magenta here: red 0xFF, blue 0xD0.
        Assert.Equal(0xFFD000FF, PixelAt(sprite, 5, 1));
        Assert.Single(_logMessages);
    }

    [Theory]
    [InlineData("<svg width='10' height='10'>\n<rect>\n</svg>", "art/a/b.svg(3): ")]
    [InlineData("\n<html/>", "art/a/b.svg(2): ")]
    [InlineData("<svg width='wide' height='1'/>", "art/a/b.svg(1): ")]
    public void InvalidSvgIsLoggedWithItsLine(string svg, string expectedStart)
    {
        WriteFile("art/a/b.svg", svg);
        World.Assets.Sprite("a/b");
        // A second request for the same broken file must not log a second message.
        World.Assets.Sprite("a/b");
        World.Assets.Atlas.WaitForAll();
        Assert.StartsWith(expectedStart, Assert.Single(_logMessages));
    }

    /// <summary>
    /// The folder only exists after RestartWithCache, and GetFiles throws without it.
    /// </summary>
    private string[] CachedFiles => Directory.GetFiles(Path.Combine(_folder, "cache", "pictures"));

    /// <summary>
    /// Drops what the world holds in memory but keeps the folder. Sprites have to be requested
    /// again afterwards. The constructor's world is started without user folders, so tests of the
    /// cache must call this first.
    /// </summary>
    private void RestartWithCache()
    {
        World.Stop();
        World.Start(new WorldOptions(_folder, _graphics, Folders: new UserFolders(_folder, Path.Combine(_folder, "cache"))));
    }

    private void WriteFile(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(_folder, path))!);
        File.WriteAllText(Path.Combine(_folder, path), text);
    }

    /// <summary>
    /// Rounds, as the UV area is stored in fractions and the product can be slightly below the
    /// whole number.
    /// </summary>
    private static (int, int) SizeInPixels(Sprite sprite) =>
        ((int)MathF.Round(sprite.UvArea.Width * sprite.Texture!.Width), (int)MathF.Round(sprite.UvArea.Height * sprite.Texture.Height));

    /// <summary>Returns a pixel as 0xAABBGGRR. The position is relative to the sprite's upper left corner.</summary>
    private uint PixelAt(Sprite sprite, int x, int y)
    {
        // Positions outside the sprite are allowed as long as they stay in the texture. On a page,
        // -1 is a pixel of the repeated edge. The texture must be ready.
        var texture = sprite.Texture!;
        x += (int)MathF.Round(sprite.UvArea.Min.X * texture.Width);
        y += (int)MathF.Round(sprite.UvArea.Min.Y * texture.Height);
        return MemoryMarshal.Cast<byte, uint>(_graphics.Textures[texture].GetPixelSpan())[y * texture.Width + x];
    }
}
