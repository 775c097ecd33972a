/*
 * Lets the player choose a daily dungeon by tab and shows one card for each of its difficulties.
 * The selection is kept in _currentDungeon, from which the title, banner, ticket count and cards
 * are derived. OnShow chooses the tab and passes it to OnClickTab, as a click does, which stores
 * it and calls Refresh. Ticket and reward signals, account reloads and a change of heroes also end
 * in Refresh, while a timer updates only the text about the next tickets.
 */
namespace Eightfold;

/// <summary>Screen of the daily dungeons, with a tab for each.</summary>
public sealed class ModuleUIDailyDungeonScreen : UnanimatedPanel
{
    /// <summary>
    /// The numeric values serve as indexes into Tabs, so the template needs a tab at the index of
    /// each value.
    /// </summary>
    private static readonly DungeonType[] AllDungeons = Enum.GetValues<DungeonType>();

    private CellList<DungeonCard> _cards = null!;
    private DungeonType _currentDungeon;

    /// <summary>Tab that is open when the screen appears next: after a battle, the dungeon of that battle.</summary>
    public static DungeonType InitialTab { get; set; }

    [FromTemplate] private Toggle[] Tabs { get; set; } = [];
    [FromTemplate] private Template CardTemplate { get; set; } = null!;
    [FromTemplate] private Transform CardParent { get; set; } = null!;
    [FromTemplate] private TeamLineup Lineup { get; set; } = null!;
    [FromTemplate] private Image DungeonImage { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text NextTicketsText { get; set; } = null!;

    /// <summary>Icon and number of the tickets for the selected dungeon.</summary>
    [FromTemplate] private SceneObject Tickets { get; set; } = null!;

    private static List<PlayerHero> Team => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.DailyDungeon) ?? [];

    /// <summary>
    /// Looked up again on each access, so it follows _currentDungeon without a cached copy that
    /// could go stale.
    /// </summary>
    private DailyDungeonData Dungeon => DungeonBattles.Find((int)_currentDungeon, PlayerContext.Local)!;

    public void OnClickTab(DungeonType nextTab)
    {
        _currentDungeon = nextTab;
        Title.Content = $"{Dungeon.Name}_title".Localize();
        Refresh();
    }

    public void OnClickShowInfo() => MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show($"{Dungeon.Name}_info".Localize());

    /// <summary>
    /// The combined delegate runs ShowHeroes and then Refresh, since another team also changes the
    /// power shown on the cards and the recommended difficulty.
    /// </summary>
    public void OnClickChangeHero() => ModuleUISwitchHero.Open(TypeMode.DailyDungeon, (Action)ShowHeroes + Refresh);

    public void OnclickBuyTicket() => ModuleUIAdsDungeon.Offer(Dungeon);

    protected override void OnCreated()
    {
        _cards = new CellList<DungeonCard>(CardTemplate, CardParent);
        foreach (var dungeon in AllDungeons)
            Tabs[(int)dungeon].Changed.Add(isOn =>
            {
                // Switching tabs also changes the one that is turned off, so only the tab turned
                // on is handled.
                if (!isOn || !IsOpened) return;
                AnalyticsEvents.ButtonClick.LogEvent(
                    "dungeon", dungeon switch { DungeonType.Gold => "goblin_lair", DungeonType.Crystal => "crystal_mine", _ => "item_mine" }, (int)dungeon);
                OnClickTab(dungeon);
            });
        // Skip tickets may be bought while this screen is open.
        SignalBase.Listen(this, Refresh, DungeonSignals.TicketsChanged, AccountSignals.RewardPopupRequested);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Dungeons);
        var dungeon = IsReturning ? _currentDungeon : InitialTab;
        // The tab is only marked here; the next line selects the dungeon directly, so that opening
        // the screen isn't logged as a click.
        Tabs[(int)dungeon].SetSilently(true);
        OnClickTab(dungeon);
        // The requested tab counts for one appearance; later ones start with Gold unless it is set
        // again.
        InitialTab = DungeonType.Gold;
        ShowHeroes();
    }

    protected override void OnActivated() => Every(1, ShowTimeToNextTickets);

    protected internal override void OnAccountReloaded()
    {
        Refresh();
        ShowHeroes();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        foreach (var dungeon in AllDungeons) Tabs[(int)dungeon].Object.Get<DungeonTab>()!.ShowTickets(GetTicketsLeft(dungeon));
        // Needs at least one difficulty, as does the fallback for the recommendation below.
        DungeonImage.Sprite = World.Assets.Sprite(Dungeon.Difficulties[0].BannerName);
        Tickets.Child("icon")!.Get<Image>()!.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)Dungeon.Cost.MoneyType);
        Tickets.Child("label")!.Get<Text>()!.Content = $"{GetTicketsLeft(_currentDungeon)}";
        // Without dungeon progress only difficulty 1 counts as unlocked. FindLast relies on
        // difficulties being sorted from easy to hard: with a maximum of 2 and enough power for
        // all three, it picks 2. If the team is too weak for every one, the first is highlighted.
        var (difficulties, maxDifficulty, power) =
            (Dungeon.Difficulties, DataAccountPlayer.PlayerDailyDungeon?.GetMaxDifficulty(Dungeon.Id) ?? 1, StagePower.GetTeamPower(Team));
        // Highlights the fight button of the hardest difficulty that the team can win, because it has the best rewards.
        var recommended = difficulties.FindLast(difficulty =>
            (int)difficulty.Difficulty <= maxDifficulty && StagePower.IsSufficient(GetRecommendedPower(difficulty), power)) ?? difficulties[0];
        _cards.Show(difficulties,
            (card, difficulty) =>
                card.Show(Dungeon, difficulty, StagePower.Describe(GetRecommendedPower(difficulty), power), isRecommended: difficulty == recommended));
        ShowTimeToNextTickets();
    }

    private int GetRecommendedPower(DungeonDifficulty difficulty) =>
        AssetPaths.PowerTable.Get()!.GetPower(TypeMode.DailyDungeon, (int)difficulty.Difficulty, Dungeon.Id);

    /// <summary>Shows the time until new tickets arrive, if the player has none.</summary>
    private void ShowTimeToNextTickets()
    {
        NextTicketsText.Object.ActiveSelf = GetTicketsLeft(_currentDungeon) < 1;
        NextTicketsText.Content = ItemTexts.GetNextTicketsMessage();
    }

    private void ShowHeroes() => Lineup.Show(Team);

    /// <summary>
    /// Tickets are a currency of the account, so this is the balance of the money type in which the
    /// dungeon's entry is paid.
    /// </summary>
    private static long GetTicketsLeft(DungeonType dungeon) =>
        DataAccountPlayer.Account.Info.GetMoney(DungeonBattles.Find((int)dungeon, PlayerContext.Local)!.Cost.MoneyType);
}
