using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>
/// Packs pictures onto a few pages. They are painted off the main thread, at the window's resolution, as soon as
/// somebody asks for them. Large ones get a texture of their own, which they lose when another scene doesn't show them.
/// </summary>
public sealed class Atlas
{
    internal const int PageSize = 2048;

    /// <summary>Uploads take no more of a frame than this, so that loading shows no hitch.</summary>
    private static readonly TimeSpan UploadTime = TimeSpan.FromMilliseconds(4);

    /// <summary>Frames of a scene in which it has shown, or asked for, what it goes on with.</summary>
    private const int FramesToSettle = 60;

    /// <summary>Windows full of pixels that may lie around.</summary>
    private const int MostWindows = 48;

    private readonly List<Picture> _pictures = [];
    private readonly ConcurrentQueue<(Raster Raster, int Version)> _painted = new();
    private readonly List<Picture> _large = [];
    private readonly List<AtlasPage> _pages = [];
    private readonly List<Texture> _textures = [];
    private readonly List<Texture> _outdated = [];
    private int _lines;
    private int _version;
    private int _waiting;
    private long _settled = long.MaxValue;
    private Sprite? _missing;
    private Texture? _blank;

    /// <summary>
    /// Height of the output in pixels. Nothing is painted before it is known; a new one paints everything anew, and the
    /// old pixels stay until then.
    /// </summary>
    public int Lines
    {
        get => _lines;
        set
        {
            if (_lines == value) return;
            _lines = value;
            _outdated.AddRange(_textures);
            _textures.Clear();
            _pages.Clear();
            _large.Clear();
            _version++;
            foreach (var picture in _pictures)
            {
                picture.IsGone |= picture.Resting is not null;
                picture.Resting = null;
                if (!picture.IsGone) Begin(picture);
            }
        }
    }

    /// <summary>All pixels are there.</summary>
    public bool IsComplete => _lines > 0 && _waiting == 0;

    /// <summary>Where painted pictures are kept; null for nowhere.</summary>
    internal PictureCache? Cache { get; set; }

    /// <summary>Stands for every picture that can't be found.</summary>
    internal Sprite Missing => _missing ??= Paint("missing", new Vector2(64), canvas => Picture.PaintMissing(canvas, new Vector2(64)));

    /// <summary>
    /// A sprite whose pixels follow: <paramref name="paint"/> draws on a canvas of <paramref name="size"/> units, y down,
    /// on another thread, and again when the resolution changes.
    /// </summary>
    /// <param name="pixelsPerUnit">At an output of 1080 lines.</param>
    public Sprite Paint(string name, Vector2 size, Action<SKCanvas> paint, float pixelsPerUnit = 1) =>
        Add(new Sprite(name, size), paint, pixelsPerUnit);

    /// <param name="drawing">The file that is painted, if it is one: its pixels are kept for the next start.</param>
    internal Sprite Add(Sprite sprite, Action<SKCanvas> paint, float pixelsPerUnit = 1, string? drawing = null)
    {
        var picture = new Picture(sprite, pixelsPerUnit, paint, drawing);
        _pictures.Add(picture);
        if (_lines > 0) Begin(picture);
        return sprite;
    }

    /// <summary>Waits until all pixels are there: for tests and tools.</summary>
    internal void Finish()
    {
        if (_lines == 0) Lines = 1080;
        while (_waiting > 0)
        {
            Upload(TimeSpan.MaxValue);
            Thread.Yield();
        }
    }

    /// <summary>To be called where one comes by again and again: once there are many large pictures, those go that aren't seen there, as with a new scene.</summary>
    public void Tidy()
    {
        var window = World.Painter.Size;
        if (_textures.Sum(static texture => (long)texture.Width * texture.Height) > MostWindows * window.X * window.Y) BeginScene();
    }

    /// <summary>Puts large pictures aside until the new scene shows them.</summary>
    internal void BeginScene()
    {
        foreach (var picture in _large)
            if (picture.Resting is null)
                (picture.Resting, picture.Sprite.Texture) = (picture.Sprite.Texture, null);
        _settled = World.Time.FrameNumber + FramesToSettle;
    }

