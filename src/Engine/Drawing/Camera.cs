using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Looks at part of a scene: the world, the user interface, the battle controls.</summary>
public sealed class Camera : SceneComponent
{
    /// <summary>World units from the lower to the upper edge of the window.</summary>
    public float Height { get; set; } = 10.8f;

    /// <summary>Cameras draw over each other, lowest first.</summary>
    public int Order { get; set; }

    /// <summary>The layers it shows, a bit each.</summary>
    public int Sees { get; set; } = ~0;

    /// <summary>From pixels of the window (y down) to this camera's space.</summary>
    public Vector2 FromScreen(Vector2 pixels) => pixels;

    public Vector2 ToScreen(Vector2 point) => point;
}
