/*
 * Connects the tower to the battle flow: decodes its messages, admits a team to a floor, and
 * supplies rewards, progress and quest events. Floor data comes from TowerFloors through Find,
 * progress from the season's PlayerTower. Enter compares the requested floor with the progress
 * that RecordVictory stores, so a victory opens the next floor.
 */
namespace Eightfold;

/// <summary>The tower: floors are completed in ascending order, and each is rewarded once.</summary>
public sealed class TowerBattles() : BattleMode(TypeMode.TowerMode)
{
    public static readonly AdBonus DoubleReward = new(OpCode.TOWER_WIN_ADS, static _ => true)
    {
        ReadPlace = static body =>
        {
            // The body holds the difficulty before the floor id, but BattlePlace takes them the
            // other way round, so this read must come first.
            var difficulty = (DifficultyLevel)body.GetInt();
            return new BattlePlace(body.GetInt(), difficulty);
        },
        GetMultiplier = static (player, floor) => Find(floor, player.Rules)?.HasAdBonus == true ? 2 : 1,
    };

    public override BattleEntry ReadEntry(ByteBuf body)
    {
        var entry = body.GetJson<TowerPlayMessage>();
        return new BattleEntry(new(entry.FloorId, (DifficultyLevel)entry.Difficulty), entry.HeroIds);
    }

    public override BattleResultMessage ReadResult(ByteBuf body, BattlePlace place)
    {
        var message = body.GetJson<TowerResultMessage>();
        return new BattleResultMessage
        {
            StageId = place.Id, HeroIds = body.GetIntList(), KillsByEnemy = message.KillsByEnemy, HighestCombo = message.HighestCombo,
            Statistics = message.Statistics,
        };
    }

    public override AccountChange Enter(PlayerContext player, BattleEntry entry)
    {
        if (Find(entry.Place, player.Rules) is not { } floor || entry.Heroes is not { Count: > 0 } heroes || !player.Account.Heroes.IsValidTeam(heroes))
            return LogicCode.INVALID_INPUT_DATA;
        // With floor 4 completed, only 5 is admitted; 4 and 6 are refused. A difficulty without
        // progress counts as 0 and starts at floor 1.
        return floor.FloorId == player.Account.Get<PlayerTower>().GetCompletedFloor((int)entry.Place.Difficulty) + 1
            ? new AccountChange([floor.Cost], () => { }) : LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
    }

    /// <summary>
    /// Needs a place that Find can resolve, as Enter checks; any other throws.
    /// </summary>
    public override IEnumerable<Resource> GetRewards(PlayerContext player, BattlePlace place, int variant) => Find(place, player.Rules)!.Rewards;

    /// <summary>
    /// Overwrites the old value without comparing, so ascending progress rests on the check in
    /// Enter.
    /// </summary>
    public override void RecordVictory(PlayerContext player, BattlePlace place, BattleResultMessage result) =>
        player.Account.Get<PlayerTower>().SetCompletedFloor(place.Id, (int)place.Difficulty);

    /// <summary>
    /// A defeat counts too, as isWon is not consulted.
    /// </summary>
    public override IEnumerable<QuestEvent> GetQuestEvents(PlayerContext player, BattleResultMessage result, bool isWon) =>
        [new(QuestType.PLAY_HELL_TOWER)];

    public override long SeasonOf(PlayerContext player) => player.Account.Get<PlayerTower>().CurrentSeason;

    private static TowerFloor? Find(BattlePlace place, RuleBook rules) =>
        TowerFloors.Find(place.Difficulty, rules)?.GetFloor(place.Id);
}
