namespace Eightfold.Engine;

/// <summary>Group in which one toggle is on at a time. It contains all toggles below it in the tree that don't belong to another group.</summary>
public sealed class ToggleGroup : SceneComponent
{
    private readonly List<Toggle> _toggles = [];

    /// <summary>Whether a press can turn off the selected toggle, so that none is on.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The selected toggle, or null if none is on.</summary>
    public Toggle? Selected
    {
        get
        {
            foreach (var toggle in _toggles)
                if (toggle.On) return toggle;
            return null;
        }
    }

    internal void Add(Toggle toggle)
    {
        if (!_toggles.Contains(toggle)) _toggles.Add(toggle);
    }

    internal void Remove(Toggle toggle) => _toggles.Remove(toggle);

    internal void TurnOffOthers(Toggle selected, bool silently)
    {
        for (var i = 0; i < _toggles.Count; i++)
        {
            if (ReferenceEquals(_toggles[i], selected)) continue;
            if (silently) _toggles[i].SetSilently(false);
            else _toggles[i].On = false;
        }
    }
}
