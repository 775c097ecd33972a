namespace Eightfold;

/// <summary>Tab with a list of sub-tabs, which is visible while the tab is selected.</summary>
public sealed class ButtonCollapse : SceneComponent
{
    private readonly List<Toggle> _child = [];

    /// <summary>Whether the first sub-tab is selected together with the tab.</summary>
    public bool IsSelectChild { get; set; } = true;

    [FromTemplate] private Toggle Header { get; set; } = null!;

    [FromTemplate] private SceneObject Container { get; set; } = null!;

    protected override void OnCreated()
    {
        Container.GetAllInChildren(_child, includeInactive: true);
        Header.Changed.Add(Open);
        Open(Header.On);
    }

    private void Open(bool isOn)
    {
        Container.ActiveSelf = isOn;
        if (isOn && IsSelectChild && _child.Count > 0) _child[0].On = true;
    }
}