    /// <summary>Called with each picture: soon after a scene began, those go that it doesn't show.</summary>
    internal void Settle()
    {
        if (World.Time.FrameNumber < _settled || !IsComplete) return;
        _settled = long.MaxValue;
        foreach (var picture in _large)
            if (picture.Resting is { } unused)
            {
                (picture.Resting, picture.IsGone) = (null, true);
                _textures.Remove(unused);
                World.Painter.Graphics.Release(unused);
            }
        _large.RemoveAll(picture => picture.IsGone);
    }

    private Texture? Wake(Picture picture)
    {
        if (picture.IsGone) Begin(picture);
        if (picture.Resting is not { } texture) return null;
        (picture.Resting, picture.Sprite.Texture) = (null, texture);
        return texture;
    }

    private void Begin(Picture picture)
    {
        picture.IsGone = false;
        if (!World.Painter.Graphics.IsSeen)
        {
            picture.Sprite.Texture = _blank ??= World.Painter.Graphics.CreateTexture(1, 1);
            return;
        }
        _waiting++;
        var (lines, version) = (_lines, _version);
        var mailbox = World.Mailbox;
        Workers.Do(() =>
        {
            _painted.Enqueue((picture.Rasterise(lines, Cache), version));
            mailbox.Post(() => Upload(UploadTime));
        });
    }

    private void Upload(TimeSpan most)
    {
        var start = Stopwatch.GetTimestamp();
        while (Stopwatch.GetElapsedTime(start) < most && _painted.TryDequeue(out var painted))
        {
            var raster = painted.Raster;
            _waiting--;
            if (raster.Problem is { } problem) Log.Error(problem);
            if (painted.Version == _version) Upload(raster);
            raster.Bitmap.Dispose();
        }
        if (!_painted.IsEmpty) World.Mailbox.Post(() => Upload(UploadTime));
        if (_waiting == 0) ReleaseOutdated();
    }

    private void Upload(Raster raster)
    {
        var (width, height) = (raster.Bitmap.Width, raster.Bitmap.Height);
        var pixels = raster.Bitmap.GetPixelSpan();
        if (raster.Margin > 0)
        {
            var (page, x, y) = Place(width, height);
            World.Painter.Graphics.Write(page, x, y, width, height, pixels);
            Show(raster, page, new Vector2(x, y));
            return;
        }
        // Outside of a texture its edge goes on: rows without a pixel need none there.
        var (first, count) = raster.Rows;
        Show(raster, Keep(World.Painter.Graphics.CreateTexture(width, count, pixels.Slice(first * width * 4, count * width * 4))), new Vector2(0, -first));
        raster.Picture.Sprite.Asleep = () => Wake(raster.Picture);
        _large.Add(raster.Picture);
    }

    /// <param name="place">Where the upper left corner of the raster lies on the texture, in pixels.</param>
    private static void Show(Raster raster, Texture texture, Vector2 place)
    {
        var whole = new Vector2(texture.Width, texture.Height);
        var margin = new Vector2(raster.Margin);
        raster.Picture.Sprite.Part = new Area((place + margin) / whole, (new Vector2(raster.Bitmap.Width, raster.Bitmap.Height) - 2 * margin) / whole);
        raster.Picture.Sprite.Texture = texture;
    }

    private (Texture Texture, int X, int Y) Place(int width, int height)
    {
        foreach (var page in _pages)
            if (page.Place(width, height) is { } place)
                return (page.Texture, place.X, place.Y);
        _pages.Add(NewPage());
        var (x, y) = _pages[^1].Place(width, height)!.Value;
        return (_pages[^1].Texture, x, y);
    }

    private AtlasPage NewPage()
    {
        const int spot = 4;
        var page = new AtlasPage(Keep(World.Painter.Graphics.CreateTexture(PageSize, PageSize)));
        var (x, y) = page.Place(spot, spot)!.Value;
        Span<byte> white = stackalloc byte[spot * spot * 4];
        white.Fill(255);
        World.Painter.Graphics.Write(page.Texture, x, y, spot, spot, white);
        page.Texture.White = new Vector2(x + spot / 2, y + spot / 2) / PageSize;
        return page;
    }

    private Texture Keep(Texture texture)
    {
        _textures.Add(texture);
        return texture;
    }

    private void ReleaseOutdated()
    {
        foreach (var texture in _outdated) World.Painter.Graphics.Release(texture);
        _outdated.Clear();
    }
}
