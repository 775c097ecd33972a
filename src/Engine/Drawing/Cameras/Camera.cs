using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Looks at part of a scene: the world, the user interface, the battle controls. It stands where its object stands.
/// </summary>
public sealed class Camera : SceneComponent
{
    /// <summary>The layer of the user interface; a canvas object that has none of its own is on it.</summary>
    public const int UiLayer = 5;

    /// <summary>World units from the lower to the upper edge of the window.</summary>
    public float Height { get; set; } = 10.8f;

    /// <summary>At least so much is seen sideways: in a narrow window more height comes into view instead.</summary>
    public float LeastWidth { get; set; }

    /// <summary>The same as width by height, which holds however close it looks.</summary>
    public float LeastShape { get; set; }

    /// <summary>Cameras draw over each other, lowest first; of the same order, the one activated first.</summary>
    public int Order { get; set; }

    /// <summary>The layers it shows, a bit each; all but the user interface unless set.</summary>
    public int Sees { get; set; } = ~(1 << UiLayer);

    /// <summary>What is there before anything is drawn; null keeps the picture of the cameras below.</summary>
    public Color? Background { get; set; }

    /// <summary>Shaders that the picture so far runs through, in order, once this camera has drawn.</summary>
    public List<Material> Passes { get; } = [];

    /// <summary>The size of what it shows, in its own units.</summary>
    public Vector2 Size
    {
        get
        {
            var window = World.Painter.Size;
            var width = Math.Max(Height * Math.Max(window.X / window.Y, LeastShape), LeastWidth);
            return new Vector2(width, width * window.Y / window.X);
        }
    }

    /// <summary>What it shows, in its own units; all around it if it is turned.</summary>
    public Area View
    {
        get
        {
            var size = Size;
            var half = Vector2.Abs(Axis * size.X / 2) + Vector2.Abs(new Vector2(-Axis.Y, Axis.X) * size.Y / 2);
            return Area.Between(Position - half, Position + half);
        }
    }

    /// <summary>From its units to −1…1, y up.</summary>
    internal Matrix3x2 ToClip
    {
        get
        {
            var toCamera = new Matrix3x2(Axis.X, -Axis.Y, Axis.Y, Axis.X, 0, 0);
            return Matrix3x2.CreateTranslation(-Position) * toCamera * Matrix3x2.CreateScale(Vector2.One * 2 / Size);
        }
    }

    protected internal override void OnActivated() => World.Painter.Cameras.Add(this);

    protected internal override void OnDeactivated() => World.Painter.Cameras.Remove(this);

    private Vector2 Position => Transform.ToPlane.Translation;

    /// <summary>Its right, of length 1: a camera is turned, never scaled.</summary>
    private Vector2 Axis
    {
        get
        {
            var plane = Transform.ToPlane;
            var right = new Vector2(plane.M11, plane.M12);
            return right == Vector2.Zero ? Vector2.UnitX : Vector2.Normalize(right);
        }
    }

    /// <summary>From pixels of the window (y down) to this camera's space.</summary>
    public Vector2 FromScreen(Vector2 pixels)
    {
        Matrix3x2.Invert(ToClip, out var fromClip);
        var share = pixels / World.Painter.Size;
        return Vector2.Transform(new Vector2(share.X * 2 - 1, 1 - share.Y * 2), fromClip);
    }

    /// <summary>To pixels of the window, y down.</summary>
    public Vector2 ToScreen(Vector2 point)
    {
        var clip = Vector2.Transform(point, ToClip);
        return new Vector2(clip.X + 1, 1 - clip.Y) / 2 * World.Painter.Size;
    }

    /// <summary>Where a point of this camera's space lies in another's: a unit's head in the user interface, for example.</summary>
    public Vector2 To(Camera other, Vector2 point) => other.FromScreen(ToScreen(point));

    /// <summary>Whether a point is in view, or at most so many units outside.</summary>
    public bool IsInView(Vector2 point, float margin = 0) => View.Grow(margin).Contains(point);

    public bool IsInView(Area area) => View.Overlaps(area);
}
