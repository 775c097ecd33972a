using R3;

namespace Eightfold;

/// <summary>Pictures on the home screen that take turns: the special offers of this player, and the heroes who call for a while. A press leads there.</summary>
public sealed class OfferStrip : SceneComponent
{
    private const float SecondsToNext = 10;

    /// <param name="Id">Of its button, for those who count who presses it.</param>
    private static readonly (GameEventType Event, GachaTab Tab, string Name, int Id)[] Callers =
    [
        (GameEventType.EVENT_RUZIRO_GACHA, GachaTab.GACHA_RUZIRO, "ruziro_gacha", 5), (GameEventType.EVENT_ZEZOZIR_GACHA, GachaTab.GACHA_ZEZOZIR, "zezozir_gacha", 6),
        (GameEventType.EVENT_RAREDU_GACHA, GachaTab.GACHA_RAREDU, "raredu_gacha", 7),
    ];

    private readonly List<Entry> _entries = [];
    private CellList<Image> _dots = null!;
    private int _shown;

    [FromTemplate] private SceneObject Strip { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text TimeLeft { get; set; } = null!;
    [FromTemplate] private Template DotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Dots { get; set; } = null!;

    protected override void OnCreated()
    {
        _dots = new CellList<Image>(DotTemplate, Dots);
        Button.Clicked.Add(_ => _entries[_shown].Open());
        AnySignal.Listen(this, Refresh, ShopSignals.Bought, AccountSignals.GetDataPlayer);
    }

    protected override void OnActivated()
    {
        Refresh();
        World.Streams.Interval(1, real: true).Subscribe(_ => Tick()).UntilDeactivated(this);
        World.Streams.Interval(SecondsToNext, real: true).Subscribe(_ => Turn()).UntilDeactivated(this);
    }

    private void Refresh()
    {
        if (DataAccountPlayer.PlayerSpecialOffer is null) return;
        var (buyer, offers) = (Buyer.Player, PurchaseFamily.SpecialOffers);
        _entries.Clear();
        _entries.AddRange(offers.Packs.Sold(buyer).Where(pack => offers.LeftOf(pack, buyer) != 0).Select(pack => new Entry(
            pack.PackName, pack.PackName, offers.Packs.EndOf(pack, buyer)!.Value, () =>
            {
                HomeWay.Note(pack.PackName, pack.Id);
                ModuleUIOfferScreen.Open(MainMenuPanelType.SpecialOffer, pack);
            })));
        foreach (var (type, tab, name, id) in Callers)
            if (buyer.Events.Running(type, buyer.Rules.Now) is { } run) _entries.Add(new Entry(name, "event_" + name, run.EndTime, () =>
            {
                Happenings.ButtonClick.Note("limit_offer", name, id);
                Call(tab);
            }));
        _shown = Math.Clamp(_shown, 0, Math.Max(0, _entries.Count - 1));
        Strip.ActiveSelf = _entries.Count > 0;
        Show();
    }

    private static void Call(GachaTab tab) => (MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.GachaPanel) as ModuleUIGacha).OrNull()?.ClickTab(tab);

    private void Turn()
    {
        if (_entries.Count < 2) return;
        _shown = (_shown + 1) % _entries.Count;
        Show();
        // It comes in anew, with its motion.
        Picture.Object.Restart();
    }

    private void Tick()
    {
        if (_entries.Count == 0) return;
        if (_entries[_shown].End <= GameManager.GetCurrentTime()) Refresh();
        else TimeLeft.WriteTimeSpan((int)(_entries[_shown].End - GameManager.GetCurrentTime()));
    }

    private void Show()
    {
        if (_entries.Count == 0) return;
        Picture.Sprite = World.Assets.Sprite("special_offer/" + _entries[_shown].Picture);
        Title.Content = _entries[_shown].Name.Localize();
        _dots.Show([.. _entries.Count > 1 ? Enumerable.Range(0, _entries.Count) : []], (dot, entry) => dot.Color = entry == _shown ? Ink.Gold : Ink.Pale);
        Tick();
    }

    /// <param name="Name">A text key.</param>
    private sealed record Entry(string Name, string Picture, long End, Action Open);
}
