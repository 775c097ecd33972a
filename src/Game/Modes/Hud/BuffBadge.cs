namespace Eightfold;

/// <summary>HUD badge next to the health bar that shows the battle's buff.</summary>
public sealed class BuffBadge : SceneComponent
{
    /// <summary>The whole badge, hidden without a buff.</summary>
    [FromTemplate] private SceneObject Badge { get; set; } = null!;

    [FromTemplate] private Image IconBuff { get; set; } = null!;

    [FromTemplate] private Text NameBuff { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        if ((ManagerModeBase.Instance as ManagerPVEMode)?.BuffCards is not { Cards: [var card, ..] }) return;
        Badge.ActiveSelf = true;
        IconBuff.Sprite = World.Assets.Sprite($"icon_skill/{card.IconName}");
        NameBuff.Content = card.NameKey.Localize();
    }
}
