namespace Eightfold;

/// <summary>Reward of an event quest. A press claims it if the quest is done, and shows its details otherwise.</summary>
public sealed class ModuleItemRewardQuest : ModuleItemReward
{
    public int QuestId { get; private set; }

    /// <summary>Event that the quest belongs to.</summary>
    [FromTemplate] private GameEventType Event { get; set; }

    [FromTemplate] private SceneObject ClaimableObj { get; set; } = null!;

    private LiveEvent Live => LiveEvents.All[Event];

    public void LoadData(Resource resource, int questId)
    {
        QuestId = questId;
        InitData(resource, "×{0}", isClaimed: false);
        SetOnClick(_ => OnClickReward());
    }

    public void SetClaimObj(QuestState questState)
    {
        ClaimableObj.ActiveSelf = Fx!.Object.ActiveSelf = questState == QuestState.Done;
        Claimed.ActiveSelf = questState == QuestState.Claimed;
        if (questState == QuestState.Done) Fx.Show(Rarity);
    }

    private void OnClickReward()
    {
        if ((Live.Progress as IEventQuests)?.QuestProgress.GetProgress(QuestId).State != QuestState.Done) RewardDetails.OnClickReward(this);
        else if (Live.ActiveContext is { } context) GameEventHandler.Claim(Live, Live.Claims[0],
            Live.Claims[0].Steps(context).First(quest => quest.Id == QuestId));
    }
}
