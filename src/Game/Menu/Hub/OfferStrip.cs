/*
 * Builds banners from the special offers on sale and the running events in Callers, and shows them
 * one at a time. Refresh rebuilds the list on activation, on two signals and when the shown banner
 * runs out, then passes a valid index to Show, which resets offset and timer. In each frame
 * without a drag, _turn.Current eases towards its target, set by the timer or by a released swipe;
 * on arrival Show makes the neighbour current. PlaceSlides turns the offset into positions for
 * both slides.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Carousel on the home screen, with the player's special offers and the hero chests that are available for a limited
/// time. Banners change automatically or by swiping. A press opens the offer.
/// </summary>
public sealed class OfferStrip : SceneComponent, IDragTarget
{
    private const float SecondsToNext = 10;

    /// <summary>Swipe distance that changes the banner, as a fraction of its width.</summary>
    private const float Enough = 0.2f;

    private const float Speed = 8;

    /// <param name="Id">Button id for analytics.</param>
    private static readonly (GameEventType Event, GachaTab Tab, string Name, int Id)[] Callers =
    [
        (GameEventType.EVENT_RUZIRO_GACHA, GachaTab.GACHA_RUZIRO, "ruziro_gacha", 5),
        (GameEventType.EVENT_ZEZOZIR_GACHA, GachaTab.GACHA_ZEZOZIR, "zezozir_gacha", 6),
        (GameEventType.EVENT_RAREDU_GACHA, GachaTab.GACHA_RAREDU, "raredu_gacha", 7),
    ];

    private readonly List<Banner> _entries = [];
    private CellList<Image> _dots = null!;
    private int _shown;

    /// <summary>Offset of the current banner to the left, as a fraction of its width, and the offset that it moves to.</summary>
    private (float Current, int Target) _turn;

    private bool _isDragged;
    private double _turnsAt;

    [FromTemplate] private SceneObject Strip { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private OfferSlide Slide { get; set; } = null!;

    /// <summary>Banner that slides in while the current one slides out.</summary>
    [FromTemplate] private OfferSlide Neighbour { get; set; } = null!;

    [FromTemplate] private Template DotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Dots { get; set; } = null!;

    /// <summary>
    /// A mostly vertical move, or a strip with a single banner, does not count as a drag.
    /// </summary>
    bool IDragTarget.OnDragBegin(Pointer pointer, Vector2 move) => _isDragged = _entries.Count > 1 && MathF.Abs(move.X) > MathF.Abs(move.Y);

    /// <summary>
    /// Moving left makes move.X negative and so raises the offset: -300 on a width of 1000 adds
    /// 0.3. The clamp limits a swipe to one banner either way.
    /// </summary>
    void IDragTarget.OnDrag(Pointer pointer, Vector2 move) => _turn = (Math.Clamp(_turn.Current - move.X / Rect.Size.X, -1, 1), 0);

    /// <summary>
    /// Released at 0.15 the banner slides back to 0; at -0.3 the target becomes -1, the previous
    /// banner.
    /// </summary>
    void IDragTarget.OnDragEnd(Pointer pointer) => (_isDragged, _turn.Target) = (false, MathF.Abs(_turn.Current) < Enough ? 0 : MathF.Sign(_turn.Current));

    protected override void OnCreated()
    {
        _dots = new CellList<Image>(DotTemplate, Dots);
        Button.Clicked.Add(_ => _entries[_shown].Open());
        AnySignal.Listen(this, Refresh, ShopSignals.Bought, AccountSignals.GetDataPlayer);
    }

    protected override void OnActivated()
    {
        Refresh();
        Every(1, Tick);
    }

    protected override void OnEveryFrame()
    {
        if (_entries.Count < 2) return;
        if (!_isDragged)
        {
            if (_turn == (0, 0) && World.Time.RealNow >= _turnsAt) _turn.Target = 1;
            var way = _turn.Target - _turn.Current;
            // The share covered depends on the frame's length, about 55% of the way in 0.1
            // seconds, so the pace is the same at any frame rate. Easing alone only creeps closer,
            // so the last 0.002 is snapped; the equality test below needs that.
            _turn.Current = MathF.Abs(way) < 0.002f ? _turn.Target : _turn.Current + way * (1 - MathF.Exp(-Speed * (float)Clock.FrameLength));
            if (_turn.Target != 0 && _turn.Current == _turn.Target) Show(At(_turn.Target));
        }
        PlaceSlides();
    }

    private void Refresh()
    {
        // Until the offers have arrived, the list and the strip stay as they are.
        if (DataAccountPlayer.PlayerSpecialOffer is null) return;
        var (player, offers) = (PlayerContext.Local, PurchaseFamily.SpecialOffers);
        _entries.Clear();
        _entries.AddRange(offers.Packs.OnSale(player).Where(pack => offers.RemainingOf(pack, player) != 0).Select(pack => new Banner(
            pack.GetName(), UtilityGame.Format(pack.Description.Localize(), pack.SaleOfPercent), pack.PackName, offers.Packs.EndTimeOf(pack, player)!.Value,
            () =>
            {
                HomeWay.Note(pack.PackName, pack.Id);
                ModuleUIOfferScreen.Open(MainMenuPanelType.SpecialOffer, pack);
            })));
        foreach (var (type, tab, name, id) in Callers)
            if (player.Events.GetRun(type, player.Rules.Now) is { } run)
                _entries.Add(new Banner(name.Localize(), $"event_{name}_description".Localize(), "event_" + name, run.EndTime, () =>
                {
                    AnalyticsEvents.ButtonClick.Note("limit_offer", name, id);
                    Call(tab);
                }));
        Strip.ActiveSelf = _entries.Count > 0;
        // The list may have become shorter: with index 4 and 3 entries left, the last one, 2, is
        // shown.
        if (_entries.Count > 0) Show(Math.Clamp(_shown, 0, _entries.Count - 1));
    }

    private static void Call(GachaTab tab) => MainMenuCanvas.Open<ModuleUIGacha>(MainMenuPanelType.GachaPanel)?.ClickTab(tab);

    /// <summary>
    /// Adding the count keeps the remainder from going negative: with 3 entries, a step of -1 from
    /// 0 gives 2. The list must not be empty.
    /// </summary>
    private int At(int step) => (_shown + step + _entries.Count) % _entries.Count;

    private void Tick()
    {
        if (_entries.Count == 0) return;
        if (_entries[_shown].End <= GameManager.GetCurrentTime()) Refresh();
        else Slide.ShowTime(_entries[_shown].End);
    }

    private void Show(int entry)
    {
        (_shown, _turn, _turnsAt) = (entry, (0, 0), World.Time.RealNow + SecondsToNext);
        Slide.Show(_entries[entry]);
        // A single banner gets no dots.
        _dots.Show([.. _entries.Count > 1 ? Enumerable.Range(0, _entries.Count) : []], (dot, place) => dot.Color = place == entry ? Ink.Gold : Ink.Pale);
        PlaceSlides();
    }

    private void PlaceSlides()
    {
        var (side, width) = (MathF.Sign(_turn.Current), Rect.Size.X);
        Slide.Rect.AnchoredPosition = Slide.Rect.AnchoredPosition with { X = -_turn.Current * width };
        Neighbour.Object.ActiveSelf = side != 0;
        if (side == 0) return;
        Neighbour.Show(_entries[At(side)]);
        // The neighbour touches the current slide's edge: at offset 0.25 and width 1000 they stand
        // at 750 and -250.
        Neighbour.Rect.AnchoredPosition = Neighbour.Rect.AnchoredPosition with { X = (side - _turn.Current) * width };
    }

    /// <param name="Picture">Sprite name. The left half of the image leaves room for the text.</param>
    internal sealed record Banner(string Name, string About, string Picture, long End, Action Open);
}
