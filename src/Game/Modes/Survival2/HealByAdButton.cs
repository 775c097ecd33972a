namespace Eightfold;

/// <summary>Button that heals the Survival 2 hero for watching an ad. Visible only after certain waves, and if the hero is wounded.</summary>
public sealed class HealByAdButton : SceneComponent
{
    [FromTemplate] private Button WatchAdBtn { get; set; } = null!;

    [FromTemplate] private Text HealingText { get; set; } = null!;

    /// <param name="isNextWave">Whether the player is about to start a wave, rather than on the result screen of the last one.</param>
    public void Show(bool isNextWave, bool isOffered = true)
    {
        Object.ActiveSelf = isOffered && DataAccountPlayer.PlayerSurvival2 is { HealthFraction: < 1 } run && run.CanWatchAdToHeal(isNextWave);
        HealingText.Content = $"{"heal_survival".Localize()} {Survival2Tables.AdHealingFor(PlayerContext.Local) * 100:0}%";
    }

    protected override void OnCreated()
    {
        WatchAdBtn.Clicked.Add(_ => AdsManager.Instance.WatchForReward("survival2_regen_health_", Survival2Handler.HealByAd));
        Survival2Signals.HealedByAd.Listen(this, () => Object.ActiveSelf = false);
    }
}
