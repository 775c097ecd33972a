using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>
/// Packs sprites onto a few pages. They are rasterised on background threads at the window's resolution, as soon as
/// they are requested. Large ones get a texture of their own, which is released if the next scene doesn't show them.
/// </summary>
public sealed class Atlas
{
    internal const int PageSize = 2048;

    /// <summary>
    /// Time after which an upload leaves the remaining sprites to the next one. Each rasterised sprite posts an upload, so a
    /// frame in which many arrive takes longer.
    /// </summary>
    private static readonly TimeSpan UploadBudget = TimeSpan.FromMilliseconds(4);

    /// <summary>
    /// Frames after a scene change before unused textures are released. Until then the scene has shown or requested
    /// everything it needs.
    /// </summary>
    private const int ReleaseDelayFrames = 60;

    /// <summary>Cache budget, in screens full of pixels.</summary>
    private const int MaxCachedScreens = 48;

    private readonly List<SpriteSource> _sources = [];
    private readonly ConcurrentQueue<(Raster Raster, int Version)> _rasterised = new();
    private readonly List<SpriteSource> _largeSources = [];
    private readonly List<AtlasPage> _pages = [];
    private readonly List<Texture> _textures = [];
    private readonly List<Texture> _outdatedTextures = [];
    private int _outputHeight;
    private int _resolutionVersion;
    private int _pendingCount;
    private long _releaseFrame = long.MaxValue;
    private Sprite? _placeholderSprite;
    private Texture? _blankTexture;

    /// <summary>
    /// Height of the output in pixels. Nothing is rasterised until it's set. A new value rasterises everything again;
    /// the old pixels remain until that is finished.
    /// </summary>
    public int OutputHeight
    {
        get => _outputHeight;
        set
        {
            if (_outputHeight == value) return;
            _outputHeight = value;
            _outdatedTextures.AddRange(_textures);
            _textures.Clear();
            _pages.Clear();
            _largeSources.Clear();
            _resolutionVersion++;
            foreach (var source in _sources)
            {
                source.IsReleased |= source.UnseenTexture is not null;
                source.UnseenTexture = null;
                if (!source.IsReleased) StartRasterising(source);
            }
        }
    }

    /// <summary>Whether all requested sprites are rasterised and uploaded.</summary>
    public bool IsComplete => _outputHeight > 0 && _pendingCount == 0;

    /// <summary>Disk cache for rasterised sprites; null for none.</summary>
    internal RasterCache? Cache { get; set; }

    /// <summary>Placeholder for missing sprites.</summary>
    internal Sprite PlaceholderSprite =>
        _placeholderSprite ??= CreateSprite("missing", new Vector2(64), canvas => SpriteSource.DrawPlaceholder(canvas, new Vector2(64)));

    /// <summary>
    /// Creates a sprite that is rasterised later. <paramref name="draw"/> is called on another thread, and again when
    /// the resolution changes. Its canvas is <paramref name="size"/> units large, with y down.
    /// </summary>
    /// <param name="pixelsPerUnit">Pixels per unit at an output height of 1080.</param>
    public Sprite CreateSprite(string name, Vector2 size, Action<SKCanvas> draw, float pixelsPerUnit = 1) =>
        Add(new SpriteSource(new Sprite(name, size), pixelsPerUnit, draw));

    internal Sprite Add(SpriteSource source)
    {
        _sources.Add(source);
        if (_outputHeight > 0) StartRasterising(source);
        return source.Sprite;
    }

    /// <summary>Waits until everything is rasterised and uploaded: for tests and tools.</summary>
    internal void WaitForAll()
    {
        if (_outputHeight == 0) OutputHeight = 1080;
        WaitFor(() => _pendingCount == 0, TimeSpan.MaxValue);
    }

    /// <summary>Uploads sprites as soon as they are rasterised, until the condition is true or the time is over.</summary>
    internal void WaitFor(Func<bool> condition, TimeSpan timeout)
    {
        var start = Stopwatch.GetTimestamp();
        while (!condition() && Stopwatch.GetElapsedTime(start) < timeout)
        {
            Upload(TimeSpan.MaxValue);
            Thread.Yield();
        }
    }

    /// <summary>
    /// Releases the large textures that aren't drawn during the next second, if the cache budget is exceeded. Must be
    /// called on a screen that players visit regularly.
    /// </summary>
    public void TrimCache()
    {
        var windowSize = World.Painter.WindowSize;
        if (_textures.Sum(static texture => (long)texture.Width * texture.Height) > MaxCachedScreens * windowSize.X * windowSize.Y) MarkTexturesUnseen();
    }

    /// <summary>
    /// Takes the textures away from all large sprites. A sprite gets its texture back when it's drawn.
    /// <see cref="ReleaseUnseenTextures"/> later releases the others.
    /// </summary>
    internal void MarkTexturesUnseen()
    {
        foreach (var source in _largeSources)
            if (source.UnseenTexture is null)
                (source.UnseenTexture, source.Sprite.Texture) = (source.Sprite.Texture, null);
        _releaseFrame = World.Time.FrameNumber + ReleaseDelayFrames;
    }

