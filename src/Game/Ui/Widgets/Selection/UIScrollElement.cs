namespace Eightfold;

/// <summary>An entry of a <see cref="UIScrollSmooth"/>; it rests where the template has it.</summary>
public sealed class UIScrollElement : SceneComponent
{
    public Action<UIScrollElement>? Clicked { get; set; }

    internal float PositionStart { get; private set; }

    /// <summary>Shown only while it is the chosen one.</summary>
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
