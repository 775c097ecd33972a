namespace Eightfold;

/// <summary>Begins the floors of the tower, and tells the server how they ended.</summary>
public static class TowerHandler
{
    private static PlayerTower Tower => DataAccountPlayer.PlayerTower!;

    /// <param name="started">Told the battle's id once the player is let in.</param>
    public static void StartTower(int floorId, DifficultLevel difficulty, List<int> heroes, Action<long> started, Action? refused = null) => Requests.Ask<BattleLogicCodeInBound>(
        OpCode.TOWER_PLAY, new UnknownOutbound().PutJson(new TowerPlayMessage { FloorId = floorId, Difficulty = (int)difficulty, ListHero = heroes }), answer =>
        {
            ResourcesUtil.Instance.SubCost(Floor(floorId, difficulty).Cost);
            started(answer.BattleId);
        }, refused);

    /// <param name="won">Shows what it brought; the account has it afterwards.</param>
    public static void CompleteTower(int floorId, DifficultLevel difficulty, TowerEndMessage result, List<int> heroes, Action<FullReward> won, Action refused) => Requests.Ask<FullRewardInbound>(
        OpCode.TOWER_WIN, Pack(result, heroes), answer =>
        {
            Log.Guard(() => won(answer.FullReward), "the result of a floor");
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            Tower.ComputeCurrentDifficultFloor(floorId, (int)difficulty);
            AccountDataHandler.GetPlayerData(PlayerDataType.STATISTICS);
        }, refused);

    public static void LoseTower(TowerEndMessage result, List<int> heroes, Action lost, Action refused) => Requests.Ask(OpCode.TOWER_LOSE, Pack(result, heroes), lost, refused);

    /// <summary>An advert was watched: what the floor paid is paid once more.</summary>
    public static void WatchAdsTower(DifficultLevel difficulty, int floorId, bool isSkipAds, Action<FullReward> doubled, Action? refused = null) => Requests.Ask<FullRewardInbound>(
        OpCode.TOWER_WIN_ADS, new UnknownOutbound().PutInt((int)difficulty).PutInt(floorId).PutBool(isSkipAds), answer =>
        {
            ResourcesUtil.Instance.CountAdvert();
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            doubled(answer.FullReward);
        }, refused);

    private static ConfigTowerElementData Floor(int floorId, DifficultLevel difficulty) => ConfigTowerFollowModeData.Of(difficulty).CalculateConfigTowerElementData(floorId)!;

    private static UnknownOutbound Pack(TowerEndMessage result, List<int> heroes) => new UnknownOutbound().PutJson(result).PutIntList(heroes);
}
