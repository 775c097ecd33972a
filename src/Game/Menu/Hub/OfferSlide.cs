namespace Eightfold;

/// <summary>Banner in the offer carousel of the home screen.</summary>
public sealed class OfferSlide : SceneComponent
{
    private OfferStrip.Banner? _entry;

    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text About { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    internal void Show(OfferStrip.Banner entry)
    {
        if (_entry == entry) return;
        _entry = entry;
        Picture.Sprite = World.Assets.Sprite("special_offer/" + entry.Picture);
        (Title.Content, About.Content) = (entry.Name, entry.About);
        ShowTime(entry.End);
    }

    internal void ShowTime(long end) => TimeLeft.WriteTimeSpan((int)Math.Max(0, end - GameManager.GetCurrentTime()));
}