    /// <summary>Called each frame: some time after a scene change, releases the large textures that the scene hasn't shown.</summary>
    internal void ReleaseUnseenTextures()
    {
        if (World.Time.FrameNumber < _releaseFrame || !IsComplete) return;
        _releaseFrame = long.MaxValue;
        foreach (var source in _largeSources)
            if (source.UnseenTexture is { } unused)
            {
                (source.UnseenTexture, source.IsReleased) = (null, true);
                _textures.Remove(unused);
                World.Painter.Graphics.Release(unused);
            }
        _largeSources.RemoveAll(source => source.IsReleased);
    }

    private Texture? RestoreTexture(SpriteSource source)
    {
        if (source.IsReleased) StartRasterising(source);
        if (source.UnseenTexture is not { } texture) return null;
        (source.UnseenTexture, source.Sprite.Texture) = (null, texture);
        return texture;
    }

    private void StartRasterising(SpriteSource source)
    {
        source.IsReleased = false;
        if (!World.Painter.Graphics.HasDisplay)
        {
            source.Sprite.Texture = _blankTexture ??= World.Painter.Graphics.CreateTexture(1, 1);
            return;
        }
        _pendingCount++;
        var (outputHeight, version) = (_outputHeight, _resolutionVersion);
        var mainThread = World.MainThread;
        Workers.Enqueue(() =>
        {
            _rasterised.Enqueue((source.Rasterise(outputHeight, Cache), version));
            mainThread.Post(() => Upload(UploadBudget));
        });
    }

    private void Upload(TimeSpan budget)
    {
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < budget && _rasterised.TryDequeue(out var rasterised))
        {
            var raster = rasterised.Raster;
            _pendingCount--;
            if (raster.Problem is { } problem) Log.Error(problem);
            if (rasterised.Version == _resolutionVersion) Upload(raster);
            raster.Bitmap.Dispose();
        }
        if (!_rasterised.IsEmpty) World.MainThread.Post(() => Upload(UploadBudget));
        if (_pendingCount == 0) ReleaseOutdated();
    }

    private void Upload(Raster raster)
    {
        var (width, height) = (raster.Bitmap.Width, raster.Bitmap.Height);
        var pixels = raster.Bitmap.GetPixelSpan();
        if (raster.Padding > 0)
        {
            var (page, x, y) = Allocate(width, height);
            World.Painter.Graphics.Write(page, x, y, width, height, pixels);
            SetTexture(raster, page, new Vector2(x, y));
            return;
        }
        // Textures are clamped at their edge, so empty rows at the top and bottom needn't be uploaded.
        var (firstRow, rowCount) = raster.UsedRows;
        SetTexture(
            raster,
            AddTexture(World.Painter.Graphics.CreateTexture(width, rowCount, pixels.Slice(firstRow * width * 4, rowCount * width * 4))),
            new Vector2(0, -firstRow));
        raster.Source.Sprite.RestoreTexture = () => RestoreTexture(raster.Source);
        _largeSources.Add(raster.Source);
    }

    /// <param name="position">Position of the image's upper left corner on the texture, in pixels.</param>
    private static void SetTexture(Raster raster, Texture texture, Vector2 position)
    {
        var textureSize = new Vector2(texture.Width, texture.Height);
        var margin = new Vector2(raster.Padding);
        raster.Source.Sprite.UvArea = new Area((position + margin) / textureSize,
            (new Vector2(raster.Bitmap.Width, raster.Bitmap.Height) - 2 * margin) / textureSize);
        raster.Source.Sprite.Texture = texture;
    }

    private (Texture Texture, int X, int Y) Allocate(int width, int height)
    {
        foreach (var page in _pages)
            if (page.Allocate(width, height) is { } position)
                return (page.Texture, position.X, position.Y);
        _pages.Add(NewPage());
        var (x, y) = _pages[^1].Allocate(width, height)!.Value;
        return (_pages[^1].Texture, x, y);
    }

    private AtlasPage NewPage()
    {
        const int whiteAreaSize = 4;
        var page = new AtlasPage(AddTexture(World.Painter.Graphics.CreateTexture(PageSize, PageSize)));
        var (x, y) = page.Allocate(whiteAreaSize, whiteAreaSize)!.Value;
        Span<byte> white = stackalloc byte[whiteAreaSize * whiteAreaSize * 4];
        white.Fill(255);
        World.Painter.Graphics.Write(page.Texture, x, y, whiteAreaSize, whiteAreaSize, white);
        page.Texture.WhitePixelUv = new Vector2(x + whiteAreaSize / 2, y + whiteAreaSize / 2) / PageSize;
        return page;
    }

    private Texture AddTexture(Texture texture)
    {
        _textures.Add(texture);
        return texture;
    }

    private void ReleaseOutdated()
    {
        foreach (var texture in _outdatedTextures) World.Painter.Graphics.Release(texture);
        _outdatedTextures.Clear();
    }
}
