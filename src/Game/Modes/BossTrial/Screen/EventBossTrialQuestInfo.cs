namespace Eightfold;

/// <summary>Quest of a boss trial with its reward for the first completion.</summary>
public sealed class EventBossTrialQuestInfo : SceneComponent
{
    [FromTemplate] private StageQuestRow Quest { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    public void Show(StageQuestData quest, BossTrialQuestReward reward, bool isDone)
    {
        Quest.Show(quest, isDone);
        Rewards.ShowRewards(reward.FirstClearRewards, "×{0}", isClaimed: isDone);
    }
}
