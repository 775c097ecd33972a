namespace Eightfold;

/// <summary>
/// Result screen of a Survival 2 wave. After a victory, the player can heal the hero by watching an ad and continue
/// with the next wave.
/// </summary>
public sealed class ModuleUISurvival2Result : BattleResultScreen
{
    /// <summary>Number of the wave.</summary>
    [FromTemplate] private Text Number { get; set; } = null!;

    /// <summary>Shown if the wave's reward was already claimed in an earlier run.</summary>
    [FromTemplate] private SceneObject AlreadyClaimedText { get; set; } = null!;

    [FromTemplate] private HealByAdButton HealButton { get; set; } = null!;

    public void ShowLose(ManagerSurvival2Mode battle)
    {
        Show(battle);
        // All players use the same predefined hero, so the links to upgrades wouldn't help.
        UpgradeLinks.ActiveSelf = false;
        Advice.Key = battle.HasTimeRunOut ? "ladder_time_advice" : "ladder_wave_advice";
        SoundManager.Instance.PlaySound(SoundType.Defeat);
    }

    public void ShowWin(ManagerSurvival2Mode battle, FullReward fullReward, bool hasNextWave)
    {
        Show(battle);
        NextButton.Object.ActiveSelf = hasNextWave;
        HealButton.Show(isNextWave: false, isOffered: hasNextWave && !battle.HasEventEnded);
        AlreadyClaimedText.ActiveSelf = fullReward.Resources.Count + fullReward.Equipment.Count == 0;
        SoundManager.Instance.PlaySound(SoundType.Victory);
        ShowRewards(fullReward);
    }

    /// <summary>Asks for confirmation if the player could continue with the next wave.</summary>
    public override void Close()
    {
        if (NextButton.IsActive) PopupManager.Instance.OpenNotification(Battle.LeaveWarning!, base.Close, isYesNo: true);
        else base.Close();
    }

    /// <summary>Starts the next wave. A ticket is valid until the first defeat.</summary>
    protected override void OnClickNext()
    {
        var wave = ManagerSurvival2Mode.WaveId + 1;
        Survival2Handler.StartNextWave(wave, () => MapLevelManager.Instance.StartSurvival2(wave), refused: base.Close);
    }

    private void Show(ManagerSurvival2Mode battle)
    {
        Show(battle, "survival2_title".Localize(), new Money());
        Number.Content = $"{ManagerSurvival2Mode.WaveId}";
        RetryButton.Object.ActiveSelf = AlreadyClaimedText.ActiveSelf = HealButton.Object.ActiveSelf = false;
    }
}
