namespace Eightfold;

/// <summary>The arena: the two who fight, and a panel with a tab for each thing that one can know about it.</summary>
public sealed class ModuleUIMainArena : ModuleNonAnimatorPanel
{
    /// <summary>As they are noted.</summary>
    private static readonly Dictionary<TabArena, (string Name, int Id)> Tracked = new()
    {
        [TabArena.REWARD] = ("reward", 0), [TabArena.LEADERBOARD] = ("player_rank", 1), [TabArena.LEADERBOARD_TOPSERVER] = ("top_player", 2),
        [TabArena.BATTLE_LOG] = ("battle_history", 3), [TabArena.ARENA_SHOP] = ("shop", 4),
    };

    private readonly Dictionary<TabArena, ArenaPage> _pages = [];

    public Dictionary<TabArena, Toggle> ElementBtns { get; } = [];

    public TabArena Current { get; private set; } = TabArena.LEADERBOARD;

    [FromTemplate] private Transform Pages { get; set; } = null!;

    [FromTemplate] private SoundClip ArenaBgAudioClip { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ElementBtns)
            button.WhenTurnedOn(() => Open(tab));
        AnySignal.Listen(this, Refresh, AccountSignals.GetDataPlayer, RankingSignals.GetGameRanking, ArenaSignals.ArenaBattleLog, ShopSignals.Changed);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Arena);
        SoundManager.Instance.PlayAudioBGM(ArenaBgAudioClip);
        Open(Current);
    }

    /// <summary>Its page is made when it is chosen for the first time, and kept.</summary>
    private void Open(TabArena tab)
    {
        Current = tab;
        if (!_pages.TryGetValue(tab, out var open))
            _pages[tab] = open = GameLoaders.UIArena.Get<Template>(tab.ToString().ToLowerInvariant())!.Create(Pages).Get<ArenaPage>()!;
        foreach (var page in _pages.Values) page.Object.ActiveSelf = page == open;
        open.Show();
        AnalyticsEvents.ButtonClick.Note("arena", Tracked[tab].Name, Tracked[tab].Id);
    }

    private void Refresh()
    {
        if (IsOpened) _pages[Current].Show();
    }
}

public enum TabArena { REWARD, LEADERBOARD, LEADERBOARD_TOPSERVER, ARENA_SHOP, BATTLE_LOG }
