namespace Eightfold;

/// <summary>Result screen of a boss trial: quests, time and rewards.</summary>
public sealed class ModuleUIEventTrialBossBattleResult : BattleResultScreen
{
    [FromTemplate] private StageQuestRow[] QuestRows { get; set; } = [];

    /// <summary>Battle time after a victory, or the boss's lost health in percent after a defeat.</summary>
    [FromTemplate] private Text TimeOrDamage { get; set; } = null!;

    public void Show(ManagerBossTrial battle, string title, EventBossTrialData trial, BossTrialResultMessage report, FullReward reward)
    {
        Show(battle, title, trial.Cost);
        SoundManager.Instance.PlaySound(battle.HasWon ? SoundType.Victory : SoundType.Defeat);
        for (var i = 0; i < QuestRows.Length; i++)
            if (i < battle.Quests.Quests.Count)
                QuestRows[i].Show(battle.Quests.Quests[i], report.CompletedQuests.Contains(i + 1), battle.Quests.DescribeShortfall(i));
        TimeOrDamage.Content = battle.HasWon
            ? $"{report.DurationSeconds / 60}:{report.DurationSeconds % 60:00}"
            : $"{Math.Min(99, report.BossDamageFraction * 100):0}%";
        ShowRewards(reward);
    }

    protected override void OnClickNext() => Close();
}
