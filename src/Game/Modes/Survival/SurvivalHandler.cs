namespace Eightfold;

/// <summary>Requests to the server about survival.</summary>
public static class SurvivalHandler
{
    private static ResourcesUtil Wallet => ResourcesUtil.Instance;

    private static SurvivalBattles Mode => BattleModes.Survival;

    /// <param name="started">Called with the run's start values once the server has accepted the entry.</param>
    public static void StartRun(Action<SurvivalStartInfo> started, Action? refused = null) =>
        Requests.Ask<SurvivalStartResponse>(OpCode.SURVIVAL_PLAY, onSuccess: answer =>
        {
            Mode.ApplyEntry(PlayerContext.Local, new BattleEntry(new(SurvivalBattles.MapId)));
            started(answer.Start);
        }, onRefused: refused);

    /// <summary>Saves the run's progress. If the run ends prematurely, the rewards are based on it.</summary>
    public static void SaveProgress(SurvivalRunMessage run)
    {
        // The progress is also saved locally, and reported again from the home screen. So the player can leave without
        // waiting for the response, and a temporary server error loses nothing.
        Mode.SaveProgress(PlayerContext.Local, new SurvivalResult(run));
        Requests.AskInBackground<LogicCodeInBound>(OpCode.SURVIVAL_SAVE, new OutboundBuilder().PutJson(run), answer =>
        {
            if (answer.LogicCode is not (LogicCode.SUCCESS or LogicCode.SERVER_ERROR or LogicCode.UNREADABLE_ANSWER)) Mode.RecordDefeat(PlayerContext.Local);
        });
    }

    /// <param name="showRewards">Called to show the rewards, before they are added to the account.</param>
    public static void ReportResult(SurvivalRunMessage run, Action<FullReward> showRewards, Action? refused = null) => Requests.Ask<FullRewardInbound>(
        OpCode.SURVIVAL_COMPLETE, new OutboundBuilder().PutJson(run), answer =>
        {
            DataAccountPlayer.Leaderboards.Invalidate(RankingType.RANKING_SURVIVAL, RankingType.RANKING_SURVIVAL_HALL_OF_FAME);
            Mode.ApplyVictory(new(SurvivalBattles.MapId), new SurvivalResult(run), answer.FullReward, showRewards);
        }, refused);

    /// <summary>Learns the next level of a talent; raises <see cref="SurvivalSignals.TalentsChanged"/>.</summary>
    public static void LearnTalent(int talentId) => Requests.Ask(
        OpCode.SURVIVAL_UPGRADE_TALENT, new OutboundBuilder().PutByte(talentId).PutByte(1), () =>
            ApplyTalentChange(SurvivalTalents.Learn(PlayerContext.Local, talentId)));

    public static void ResetTalents() =>
        Requests.Ask(OpCode.SURVIVAL_RESET_TALENT, onSuccess: () => ApplyTalentChange(SurvivalTalents.Reset(PlayerContext.Local)));

    public static void BuyTicket() => Requests.Ask(OpCode.SURVIVAL_BUY_TICKET, onSuccess: () =>
    {
        Wallet.ApplyChange(SurvivalTickets.CreatePurchase(PlayerContext.Local));
        ReceiveTicket();
    });

    public static void EarnTicketByAd() => Requests.Ask(OpCode.SURVIVAL_WATCH_ADS_TICKET, onSuccess: () =>
    {
        Wallet.HandleWatchedAd();
        Wallet.ApplyChange(SurvivalTickets.CreateAdClaim(PlayerContext.Local));
        ReceiveTicket();
    });

    private static void ApplyTalentChange(AccountChange talents)
    {
        Wallet.ApplyChange(talents);
        SurvivalSignals.TalentsChanged.Post();
    }

    private static void ReceiveTicket() => Wallet.ReceiveAndShow(new FullReward { Resources = [new Resource(SurvivalBattles.Ticket)] });
}
