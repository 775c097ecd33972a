namespace Eightfold;

/// <summary>Arena screen: the player's team, and tabs for rewards, leaderboards, battle log and shop.</summary>
public sealed class ModuleUIMainArena : UnanimatedPanel
{
    /// <summary>Names and ids of the tabs in analytics events.</summary>
    private static readonly Dictionary<TabArena, (string Name, int Id)> AnalyticsNames = new()
    {
        [TabArena.REWARD] = ("reward", 0), [TabArena.LEADERBOARD] = ("player_rank", 1), [TabArena.LEADERBOARD_TOPSERVER] = ("top_player", 2),
        [TabArena.BATTLE_LOG] = ("battle_history", 3), [TabArena.ARENA_SHOP] = ("shop", 4),
    };

    private readonly Dictionary<TabArena, ArenaPage> _pages = [];

    /// <summary>Buttons of the tabs, filled by the template.</summary>
    public Dictionary<TabArena, Toggle> ElementBtns { get; } = [];

    public TabArena CurrentTab { get; private set; } = TabArena.LEADERBOARD;

    /// <summary>Parent of the pages.</summary>
    [FromTemplate] private Transform Pages { get; set; } = null!;

    [FromTemplate] private SoundClip ArenaBgAudioClip { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ElementBtns)
            button.WhenTurnedOn(() => Open(tab));
        SignalBase.Listen(this, Refresh, RankingSignals.RequestAnswered, ArenaSignals.BattleLogLoaded, ShopSignals.Changed);
    }

    protected override void OnShow()
    {
        MenuSignals.ArenaOpened.Post();
        MainMenuCanvas.ShowMoney(TopBarLayout.Arena);
        SoundManager.Instance.PlayMusic(ArenaBgAudioClip);
        if (!IsReturning) ElementBtns[CurrentTab = TabArena.LEADERBOARD].SetSilently(true);
        Open(CurrentTab);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    /// <summary>Opens a tab. Its page is created on first use, then reused.</summary>
    private void Open(TabArena tab)
    {
        CurrentTab = tab;
        if (!_pages.TryGetValue(tab, out var openPage))
            _pages[tab] = openPage = GameAssetPaths.ArenaTemplate.Get<Template>(tab.ToString().ToLowerInvariant())!.Create(Pages).Get<ArenaPage>()!;
        foreach (var page in _pages.Values) page.Object.ActiveSelf = page == openPage;
        openPage.Show();
        AnalyticsEvents.ButtonClick.LogEvent("arena", AnalyticsNames[tab].Name, AnalyticsNames[tab].Id);
    }

    /// <summary>Updates the open tab.</summary>
    internal void Refresh()
    {
        if (IsOpened) _pages[CurrentTab].Show();
    }
}

public enum TabArena { REWARD, LEADERBOARD, LEADERBOARD_TOPSERVER, ARENA_SHOP, BATTLE_LOG }
