using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Draws what the cameras see, in order.</summary>
public sealed class Painter(IGraphics graphics)
{
    /// <summary>What stands nearer than this isn't seen: units wait there.</summary>
    private const float NearestDepth = -50;

    private const int FewestSpriteLines = 240;
    private const int SettlingFrames = 20;

    private static readonly Vector2 Design = new(1920, 1080);

    private readonly Batch _batch = new(graphics);
    private readonly DrawingOrder _order = new();
    private readonly Targets _targets = new(graphics);
    private Camera? _uiCamera;
    private int _lines;
    private long _linesSince;

    public IGraphics Graphics { get; } = graphics;

    /// <summary>The window, in pixels.</summary>
    public Vector2 Size => Graphics.Size;

    /// <summary>
    /// Pixels of the picture in a window of 16 to 9; a wider window gets more width, a narrower one more height. With
    /// fewer than the window has, it is drawn smaller and scaled up, which is faster.
    /// </summary>
    public Vector2 Resolution { get; set; } = new(float.PositiveInfinity);

    /// <summary>The picture before it is scaled up to the window, in pixels.</summary>
    public Vector2 PictureSize => Fit(Resolution);

    /// <summary>The lowest active camera that sees the world (layer 0); null while there is none.</summary>
    public Camera? MainCamera
    {
        get
        {
            Camera? lowest = null;
            foreach (var camera in Cameras)
                if ((camera.Sees & 1) != 0 && (lowest is not { } other || camera.Order < other.Order))
                    lowest = camera;
            return lowest;
        }
    }

    /// <summary>
    /// Shows the user interface in units of its 1920×1080 design, the middle of the window at (0, 0). A narrower
    /// window shows more height, a wider one more width: <see cref="Camera.View"/> is what a canvas fills.
    /// </summary>
    public Camera UiCamera
    {
        get
        {
            if (_uiCamera != null) return _uiCamera;
            var home = new SceneObject("UI camera");
            home.OutliveScenes();
            return _uiCamera = home.Add<Camera>(static camera =>
            {
                (camera.Height, camera.LeastWidth) = (1080, 1920);
                camera.Sees = 1 << Camera.UiLayer;
                camera.Order = 100;
            });
        }
    }

    /// <summary>The active ones.</summary>
    internal List<Camera> Cameras { get; } = [];

    /// <summary>What the last picture shows, back to front.</summary>
    internal ReadOnlySpan<Renderer> Drawn => _order.Renderers;

    /// <summary>What moves with the main camera.</summary>
    internal List<ParallaxLayer> Layers { get; } = [];

    /// <summary>Where the picture is drawn to now; null for the window.</summary>
    internal Texture? Target => _targets.Picture;

    internal void Draw()
    {
        foreach (var motion in World.Scenes.Moving) motion.ShowDrawnPose();
        if (Layers.Count > 0 && MainCamera is { } camera)
            foreach (var layer in Layers) layer.Follow(camera.Transform.ToPlane.Translation, camera.View.Height);
        SetSharpness();
        _order.BringUpToDate();
        if (_order.HasUi) _ = UiCamera;
        SortCameras();
        _targets.Begin(PictureSize, isNeeded: PictureSize != Size || HasPasses());
        Graphics.DrawTo(_targets.Picture, Color.Black);
        foreach (var seen in Cameras) Draw(seen);
        if (_targets.Picture is { } picture) Show(picture, null, null);
        foreach (var motion in World.Scenes.Moving) motion.ShowTruePose();
        World.Assets.Atlas.Settle();
    }

    /// <summary>The picture as it was drawn last, to be asked for before the next frame begins.</summary>
    public SKImage ReadPicture()
    {
        var info = new SKImageInfo((int)Size.X, (int)Size.Y, SKColorType.Rgba8888, SKAlphaType.Opaque);
        return SKImage.FromPixelCopy(info, Graphics.Read(null));
    }

    /// <summary>Writes it as PNG.</summary>
    public void SavePicture(string path)
    {
        using var image = ReadPicture();
        Save(image, path);
    }

