/*
 * Fills a grid with buttons for each land, its stages at each difficulty, and the announcement
 * popups. A land button puts made-up progress into the local account data and opens the land's
 * screen, without asking the server. A stage button does go through the server: it adds missing
 * heroes, stores the stage and team, and then loads the battle scene.
 */
namespace Eightfold;

/// <summary>
/// Developer page that opens the heroes' lands, with some stages already won, and starts their battles with two heroes
/// of the required strength.
/// </summary>
public sealed class LandLauncher : SceneComponent
{
    private const int WonStageCount = 4, EventDays = 7;

    /// <summary>
    /// Only these stages get buttons. The team is given by hero ids, which are also used to add
    /// heroes that the account lacks.
    /// </summary>
    private static readonly int[] StageNumbers = [1, 5, 9, 10], TeamHeroIds = [0, 1];

    /// <summary>Popups that announce the lands and their heroes.</summary>
    private static readonly PanelType[] Banners =
    [
        PanelType.FrozenLandBannerPopup, PanelType.RareduLandBannerPopup, PanelType.RudevavLandBannerPopup,
        PanelType.DeraZududedLandBannerPopup, PanelType.RudevavUnlockHeroPopup, PanelType.DeraZududedUnlockHeroPopup,
    ];

    [FromTemplate] private Template ButtonTemplate { get; set; } = null!;
    [FromTemplate] private Transform Lands { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        foreach (var land in Land.All)
        {
            AddButton(land.Name, $"{land.Name}", () => OpenWithSampleProgress(land, HubNavigation.ScreenOf(land.ReturnScreens.Won)));
            // Each land takes 1 + 4 cells per difficulty: with three difficulties that is 13.
            // Stages without rules still use up a cell, so the grid's column count has to match
            // this number.
            foreach (var difficulty in Enum.GetValues<DifficultyLevel>())
                foreach (var stage in StageNumbers)
                    if (new LandStage(land, CampaignHelper.GetFullStageId(1, stage, difficulty, world: 1)) is { Rules: not null } landStage)
                        AddButton($"{land.Name}_{(int)difficulty}_{stage}", $"{(int)difficulty}: {stage}", () => StartBattle(landStage));
                    // An empty cell, so that each land has a row of its own.
                    else SceneObject.CreateUi("none", Lands);
        }
        // The replacements turn RudevavLandBannerPopup into "Rudevav land" and
        // RudevavUnlockHeroPopup into "Rudevav joins", while the object keeps the full enum name.
        foreach (var banner in Banners)
            AddButton($"{banner}", $"{banner}".Replace("LandBannerPopup", " land").Replace("UnlockHeroPopup", " joins"), () => MainMenuCanvas.Open(banner));
    }

    private void AddButton(string name, string label, Action onClick)
    {
        var button = ButtonTemplate.Create(Lands);
        button.Name = name;
        button.Child("label")!.Get<Text>()!.Content = label;
        button.Get<Button>()!.Clicked.Add(_ => onClick());
    }

    /// <summary>
    /// Replaces the land's local progress with a fresh record, so whatever was there is gone until
    /// the data is loaded again.
    /// </summary>
    private static void OpenWithSampleProgress(Land land, PanelType panel)
    {
        var record = new PlayerLand { ClaimedHeroBonusStages = [CampaignConfig.FirstStageId] };
        for (var stage = CampaignConfig.FirstStageId; stage < CampaignConfig.FirstStageId + WonStageCount; stage++)
        {
            // Even stages get mask 7 (three bits set) and odd ones 3 (two bits), so the screen
            // shows both complete and partial results.
            record.RecordVictory(stage, questMask: stage % 2 == 0 ? 7 : 3);
            // The bonus is earned for all four stages but claimed only for the first, which leaves
            // three to claim.
            record.EarnedHeroBonusStages.Add(stage);
        }
        // A negative HeroId skips this. The hero is added only locally, and only if missing, to
        // avoid a duplicate.
        if (land.HeroId >= 0 && DataAccountPlayer.PlayerHeroes is { } heroes && !heroes.IsUnlocked(land.HeroId)) heroes.Heroes.Add(new PlayerHero(land.HeroId));
        // Lands tied to a live event keep their progress in the event and also need a current run;
        // the others are stored by their data type.
        if (land.Event is { } liveEvent)
        {
            liveEvent.TypedProgress = record;
            var now = GameManager.GetCurrentTime();
            // The run starts now and lasts 7 days, replacing any run already stored for this event
            // type.
            DataAccountPlayer.PlayerEventTimes.Runs[liveEvent.Type] = new EventRun
            {
                EventType = liveEvent.Type, DataId = 1, StartTime = now, EndTime = now + EventDays * TimeHelper.SecondsInDay
            };
        }
        else DataAccountPlayer.HeroLands[land.ProgressDataType] = record;
        MainMenuCanvas.Open(panel);
    }

    /// <summary>
    /// The work after the server's start is in the callback, because the stage and team must be in
    /// place before the scene loads and reads them.
    /// </summary>
    private static void StartBattle(LandStage landStage) => CheatCommands.StartOnServer(landStage.Land, () => new(landStage.Id), () =>
    {
        // The server ignores heroes that the account doesn't own.
        foreach (var hero in TeamHeroIds)
            if (DataAccountPlayer.PlayerHeroes?.IsUnlocked(hero) == false) CheatDataHandler.ExecuteWithoutReload(CheatDataType.ADD_HERO, hero, 1);
        landStage.SelectForBattle(battleId: 0);
        // The query is lazy; the spread below creates the heroes, with strength taken from the
        // rules of this stage. Those rules are non-null because only such stages get a button.
        var team = TeamHeroIds.Select(hero => TestHeroes.CreateHero(hero, landStage.Rules!));
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [.. team] };
        World.Scenes.Load(landStage.Land.Scene.ToString());
    });
}
