using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Renders part of a scene: the world, the user interface, or the battle controls. Its position and rotation are those
/// of its object.
/// </summary>
public sealed class Camera : SceneComponent
{
    /// <summary>Layer of the user interface. Objects on a canvas that have layer 0, the default, belong to it as well.</summary>
    public const int UiLayer = 5;

    /// <summary>Visible height in world units. A window that is too narrow for the minimum width or aspect ratio shows more than this.</summary>
    public float Height { get; set; } = 10.8f;

    /// <summary>Minimum visible width in world units. A narrow window shows more height instead.</summary>
    public float MinWidth { get; set; }

    /// <summary>Minimum visible width, as a multiple of <see cref="Height"/>. A narrower window shows more height instead.</summary>
    public float MinAspectRatio { get; set; }

    /// <summary>Magnification for a close-up. Unlike a smaller height, it also magnifies a view of the minimum width.</summary>
    public float CloseUpZoom { get; set; } = 1;

    /// <summary>
    /// Cameras render in ascending order, each on top of the previous ones. Cameras of the same order render in the
    /// order of their activation.
    /// </summary>
    public int Order { get; set; }

    /// <summary>Culling mask: one bit for each visible layer. By default all but the user interface.</summary>
    public int CullingMask { get; set; } = ~(1 << UiLayer);

    /// <summary>Clear colour; null renders on top of the previous cameras' image.</summary>
    public Color? Background { get; set; }

    /// <summary>Post-processing: materials that are applied to the whole frame in order, once this camera has drawn.</summary>
    public List<Material> PostProcessingPasses { get; } = [];

    /// <summary>Size of the view, in world units.</summary>
    public Vector2 Size => FullSize / CloseUpZoom;

    /// <summary>Size of the view without a close-up, in world units.</summary>
    public Vector2 FullSize
    {
        get
        {
            var windowSize = World.Painter.WindowSize;
            var width = Math.Max(Height * Math.Max(windowSize.X / windowSize.Y, MinAspectRatio), MinWidth);
            return new Vector2(width, width * windowSize.Y / windowSize.X);
        }
    }

    /// <summary>Visible rectangle, in world space. For a rotated camera it's the bounding rectangle.</summary>
    public Area View
    {
        get
        {
            var size = Size;
            var halfSize = Vector2.Abs(RightAxis * size.X / 2) + Vector2.Abs(new Vector2(-RightAxis.Y, RightAxis.X) * size.Y / 2);
            return Area.Between(Position - halfSize, Position + halfSize);
        }
    }

    /// <summary>Projection from world space to clip space (−1…1, y up).</summary>
    internal Matrix3x2 ToClipSpace
    {
        get
        {
            var toCamera = new Matrix3x2(RightAxis.X, -RightAxis.Y, RightAxis.Y, RightAxis.X, 0, 0);
            return Matrix3x2.CreateTranslation(-Position) * toCamera * Matrix3x2.CreateScale(Vector2.One * 2 / Size);
        }
    }

    protected internal override void OnActivated() => World.Painter.Cameras.Add(this);

    protected internal override void OnDeactivated() => World.Painter.Cameras.Remove(this);

    private Vector2 Position => Transform.ToWorld2D.Translation;

    /// <summary>Unit vector that points to the camera's right. The scale of its transform is ignored.</summary>
    private Vector2 RightAxis
    {
        get
        {
            var matrix = Transform.ToWorld2D;
            var right = new Vector2(matrix.M11, matrix.M12);
            return right == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(right);
        }
    }

    /// <summary>Converts window pixels (y down) to the world position that this camera shows there.</summary>
    public Vector2 FromScreen(Vector2 pixels)
    {
        Matrix3x2.Invert(ToClipSpace, out var fromClip);
        var normalized = pixels / World.Painter.WindowSize;
        return Vector2.Transform(new Vector2(normalized.X * 2 - 1, 1 - normalized.Y * 2), fromClip);
    }

    /// <summary>Converts a world position that this camera shows to window pixels, y down.</summary>
    public Vector2 ToScreen(Vector2 point)
    {
        var clip = Vector2.Transform(point, ToClipSpace);
        return new Vector2(clip.X + 1, 1 - clip.Y) / 2 * World.Painter.WindowSize;
    }

    /// <summary>
    /// Converts a world position that this camera shows to the one that another camera shows at the same pixel.
    /// Example: from a unit's head to the user interface.
    /// </summary>
    public Vector2 ConvertTo(Camera target, Vector2 point) => target.FromScreen(ToScreen(point));

    /// <summary>Whether a point is in view, or outside by at most <paramref name="margin"/> units.</summary>
    public bool IsInView(Vector2 point, float margin = 0) => View.Grow(margin).Contains(point);

    public bool IsInView(Area area) => View.Overlaps(area);
}
