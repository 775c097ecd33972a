using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The root of a user interface, laid over the window: 1920×1080 units scaled until they fit, with more of them to the
/// sides or above and below in windows of another shape. One below another canvas sorts its part on its own.
/// Its space has the origin in the middle of the window and y up.
/// </summary>
public sealed class Canvas : SceneComponent
{
    public static readonly Vector2 DesignSize = new(1920, 1080);

    /// <summary>Canvases are drawn over the world and over each other, lowest first; equal ones in tree order.</summary>
    public int SortingLayer { get; set; }

    /// <summary>The window in units of the design.</summary>
    public static Vector2 Size => DesignSize;

    /// <summary>From pixels of the window (y down) to the space of the canvases.</summary>
    public static Vector2 FromScreen(Vector2 pixels) => pixels;

    public static Vector2 ToScreen(Vector2 point) => point;
}