    /// <summary>The same without what lies behind: drawn once over black and once over white, each pixel tells how much of it there is.</summary>
    public void SaveCutOut(string path)
    {
        if (MainCamera is not { } camera) return;
        var background = camera.Background;
        var (black, white) = (DrawOver(Color.Black), DrawOver(Color.White));
        camera.Background = background;
        Draw();
        using var image = SKImage.FromPixelCopy(new SKImageInfo((int)Size.X, (int)Size.Y, SKColorType.Rgba8888, SKAlphaType.Unpremul), CutOut(black, white));
        Save(image, path);

        byte[] DrawOver(Color color)
        {
            camera.Background = color;
            Draw();
            return Graphics.Read(null);
        }
    }

    /// <summary>What is the same over both is there whole; what is as bright as the background isn't there at all.</summary>
    /// <param name="black">Four bytes a pixel, like the other picture and the answer.</param>
    public static byte[] CutOut(ReadOnlySpan<byte> black, ReadOnlySpan<byte> white)
    {
        var cut = new byte[black.Length];
        for (var i = 0; i < cut.Length; i += 4)
        {
            var there = Math.Clamp(black[i] - white[i] + byte.MaxValue, 0, byte.MaxValue);
            if (there == 0) continue;
            for (var channel = 0; channel < 3; channel++) cut[i + channel] = (byte)Math.Min(black[i + channel] * byte.MaxValue / there, byte.MaxValue);
            cut[i + 3] = (byte)there;
        }
        return cut;
    }

    private static void Save(SKImage image, string path)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    private void Draw(Camera camera)
    {
        if (camera.Background is { } background) Graphics.DrawTo(_targets.Picture, background);
        _batch.Begin(camera.ToClip, camera.View);
        foreach (var renderer in _order.Renderers)
        {
            if ((camera.Sees & renderer.IsSeenOn) == 0 || renderer.Transform.Depth < NearestDepth) continue;
            _batch.Clip = renderer.Transform is UiTransform element ? element.Scope.Clip : null;
            _batch.Mask = null;
            _batch.Material = renderer.Material;
            try
            {
                renderer.Draw(_batch);
            }
            catch (Exception error)
            {
                // Once is enough: it would fail in every frame.
                Log.Error($"{renderer.GetType().Name} of {renderer.Object.Path} can't be drawn: {error}");
                renderer.Enabled = false;
            }
        }
        _batch.Send();
        foreach (var pass in camera.Passes) Show(_targets.Turn(), _targets.Picture, pass);
    }

    /// <summary>
    /// Has the sprites painted for the window: once one that is being dragged stands still. A change of the resolution,
    /// which comes in the middle of a battle, paints nothing anew.
    /// </summary>
    internal void SetSharpness()
    {
        var picture = Fit(Design);
        var lines = Math.Max(FewestSpriteLines, (int)Math.Min(picture.Y, picture.X * 9 / 16));
        if (lines != _lines) _linesSince = World.Time.FrameNumber;
        _lines = lines;
        if (World.Time.FrameNumber - _linesSince > SettlingFrames || World.Time.FrameNumber < SettlingFrames) World.Assets.Atlas.Lines = lines;
    }

    private Vector2 Fit(Vector2 resolution)
    {
        var window = Size;
        var share = window / Design;
        var fitting = share.X > share.Y
            ? resolution with { X = resolution.X * (share.X / share.Y) }
            : resolution with { Y = resolution.Y * (share.Y / share.X) };
        return fitting.Y < window.Y ? Vector2.Truncate(fitting) : window;
    }

    /// <summary>Few and nearly always in order: one pass over them.</summary>
    private void SortCameras()
    {
        for (var i = 1; i < Cameras.Count; i++)
            for (var j = i; j > 0 && Cameras[j].Order < Cameras[j - 1].Order; j--)
                (Cameras[j], Cameras[j - 1]) = (Cameras[j - 1], Cameras[j]);
    }

    private bool HasPasses()
    {
        foreach (var camera in Cameras)
            if (camera.Passes.Count > 0)
                return true;
        return false;
    }

    /// <summary>Draws a whole picture over a target, or over the window.</summary>
    private void Show(Texture picture, Texture? target, Material? material)
    {
        var whole = new Area(-1, -1, 2, 2);
        Graphics.DrawTo(target, Color.Black);
        _batch.Begin(Matrix3x2.Identity, whole);
        _batch.Material = material;
        _batch.Quad(picture, new Area(0, 0, 1, 1), Matrix3x2.Identity, whole, uint.MaxValue);
        _batch.Send();
    }
}
