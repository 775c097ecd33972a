namespace Eightfold;

/// <summary>A tab with tabs of its own: they unfold while it is chosen, and the first of them is chosen with it.</summary>
public sealed class ButtonCollapse : SceneComponent
{
    private readonly List<Toggle> _child = [];

    /// <summary>Without, the player chooses one of them himself.</summary>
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
