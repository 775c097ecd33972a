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

    /// <summary>Cameras draw over each other, lowest first.</summary>
    public int Order { get; set; }

    /// <summary>The layers it shows, a bit each; all but the user interface unless set.</summary>
    public int Sees { get; set; } = ~(1 << UiLayer);

    /// <summary>What is there before anything is drawn; null keeps the picture of the cameras below.</summary>
    public Color? Background { get; set; }

    /// <summary>Shaders that the finished picture runs through, in order.</summary>
    public List<Material> Passes { get; } = [];

    /// <summary>What it shows, in its own units.</summary>
    public Area View => default;

    /// <summary>From pixels of the window (y down) to this camera's space.</summary>
    public Vector2 FromScreen(Vector2 pixels) => pixels;

    /// <summary>To pixels of the window, y down.</summary>
    public Vector2 ToScreen(Vector2 point) => point;

    /// <summary>Where a point of this camera's space lies in another's: a unit's head in the user interface, for example.</summary>
    public Vector2 To(Camera other, Vector2 point) => other.FromScreen(ToScreen(point));

    /// <summary>Whether a point is in view, or at most so many units outside.</summary>
    public bool IsInView(Vector2 point, float margin = 0) => View.Grow(margin).Contains(point);

    public bool IsInView(Area area) => View.Overlaps(area);
}
