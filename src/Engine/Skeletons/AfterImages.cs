namespace Eightfold.Engine;

/// <summary>Leaves fading shapes of the skeleton on its object behind, while it is switched on and the unit moves.</summary>
public sealed class AfterImages : Renderer
{
    /// <summary>The skeleton's own glow unless set.</summary>
    public Color? Color { get; set; }

    /// <summary>Frames from one to the next.</summary>
    public int Interval { get; set; } = 4;

    /// <summary>Seconds until one is gone.</summary>
    public float Fade { get; set; } = 0.3f;

    protected internal override void Draw(Batch batch) { }
}
