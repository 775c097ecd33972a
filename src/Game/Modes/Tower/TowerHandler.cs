namespace Eightfold;

/// <summary>Requests to the server about the tower: start, result, and doubled rewards.</summary>
public static class TowerHandler
{
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartTower(int floorId, DifficultyLevel difficulty, List<int> heroIds, Action<long> started, Action? refused = null) =>
        Requests.Ask<BattleLogicCodeInBound>(
            OpCode.TOWER_PLAY, new OutboundBuilder().PutJson(new TowerPlayMessage { FloorId = floorId, Difficulty = (int)difficulty, HeroIds = heroIds }),
            answer =>
            {
                BattleModes.Tower.ApplyEntry(PlayerContext.Local, new BattleEntry(new(floorId, difficulty), heroIds));
                started(answer.BattleId);
            }, refused);

    /// <param name="showRewards">Called to show the rewards, before they are added to the account.</param>
    public static void ReportVictory(int floorId, DifficultyLevel difficulty, TowerResultMessage result, List<int> heroIds,
        Action<FullReward> showRewards, Action refused) =>
        Requests.Ask<FullRewardInbound>(
            OpCode.TOWER_WIN, Pack(result, heroIds),
            answer => BattleModes.Tower.ApplyVictory(new(floorId, difficulty), new BattleResultMessage(), answer.FullReward, showRewards), refused);

    public static void ReportDefeat(TowerResultMessage result, List<int> heroIds, Action reported, Action refused) =>
        Requests.Ask(OpCode.TOWER_LOSE, Pack(result, heroIds), reported, refused);

    /// <summary>Pays the floor's rewards again after the player has watched an ad.</summary>
    public static void DoubleReward(DifficultyLevel difficulty, int floorId, bool isAdSkipped, Action<FullReward> showRewards, Action? refused = null) =>
        Requests.Ask<FullRewardInbound>(
            OpCode.TOWER_WIN_ADS, new OutboundBuilder().PutInt((int)difficulty).PutInt(floorId).PutBool(isAdSkipped),
            answer => TowerBattles.DoubleReward.Apply(answer.FullReward, showRewards), refused);

    private static OutboundBuilder Pack(TowerResultMessage result, List<int> heroIds) => new OutboundBuilder().PutJson(result).PutIntList(heroIds);
}
