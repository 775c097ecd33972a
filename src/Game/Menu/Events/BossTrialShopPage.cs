namespace Eightfold;

/// <summary>The shop of the boss trial, on the trial's own screen.</summary>
public sealed class BossTrialShopPage : SceneComponent
{
    [FromTemplate] private ModuleTabEvent Shop { get; set; } = null!;

    protected override void OnCreated()
    {
        LiveEventSignals.GetDataEvent.Listen(this, _ => Show());
        ShopSignals.Changed.Listen(this, Show);
    }

    protected override void OnActivated()
    {
        if (LiveEvents.BossTrialShop.Standing is null) GameEventHandler.GetPlayerEventData(LiveEvents.BossTrialShop.Type);
        Show();
    }

    private void Show()
    {
        if (Object.IsActive) Shop.Show(LiveEvents.BossTrialShop);
    }
}
