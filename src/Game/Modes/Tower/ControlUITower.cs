namespace Eightfold;

/// <summary>
/// HUD of a tower battle: the floor's number, first as a banner, then below the clock. The final floor shows the boss
/// warning instead of the banner.
/// </summary>
public sealed class ControlUITower : SceneComponent
{
    [FromTemplate] private Text FloorTxt { get; set; } = null!;

    [FromTemplate] private Text BannerText { get; set; } = null!;

    [FromTemplate] private SceneObject Banner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        FloorTxt.Content = BannerText.Content = ManagerTowerMode.GetFloorName(ManagerTowerMode.FloorId);
        Banner.ActiveSelf = !ManagerModeBase.Instance!.HasBossWarning;
        if (!Banner.ActiveSelf) BattleSignals.BossArenaApproached.Post();
    }
}
