namespace Eightfold.Engine;

/// <summary>Toggles of which one is on at a time.</summary>
public sealed class ToggleGroup : SceneComponent
{
    /// <summary>Whether the one that is on can be switched off by a press.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The one that is on, or null.</summary>
    public Toggle? Chosen => null;
}
