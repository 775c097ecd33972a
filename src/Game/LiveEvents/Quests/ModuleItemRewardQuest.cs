/*
 * Shows one quest's reward and decides on a press whether to claim it or show its details. Show
 * binds the cell to a quest, and ShowState then sets its marks from the quest's state.
 */
namespace Eightfold;

/// <summary>Reward of an event quest. A press claims it if the quest is done, and shows its details otherwise.</summary>
public sealed class ModuleItemRewardQuest : ModuleItemReward
{
    public int QuestId { get; private set; }

    /// <summary>Event that the quest belongs to.</summary>
    [FromTemplate] private GameEventType Event { get; set; }

    [FromTemplate] private SceneObject ClaimableObj { get; set; } = null!;

    private LiveEvent CurrentEvent => LiveEvents.All[Event];

    public void Show(Resource resource, int questId)
    {
        QuestId = questId;
        InitData(resource, "×{0}", isClaimed: false);
        SetOnClick(_ => OnClickReward());
    }

    public void ShowState(QuestState questState)
    {
        // The effect is switched on before it is played, and only for a finished quest.
        ClaimableObj.ActiveSelf = Fx!.Object.ActiveSelf = questState == QuestState.Done;
        Claimed.ActiveSelf = questState == QuestState.Claimed;
        if (questState == QuestState.Done) Fx.Show(Rarity);
    }

    private void OnClickReward()
    {
        // Missing progress gives null, which isn't Done, so the press shows the details.
        if ((CurrentEvent.Progress as IEventQuestProgress)?.QuestProgress.GetProgress(QuestId).State != QuestState.Done) RewardDetails.ShowDetailOfCell(this);
        else if (CurrentEvent.ActiveContext is { } context)
            LiveEventRequests.Claim(CurrentEvent, CurrentEvent.Claims[0], CurrentEvent.Claims[0].Steps(context).First(quest => quest.Id == QuestId));
    }
}
