namespace Eightfold;

/// <summary>Two keys lead from the open tab of its group to the one before and the one after it.</summary>
public sealed class TabKeys : SceneComponent
{
    private readonly List<Toggle> _tabs = [];

    /// <summary>Called by its keys. Tabs that are hidden are passed over.</summary>
    public void Step(int by)
    {
        _tabs.Clear();
        Object.GetInParents<ToggleGroup>()!.Object.GetAllInChildren(_tabs);
        if (_tabs.Count > 0) _tabs[(_tabs.FindIndex(tab => tab.On) + by + _tabs.Count) % _tabs.Count].On = true;
    }
}
