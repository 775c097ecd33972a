namespace Eightfold;

/// <summary>Starts battles of the boss trial and reports their results to the server.</summary>
public static class BossTrialHandler
{
    /// <param name="started">Called with the battle's id once the server has accepted the entry.</param>
    public static void StartBossTrial(DifficultLevel difficulty, Action<long> started, Action? refused = null)
    {
        var asked = PlayerContext.Local;
        Requests.Ask<BattleLogicCodeInBound>(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, new UnknownOutbound().PutInt((int)difficulty), answer =>
        {
            BattleModes.BossTrial.SettleEntry(asked, new BattleEntry(BossTrialBattles.PlaceOf(difficulty)));
            // Trials don't belong to a map of the campaign.
            Trait.StageLast.Tell(CampaignHelper.CollapseStageId(mapId: 0, stageId: 0, difficulty));
            started(answer.BattleId);
        }, refused);
    }

    /// <param name="told">Shows the rewards. They are added to the account afterwards.</param>
    public static void CompleteTrialBoss(CompleteTrialBoss end, Action<FullReward> told, Action refused) =>
        Requests.Ask<FullRewardInbound>(OpCode.EVENT_TRIAL_BOSS_BATTLE, new UnknownOutbound().PutJson(end), answer =>
        {
            DataAccountPlayer.PlayerRanking.Outdate(RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING);
            var result = BossTrialBattles.ResultOf(end);
            if (BattleModes.BossTrial.IsVictory(result))
                BattleModes.BossTrial.SettleVictory(BossTrialBattles.PlaceOf((DifficultLevel)end.Difficult), result, answer.FullReward, told);
            else told(answer.FullReward);
        }, refused);
}
