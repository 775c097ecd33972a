using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Renders the views of all cameras, in order.</summary>
public sealed class Painter(IGraphics graphics)
{
    /// <summary>Near clipping plane: objects with a smaller z aren't drawn. Moving a unit behind it hides the unit.</summary>
    private const float NearClipDepth = -50;

    private const int MinOutputHeight = 240;
    private const int ResizeDelayFrames = 20;

    private static readonly Vector2 DesignSize = new(1920, 1080);

    private readonly Batch _batch = new(graphics);
    private readonly DrawingOrder _drawingOrder = new();
    private readonly RenderTargets _targets = new(graphics);
    private Camera? _uiCamera;
    private int _outputHeight;
    private long _resizedInFrame;
    private bool _waitsForImages;

    public IGraphics Graphics { get; } = graphics;

    /// <summary>Window size in pixels.</summary>
    public Vector2 WindowSize => Graphics.WindowSize;

    /// <summary>
    /// Render resolution for a window with an aspect ratio of 16:9. A wider window gets more width, a narrower one more
    /// height. A resolution below the window's is upscaled, which is faster.
    /// </summary>
    public Vector2 Resolution { get; set; } = new(float.PositiveInfinity);

    /// <summary>Size of the rendered frame before it's upscaled to the window, in pixels.</summary>
    public Vector2 RenderSize => FitToWindow(Resolution);

    /// <summary>The active camera with the lowest order that shows the world (layer 0); null if there is none.</summary>
    public Camera? MainCamera
    {
        get
        {
            Camera? lowest = null;
            foreach (var camera in Cameras)
                if ((camera.CullingMask & 1) != 0 && (lowest is not { } best || camera.Order < best.Order))
                    lowest = camera;
            return lowest;
        }
    }

    /// <summary>
    /// Camera of the user interface, in units of its 1920×1080 design, with (0, 0) in the middle of the window. A
    /// window with a narrower aspect ratio shows more height, a wider one more width: canvases fill
    /// <see cref="Camera.View"/>.
    /// </summary>
    public Camera UiCamera
    {
        get
        {
            if (_uiCamera != null) return _uiCamera;
            var cameraObject = new SceneObject("UI camera");
            cameraObject.PersistAcrossScenes();
            return _uiCamera = cameraObject.Add<Camera>(static camera =>
            {
                (camera.Height, camera.MinWidth) = (1080, 1920);
                camera.CullingMask = 1 << Camera.UiLayer;
                camera.Order = 100;
            });
        }
    }

    /// <summary>Active cameras.</summary>
    internal List<Camera> Cameras { get; } = [];

    /// <summary>Renderers of the last frame, back to front.</summary>
    internal ReadOnlySpan<Renderer> DrawnRenderers => _drawingOrder.Renderers;

    /// <summary>Active parallax layers.</summary>
    internal List<ParallaxLayer> ParallaxLayers { get; } = [];

    /// <summary>Current render target; null for the window.</summary>
    internal Texture? Target => _targets.Current;

    /// <summary>
    /// Maximum time for which a frame waits for its images. Only the first visit to a screen on a new device takes that long.
    /// On a busy machine, tests have to wait longer than a player would.
    /// </summary>
    public TimeSpan MaxImageWait { get; set; } = TimeSpan.FromSeconds(1);

    /// <summary>
    /// Makes the next frame wait until all visible images of the user interface are loaded. Must be called when new ones may
    /// appear, which would otherwise be missing for some frames.
    /// </summary>
    public void WaitForImagesInNextFrame() => _waitsForImages = true;

    internal void Draw()
    {
        foreach (var interpolation in World.Scenes.MovedInStep) interpolation.ApplyInterpolatedPose();
        if (ParallaxLayers.Count > 0 && MainCamera is { } camera)
            foreach (var layer in ParallaxLayers) layer.Follow(camera.Transform.ToWorld2D.Translation, camera.View.Height);
        UpdateSpriteResolution();
        _drawingOrder.Refresh();
        if (_waitsForImages) World.Assets.Atlas.WaitFor(AreImagesLoaded, MaxImageWait);
        _waitsForImages = false;
        if (_drawingOrder.HasUi) _ = UiCamera;
        SortCameras();
        _targets.Begin(RenderSize, isNeeded: RenderSize != WindowSize || HasPostProcessing());
        Graphics.SetTarget(_targets.Current, Color.Black);
        foreach (var activeCamera in Cameras) Draw(activeCamera);
        if (_targets.Current is { } frame) Blit(frame, null, null);
        foreach (var interpolation in World.Scenes.MovedInStep) interpolation.RestoreTruePose();
        World.Assets.Atlas.ReleaseUnseenTextures();
    }

    /// <summary>Takes a screenshot of the last frame. Must be called before the next frame begins.</summary>
    public SKImage TakeScreenshot()
    {
        var info = new SKImageInfo((int)WindowSize.X, (int)WindowSize.Y, SKColorType.Rgba8888, SKAlphaType.Opaque);
        return SKImage.FromPixelCopy(info, Graphics.Read(null));
    }

    /// <summary>Saves a screenshot as PNG.</summary>
    public void SaveScreenshot(string path)
    {
        using var image = TakeScreenshot();
        Save(image, path);
    }

