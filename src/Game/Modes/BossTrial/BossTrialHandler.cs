namespace Eightfold;

/// <summary>Starts battles of the boss trial and reports their results to the server.</summary>
public static class BossTrialHandler
{
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartBossTrial(DifficultyLevel difficulty, Action<long> started, Action? refused = null)
    {
        var playerAtRequest = PlayerContext.Local;
        Requests.Ask<BattleLogicCodeInBound>(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, new OutboundBuilder().PutInt((int)difficulty), answer =>
        {
            BattleModes.BossTrial.ApplyEntry(playerAtRequest, new BattleEntry(BossTrialBattles.PlaceOf(difficulty)));
            // Boss trials don't belong to a map of the campaign, so analytics get 0 for map and stage.
            UserProperty.LastStage.Set(CampaignHelper.GetFullStageId(mapId: 0, stageId: 0, difficulty));
            started(answer.BattleId);
        }, refused);
    }

    /// <param name="showRewards">Called to show the rewards, before they are added to the account.</param>
    public static void ReportResult(BossTrialResultMessage report, Action<FullReward> showRewards, Action refused) =>
        Requests.Ask<FullRewardInbound>(OpCode.EVENT_TRIAL_BOSS_BATTLE, new OutboundBuilder().PutJson(report), answer =>
        {
            DataAccountPlayer.Leaderboards.Invalidate(RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING);
            var result = BossTrialBattles.ResultOf(report);
            if (BattleModes.BossTrial.IsVictory(result))
                BattleModes.BossTrial.ApplyVictory(BossTrialBattles.PlaceOf((DifficultyLevel)report.Difficulty), result, answer.FullReward, showRewards);
            else showRewards(answer.FullReward);
        }, refused);
}
