namespace Eightfold;

/// <summary>Result screen of a boss trial: tasks, time and rewards.</summary>
public sealed class ModuleUIEventTrialBossBattleResult : ModuleUIResult
{
    [FromTemplate] private StageQuestRow[] QuestRows { get; set; } = [];

    /// <summary>Battle time after a victory, or the boss's lost health in percent after a defeat.</summary>
    [FromTemplate] private Text Number { get; set; } = null!;

    public void Show(ManagerBossTrial battle, string title, EventBossTrialData trial, CompleteTrialBoss report, FullReward reward)
    {
        Show(battle, title, trial.Cost);
        SoundManager.Instance.PlayAudioSE(battle.IsWinGame ? TypeSoundSE.Victory : TypeSoundSE.Defeat);
        for (var i = 0; i < QuestRows.Length; i++)
            if (i < battle.Tasks.Quests.Count) QuestRows[i].Show(battle.Tasks.Quests[i], report.CompletedTasks.Contains(i + 1), battle.Tasks.FailedProgress(i));
        Number.Content = battle.IsWinGame ? $"{report.BattleTime / 60}:{report.BattleTime % 60:00}" : $"{report.BossDamageFraction * 100:0}%";
        ShowRewards(reward);
    }

    protected override void OnClickNext() => Close();
}
