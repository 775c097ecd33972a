namespace Eightfold.Engine;

/// <summary>Toggles of which one is on at a time: those below it that belong to no other group.</summary>
public sealed class ToggleGroup : SceneComponent
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether the one that is on can be switched off by a press.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The one that is on, or null.</summary>
    public Toggle? Chosen
    {
        get
        {
            foreach (var toggle in _toggles)
                if (toggle.On) return toggle;
            return null;
        }
    }

    internal void Join(Toggle toggle)
    {
        if (!_toggles.Contains(toggle)) _toggles.Add(toggle);
    }

    internal void Leave(Toggle toggle) => _toggles.Remove(toggle);

    internal void SwitchOthersOff(Toggle chosen, bool silently)
    {
        for (var i = 0; i < _toggles.Count; i++)
        {
            if (ReferenceEquals(_toggles[i], chosen)) continue;
            if (silently) _toggles[i].SetSilently(false);
            else _toggles[i].On = false;
        }
    }
}
