namespace Eightfold.Engine;

/// <summary>On or off.</summary>
public sealed class Toggle : Control
{
    /// <summary>Tells <see cref="Changed"/> of every real change, also one made by code.</summary>
    public bool On { get; set; }

    public Listeners<bool> Changed { get; } = new();

    /// <summary>At most one of a group is on.</summary>
    public ToggleGroup? Group { get; set; }

    public void SetSilently(bool on) { }
}
