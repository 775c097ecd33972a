namespace Eightfold;

/// <summary>A button that heals the hero of the ladder for a video. It is there after some waves only, and for who needs it.</summary>
public sealed class HealByAdvert : SceneComponent
{
    [FromTemplate] private Button WatchAdBtn { get; set; } = null!;

    [FromTemplate] private Text HealthPercent { get; set; } = null!;

    /// <param name="isNextWave">Before a wave, and not after one.</param>
    public void Show(bool isNextWave, bool isOffered = true)
    {
        Object.ActiveSelf = isOffered && DataAccountPlayer.PlayerSurvival2 is { HealthPercent: < 1 } run && run.CanWatchAdToRegen(isNextWave);
        HealthPercent.Content = $"+{Survival2DataCollection.AdHealingFor(PlayerContext.Local) * 100:0}%";
    }

    protected override void OnCreated()
    {
        WatchAdBtn.Clicked.Add(_ => AdsManager.Instance.Earn("survival2_regen_health_", Survival2Handler.WatchAdToRegenHealth));
        Survival2Signals.WatchAdRegenSuccess.Listen(this, () => Object.ActiveSelf = false);
    }
}
