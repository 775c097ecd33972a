using System.Numerics;

namespace Eightfold;

/// <summary>Place on the treasure map where the player can dig, with its reward and price.</summary>
public sealed class TreasureDigSite : SceneComponent
{
    private PackFamily _family = null!;
    private PurchasePack _pack = null!;

    /// <summary>Offset of the hero's figure from the dig site.</summary>
    public static Vector2 FigureOffset { get; } = new(-64, -34);

    /// <summary>Id of the pack that is bought by digging.</summary>
    public int PackId { get; set; }

    [FromTemplate] private ModuleItemReward Reward { get; set; } = null!;
    [FromTemplate] private UiGroup Content { get; set; } = null!;

    /// <summary>Shown while the player can dig here and has enough iron.</summary>
    [FromTemplate] private SceneObject Glow { get; set; } = null!;

    [FromTemplate] private SceneObject Lock { get; set; } = null!;
    [FromTemplate] private PriceButton Price { get; set; } = null!;

    internal void Show(PackFamily family, PurchasePack pack, PlayerEventTreasureHunter map)
    {
        (_family, _pack) = (family, pack);
        var (isDug, isReached) = (map.ExcavatedSites.Contains(PackId), map.IsReached(pack));
        Reward.InitData(pack.Rewards[0], "{0}", isClaimed: isDug);
        Content.Alpha = isReached ? 1 : 0.6f;
        Glow.ActiveSelf = isReached && !isDug && ResourcesUtil.Instance.CanAfford(pack.Cost);
        Lock.ActiveSelf = !isReached;
        Price.Object.ActiveSelf = !isDug;
        Price.Show(pack, isEnabled: isReached, isGold: Glow.ActiveSelf);
    }

    protected override void OnCreated()
    {
        Price.Clicked.Add(_ => Dig());
        Reward.SetOnClick(reward =>
        {
            if (Glow.ActiveSelf) Dig();
            else RewardDetails.ShowDetailOfCell(reward);
        });
    }

    private void Dig() => ShopHandler.Buy(_family, _pack);
}
