namespace Eightfold;

/// <summary>Requests to the server about the arena.</summary>
public static class ArenaHandler
{
    private static readonly Money Ticket = new(MoneyType.PVPTicket, 1);

    private static PlayerArena Arena => DataAccountPlayer.PlayerArena!;

    private static ArenaConfigData Config => DataAccountPlayer.Rules.Get(Loaders.ArenaConfig);

    private static ResourcesUtil Purse => ResourcesUtil.Instance;

    /// <summary>
    /// Searches for opponents. The first search costs a ticket. With <paramref name="isChange"/>, it replaces the
    /// previous opponent for gems or an ad.
    /// </summary>
    /// <param name="refused">Called before the error message is shown.</param>
    public static void FindOpponent(bool isChange, bool isViewAds, Action<List<ArenaOpponentInfo>> found, Action refused) =>
        Requests.AskForAnswer<ArenaOpponentInbound>(
            OpCode.ARENA_OPPONENT_FIND, new UnknownOutbound().PutLong(NetworkController.ConnectionHandler!.PlayerId).PutBool(isChange).PutBool(isViewAds),
            answer =>
            {
                if (!answer.IsSuccess)
                {
                    refused();
                    SessionSignals.Refused.Post(new(answer.LogicCode));
                    return;
                }
                if (isChange) PayForChange(isViewAds);
                else if (answer.ArenaOpponentInfo.Count > 0) Purse.SubCost(Ticket);
                found(answer.ArenaOpponentInfo);
            });

    /// <summary>Pays for skipping to the next opponent of the last search.</summary>
    public static void ChangeOpponent(bool isViewAds, bool isSkipAds, Action changed) => Requests.Ask(
        OpCode.ARENA_OPPONENT_CHANGE, new UnknownOutbound().PutBool(isViewAds).PutBool(isSkipAds), () =>
        {
            PayForChange(isViewAds);
            changed();
        });

    public static void PlayArena(ArenaOpponentInfo opponent, Action begun, Action? refused = null) => Requests.Ask(
        OpCode.ARENA_PLAY, new UnknownOutbound().PutLong(opponent.PlayerId).PutBool(false), begun, refused);

    /// <summary>Attacks a player who has beaten this one. Costs a ticket and is possible once per defeat.</summary>
    public static void Revenge(ArenaBattleHistory lost) => Requests.Ask(
        OpCode.ARENA_PLAY, new UnknownOutbound().PutLong(lost.OtherPlayerInfo!.PlayerId).PutBool(true), () =>
        {
            Purse.SubCost(Ticket);
            lost.IsAvenged = true;
            ArenaGameplaySceneData.Enter(lost.GetOpponent(NetworkController.ConnectionHandler!.PlayerId));
        });

    public static void CompleteArena(ArenaOpponentInfo opponent, bool isWin, InGameStatisticsMessage statistics,
        Action<ArenaBattleResultInbound> done, Action refused) =>
        Requests.Ask<ArenaBattleResultInbound>(
            OpCode.ARENA_COMPLETE, new UnknownOutbound().PutLong(opponent.PlayerId).PutBool(isWin).PutJson(statistics), answer =>
            {
                Purse.AddFullReward(answer.FullReward);
                // If the player has left an earlier battle, the server has counted it as a defeat. The account's rating is then out of date.
                if (Arena.Elo != answer.OldElo) AccountDataHandler.GetPlayerData(PlayerDataType.ARENA);
                Arena.Elo = answer.OldElo;
                Arena.RecordResult(isWin, answer.EloChange);
                QuestSignals.Done.Post(new QuestEvent(isWin ? QuestType.ARENA_WIN : QuestType.ARENA_LOSE));
                DataAccountPlayer.PlayerRanking.Outdate(RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING);
                done(answer);
            }, refused);

    public static void BuyTicketByMoney() => Requests.Ask(OpCode.ARENA_BUY_TICKET, succeeded: () =>
    {
        Purse.SubCost(Config.BuyTicketCost);
        Arena.TicketsBoughtToday++;
        ReceiveTicket();
    });

    public static void BuyTicketByWatchAds(bool isSkipAds) => Requests.Ask(OpCode.ARENA_WATCH_ADS_TICKET, new UnknownOutbound().PutBool(isSkipAds), () =>
    {
        Purse.CountAdvert();
        Arena.AdTicketsToday++;
        ReceiveTicket();
    });

    /// <summary>Requests the player's latest battles; raises <see cref="ArenaSignals.ArenaBattleLog"/>.</summary>
    /// <param name="answered">Called with the response, also after an error.</param>
    public static void GetBattleLog(TypeMode gameMode, Action<AbstractLogicCode>? answered = null) => Requests.AskQuietly<ArenaBattleLogInbound>(
        OpCode.HISTORY_LIST_GET, new UnknownOutbound().PutByte((int)gameMode), answer =>
        {
            if (answer.IsSuccess) ArenaSignals.ArenaBattleLog.Post(answer);
            answered?.Invoke(answer);
        });

    /// <summary>Reloads rating, leaderboards and battle log, after a new season has begun or the player was attacked.</summary>
    /// <param name="answered">Called when the player's own rating is loaded.</param>
    public static void Renew(Action<AbstractLogicCode>? answered = null)
    {
        AccountDataHandler.GetPlayerData(answered, PlayerDataType.ARENA, PlayerDataType.BASIC_INFO);
        RankingHandler.GetRankingData(RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING);
        GetBattleLog(TypeMode.PVPMode);
    }

    private static void PayForChange(bool isViewAds)
    {
        if (isViewAds) Purse.CountAdvert();
        else Purse.SubCost(Config.ChangeOpponentCost);
    }

    private static void ReceiveTicket() => Purse.ReceiveAndShow(new FullReward { Rewards = [new Resource(Ticket)] });
}
