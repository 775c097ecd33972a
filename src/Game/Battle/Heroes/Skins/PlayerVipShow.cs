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

    /// <summary>What his player wants to be seen of his standing; of somebody else it came with his heroes.</summary>
    private (int Iap, int Iaa) Standing
    {
        get
        {
            if (Object.GetInParents<PlayerController>() is { IsHeroAI: true })
                return DataSceneManager.Instance.EnemyUserPlayData is { } other
                    ? (other.IsShowVipIap ? other.VipIapLevel : 0, other.IsShowVipIaa ? other.VipIaaLevel : 0)
                    : default;
            var own = DataAccountPlayer.Own.Info;
            return (own.IsShowVip ? own.VipLevel : 0, own.IsShowVipIaa ? own.VipIaaLevel : 0);
        }
    }

    protected override void OnFirstFrame()
    {
        AnySignal.Listen(this, ShowCrown, VipSignals.VipIncreaseLevel, VipSignals.VipIaaIncreaseLevel,
            VipSignals.VipChangeShowStatusSuccess, VipSignals.VipIaaChangeShowStatusSuccess);
        ShowCrown();
    }

    private void ShowCrown()
    {
        var (iap, iaa) = Standing;
        var crown = Find(GameLoaders.PlayerVip, Loaders.VipData, iap) ?? Find(GameLoaders.PlayerVipIaa, Loaders.VipIaaData, iaa);
        if (crown == _kind) return;
        _kind = crown;
        _crown.OrNull()?.Destroy();
        _crown = crown?.Create(Transform);
    }

    private Template? Find(Loader crowns, Loader<VipData> ladder, int level) =>
        ladder.Get()?.GetCrown(level) is { Length: > 0 } name ? crowns.Get<Template>(IsUI ? name + "_ui" : name) : null;
}
