namespace Eightfold;

/// <summary>Drop-down list with one selected entry. The entries slide out from a common starting point.</summary>
public sealed class UIScrollSmooth : SceneComponent
{
    private readonly List<UIScrollElement> _elements = [];

    public float CloseSeconds { get; set; } = 0.05f;

    public float OpenSeconds { get; set; } = 0.05f;

    /// <summary>Whether the list is open initially.</summary>
    public bool IsActiveWhenFirstEnable { get; set; }

    [FromTemplate] private SceneObject ScrollParent { get; set; } = null!;

    /// <summary>Position of the entries while the list is closed.</summary>
    [FromTemplate] private UiTransform ClosedPosition { get; set; } = null!;

    /// <summary>Opens the list, or closes it if it is open.</summary>
    public void Switch()
    {
        if (ScrollParent.ActiveSelf) ScrollUp();
        else ScrollDown();
    }

    /// <summary>Opens the list and selects the first entry.</summary>
    public void ScrollDown()
    {
        Object.KillTweens();
        ScrollParent.ActiveSelf = true;
        Select(_elements[0]);
        foreach (var element in _elements) Slide(element, ClosedPosition.AnchoredPosition.Y, element.PositionStart, OpenSeconds);
    }

    public void ScrollUp()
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
        ScrollParent.ActiveSelf = IsActiveWhenFirstEnable;
        if (IsActiveWhenFirstEnable) Select(_elements[0]);
    }

    private void Select(UIScrollElement chosen)
    {
        foreach (var element in _elements) element.SetActiveObjects(element == chosen);
    }

    private void Slide(UIScrollElement element, float from, float to, float seconds) => Object.Count(from, to, seconds, y =>
        element.Rect.AnchoredPosition = element.Rect.AnchoredPosition with { Y = y });
}
