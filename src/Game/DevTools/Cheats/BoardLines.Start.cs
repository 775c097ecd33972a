/*
 * Lists the commands that start battles and carries them out. Begin makes commands for battles
 * that the server has to know of: LetIn makes sure that the mode's event runs, reports the battle
 * to the server and then enters it. Play skips the server and enters at once. Both end in Enter,
 * which puts the team kept in _team, if there is one, in place of the player's own. The commands
 * for saving and ending survival runs go through Survive instead and start no battle.
 */
using static Eightfold.BoardPage;

namespace Eightfold;

/// <summary>Commands that start a battle of any mode with a chosen team, without the usual requirements.</summary>
public static partial class BoardLines
{
    /// <summary>Parameters of a team: one or two heroes, their level and their combat power.</summary>
    private static readonly CheatParam[] Pair =
        [
            new("hero") { Choices = static _ => BoardChoices.All.Heroes() },
            new("second", Default: -1) { Choices = static _ => BoardChoices.All.HeroesOrNone() }, new("level", Default: 30), new("power", Default: 10_000)
        ];

    /// <summary>Map number that is only reported with the battle's result.</summary>
    private const int AnyMap = 1;

    /// <summary>
    /// Team for the battles started from this page; null leaves the choice of heroes to the
    /// battle's own start. It stays until one of the first two commands changes it.
    /// </summary>
    private static List<PlayerHero>? _team;

    private static MapLevelManager Maps => MapLevelManager.Instance;

    /// <summary>
    /// Must stand at the position from which the command reads the difficulty: second for the tower
    /// and the dungeon, first for the trial of a boss.
    /// </summary>
    private static CheatParam Grade => new("difficulty", Default: (int)DifficultLevel.Normal) { Choices = static _ => BoardChoices.All.Of<DifficultLevel>() };

    /// <summary>
    /// A mode's start call and its place are made from the same values, so both must read the same
    /// positions; otherwise the server is told of another battle than the one entered. For the
    /// arena, the values of Pair make the team that is passed to Try, independent of _team.
    /// </summary>
    private static BoardLine[] OfStart =>
    [
        new(Start, "Who fights from now on", values => _team = Make(values), Pair),
        new(Start, "The player's own heroes again", _ => _team = null),
        Stage("Campaign", Land.Campaign),
        Begin("Tower", static values => Maps.StartTowerFloor((int)values[0], (DifficultLevel)values[1], battleId: 0), BattleModes.Tower,
            static values => new((int)values[0], (DifficultLevel)values[1]),
            new("floor", Default: 1), Grade),
        Begin("Dungeon", static values => Maps.StartDungeon((int)values[0], (DifficultLevel)values[1], battleId: 0), BattleModes.Dungeons,
            static values => DungeonBattles.PlaceOf((int)values[0], (DifficultLevel)values[1]),
            new("dungeon") { Choices = static _ =>
                Enumerable.Range(0, 3).Select(static dungeon => (QuestAchievementHelper.GetDailyDungeonLocalize(dungeon), (long)dungeon)) }, Grade),
        Begin("Survival", static _ => SurvivalGameplaySceneData.Enter(SurvivalBattles.StartOf(PlayerContext.Local)), BattleModes.Survival,
            static _ => new(SurvivalBattles.MapId)),
        Begin("Waves", static values => Maps.StartSurvival2((int)values[0]), BattleModes.Survival2, static values => new((int)values[0]),
            new CheatParam("wave", Default: 1)),
        Begin("Trial of a boss", static values => Maps.StartMapTrialBoss((DifficultLevel)values[0], battleId: 0), BattleModes.BossTrial,
            static values => BossTrialBattles.PlaceOf((DifficultLevel)values[0]), Grade),
        Play("Arena against", static values => ArenaGameplaySceneData.Try(Make(values)), Pair),
        Begin("Expedition", static values => Maps.StartEventExpedition(AnyMap, (int)values[0], battleId: 0), BattleModes.Expedition,
            static values => ExpeditionBattles.PlaceOf(AnyMap, (int)values[0]),
            new CheatParam("rarity", Default: 1)),
        Play("War of guilds", static values => Maps.StartGuildWarMap((int)values[0], (int)values[1]), new("data", Default: 1), new("isle", Default: 1)),
        new(Start, "A costume", static values => CostumeTrial.Begin((int)values[0], (int)values[1], isCostume: true),
            new("hero") { Choices = static _ => BoardChoices.All.Heroes() }, new("costume", Default: -1)) { IsLeaving = true },
        Play("Any map, to walk about in", static values => Maps.StartMapTest(BoardChoices.All.MapNames()[(int)values[0]]),
            new CheatParam("map") { Choices = static _ => BoardChoices.All.Maps() }),
        Play("The eighth hero", static _ => SceneManager.Instance.LoadScene(NameScene.Hero8Scene)),
        new(Start, "Training ground", static _ => SceneManager.Instance.LoadScene(NameScene.TrainingScene)) { IsLeaving = true },
        .. Land.All.Select(static land => Stage($"Land: {land.Name}", land)),
        new(Start, "Survival: ask to be let in", static _ => SurvivalHandler.PlaySurvival(static _ => { })),
        new(Start, "Survival: save a run", static values => Survive(values, SurvivalHandler.SaveSurvival), Run),
        new(Start, "Survival: end a run", static values => Survive(values, static run =>
            SurvivalHandler.CompleteSurvival(run, static reward => PopupManager_uGUI.Instance.ShowRewardPopup(reward.Items, reward.Rewards))), Run),
        new(Start, "Choose a card of the last wave again", static _ => Survival2Handler.GetFakeBuffCard()) { IsLeaving = true },
    ];

