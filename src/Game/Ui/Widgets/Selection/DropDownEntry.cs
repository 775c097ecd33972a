namespace Eightfold;

/// <summary>Entry of a <see cref="DropDownList"/>. The template places the entry where it belongs in the open list.</summary>
public sealed class DropDownEntry : SceneComponent
{
    public Action<DropDownEntry>? Clicked { get; set; }

    internal float OpenPositionY { get; private set; }

    /// <summary>Objects that are active only while the entry is selected.</summary>
    [FromTemplate] private SceneObject[] SelectionMarks { get; set; } = [];

    [FromTemplate] private Button EntryButton { get; set; } = null!;

    public void SetSelected(bool isActive)
    {
        foreach (var shown in SelectionMarks) shown.ActiveSelf = isActive;
    }

    protected override void OnCreated()
    {
        OpenPositionY = Rect.AnchoredPosition.Y;
        EntryButton.Clicked.Add(_ => Clicked?.Invoke(this));
    }
}
