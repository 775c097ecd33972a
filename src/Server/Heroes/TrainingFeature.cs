namespace Eightfold.Server;

/// <summary>Idle training: assigns a hero to a stage, and grants the rewards that accumulate over time.</summary>
public sealed class TrainingFeature : Feature
{
    public TrainingFeature()
    {
        On(OpCode.CAMPAIGN_TRAIN_BIND, Assign);
        On(OpCode.CAMPAIGN_TRAIN_CLAIM, Claim);
    }

    /// <summary>Changes the hero or the stage, and grants the rewards accumulated so far.</summary>
    private LogicCode Assign(Request request)
    {
        var (account, heroId, stageId) = (request.Account, request.Body.GetByte(), request.Body.GetInt());
        var campaign = account.Get<PlayerCampaign>();
        if (!account.Heroes.IsUnlocked(heroId)) return LogicCode.HERO_NOT_FOUND;
        if (Server.FindTable(AssetPaths.TrainingStageReward, stageId) is null) return LogicCode.CAMPAIGN_STAGE_NOT_FOUND;
        if (!campaign.HasClearedStage(stageId)) return LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK;
        request.Answer.PutJson(Server.Rewards.Grant(account, Collect(account)));
        campaign.PlayerTraining.Begin(heroId, stageId, Server.RuleBook);
        return LogicCode.SUCCESS;
    }

    /// <summary>Claims the accumulated rewards. Watching an ad doubles them.</summary>
    private LogicCode Claim(Request request)
    {
        var (account, isDouble) = (request.Account, request.Body.GetBool());
        var training = account.Get<PlayerCampaign>().PlayerTraining;
        if (training.HeroId < 0) return LogicCode.CAMPAIGN_TRAIN_SLOT_EMPTY;
        var earnedRewards = Collect(account);
        if (earnedRewards.Count == 0) return LogicCode.INVALID_INPUT_DATA;
        if (isDouble)
        {
            foreach (var reward in earnedRewards) reward.Value *= 2;
            Server.Treasury.CountAd(account);
        }
        request.Answer.PutJson(Server.Rewards.Grant(account, earnedRewards));
        training.Begin(training.HeroId, training.StageId, Server.RuleBook);
        return LogicCode.SUCCESS;
    }

    /// <summary>Returns the rewards accumulated so far, and counts them for quests if there are any. The caller grants them.</summary>
    internal List<Resource> Collect(Account account)
    {
        var training = account.Get<PlayerCampaign>().PlayerTraining;
        var earnedRewards = Training.GetEarnedRewards(training, account.Info, Server.RuleBook);
        if (earnedRewards.Count > 0)
        {
            Server.CountAction(account, QuestType.CLAIM_TRAINING_COUNT);
            Server.CountAction(account, QuestType.CLAIM_TRAINING_TIME, Training.ElapsedSeconds(training, account.Info, Server.RuleBook));
        }
        return earnedRewards;
    }
}
