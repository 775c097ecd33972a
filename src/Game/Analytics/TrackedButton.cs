namespace Eightfold;

/// <summary>Notes that the button or tab on its object was pressed.</summary>
public sealed class TrackedButton : SceneComponent
{
    /// <summary>The screen that it belongs to.</summary>
    public string Category { get; set; } = "";

    /// <summary>What it is called there.</summary>
    public string Button { get; set; } = "";

    public int Id { get; set; }

    protected override void OnCreated()
    {
        Object.Get<Toggle>().OrNull()?.Clicked.Add(_ => Note());
        Object.Get<Button>().OrNull()?.Clicked.Add(_ => Note());
    }

    private void Note() => AnalyticsEvents.ButtonClick.Note(Category, Button, Id);
}
