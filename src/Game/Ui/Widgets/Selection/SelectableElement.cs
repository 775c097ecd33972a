namespace Eightfold;

/// <summary>Element that is selected while its key is the current one of a <see cref="SelectController"/>.</summary>
public abstract class SelectableElement : SceneComponent
{
    private SelectController? _controller;

    public string Key { get; set; } = "";

    /// <summary>Whether the element is selected initially.</summary>
    public bool IsInitiallySelected { get; set; }

    public bool IsSelected { get; private set; }

    public void Attach(SelectController controller)
    {
        Detach();
        _controller = controller;
        if (IsInitiallySelected) controller.Select(Key);
        controller.Changed += OnSelectionChanged;
        IsSelected = controller.CurrentKey == Key;
        if (IsSelected) OnSelected();
        else ShowInitialState();
    }

    public void RequestSelection() => GetController()?.Select(Key);

    public void RequestDeselection() => GetController()?.Deselect(Key);

    /// <summary>Detaches the element from its controller.</summary>
    public void Detach()
    {
        if (_controller is not null) _controller.Changed -= OnSelectionChanged;
        _controller = null;
    }

    /// <summary>Shows the initial state of an element that isn't selected.</summary>
    protected abstract void ShowInitialState();

    protected abstract void OnSelected();

    /// <summary>Shows the state after the element was deselected.</summary>
    protected abstract void OnDeselected();

    protected override void OnTeardown() => Detach();

    private SelectController? GetController()
    {
        if (_controller is null) Log.Error($"{Object.Path} has no controller: call Attach after creating it");
        return _controller;
    }

    private void OnSelectionChanged()
    {
        var isSelected = _controller!.CurrentKey == Key;
        if (isSelected == IsSelected) return;
        IsSelected = isSelected;
        if (isSelected) OnSelected();
        else OnDeselected();
    }
}
