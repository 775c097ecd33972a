namespace Eightfold;

/// <summary>
/// Crown above a hero that shows the player's VIP level, unless the player hides it. The crown for purchases has
/// priority over the one for watched ads.
/// </summary>
public sealed class PlayerVipShow : SceneComponent
{
    private Template? _kind;
    private SceneObject? _crown;

    /// <summary>Whether the hero is shown in a menu, not in a battle.</summary>
    public bool IsUI { get; set; }

    /// <summary>Visible VIP levels, for purchases and for ads; 0 if hidden. An opponent's levels were sent together with the heroes.</summary>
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