    /// <summary>
    /// The heroes must come last, because Survive takes everything from the third value on as
    /// heroes.
    /// </summary>
    private static CheatParam[] Run =>
        [
            new("points", Default: 0), new("wave", Default: 1), new("hero", Default: -1) { Choices = static _ => BoardChoices.All.HeroesOrNone() },
            new("second", Default: -1) { Choices = static _ => BoardChoices.All.HeroesOrNone() }
        ];

    /// <summary>
    /// The land is the battle mode as well, which is how EventOf finds its event. The chosen number
    /// is the full stage id from BoardChoices.Stages, used for both the stage and the place.
    /// </summary>
    private static BoardLine Stage(string title, Land land) =>
        Begin(title, values => Maps.StartStage(new LandStage(land, (int)values[0]), battleId: 0), land, static values => new((int)values[0]),
            new CheatParam("stage") { Choices = _ => BoardChoices.All.Stages(land) });

    /// <summary>
    /// The place is handed over as a function, not a value, because some places can only be worked
    /// out after the event has started.
    /// </summary>
    private static BoardLine Begin(string title, Action<long[]> enter, BattleMode mode, Func<long[], BattlePlace> placeOf, params CheatParam[] parameters) =>
        new(Start, title, told => LetIn(mode, () => placeOf(told), () => Enter(enter, told)), parameters) { IsLeaving = true };

    /// <summary>
    /// Has the server start a battle without the usual requirements and costs, so that it pays normal rewards for a
    /// victory. The player must own the heroes of the team.
    /// </summary>
    /// <param name="placeOf">Evaluated once the mode's event is running.</param>
    internal static void LetIn(BattleMode mode, Func<BattlePlace> placeOf, Action enter) => During(mode, () =>
    {
        var place = placeOf();
        // The server hears of the battle before the scene is entered, and it must be the same
        // place that enter opens.
        CheatDataHandler.ChangeThere(CheatDataType.BEGIN_BATTLE, (int)mode.Type, place.Id, (int)place.Difficulty);
        enter();
    });

