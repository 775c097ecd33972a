namespace Eightfold;

/// <summary>Screen of the daily dungeons, with a tab for each.</summary>
public sealed class ModuleUIDailyDungeonScreen : ModuleNonAnimatorPanel
{
    private static readonly DungeonTab[] AllDungeons = Enum.GetValues<DungeonTab>();

    private CellList<ModuleUIMapDungeon> _allMaps = null!;
    private DungeonTab _currentDungeon;

    /// <summary>Tab that is open when the screen appears next: after a battle, the dungeon of that battle.</summary>
    public static DungeonTab InitialTab { get; set; }

    [FromTemplate] private Toggle[] Toggles { get; set; } = [];
    [FromTemplate] private Template MapSample { get; set; } = null!;
    [FromTemplate] private Transform MapParent { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer[] Heroes { get; set; } = [];
    [FromTemplate] private Image Place { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text ResetTime { get; set; } = null!;
    [FromTemplate] private SceneObject Tickets { get; set; } = null!;

    private static List<PlayerHero> Team => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.DailyDungeon) ?? [];

    private DailyDungeonData Dungeon => DungeonBattles.Find((int)_currentDungeon, PlayerContext.Local)!;

    public void OnClickTab(DungeonTab nextTab)
    {
        _currentDungeon = nextTab;
        Title.Content = $"{Dungeon.Name}_title".Localize();
        Refresh();
    }

    public void OnClickShowInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show($"{Dungeon.Name}_info".Localize());

    public void OnClickChangeHero() => ModuleUISwitchHero.Open(TypeMode.DailyDungeon, (Action)ShowHeroes + Refresh);

    public void OnclickBuyTicket() => ModuleUIAdsDungeon.Offer(Dungeon);

    protected override void OnCreated()
    {
        _allMaps = new CellList<ModuleUIMapDungeon>(MapSample, MapParent);
        foreach (var dungeon in AllDungeons)
            Toggles[(int)dungeon].Changed.Add(isOn =>
            {
                if (!isOn || !IsOpened) return;
                AnalyticsEvents.ButtonClick.LogEvent(
                    "dungeon", dungeon switch { DungeonTab.Gold => "goblin_lair", DungeonTab.Crystal => "crystal_mine", _ => "item_mine" }, (int)dungeon);
                OnClickTab(dungeon);
            });
        // Skip tickets may be bought while this screen is open.
        SignalBase.Listen(this, Refresh, DungeonSignals.Changed, AccountSignals.ShowReward);
        AccountSignals.GetDataPlayer.Listen(this, Refresh, PlayerDataType.DAILY_DUNGEON);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Dungeons);
        var dungeon = IsReturning ? _currentDungeon : InitialTab;
        Toggles[(int)dungeon].SetSilently(true);
        OnClickTab(dungeon);
        InitialTab = DungeonTab.Gold;
        ShowHeroes();
    }

    protected override void OnActivated() => Every(1, ShowTimeToClaim);

    private void Refresh()
    {
        if (!IsOpened) return;
        foreach (var dungeon in AllDungeons) Toggles[(int)dungeon].Object.Get<DungeonButton>()!.ShowTickets(GetTicketsLeft(dungeon));
        Place.Sprite = World.Assets.Sprite(Dungeon.Difficulties[0].Banner);
        Tickets.Child("icon")!.Get<Image>()!.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)Dungeon.Cost.MoneyType);
        Tickets.Child("label")!.Get<Text>()!.Content = $"{GetTicketsLeft(_currentDungeon)}";
        var (difficulties, maxDifficulty, power) =
            (Dungeon.Difficulties, DataAccountPlayer.PlayerDailyDungeon?.GetMaxDifficulty(Dungeon.Id) ?? 1, StagePower.Of(Team));
        // Highlights the fight button of the hardest difficulty that the team can win, because it has the best rewards.
        var recommended = difficulties.FindLast(difficulty =>
            (int)difficulty.Difficulty <= maxDifficulty && StagePower.IsSufficient(PowerFor(difficulty), power)) ?? difficulties[0];
        _allMaps.Show(difficulties,
            (map, difficulty) => map.InitData(Dungeon, difficulty, StagePower.Describe(PowerFor(difficulty), power), isRecommended: difficulty == recommended));
        ShowTimeToClaim();
    }

    private int PowerFor(DungeonDifficulty difficulty) => Loaders.PowerTable.Get()!.Of(TypeMode.DailyDungeon, (int)difficulty.Difficulty, Dungeon.Id);

    /// <summary>Shows the time until new tickets arrive, if the player has none.</summary>
    private void ShowTimeToClaim()
    {
        ResetTime.Object.ActiveSelf = GetTicketsLeft(_currentDungeon) < 1;
        ResetTime.Content = ItemTexts.GetNextTicketsMessage();
    }

    private void ShowHeroes()
    {
        var team = Team;
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i < team.Count;
            if (i < team.Count) Heroes[i].Show(team[i].HeroId);
        }
    }

    private static long GetTicketsLeft(DungeonTab dungeon) =>
        DataAccountPlayer.Account.Info.GetMoney(DungeonBattles.Find((int)dungeon, PlayerContext.Local)!.Cost.MoneyType);
}
