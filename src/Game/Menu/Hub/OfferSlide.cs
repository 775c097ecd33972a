/*
 * Fills one banner's picture, texts and countdown from a record; the strip calls Show as often as
 * every frame and ShowTime for the seconds in between.
 */
namespace Eightfold;

/// <summary>Banner in the offer carousel of the home screen.</summary>
public sealed class OfferSlide : SceneComponent
{
    private OfferCarousel.Banner? _banner;

    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;

    internal void Show(OfferCarousel.Banner banner)
    {
        // Repeated calls with the same banner end here, so the sprite is not looked up again each
        // frame.
        if (_banner == banner) return;
        _banner = banner;
        Picture.Sprite = World.Assets.Sprite("special_offer/" + banner.SpriteName);
        (Title.Content, Description.Content) = (banner.Name, banner.Description);
        ShowTime(banner.EndTime);
    }

    /// <summary>
    /// An end time already past shows as 0, not as a negative span.
    /// </summary>
    internal void ShowTime(long endTime) => TimeLeft.WriteTimeSpan((int)Math.Max(0, endTime - GameManager.GetCurrentTime()));
}
