namespace Eightfold;

/// <summary>Which floor one is on: for a moment across the picture, then below the clock. On the last one there is a warning instead.</summary>
public sealed class ControlUITower : SceneComponent
{
    [FromTemplate] private Text FloorTxt { get; set; } = null!;

    [FromTemplate] private Text StartingFloorTxt { get; set; } = null!;

    [FromTemplate] private SceneObject Banner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        FloorTxt.Content = StartingFloorTxt.Content = ManagerTowerMode.FloorName(ManagerTowerMode.FloorId);
        Banner.ActiveSelf = !ManagerModeBase.Instance!.IsBossAnnounced;
        if (!Banner.ActiveSelf) BattleSignals.BeginShowBoss.Post();
    }
}
