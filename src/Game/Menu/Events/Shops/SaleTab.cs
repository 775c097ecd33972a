namespace Eightfold;

/// <summary>Tab of a sale or offer, with its remaining time.</summary>
public sealed class SaleTab : SceneComponent
{
    private int _index;

    public Action<int> Selected { get; set; } = _ => { };

    /// <summary>Remaining seconds below which the time turns red.</summary>
    public long UrgentSeconds { get; set; } = TimeHelper.SecondsInDay;

    [FromTemplate] private Toggle Toggle { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Time { get; set; } = null!;

    [FromTemplate] private Image? Picture { get; set; }

    /// <summary>Notification badge.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    /// <param name="secondsLeft">Remaining seconds; null for no limit.</param>
    public void Show(int index, string name, long? secondsLeft, bool isNew, bool isSelected)
    {
        (_index, Label.Content, Badge.ActiveSelf) = (index, name, isNew);
        Time.Content = secondsLeft is { } seconds ? TimeHelper.FormatTime(seconds) : "";
        Time.Color = secondsLeft is null ? TextColors.Secondary : secondsLeft < UrgentSeconds ? TextColors.Bad : TextColors.Good;
        Toggle.SetSilently(isSelected);
    }

    /// <summary>Shows the tab with an icon, and with a note in place of the time if there is no limit.</summary>
    public void Show(int index, string name, long? secondsLeft, string note, Sprite? picture, bool isNew, bool isSelected)
    {
        Show(index, name, secondsLeft, isNew, isSelected);
        if (secondsLeft is null) Time.Content = note;
        if (Picture.OrNull() is { } image) image.Sprite = picture;
    }

    protected override void OnCreated() => Toggle.WhenTurnedOn(() => Selected(_index));
}
