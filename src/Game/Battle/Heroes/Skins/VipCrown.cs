namespace Eightfold;

/// <summary>
/// Crown above a hero that shows the player's VIP level, unless the player hides it. There is one VIP level for
/// purchases and one for watched ads. The crown for purchases has priority.
/// </summary>
public sealed class VipCrown : SceneComponent
{
    private Template? _crownTemplate;
    private SceneObject? _crown;

    /// <summary>Sprites of the crown, with their colours in the template.</summary>
    private (SpriteRenderer Sprite, Color Color)[] _sprites = [];

    private Skeleton _skeleton = null!;

    /// <summary>Whether the hero is shown in a menu, not in a battle.</summary>
    public bool IsInMenu { get; set; }

    /// <summary>
    /// VIP levels for purchases (IAP) and for watched ads (IAA); 0 if hidden. The levels of an opponent come from the
    /// data of the battle.
    /// </summary>
    private (int Iap, int Iaa) VisibleVipLevels
    {
        get
        {
            if (Object.GetInParents<PlayerController>() is { IsBot: true })
                return BattleParameters.Instance.OpponentTeam is { } opponent
                    ? (opponent.ShowsPurchaseVip ? opponent.PurchaseVipLevel : 0, opponent.ShowsAdVip ? opponent.AdVipLevel : 0)
                    : default;
            var player = DataAccountPlayer.Account.Info;
            return (player.IsVipVisible ? player.VipLevel : 0, player.IsVipIaaVisible ? player.VipIaaLevel : 0);
        }
    }

    protected override void OnCreated() => _skeleton = Object.Get<Skeleton>()!;

    protected override void OnFirstFrame()
    {
        SignalBase.Listen(this, ShowCrown, VipSignals.PurchaseVipLevelIncreased, VipSignals.AdVipLevelIncreased,
            VipSignals.PurchaseVipVisibilityChanged, VipSignals.AdVipVisibilityChanged);
        ShowCrown();
    }

    /// <summary>Fades the crown together with a hero who leaves the field.</summary>
    protected override void OnEveryFrame()
    {
        foreach (var (sprite, color) in _sprites) sprite.Color = color.Fade(_skeleton.Alpha);
    }

    private void ShowCrown()
    {
        var (purchaseLevel, adLevel) = VisibleVipLevels;
        var crown = FindCrown(GameAssetPaths.VipBadge, AssetPaths.VipData, purchaseLevel)
            ?? FindCrown(GameAssetPaths.AdVipBadge, AssetPaths.VipIaaData, adLevel);
        if (crown == _crownTemplate) return;
        _crownTemplate = crown;
        _crown.OrNull()?.Destroy();
        _crown = crown?.Create(Transform);
        var sprites = new List<SpriteRenderer>();
        _crown.OrNull()?.GetAllInChildren(sprites, includeInactive: true);
        _sprites = [.. sprites.Select(sprite => (sprite, sprite.Color))];
    }

    private Template? FindCrown(AssetPath crowns, AssetPath<VipData> vipData, int level) =>
        vipData.Get()?.GetCrownName(level) is { Length: > 0 } name ? crowns.Get<Template>(IsInMenu ? name + "_ui" : name) : null;
}
