namespace Eightfold;

/// <summary>Requests to the server about the arena.</summary>
public static class ArenaHandler
{
    private static readonly Money Ticket = new(MoneyType.PVPTicket, 1);

    private static PlayerArena Arena => DataAccountPlayer.PlayerArena!;

    private static ArenaConfigData Config => DataAccountPlayer.Rules.Get(AssetPaths.ArenaConfig);

    private static ResourcesUtil Wallet => ResourcesUtil.Instance;

    /// <summary>
    /// Searches for opponents. A search costs a ticket. With <paramref name="replacesOpponent"/>, it replaces the
    /// current opponent and costs gems or an ad instead.
    /// </summary>
    /// <param name="refused">Called if the server refuses the search, before the error message is shown.</param>
    public static void FindOpponents(bool replacesOpponent, bool hasWatchedAd, Action<List<ArenaOpponentInfo>> found, Action refused) =>
        Requests.AskForResult<ArenaOpponentInbound>(
            OpCode.ARENA_OPPONENT_FIND,
                new OutboundBuilder().PutLong(NetworkController.ConnectionHandler!.PlayerId).PutBool(replacesOpponent).PutBool(hasWatchedAd),
            answer =>
            {
                if (!answer.IsSuccess)
                {
                    refused();
                    SessionSignals.RequestRefused.Post(new(answer.LogicCode));
                    return;
                }
                if (replacesOpponent) PayForOpponentChange(hasWatchedAd);
                else if (answer.Opponents.Count > 0) Wallet.TryPay(Ticket);
                found(answer.Opponents);
            });

    /// <summary>Switches to the next opponent of the last search, for gems or an ad.</summary>
    public static void ChangeOpponent(bool hasWatchedAd, bool isAdSkipped, Action changed) => Requests.Ask(
        OpCode.ARENA_OPPONENT_CHANGE, new OutboundBuilder().PutBool(hasWatchedAd).PutBool(isAdSkipped), () =>
        {
            PayForOpponentChange(hasWatchedAd);
            changed();
        });

    public static void RequestDuel(ArenaOpponentInfo opponent, Action started, Action? refused = null) => Requests.Ask(
        OpCode.ARENA_PLAY, new OutboundBuilder().PutLong(opponent.PlayerId).PutBool(false), started, refused);

    /// <summary>Attacks an opponent who has defeated the player. Costs a ticket, and is possible once per defeat.</summary>
    public static void TakeRevenge(ArenaBattleRecord lostBattle) => Requests.Ask(
        OpCode.ARENA_PLAY, new OutboundBuilder().PutLong(lostBattle.OtherPlayerInfo!.PlayerId).PutBool(true), () =>
        {
            Wallet.TryPay(Ticket);
            lostBattle.IsAvenged = true;
            ArenaDuels.StartDuel(lostBattle.GetOpponent(NetworkController.ConnectionHandler!.PlayerId));
        });

    public static void ReportResult(ArenaOpponentInfo opponent, bool isWin, InGameStatisticsMessage statistics,
        Action<ArenaBattleResultInbound> completed, Action refused) =>
        Requests.Ask<ArenaBattleResultInbound>(
            OpCode.ARENA_COMPLETE, new OutboundBuilder().PutLong(opponent.PlayerId).PutBool(isWin).PutJson(statistics), answer =>
            {
                Wallet.AddFullReward(answer.FullReward);
                // If the player has left an earlier battle, the server has counted it as a defeat. The account's rating is then out of date.
                if (Arena.Elo != answer.OldElo) AccountDataHandler.RequestParts(PlayerDataType.ARENA);
                Arena.Elo = answer.OldElo;
                Arena.RecordResult(isWin, answer.EloChange);
                QuestSignals.QuestActionDone.Post(new QuestEvent(isWin ? QuestType.ARENA_WIN : QuestType.ARENA_LOSE));
                DataAccountPlayer.Leaderboards.Invalidate(RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING);
                completed(answer);
            }, refused);

    public static void BuyTicket() => Requests.Ask(OpCode.ARENA_BUY_TICKET, onSuccess: () =>
    {
        Wallet.TryPay(Config.BuyTicketCost);
        Arena.TicketsBoughtToday++;
        ReceiveTicket();
    });

    public static void EarnTicketByAd(bool isAdSkipped) => Requests.Ask(OpCode.ARENA_WATCH_ADS_TICKET, new OutboundBuilder().PutBool(isAdSkipped), () =>
    {
        Wallet.HandleWatchedAd();
        Arena.AdTicketsToday++;
        ReceiveTicket();
    });

    /// <summary>Requests the player's latest battles, and raises <see cref="ArenaSignals.BattleLogLoaded"/>.</summary>
    /// <param name="responded">Called with the response, also after an error.</param>
    public static void RequestBattleLog(TypeMode gameMode, Action<ResultInbound>? responded = null) => Requests.AskInBackground<ArenaBattleLogInbound>(
        OpCode.HISTORY_LIST_GET, new OutboundBuilder().PutByte((int)gameMode), answer =>
        {
            if (answer.IsSuccess) ArenaSignals.BattleLogLoaded.Post(answer);
            responded?.Invoke(answer);
        });

    /// <summary>Reloads rating, leaderboards and battle log, after a new season has begun or the player was attacked.</summary>
    /// <param name="responded">Called when the player's own rating is loaded.</param>
    public static void Reload(Action<ResultInbound>? responded = null)
    {
        AccountDataHandler.RequestParts(responded, PlayerDataType.ARENA, PlayerDataType.BASIC_INFO);
        RankingHandler.RequestLeaderboards(RankingType.ARENA_GROUP_RANKING, RankingType.ARENA_SERVER_RANKING);
        RequestBattleLog(TypeMode.PVPMode);
    }

    private static void PayForOpponentChange(bool hasWatchedAd)
    {
        if (hasWatchedAd) Wallet.HandleWatchedAd();
        else Wallet.TryPay(Config.ChangeOpponentCost);
    }

    private static void ReceiveTicket() => Wallet.ReceiveAndShow(new FullReward { Resources = [new Resource(Ticket)] });
}
