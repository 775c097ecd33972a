namespace Eightfold;

/// <summary>
/// The crown over a hero: how far his player has climbed, if he wants that to be seen. One that was paid for comes before
/// one for adverts.
/// </summary>
public sealed class PlayerVipShow : SceneComponent
{
    private Template? _kind;
    private SceneObject? _crown;

    /// <summary>The hero stands in a menu.</summary>
    public bool IsUI { get; set; }

    private static PlayerBasicInfo? Owner => DataAccountPlayer.PlayerBasicInfo;

    protected override void OnFirstFrame()
    {
        AnySignal.Listen(this, ShowCrown, VipSignals.VipIncreaseLevel, VipSignals.VipIaaIncreaseLevel,
            VipSignals.VipChangeShowStatusSuccess, VipSignals.VipIaaChangeShowStatusSuccess);
        ShowCrown();
    }

    private void ShowCrown()
    {
        var crown = Object.GetInParents<PlayerController>() is { IsHeroAI: true } ? null : Worn();
        if (crown == _kind) return;
        _kind = crown;
        if (_crown != null) _crown!.Destroy();
        _crown = crown?.Create(Transform);
    }

    private Template? Worn() =>
        Find(Loaders.PlayerVip, Loaders.VipData, Owner is { IsShowVip: true } ? Owner.VipLevel : 0)
        ?? Find(Loaders.PlayerVipIaa, Loaders.VipIaaData, Owner is { IsShowVipIaa: true } ? Owner.VipIaaLevel : 0);

    private Template? Find(Loader crowns, Loader<VipData> ladder, int level) =>
        ladder.Get()?.CrownOf(level) is { Length: > 0 } name ? crowns.Get<Template>(IsUI ? name + "_ui" : name) : null;
}
