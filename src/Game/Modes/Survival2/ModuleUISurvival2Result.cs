namespace Eightfold;

/// <summary>How a wave of the ladder ended. A victory leads on at once, or home after the last one; a video heals before that.</summary>
public sealed class ModuleUISurvival2Result : ModuleUIResult
{
    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>It was paid before.</summary>
    [FromTemplate] private SceneObject AlreadyClaimedText { get; set; } = null!;

    [FromTemplate] private HealByAdvert Heal { get; set; } = null!;

    public void ShowLose(ManagerSurvival2Mode battle)
    {
        Show(battle);
        // The hero is as strong as everybody's: nothing that one has makes him stronger.
        Ways.ActiveSelf = false;
        Advice.Key = "ladder_wave_advice";
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Defeat);
    }

    public void ShowWin(ManagerSurvival2Mode battle, FullReward fullReward, bool canNextWave)
    {
        Show(battle);
        NextButton.Object.ActiveSelf = canNextWave;
        AlreadyClaimedText.ActiveSelf = fullReward.Rewards.Count + fullReward.Items.Count == 0;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.Victory);
        ShowRewards(fullReward);
    }

    /// <summary>Whoever could go on is asked first.</summary>
    public override void Close()
    {
        if (NextButton.IsActive) PopupManager_uGUI.Instance.OpenNotification(Battle.Farewell!, base.Close, isYesNo: true);
        else base.Close();
    }

    /// <summary>The ticket is paid until somebody falls.</summary>
    protected override void OnClickNext()
    {
        var wave = ManagerSurvival2Mode.WaveId + 1;
        Survival2Handler.ContinueSurvival2(wave, () => MapLevelManager.Instance.StartSurvival2(wave), refused: base.Close);
    }

    private void Show(ManagerSurvival2Mode battle)
    {
        Show(battle, "survival2_title".Localize(), new Money());
        Number.Content = $"{ManagerSurvival2Mode.WaveId}";
        RetryButton.Object.ActiveSelf = AlreadyClaimedText.ActiveSelf = false;
        Heal.Show(isNextWave: false, isOffered: battle.IsWinGame && !battle.IsOutlasted);
    }
}