    /// <summary>
    /// Null means that the mode can be entered at any time. A land may have no event either.
    /// </summary>
    private static LiveEvent? EventOf(BattleMode mode) => mode switch
    {
        Land land => land.Event,
        BossTrialBattles => LiveEvents.BossTrial,
        ExpeditionBattles => LiveEvents.ExpeditionChallenge,
        _ => null,
    };

    /// <summary>Creates a command for a battle that needs no server.</summary>
    private static BoardLine Play(string title, Action<long[]> enter, params CheatParam[] parameters) =>
        new(Start, title, told => Enter(enter, told), parameters) { IsLeaving = true };

    private static void Enter(Action<long[]> enter, long[] told)
    {
        // The start call comes first, so that the play data set below is what remains in place.
        enter(told);
        // The list is copied, so that a battle that changes its list leaves _team as it is for the
        // next one. The heroes themselves are shared.
        if (_team is { } team) DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [.. team] };
    }

    /// <summary>Some modes are only available during their live event, so the event is started first.</summary>
    private static void During(BattleMode mode, Action begin)
    {
        var live = EventOf(mode);
        // Without an event, or with one that is running, nothing has to be fetched and the battle
        // is prepared at once.
        if (live is null or { Now: not null })
        {
            Prepare();
            return;
        }
        // The event is started on the server first and its times are loaded afterwards. Preparing
        // waits for that answer, since the places and the boss trial's quests depend on the
        // event's current run.
        CheatDataHandler.ChangeThere(CheatDataType.RUN_EVENT, (int)live.Type, 0);
        AccountDataHandler.GetPlayerData(_ => Prepare(), PlayerDataType.EVENT_TIME);

        // The mode's own page would have loaded the quests of the trial.
        void Prepare()
        {
            // Only reached with a running event, so Now must be set here. The season of that run
            // selects the quests, and begin is passed on as the callback of the request.
            if (mode == BattleModes.BossTrial) EventBossTrialHandler.RequestQuestBossTrial(LiveEvents.BossTrial.Now!.Value.Run.Season, begin);
            else begin();
        }
    }

    /// <summary>
    /// Values are first hero, second hero, level and power. [3, -1, 30, 10000] gives hero 3 alone,
    /// at level 30 with power 10,000, and so does [3, 3, 30, 10000]. A level below 1 becomes 1, and
    /// two negative heroes give an empty team.
    /// </summary>
    private static List<PlayerHero> Make(long[] pair) =>
        [.. pair[..2].Where(static hero => hero >= 0).Distinct().Select(hero => TrainingAccount.Hero((int)hero, (int)Math.Max(1, pair[2]), (int)pair[3]))];

    /// <summary>
    /// The server refuses runs that are too fast or without damage. So the server's clock is advanced, and some damage
    /// is reported.
    /// </summary>
    private static void Survive(long[] values, Action<SurvivalInfoMessage> tell)
    {
        // Each wave counts as 2 seconds, so a run up to wave 10 lasts 20 seconds. Each hero is
        // credited with 1000 damage.
        const int damage = 1000, secondsOfWave = 2;
        // With no hero chosen, hero 0 stands in, so that some damage is always reported.
        // Duplicates have to go, because ToDictionary throws on a repeated key: heroes 2 and 2
        // become the single entry 2 with 1000.
        var heroes = values[2..].Where(static hero => hero >= 0).DefaultIfEmpty(0).Distinct();
        var run = new SurvivalInfoMessage
        {
            CurrentPoint = (int)values[0], CurrentWave = (int)values[1], TotalTimePlay = secondsOfWave * (int)values[1],
            HeroesDamage = heroes.ToDictionary(static hero => (int)hero, static _ => (long)damage),
        };
        // Has to come before the run is told, and by exactly the time that the run claims to have
        // taken.
        CheatDataHandler.ChangeThere(CheatDataType.PASS_TIME, run.TotalTimePlay);
        tell(run);
    }
}
