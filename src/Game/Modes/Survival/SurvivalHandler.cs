namespace Eightfold;

/// <summary>Requests to the server about survival.</summary>
public static class SurvivalHandler
{
    private static ResourcesUtil Purse => ResourcesUtil.Instance;

    private static SurvivalBattles Mode => BattleModes.Survival;

    /// <param name="begun">Called with the run's start values once the server has accepted the entry.</param>
    public static void PlaySurvival(Action<PlaySurvivalResultInfo> begun, Action? refused = null) =>
        Requests.Ask<SurvivalPlayInbound>(OpCode.SURVIVAL_PLAY, succeeded: answer =>
        {
            Mode.SettleEntry(PlayerContext.Local, new BattleEntry(new(SurvivalBattles.MapId)));
            begun(answer.Info);
        }, refused: refused);

    /// <summary>Saves the run's progress. If the run ends prematurely, the rewards are based on it.</summary>
    public static void SaveSurvival(SurvivalInfoMessage run)
    {
        // Also saved locally, and reported again from the home screen. So leaving needn't wait for the response, and a
        // temporary server error loses nothing.
        Mode.SaveProgress(PlayerContext.Local, new SurvivalResult(run));
        Requests.AskQuietly<LogicCodeInBound>(OpCode.SURVIVAL_SAVE, new UnknownOutbound().PutJson(run), answer =>
        {
            if (answer.LogicCode is not (LogicCode.SUCCESS or LogicCode.SERVER_ERROR or LogicCode.UNREADABLE_ANSWER)) Mode.RecordDefeat(PlayerContext.Local);
        });
    }

    /// <param name="done">Shows the rewards. They are added to the account afterwards.</param>
    public static void CompleteSurvival(SurvivalInfoMessage run, Action<FullReward> done, Action? refused = null) => Requests.Ask<FullRewardInbound>(
        OpCode.SURVIVAL_COMPLETE, new UnknownOutbound().PutJson(run), answer =>
        {
            DataAccountPlayer.PlayerRanking.Outdate(RankingType.RANKING_SURVIVAL, RankingType.RANKING_SURVIVAL_HALL_OF_FAME);
            Mode.SettleVictory(new(SurvivalBattles.MapId), new SurvivalResult(run), answer.FullReward, done);
        }, refused);

    /// <summary>Learns the next level of a talent; raises <see cref="SurvivalSignals.TalentsChanged"/>.</summary>
    public static void UpgradeTalent(int talentId) => Requests.Ask(
        OpCode.SURVIVAL_UPGRADE_TALENT, new UnknownOutbound().PutByte(talentId).PutByte(1), () =>
            Change(SurvivalTalents.Learn(PlayerContext.Local, talentId)));

    public static void ResetTalent() => Requests.Ask(OpCode.SURVIVAL_RESET_TALENT, succeeded: () => Change(SurvivalTalents.Reset(PlayerContext.Local)));

    public static void BuyTicketByMoney() => Requests.Ask(OpCode.SURVIVAL_BUY_TICKET, succeeded: () =>
    {
        Purse.Settle(SurvivalTickets.Buy(PlayerContext.Local));
        ReceiveTicket();
    });

    public static void BuyTicketByWatchAds() => Requests.Ask(OpCode.SURVIVAL_WATCH_ADS_TICKET, succeeded: () =>
    {
        Purse.CountAdvert();
        Purse.Settle(SurvivalTickets.WatchAd(PlayerContext.Local));
        ReceiveTicket();
    });

    private static void Change(AccountChange talents)
    {
        Purse.Settle(talents);
        SurvivalSignals.TalentsChanged.Post();
    }

    private static void ReceiveTicket() => Purse.ReceiveAndShow(new FullReward { Rewards = [new Resource(SurvivalBattles.Ticket)] });
}
