namespace Eightfold;

/// <summary>Screen of the daily dungeons, with a tab for each.</summary>
public sealed class ModuleUIDailyDungeonScreen : ModuleNonAnimatorPanel
{
    private static readonly DungeonTab[] All = Enum.GetValues<DungeonTab>();

    private CellList<ModuleUIMapDungeon> _allMaps = null!;
    private DungeonTab _currentDungeon;

    /// <summary>Tab that is open when the screen appears next: after a battle, the dungeon of that battle.</summary>
    public static DungeonTab First { get; set; }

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
        foreach (var dungeon in All)
            Toggles[(int)dungeon].Changed.Add(isOn =>
            {
                if (!isOn || !IsOpened) return;
                AnalyticsEvents.ButtonClick.Note(
                    "dungeon", dungeon switch { DungeonTab.Gold => "goblin_lair", DungeonTab.Crystal => "crystal_mine", _ => "item_mine" }, (int)dungeon);
                OnClickTab(dungeon);
            });
        // Skip tickets may be bought while this screen is open.
        AnySignal.Listen(this, Refresh, DungeonSignals.Changed, AccountSignals.ShowReward);
        AccountSignals.GetDataPlayer.Listen(this, Refresh, PlayerDataType.DAILY_DUNGEON);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Dungeons);
        var dungeon = IsBack ? _currentDungeon : First;
        Toggles[(int)dungeon].SetSilently(true);
        OnClickTab(dungeon);
        First = DungeonTab.Gold;
        ShowHeroes();
    }

    protected override void OnActivated() => Every(1, ShowTimeToClaim);

    private void Refresh()
    {
        if (!IsOpened) return;
        foreach (var dungeon in All) Toggles[(int)dungeon].Object.Get<DungeonButton>()!.ShowTickets(Left(dungeon));
        Place.Sprite = World.Assets.Sprite(Dungeon.DailyDungeonDataElements[0].Banner);
        Tickets.Child("icon")!.Get<Image>()!.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)Dungeon.Cost.MoneyType);
        Tickets.Child("label")!.Get<Text>()!.Content = $"{Left(_currentDungeon)}";
        var (forms, open, power) =
            (Dungeon.DailyDungeonDataElements, DataAccountPlayer.PlayerDailyDungeon?.GetMaxDifficulty(Dungeon.Id) ?? 1, StagePower.Of(Team));
        // Highlights the fight button of the hardest difficulty that the team can win, because it has the best rewards.
        var best = forms.FindLast(form => (int)form.Difficulty <= open && StagePower.Suffices(PowerFor(form), power)) ?? forms[0];
        _allMaps.Show(forms, (map, form) => map.InitData(Dungeon, form, StagePower.Tell(PowerFor(form), power), isBest: form == best));
        ShowTimeToClaim();
    }

    private int PowerFor(DailyDungeonDataElement form) => Loaders.PowerTable.Get()!.Of(TypeMode.DailyDungeon, (int)form.Difficulty, Dungeon.Id);

    /// <summary>Shows the time until new tickets arrive, if the player has none.</summary>
    private void ShowTimeToClaim()
    {
        ResetTime.Object.ActiveSelf = Left(_currentDungeon) < 1;
        ResetTime.Content = ThingTexts.NewTickets();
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

    private static long Left(DungeonTab dungeon) =>
        DataAccountPlayer.Own.Info.GetMoney(DungeonBattles.Find((int)dungeon, PlayerContext.Local)!.Cost.MoneyType);
}
