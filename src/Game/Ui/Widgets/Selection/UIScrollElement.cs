namespace Eightfold;

/// <summary>Entry of a <see cref="UIScrollSmooth"/>. Its position in the template is the one in the open list.</summary>
public sealed class UIScrollElement : SceneComponent
{
    public Action<UIScrollElement>? Clicked { get; set; }

    internal float PositionStart { get; private set; }

    /// <summary>Active only while the entry is selected.</summary>
    [FromTemplate] private SceneObject[] ObjectsActivation { get; set; } = [];

    [FromTemplate] private Button Entry { get; set; } = null!;

    public void SetActiveObjects(bool isActive)
    {
        foreach (var shown in ObjectsActivation) shown.ActiveSelf = isActive;
    }

    protected override void OnCreated()
    {
        PositionStart = Rect.AnchoredPosition.Y;
        Entry.Clicked.Add(_ => Clicked?.Invoke(this));
    }
}
