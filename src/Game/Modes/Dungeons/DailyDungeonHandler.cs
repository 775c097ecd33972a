namespace Eightfold;

/// <summary>Requests to the server about daily dungeons: start, result, skipping, and tickets for ads.</summary>
public static class DailyDungeonHandler
{
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartDailyDungeon(int dungeonId, DifficultyLevel difficulty, Action<long> started, Action? refused = null) =>
        Requests.Ask<BattleLogicCodeInBound>(
            OpCode.DAILY_DUNGEON_PLAY, new OutboundBuilder().PutByte(dungeonId).PutByte((int)difficulty), answer => started(answer.BattleId), refused);

    /// <param name="showRewards">Called to show the rewards, before they are added to the account.</param>
    public static void ReportResult(DungeonResultMessage report, Action<FullReward> showRewards, Action showDefeat, Action refused) =>
        Requests.Ask(OpCode.DAILY_DUNGEON_COMPLETE, new OutboundBuilder().PutJson(report), () =>
        {
            var place = DungeonBattles.PlaceOf(report.DungeonId, (DifficultyLevel)report.Difficulty);
            if (report.IsWin > 0) BattleModes.Dungeons.ApplyVictory(place, new BattleResultMessage(), RewardsOf(place), showRewards);
            else showDefeat();
        }, refused);

    /// <param name="completed">Called after success and failure, when the next request is possible.</param>
    public static void SkipDailyDungeon(int dungeonId, DifficultyLevel difficulty, List<int> heroIds, Action completed) => Requests.Ask(
        OpCode.SKIP_DUNGEON, new OutboundBuilder().PutInt(dungeonId).PutInt((int)difficulty).PutIntList(heroIds), () =>
        {
            ResourcesUtil.Instance.ApplyChange(DungeonBattles.Skip(PlayerContext.Local, dungeonId, difficulty));
            ResourcesUtil.Instance.ReceiveAndShow(RewardsOf(DungeonBattles.PlaceOf(dungeonId, difficulty)));
            completed();
            DungeonSignals.TicketsChanged.Post();
        }, completed);

    /// <summary>Adds a ticket after the player has watched an ad.</summary>
    public static void EarnTicketByAd(int dungeonId, bool isAdSkipped) =>
        Requests.Ask(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, new OutboundBuilder().PutByte(dungeonId).PutBool(isAdSkipped), () =>
        {
            ResourcesUtil.Instance.ApplyChange(DungeonBattles.ClaimAdTicket(PlayerContext.Local, dungeonId));
            ResourcesUtil.Instance.HandleWatchedAd();
            ResourcesUtil.Instance.ReceiveAndShow(new FullReward { Resources = [new Resource(DungeonBattles.Find(dungeonId, PlayerContext.Local)!.Cost)] });
            DungeonSignals.TicketsChanged.Post();
        });

    /// <summary>Rewards of a battle. The responses don't contain them: client and server use the same table.</summary>
    private static FullReward RewardsOf(BattlePlace place) =>
        new() { Resources = RewardHelper.AddVipBonus(DungeonBattles.RewardsOf(PlayerContext.Local, place)) };
}

public static class DungeonSignals
{
    /// <summary>Raised when tickets for daily dungeons were earned or spent outside of a battle.</summary>
    public static readonly Signal TicketsChanged = new();
}
