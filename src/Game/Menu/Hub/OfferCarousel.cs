using System.Numerics;

namespace Eightfold;

/// <summary>
/// Carousel on the home screen, with the player's special offers and the hero chests that are available for a limited
/// time. Banners change automatically or by swiping. A press opens the offer.
/// </summary>
public sealed class OfferCarousel : SceneComponent, IDragTarget
{
    private const float SlideIntervalSeconds = 10;

    /// <summary>Swipe distance that changes the banner, as a fraction of its width.</summary>
    private const float SwipeThreshold = 0.2f;

    private const float SmoothingRate = 8;

    /// <summary>Hero chests and the events in which they are available. Name and id identify the banner in analytics.</summary>
    private static readonly (GameEventType Event, GachaTab Tab, string Name, int Id)[] HeroChests =
    [
        (GameEventType.EVENT_RUZIRO_GACHA, GachaTab.GACHA_RUZIRO, "ruziro_gacha", 5),
        (GameEventType.EVENT_ZEZOZIR_GACHA, GachaTab.GACHA_ZEZOZIR, "zezozir_gacha", 6),
        (GameEventType.EVENT_RAREDU_GACHA, GachaTab.GACHA_RAREDU, "raredu_gacha", 7),
    ];

    private readonly List<Banner> _banners = [];
    private CellList<Image> _dots = null!;
    private int _currentIndex;

    /// <summary>Offset of the current banner to the left, as a fraction of its width, and the offset that it moves to.</summary>
    private (float Current, int Target) _offset;

    private bool _isDragged;
    private double _nextSlideTime;

    [FromTemplate] private SceneObject Content { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private OfferSlide Slide { get; set; } = null!;

    /// <summary>Banner that slides in while the current one slides out.</summary>
    [FromTemplate] private OfferSlide Neighbour { get; set; } = null!;

    [FromTemplate] private Template DotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Dots { get; set; } = null!;

    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move) => _isDragged = _banners.Count > 1 && MathF.Abs(move.X) > MathF.Abs(move.Y);

    void IDragTarget.OnDrag(Pointer pointer, Vector2 move) => _offset = (Math.Clamp(_offset.Current - move.X / Rect.Size.X, -1, 1), 0);

    void IDragTarget.OnDragEnd(Pointer pointer) =>
        (_isDragged, _offset.Target) = (false, MathF.Abs(_offset.Current) < SwipeThreshold ? 0 : MathF.Sign(_offset.Current));

    protected override void OnCreated()
    {
        _dots = new CellList<Image>(DotTemplate, Dots);
        // During a change of banners, opens the one that is mostly visible.
        Button.Clicked.Add(_ => _banners[IndexAfter((int)MathF.Round(_offset.Current))].Open());
        SignalBase.Listen(this, Refresh, ShopSignals.Bought, AccountSignals.PartsRequestAnswered);
    }

    protected override void OnActivated()
    {
        Refresh();
        Every(1, Tick);
    }

    protected override void OnEveryFrame()
    {
        if (_banners.Count < 2) return;
        if (!_isDragged)
        {
            if (_offset == (0, 0) && World.Time.UnscaledNow >= _nextSlideTime) _offset.Target = 1;
            var distance = _offset.Target - _offset.Current;
            _offset.Current = MathF.Abs(distance) < 0.002f ? _offset.Target
                : _offset.Current + distance * (1 - MathF.Exp(-SmoothingRate * (float)Clock.FrameLength));
            if (_offset.Target != 0 && _offset.Current == _offset.Target) Show(IndexAfter(_offset.Target));
        }
        PlaceSlides();
    }

    private void Refresh()
    {
        if (DataAccountPlayer.PlayerSpecialOffer is null) return;
        var (player, offers) = (PlayerContext.Local, PackFamily.SpecialOffers);
        _banners.Clear();
        _banners.AddRange(offers.Packs.OnSale(player).Where(pack => offers.RemainingPurchasesOf(pack, player) != 0).Select(pack => new Banner(
            pack.GetName(), UtilityGame.Format(pack.DescriptionKey.Localize(), pack.DiscountPercent), pack.NameKey, offers.Packs.EndTimeOf(pack, player)!.Value,
            () =>
            {
                FeatureButtonRules.LogPress(pack.NameKey, pack.Id);
                ModuleUIOfferScreen.Open(PanelType.SpecialOffer, pack);
            })));
        foreach (var (type, tab, name, id) in HeroChests)
            if (player.Events.GetActiveRun(type, player.Rules.Now) is { } run)
                _banners.Add(new Banner(name.Localize(), $"event_{name}_description".Localize(), "event_" + name, run.EndTime, () =>
                {
                    AnalyticsEvents.ButtonClick.LogEvent("limit_offer", name, id);
                    OpenChest(tab);
                }));
        Content.ActiveSelf = _banners.Count > 0;
        if (_banners.Count > 0) Show(Math.Clamp(_currentIndex, 0, _banners.Count - 1));
    }

    private static void OpenChest(GachaTab tab) => MainMenuCanvas.Open<ModuleUIGacha>(PanelType.GachaPanel)?.ClickTab(tab);

    private int IndexAfter(int step) => (_currentIndex + step + _banners.Count) % _banners.Count;

    private void Tick()
    {
        if (_banners.Count == 0) return;
        if (_banners[_currentIndex].EndTime <= GameManager.GetCurrentTime()) Refresh();
        else Slide.ShowTime(_banners[_currentIndex].EndTime);
    }

    private void Show(int bannerIndex)
    {
        (_currentIndex, _offset, _nextSlideTime) = (bannerIndex, (0, 0), World.Time.UnscaledNow + SlideIntervalSeconds);
        Slide.Show(_banners[bannerIndex]);
        _dots.Show([.. _banners.Count > 1 ? Enumerable.Range(0, _banners.Count) : []],
            (dot, index) => dot.Color = index == bannerIndex ? TextColors.Gold : TextColors.Secondary);
        PlaceSlides();
    }

    private void PlaceSlides()
    {
        var (direction, width) = (MathF.Sign(_offset.Current), Rect.Size.X);
        Slide.Rect.AnchoredPosition = Slide.Rect.AnchoredPosition with { X = -_offset.Current * width };
        Neighbour.Object.ActiveSelf = direction != 0;
        if (direction == 0) return;
        Neighbour.Show(_banners[IndexAfter(direction)]);
        Neighbour.Rect.AnchoredPosition = Neighbour.Rect.AnchoredPosition with { X = (direction - _offset.Current) * width };
    }

    /// <param name="SpriteName">Sprite name. The left half of the image leaves room for the text.</param>
    internal sealed record Banner(string Name, string Description, string SpriteName, long EndTime, Action Open);
}
