namespace Eightfold;

/// <summary>Screen of a sale, with a tab for each pack family. It closes when the sale ends.</summary>
public sealed class ModuleUISale : ModuleNonAnimatorPanel
{
    private readonly Dictionary<int, ModuleTabEvent> _pages = [];
    private CellList<SaleTab> _tabs = null!;
    private int _chosen;

    public GameEventType Event { get; set; }

    /// <summary>Template names of the pages, which are also the text keys of their tabs. By default, the pages of the event.</summary>
    public string[] Pages { get => field is [] ? Sale.Pages : field; set; } = [];

    [FromTemplate] private Template TabTemplate { get; set; } = null!;
    [FromTemplate] private Transform Tabs { get; set; } = null!;
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    private LiveEvent Sale => LiveEvents.All[Event];

    protected override void OnCreated()
    {
        _tabs = new CellList<SaleTab>(TabTemplate, Tabs, made: tab => tab.Chosen = Choose);
        AnySignal.Listen(this, Refresh, LiveEventSignals.GetDataEvent, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnActivated() => Every(1, ShowTabs);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(Sale.Money);
        if (Sale.Standing is null) Waiting.ShowAndCall(answered => GameEventHandler.GetPlayerEventData(Sale, answered));
        // Requests changes since the last visit.
        else GameEventHandler.GetPlayerEventData(Sale.Type);
        Choose(IsBack ? _chosen : 0);
    }

    private void Choose(int shelf)
    {
        _chosen = shelf;
        Sale.See(Pages[shelf]);
        if (!_pages.ContainsKey(shelf)) _pages[shelf] = World.Assets.Template("ui/ui_event/" + Pages[shelf])!.Create(Container).Get<ModuleTabEvent>()!;
        foreach (var (other, page) in _pages) page.Object.ActiveSelf = other == shelf;
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        ShowTabs();
        _pages[_chosen].Show(Sale);
    }

    private void ShowTabs()
    {
        if (!IsOpened) return;
        if (Sale.Now is not { } now)
        {
            WithdrawWithPopups();
            return;
        }
        var player = PlayerContext.Local;
        _tabs.Show([.. Pages.Index()], (tab, page) => tab.Show(
            page.Index, page.Item.Localize(), now.Run.EndTime - now.Now,
            isNew: Sale.IsNewPage(page.Item) && Sale.Shops.ElementAtOrDefault(page.Index)?.IsOffered(player) == true || HasGift(page.Index + 1, now),
            page.Index == _chosen));
    }

    /// <summary>Whether the player can claim a reward on a page. Each page has its own group of rewards, numbered from 1 on.</summary>
    private bool HasGift(int way, EventContext now) =>
        Sale.Standing is { } standing && Sale.Claims.Any(claim => claim.ReadySteps(standing, now).Any(gift => gift is RewardStep step && step.Group == way));
}
