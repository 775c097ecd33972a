namespace Eightfold;

/// <summary>Survival screen, with tabs for rewards, leaderboards, talents and shop.</summary>
public sealed class ModuleUIMainSurvival : UnanimatedPanel
{
    /// <summary>Names and ids of the tabs in analytics events.</summary>
    private static readonly Dictionary<TabSurvival, (string Name, int Id)> AnalyticsNames = new()
    {
        [TabSurvival.REWARD] = ("reward", 0), [TabSurvival.LEADERBOARD] = ("leaderboard", 1), [TabSurvival.HALL_OF_FAME] = ("hall_of_fame", 2),
        [TabSurvival.TALENT] = ("skill", 3), [TabSurvival.SURVIVAL_SHOP] = ("shop", 4),
    };

    private readonly Dictionary<TabSurvival, SceneObject> _pages = [];

    /// <summary>Buttons of the tabs, filled by the template.</summary>
    public Dictionary<TabSurvival, Toggle> ElementBtns { get; } = [];

    /// <summary>Parent of the pages.</summary>
    [FromTemplate] private Transform Pages { get; set; } = null!;

    /// <summary>Shown if the player can learn a talent.</summary>
    [FromTemplate] private SceneObject TalentBadge { get; set; } = null!;

    [FromTemplate] private SoundClip SurvivalBgAudioClip { get; set; } = null!;

    protected override void OnCreated()
    {
        foreach (var (tab, button) in ElementBtns) button.WhenTurnedOn(() => Open(tab));
        SurvivalSignals.TalentsChanged.Listen(this, ShowBadge);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Survival);
        SoundManager.Instance.PlayMusic(SurvivalBgAudioClip);
        ShowBadge();
        if (IsReturning) return;
        ElementBtns[TabSurvival.REWARD].SetSilently(true);
        Open(TabSurvival.REWARD);
    }

    protected internal override void OnAccountReloaded() => ShowBadge();

    /// <summary>Opens a tab. Its page is created on first use, then reused.</summary>
    private void Open(TabSurvival tab)
    {
        if (!_pages.TryGetValue(tab, out var openPage))
            _pages[tab] = openPage = GameAssetPaths.SurvivalTemplate.Get<Template>(tab.ToString().ToLowerInvariant())!.Create(Pages);
        foreach (var page in _pages.Values) page.ActiveSelf = page == openPage;
        AnalyticsEvents.ButtonClick.LogEvent("survival", AnalyticsNames[tab].Name, AnalyticsNames[tab].Id);
    }

    private void ShowBadge() => TalentBadge.ActiveSelf = DataAccountPlayer.PlayerSurvival is not null && SurvivalTalents.CanLearn(PlayerContext.Local);
}

public enum TabSurvival { REWARD, LEADERBOARD, HALL_OF_FAME, TALENT, SURVIVAL_SHOP }
