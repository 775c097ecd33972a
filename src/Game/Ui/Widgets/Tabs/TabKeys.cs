namespace Eightfold;

/// <summary>Keys that switch to the previous or next tab of a toggle group.</summary>
public sealed class TabKeys : SceneComponent
{
    private readonly List<Toggle> _tabs = [];

    /// <summary>Selects the previous tab (−1) or the next one (1). Called by the keys. Hidden tabs are skipped.</summary>
    public void SwitchTab(int offset)
    {
        _tabs.Clear();
        Object.GetInParents<ToggleGroup>()!.Object.GetAllInChildren(_tabs);
        if (_tabs.Count > 0) _tabs[(_tabs.FindIndex(tab => tab.On) + offset + _tabs.Count) % _tabs.Count].On = true;
    }
}
