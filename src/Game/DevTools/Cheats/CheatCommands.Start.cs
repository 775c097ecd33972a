using static Eightfold.CheatPage;

namespace Eightfold;

/// <summary>Commands that start a battle of any mode with a chosen team, without the usual requirements.</summary>
public static partial class CheatCommands
{
    /// <summary>Parameters of a team: one or two heroes, their level and their combat power.</summary>
    private static readonly CheatParam[] TeamParameters =
        [
            new("hero") { Choices = static _ => CheatChoices.Instance.Heroes() },
            new("second", Default: -1) { Choices = static _ => CheatChoices.Instance.HeroesOrNone() }, new("level", Default: 30), new("power", Default: 10_000)
        ];

    /// <summary>Map number that is only reported with the battle's result.</summary>
    private const int ReportedMapId = 1;

    private static List<PlayerHero>? _team;

    private static MapLevelManager Battles => MapLevelManager.Instance;

    private static CheatParam DifficultyParameter =>
        new("difficulty", Default: (int)DifficultyLevel.Normal) { Choices = static _ => CheatChoices.Instance.ValuesOf<DifficultyLevel>() };

    private static CheatCommand[] StartCommands =>
    [
        new(Start, "Who fights from now on", values => _team = CreateTeam(values), TeamParameters),
        new(Start, "The player's own heroes again", _ => _team = null),
        CreateStageCommand("Campaign", Land.Campaign),
        CreateBattleCommand("Tower", static values => Battles.StartTowerFloor((int)values[0], (DifficultyLevel)values[1], battleId: 0), BattleModes.Tower,
            static values => new((int)values[0], (DifficultyLevel)values[1]),
            new("floor", Default: 1), DifficultyParameter),
        CreateBattleCommand("Dungeon", static values => Battles.StartDungeon((int)values[0], (DifficultyLevel)values[1], battleId: 0), BattleModes.Dungeons,
            static values => DungeonBattles.PlaceOf((int)values[0], (DifficultyLevel)values[1]),
            new("dungeon") { Choices = static _ =>
                Enumerable.Range(0, 3).Select(static dungeon => (QuestAchievementHelper.DungeonName(dungeon), (long)dungeon)) },
                    DifficultyParameter),
        CreateBattleCommand("Survival", static _ => SurvivalRuns.StartRun(SurvivalBattles.StartOf(PlayerContext.Local)), BattleModes.Survival,
            static _ => new(SurvivalBattles.MapId)),
        CreateBattleCommand("Waves", static values => Battles.StartSurvival2((int)values[0]), BattleModes.SurvivalEvent, static values => new((int)values[0]),
            new CheatParam("wave", Default: 1)),
        CreateBattleCommand("Trial of a boss", static values => Battles.StartBossTrial((DifficultyLevel)values[0], battleId: 0), BattleModes.BossTrial,
            static values => BossTrialBattles.PlaceOf((DifficultyLevel)values[0]), DifficultyParameter),
        CreateLocalBattleCommand("Arena against", static values => ArenaDuels.StartTestDuel(CreateTeam(values)), TeamParameters),
        CreateBattleCommand("Expedition", static values => Battles.StartEventExpedition(ReportedMapId, (int)values[0], battleId: 0), BattleModes.Expedition,
            static values => ExpeditionBattles.PlaceOf(ReportedMapId, (int)values[0]),
            new CheatParam("rarity", Default: 1)),
        CreateLocalBattleCommand("War of guilds", static values => Battles.StartGuildWar((int)values[0], (int)values[1]), new("data", Default: 1),
            new("isle", Default: 1)),
        new(Start, "A costume", static values => TryoutBattle.Start((int)values[0], (int)values[1], isCostume: true),
            new("hero") { Choices = static _ => CheatChoices.Instance.Heroes() }, new("costume", Default: -1)) { ClosesBoard = true },
        CreateLocalBattleCommand("Any map, to walk about in", static values => Battles.StartMapTest(CheatChoices.Instance.MapNames()[(int)values[0]]),
            new CheatParam("map") { Choices = static _ => CheatChoices.Instance.Maps() }),
        CreateLocalBattleCommand("The eighth hero", static _ => SceneManager.Instance.LoadScene(SceneName.Hero8Scene)),
        new(Start, "Training ground", static _ => SceneManager.Instance.LoadScene(SceneName.TrainingScene)) { ClosesBoard = true },
        .. Land.All.Select(static land => CreateStageCommand($"Land: {land.Name}", land)),
        new(Start, "Survival: ask to be let in", static _ => SurvivalHandler.StartRun(static _ => { })),
        new(Start, "Survival: save a run", static values => ReportSurvivalRun(values, SurvivalHandler.SaveProgress), SurvivalRunParameters),
        new(Start, "Survival: end a run", static values => ReportSurvivalRun(values, static run =>
            SurvivalHandler.ReportResult(run, static reward => PopupManager.Instance.ShowRewardPopup(reward.Equipment, reward.Resources))),
                SurvivalRunParameters),
        new(Start, "Choose a card of the last wave again", static _ => Survival2Handler.OfferTestCard()) { ClosesBoard = true },
    ];

