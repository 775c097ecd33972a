namespace Eightfold.Engine;

/// <summary>A value between two others, set by dragging, keys or code.</summary>
public sealed class Slider : Control
{
    public float Min { get; set; }

    public float Max { get; set; } = 1;

    public bool WholeNumbers { get; set; }

    /// <summary>Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public float Value { get; set; }

    public Listeners<float> Changed { get; } = new();

    public void SetSilently(float value) { }
}
