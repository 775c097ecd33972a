namespace Eightfold;

/// <summary>Screen of a sale, with a tab for each pack family. It closes when the sale ends.</summary>
public sealed class ModuleUISale : UnanimatedPanel
{
    private readonly Dictionary<int, LiveEventPage> _pages = [];
    private CellList<SaleTab> _tabs = null!;
    private int _selectedIndex;

    public GameEventType Event { get; set; }

    /// <summary>Template names of the pages, which are also the text keys of their tabs. By default, the pages of the event.</summary>
    public string[] Pages { get => field is [] ? Sale.Pages : field; set; } = [];

    [FromTemplate] private Template TabTemplate { get; set; } = null!;
    [FromTemplate] private Transform Tabs { get; set; } = null!;
    /// <summary>Parent of the pages.</summary>
    [FromTemplate] private Transform Container { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    private LiveEvent Sale => LiveEvents.All[Event];

    protected override void OnCreated()
    {
        _tabs = new CellList<SaleTab>(TabTemplate, Tabs, onCreated: tab => tab.Selected = Select);
        SignalBase.Listen(this, Refresh, LiveEventSignals.ProgressReceived, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnActivated() => Every(1, ShowTabs);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(Sale.EventCurrency);
        if (Sale.Progress is null) Waiting.ShowAndSend(answered => LiveEventRequests.RequestProgress(Sale, answered));
        // Requests changes since the last visit.
        else LiveEventRequests.RequestProgress(Sale.Type);
        Select(IsReturning ? _selectedIndex : 0);
    }

    private void Select(int index)
    {
        _selectedIndex = index;
        Sale.MarkPageSeen(Pages[index]);
        if (!_pages.ContainsKey(index)) _pages[index] = World.Assets.Template("ui/ui_event/" + Pages[index])!.Create(Container).Get<LiveEventPage>()!;
        foreach (var (other, page) in _pages) page.Object.ActiveSelf = other == index;
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        ShowTabs();
        _pages[_selectedIndex].Show(Sale);
    }

    private void ShowTabs()
    {
        if (!IsOpened) return;
        if (Sale.ActiveContext is not { } context)
        {
            CloseWithPopups();
            return;
        }
        var player = PlayerContext.Local;
        _tabs.Show([.. Pages.Index()], (tab, page) => tab.Show(
            page.Index, page.Item.Localize(), context.Run.EndTime - context.Now,
            isNew: Sale.IsNewPage(page.Item) && Sale.Shops.ElementAtOrDefault(page.Index)?.IsOffered(player) == true
                || HasClaimableReward(page.Index + 1, context),
            page.Index == _selectedIndex));
    }

    /// <summary>Whether the player can claim a reward on a page. Each page has its own group of rewards, numbered from 1 on.</summary>
    private bool HasClaimableReward(int rewardGroup, EventContext context) =>
        Sale.Progress is { } progress
            && Sale.Claims.Any(claim => claim.ReadySteps(progress, context).Any(ready => ready is RewardStep step && step.TrackNumber == rewardGroup));
}
