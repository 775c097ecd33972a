namespace Eightfold;

/// <summary>Tab with a list of sub-tabs, which is visible while the tab is selected.</summary>
public sealed class TabWithSubTabs : SceneComponent
{
    private readonly List<Toggle> _subTabs = [];

    /// <summary>Whether the first sub-tab is selected together with the tab.</summary>
    public bool SelectsFirstSubTab { get; set; } = true;

    [FromTemplate] private Toggle Header { get; set; } = null!;

    [FromTemplate] private SceneObject Container { get; set; } = null!;

    protected override void OnCreated()
    {
        Container.GetAllInChildren(_subTabs, includeInactive: true);
        Header.Changed.Add(SetOpen);
        SetOpen(Header.On);
    }

    private void SetOpen(bool isOn)
    {
        Container.ActiveSelf = isOn;
        if (isOn && SelectsFirstSubTab && _subTabs.Count > 0) _subTabs[0].On = true;
    }
}
