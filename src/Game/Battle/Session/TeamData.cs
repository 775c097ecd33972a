namespace Eightfold;

/// <summary>Heroes of one side in a battle, and the VIP badges shown above them.</summary>
public sealed class TeamData
{
    /// <summary>The main hero comes first.</summary>
    public List<PlayerHero> Heroes { get; set; } = [];

    public List<int> HeroIds => Heroes.ConvertAll(hero => hero.HeroId);

    /// <summary>VIP level earned by purchases.</summary>
    public int PurchaseVipLevel { get; set; }

    /// <summary>Whether the heroes' owner wants the VIP level from purchases to be shown.</summary>
    public bool ShowsPurchaseVip { get; set; }

    /// <summary>VIP level earned by watching ads.</summary>
    public int AdVipLevel { get; set; }

    /// <summary>Whether the heroes' owner wants the VIP level from ads to be shown.</summary>
    public bool ShowsAdVip { get; set; }

    /// <summary>Copies the VIP levels from an opponent's profile.</summary>
    public void SetVip(CompactPlayerInfo info) =>
        (PurchaseVipLevel, ShowsPurchaseVip, AdVipLevel, ShowsAdVip) = (info.VipIapLevel, info.IsVipIapVisible, info.VipIaaLevel, info.IsVipIaaVisible);

    public PlayerHero? GetHero(bool isMain) => Heroes.ElementAtOrDefault(isMain ? 0 : 1);
}
