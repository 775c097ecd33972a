namespace Eightfold.Engine;

/// <summary>Draws what the cameras see, in order.</summary>
public sealed class Painter(IGraphics graphics)
{
    public IGraphics Graphics { get; } = graphics;

    internal void Draw()
    {
        foreach (var motion in World.Scenes.Moving) motion.ShowDrawnPose();
        foreach (var motion in World.Scenes.Moving) motion.ShowTruePose();
    }
}
