namespace Eightfold;

/// <summary>Drop-down list with one selected entry. The entries slide out from a common starting point.</summary>
public sealed class DropDownList : SceneComponent
{
    private readonly List<DropDownEntry> _elements = [];

    public float CloseSeconds { get; set; } = 0.05f;

    public float OpenSeconds { get; set; } = 0.05f;

    /// <summary>Whether the list is open initially.</summary>
    public bool IsInitiallyOpen { get; set; }

    /// <summary>Parent of the entries. Only visible while the list is open.</summary>
    [FromTemplate] private SceneObject ScrollParent { get; set; } = null!;

    /// <summary>Position of the entries while the list is closed.</summary>
    [FromTemplate] private UiTransform ClosedPosition { get; set; } = null!;

    /// <summary>Opens the list, or closes it if it is open.</summary>
    public void Switch()
    {
        if (ScrollParent.ActiveSelf) Close();
        else Open();
    }

    /// <summary>Opens the list and selects the first entry.</summary>
    public void Open()
    {
        Object.KillTweens();
        ScrollParent.ActiveSelf = true;
        Select(_elements[0]);
        foreach (var element in _elements) Slide(element, ClosedPosition.AnchoredPosition.Y, element.OpenPositionY, OpenSeconds);
    }

    public void Close()
    {
        if (!ScrollParent.ActiveSelf) return;
        Object.KillTweens();
        foreach (var element in _elements) Slide(element, element.Rect.AnchoredPosition.Y, ClosedPosition.AnchoredPosition.Y, CloseSeconds);
        After(Wait.Seconds(CloseSeconds), () => ScrollParent.ActiveSelf = false);
    }

    protected override void OnCreated()
    {
        ScrollParent.GetAllInChildren(_elements, includeInactive: true);
        foreach (var element in _elements) element.Clicked = Select;
        ScrollParent.ActiveSelf = IsInitiallyOpen;
        if (IsInitiallyOpen) Select(_elements[0]);
    }

    private void Select(DropDownEntry chosen)
    {
        foreach (var element in _elements) element.SetSelected(element == chosen);
    }

    private void Slide(DropDownEntry element, float from, float to, float seconds) => Object.AnimateNumber(from, to, seconds, y =>
        element.Rect.AnchoredPosition = element.Rect.AnchoredPosition with { Y = y });
}
