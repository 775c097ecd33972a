namespace Eightfold;

/// <summary>Tab of a sale or offer, with its remaining time.</summary>
public sealed class SaleTab : SceneComponent
{
    private int _shelf;

    public Action<int> Chosen { get; set; } = _ => { };

    /// <summary>Remaining seconds below which the time turns red.</summary>
    public long LastSeconds { get; set; } = TimeHelper.SecondsInDay;

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;

    [FromTemplate] private Image? Picture { get; set; }

    /// <summary>Notification badge.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    /// <param name="left">Remaining seconds; null for no limit.</param>
    public void Show(int shelf, string name, long? left, bool isNew, bool isChosen)
    {
        (_shelf, Label.Content, Badge.ActiveSelf) = (shelf, name, isNew);
        Time.Content = left is { } seconds ? TimeHelper.ToTimeSpanString(seconds) : "";
        Time.Color = left is null ? Ink.Pale : left < LastSeconds ? Ink.Bad : Ink.Good;
        Toggle.SetSilently(isChosen);
    }

    /// <summary>Shows the tab with an icon, and with a note in place of the time if there is no limit.</summary>
    public void Show(int shelf, string name, long? left, string note, Sprite? picture, bool isNew, bool isChosen)
    {
        Show(shelf, name, left, isNew, isChosen);
        if (left is null) Time.Content = note;
        if (Picture.OrNull() is { } image) image.Sprite = picture;
    }

    protected override void OnCreated() => Toggle.WhenTurnedOn(() => Chosen(_shelf));
}