    private static CheatParam[] SurvivalRunParameters =>
        [
            new("points", Default: 0), new("wave", Default: 1), new("hero", Default: -1) { Choices = static _ => CheatChoices.Instance.HeroesOrNone() },
            new("second", Default: -1) { Choices = static _ => CheatChoices.Instance.HeroesOrNone() }
        ];

    private static CheatCommand CreateStageCommand(string title, Land land) =>
        CreateBattleCommand(title, values => Battles.StartStage(new LandStage(land, (int)values[0]), battleId: 0), land, static values => new((int)values[0]),
            new CheatParam("stage") { Choices = _ => CheatChoices.Instance.Stages(land) });

    private static CheatCommand CreateBattleCommand(string title, Action<long[]> enter, BattleMode mode, Func<long[], BattlePlace> placeOf,
        params CheatParam[] parameters) =>
        new(Start, title, values => StartOnServer(mode, () => placeOf(values), () => EnterWithTeam(enter, values)), parameters) { ClosesBoard = true };

    /// <summary>
    /// Has the server start a battle without the usual requirements and costs, so that it pays normal rewards for a
    /// victory. The player must own the heroes of the team.
    /// </summary>
    /// <param name="placeOf">Returns the stage, floor or other place of the battle. Called when the mode's event is running.</param>
    internal static void StartOnServer(BattleMode mode, Func<BattlePlace> placeOf, Action enter) => StartDuringEvent(mode, () =>
    {
        var place = placeOf();
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.BEGIN_BATTLE, (int)mode.Type, place.Id, (int)place.Difficulty);
        enter();
    });

    private static LiveEvent? GetEvent(BattleMode mode) => mode switch
    {
        Land land => land.Event,
        BossTrialBattles => LiveEvents.BossTrial,
        ExpeditionBattles => LiveEvents.ExpeditionChallenge,
        _ => null,
    };

    /// <summary>Creates a command for a battle that needs no server.</summary>
    private static CheatCommand CreateLocalBattleCommand(string title, Action<long[]> enter, params CheatParam[] parameters) =>
        new(Start, title, values => EnterWithTeam(enter, values), parameters) { ClosesBoard = true };

    private static void EnterWithTeam(Action<long[]> enter, long[] values)
    {
        enter(values);
        if (_team is { } team) BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [.. team] };
    }

    /// <summary>Starts the mode's live event first if the mode is only available during it.</summary>
    private static void StartDuringEvent(BattleMode mode, Action begin)
    {
        var liveEvent = GetEvent(mode);
        if (liveEvent is null or { ActiveContext: not null })
        {
            Prepare();
            return;
        }
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.RUN_EVENT, (int)liveEvent.Type, 0);
        AccountDataHandler.RequestParts(_ => Prepare(), PlayerDataType.EVENT_TIME);

        // Loads the quests of the boss trial first. In the game, the page of that mode does this.
        void Prepare()
        {
            if (mode == BattleModes.BossTrial) EventBossTrialHandler.RequestQuests(LiveEvents.BossTrial.ActiveContext!.Value.Run.Season, begin);
            else begin();
        }
    }

    private static List<PlayerHero> CreateTeam(long[] parameters) =>
        [.. parameters[..2].Where(static hero => hero >= 0).Distinct().Select(hero =>
            TestHeroes.CreateHero((int)hero, (int)Math.Max(1, parameters[2]), (int)parameters[3]))];

    /// <summary>
    /// Reports a run of Survival. The server refuses runs that are too fast, without damage, or below the wave that the
    /// player begins with. So its clock is advanced, and some damage and at least that wave are reported.
    /// </summary>
    private static void ReportSurvivalRun(long[] values, Action<SurvivalRunMessage> send)
    {
        const int damage = 1000, secondsPerWave = 2;
        var heroes = values[2..].Where(static hero => hero >= 0).DefaultIfEmpty(0).Distinct();
        var wave = (int)Math.Max(values[1], SurvivalBattles.StartOf(PlayerContext.Local).StartWave);
        var run = new SurvivalRunMessage
        {
            Score = (int)values[0], CurrentWave = wave, DurationSeconds = secondsPerWave * wave,
            DamageByHero = heroes.ToDictionary(static hero => (int)hero, static _ => (long)damage),
        };
        CheatDataHandler.ExecuteWithoutReload(CheatDataType.PASS_TIME, run.DurationSeconds);
        send(run);
    }
}