    /// <summary>
    /// Saves a screenshot with a transparent background. It renders the scene over black and over white, and derives
    /// the alpha of each pixel from the difference.
    /// </summary>
    public void SaveTransparentScreenshot(string path)
    {
        if (MainCamera is not { } camera) return;
        var background = camera.Background;
        var (black, white) = (DrawOver(Color.Black), DrawOver(Color.White));
        camera.Background = background;
        Draw();
        using var image = SKImage.FromPixelCopy(
            new SKImageInfo((int)WindowSize.X, (int)WindowSize.Y, SKColorType.Rgba8888, SKAlphaType.Unpremul),
            DeriveAlpha(black, white));
        Save(image, path);

        byte[] DrawOver(Color color)
        {
            camera.Background = color;
            Draw();
            return Graphics.Read(null);
        }
    }

    /// <summary>
    /// Derives transparent pixels from two renderings: pixels that are equal over black and white are opaque, and
    /// pixels that equal the background are transparent.
    /// </summary>
    /// <param name="black">Rendering over black. Both renderings and the result have four bytes per pixel.</param>
    public static byte[] DeriveAlpha(ReadOnlySpan<byte> black, ReadOnlySpan<byte> white)
    {
        var result = new byte[black.Length];
        for (var i = 0; i < result.Length; i += 4)
        {
            var alpha = Math.Clamp(black[i] - white[i] + byte.MaxValue, 0, byte.MaxValue);
            if (alpha == 0) continue;
            for (var channel = 0; channel < 3; channel++) result[i + channel] = (byte)Math.Min(black[i + channel] * byte.MaxValue / alpha, byte.MaxValue);
            result[i + 3] = (byte)alpha;
        }
        return result;
    }

    private static void Save(SKImage image, string path)
    {
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var file = File.Create(path);
        data.SaveTo(file);
    }

    /// <summary>Checks every image, because that also makes the atlas load those that it has released.</summary>
    private bool AreImagesLoaded()
    {
        var areLoaded = true;
        foreach (var renderer in _drawingOrder.Renderers)
            if (renderer is Graphic { IsLoaded: false, IsInView: true })
                areLoaded = false;
        return areLoaded;
    }

    private void Draw(Camera camera)
    {
        if (camera.Background is { } background) Graphics.SetTarget(_targets.Current, background);
        _batch.Begin(camera.ToClipSpace, camera.View);
        foreach (var renderer in _drawingOrder.Renderers)
        {
            if ((camera.CullingMask & renderer.LayerBit) == 0 || renderer.Transform.Depth < NearClipDepth) continue;
            _batch.Clip = renderer.Transform is UiTransform element ? element.Scope.Clip : null;
            _batch.Mask = null;
            _batch.Material = renderer.Material;
            try
            {
                renderer.Draw(_batch);
            }
            catch (Exception error)
            {
                // Disabled, because it would fail again in every frame.
                Log.Error($"{renderer.GetType().Name} of {renderer.Object.Path} can't be drawn: {error}");
                renderer.Enabled = false;
            }
        }
        _batch.Flush();
        foreach (var pass in camera.PostProcessingPasses) Blit(_targets.Swap(), _targets.Current, pass);
    }

    /// <summary>
    /// Rasterises the sprites for the window's size, but at most for 1080 lines, once the size has stayed the same for
    /// a few frames. A change of the render resolution, which may happen during a battle, doesn't rasterise anything
    /// again.
    /// </summary>
    internal void UpdateSpriteResolution()
    {
        var frame = FitToWindow(DesignSize);
        var height = Math.Max(MinOutputHeight, (int)Math.Min(frame.Y, frame.X * 9 / 16));
        if (height != _outputHeight) _resizedInFrame = World.Time.FrameNumber;
        _outputHeight = height;
        if (World.Time.FrameNumber - _resizedInFrame > ResizeDelayFrames || World.Time.FrameNumber < ResizeDelayFrames)
            World.Assets.Atlas.OutputHeight = height;
    }

    /// <summary>Extends a 16:9 resolution to the aspect ratio of the window. The result is at most the window's size.</summary>
    private Vector2 FitToWindow(Vector2 resolution)
    {
        var windowSize = WindowSize;
        var scale = windowSize / DesignSize;
        var fitting = scale.X > scale.Y
            ? resolution with { X = resolution.X * (scale.X / scale.Y) }
            : resolution with { Y = resolution.Y * (scale.Y / scale.X) };
        return fitting.Y < windowSize.Y ? Vector2.Truncate(fitting) : windowSize;
    }

    /// <summary>Insertion sort: the cameras are few and nearly always in order.</summary>
    private void SortCameras()
    {
        for (var i = 1; i < Cameras.Count; i++)
            for (var j = i; j > 0 && Cameras[j].Order < Cameras[j - 1].Order; j--)
                (Cameras[j], Cameras[j - 1]) = (Cameras[j - 1], Cameras[j]);
    }

    private bool HasPostProcessing()
    {
        foreach (var camera in Cameras)
            if (camera.PostProcessingPasses.Count > 0)
                return true;
        return false;
    }

    /// <summary>Draws a texture over a whole render target. A null target is the window.</summary>
    private void Blit(Texture frame, Texture? target, Material? material)
    {
        var fullArea = new Area(-1, -1, 2, 2);
        Graphics.SetTarget(target, Color.Black);
        _batch.Begin(Matrix3x2.Identity, fullArea);
        _batch.Material = material;
        _batch.DrawQuad(frame, new Area(0, 0, 1, 1), Matrix3x2.Identity, fullArea, uint.MaxValue);
        _batch.Flush();
    }
}
