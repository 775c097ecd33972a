namespace Eightfold;

/// <summary>Leads to a shelf of a sale.</summary>
public sealed class SaleTab : SceneComponent
{
    private int _shelf;

    public Action<int> Chosen { get; set; } = _ => { };

    /// <summary>Then there is no time to lose.</summary>
    public long LastSeconds { get; set; } = TimeHelper.SecondsInDay;

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;

    [FromTemplate] private Image? Picture { get; set; }

    /// <summary>The player hasn't looked there yet.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    /// <param name="left">Null for what stays.</param>
    public void Show(int shelf, string name, long? left, bool isNew, bool isChosen)
    {
        (_shelf, Label.Content, Badge.ActiveSelf) = (shelf, name, isNew);
        Time.Content = left is { } seconds ? TimeHelper.ToTimeSpanString(seconds) : "";
        Time.Color = left is null ? Ink.Pale : left < LastSeconds ? Ink.Bad : Ink.Good;
        Toggle.SetSilently(isChosen);
    }

    /// <summary>The same with a picture, and something else to say where time doesn't press.</summary>
    public void Show(int shelf, string name, long? left, string note, Sprite? picture, bool isNew, bool isChosen)
    {
        Show(shelf, name, left, isNew, isChosen);
        if (left is null) Time.Content = note;
        if (Picture.OrNull() is { } image) image.Sprite = picture;
    }

    protected override void OnCreated() => Toggle.WhenTurnedOn(() => Chosen(_shelf));
}
