namespace Eightfold;

/// <summary>Element that is selected while its key is the current one of a <see cref="SelectController"/>.</summary>
public abstract class SelectBase : SceneComponent
{
    private SelectController? _controller;

    public string Key { get; set; } = "";

    /// <summary>Whether the element is selected initially.</summary>
    public bool StartSelect { get; set; }

    public bool IsSelect { get; private set; }

    public void InitSelect(SelectController controller)
    {
        RemoveEquip();
        _controller = controller;
        if (StartSelect) controller.Select(Key);
        controller.Changed += ListenSelect;
        IsSelect = controller.CurrentKey == Key;
        if (IsSelect) Select();
        else Normal();
    }

    public void ButtonSelect() => Controller()?.Select(Key);

    public void ButtonUnSelect() => Controller()?.UnSelect(Key);

    /// <summary>Detaches the element from its controller.</summary>
    public void RemoveEquip()
    {
        if (_controller is not null) _controller.Changed -= ListenSelect;
        _controller = null;
    }

    /// <summary>Shows the initial state of an element that isn't selected.</summary>
    protected abstract void Normal();

    protected abstract void Select();

    /// <summary>Shows the state after the element was deselected.</summary>
    protected abstract void UnSelect();

    protected override void OnTeardown() => RemoveEquip();

    private SelectController? Controller()
    {
        if (_controller is null) Log.Error($"{Object.Path} has no controller: call InitSelect after creating it");
        return _controller;
    }

    private void ListenSelect()
    {
        var isSelect = _controller!.CurrentKey == Key;
        if (isSelect == IsSelect) return;
        IsSelect = isSelect;
        if (isSelect) Select();
        else UnSelect();
    }
}
