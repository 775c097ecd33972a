using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Draws what the cameras see, in order.</summary>
public sealed class Painter(IGraphics graphics)
{
    public IGraphics Graphics { get; } = graphics;

    /// <summary>The window, in pixels.</summary>
    public Vector2 Size => Graphics.Size;

    /// <summary>The lowest active camera that sees the world (layer 0); null while there is none.</summary>
    public Camera? MainCamera => null;

    /// <summary>
    /// Shows the user interface in units of its 1920×1080 design, the middle of the window at (0, 0). A narrower
    /// window shows more height, a wider one more width: <see cref="Camera.View"/> is what a canvas fills.
    /// </summary>
    public Camera UiCamera => throw new NotSupportedException();

    internal void Draw()
    {
        foreach (var motion in World.Scenes.Moving) motion.ShowDrawnPose();
        foreach (var motion in World.Scenes.Moving) motion.ShowTruePose();
    }
}
