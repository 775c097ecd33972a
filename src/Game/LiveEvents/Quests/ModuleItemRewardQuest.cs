namespace Eightfold;

/// <summary>What a quest of an event brings. A press claims it once the quest is done; until then it says what it is.</summary>
public abstract class ModuleItemRewardQuest : ModuleItemReward
{
    public int QuestId { get; private set; }

    protected abstract PlayerEventQuests? Quests { get; }

    [FromTemplate] private SceneObject ClaimableObj { get; set; } = null!;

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
        if (questState == QuestState.Done) Fx!.Show(Rarity);
    }

    protected abstract void Claim(GameEventHandler server);

    private void OnClickReward()
    {
        if (Quests?.GetQuestState(QuestId) != QuestState.Done) UtilityGame.OnClickReward(this);
        else if (NetworkController.GameEventHandler is { } server) Claim(server);
    }
}
