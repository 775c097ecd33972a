using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Begins, ends and skips the dungeons of the day, and earns tickets for them.</summary>
public static class DailyDungeonHandler
{
    /// <param name="started">Told the battle's id once the player is let in.</param>
    public static void StartDailyDungeon(int dungeon, DifficultLevel difficulty, Action<long> started, Action? refused = null) =>
        Requests.Ask<BattleLogicCodeInBound>(
            OpCode.DAILY_DUNGEON_PLAY, new UnknownOutbound().PutByte(dungeon).PutByte((int)difficulty), answer => started(answer.BattleId), refused);

    /// <param name="won">Shows what it brought; the account has it afterwards.</param>
    public static void CompleteDungeon(CompleteDungeonMessage end, Action<FullReward> won, Action lost, Action refused) =>
        Requests.Ask(OpCode.DAILY_DUNGEON_COMPLETE, new UnknownOutbound().PutJson(end), () =>
        {
            var place = DungeonBattles.PlaceOf(end.DungeonId, (DifficultLevel)end.Difficulty);
            if (end.IsWin > 0) BattleModes.Dungeons.SettleVictory(place, new CompleteCampaignMessage(), PayOf(place), won);
            else lost();
        }, refused);

    /// <param name="answered">Told in any case: then another one can be asked for.</param>
    public static void SkipDailyDungeon(int dungeon, DifficultLevel difficulty, List<int> heroes, Action answered) => Requests.Ask(
        OpCode.SKIP_DUNGEON, new UnknownOutbound().PutInt(dungeon).PutInt((int)difficulty).PutIntList(heroes), () =>
        {
            ResourcesUtil.Instance.Settle(DungeonBattles.Skip(PlayerContext.Local, dungeon, difficulty));
            ResourcesUtil.Instance.ReceiveAndShow(PayOf(DungeonBattles.PlaceOf(dungeon, difficulty)));
            answered();
            DungeonSignals.Changed.Post();
        }, answered);

    /// <summary>A video was watched: that is another ticket.</summary>
    public static void WatchAdsTicket(int dungeon, bool isSkipAds) =>
        Requests.Ask(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, new UnknownOutbound().PutByte(dungeon).PutBool(isSkipAds), () =>
        {
            ResourcesUtil.Instance.Settle(DungeonBattles.WatchAdvert(PlayerContext.Local, dungeon));
            ResourcesUtil.Instance.CountAdvert();
            ResourcesUtil.Instance.ReceiveAndShow(new FullReward { Rewards = [new Resource(DungeonBattles.Find(dungeon, PlayerContext.Local)!.Cost)] });
            DungeonSignals.Changed.Post();
        });

    /// <summary>The answers don't say what was earned: both sides go by the same table.</summary>
    private static FullReward PayOf(BattlePlace place) =>
        new() { Rewards = RewardLists.ConvertBonusGoldAndExpWithVip(DungeonBattles.RewardsOf(PlayerContext.Local, place)) };
}

public static class DungeonSignals
{
    /// <summary>Tickets were earned or spent in the menus.</summary>
    public static readonly Signal Changed = new();
}
