namespace Eightfold;

/// <summary>Heroes of one side in a battle, and the VIP badges shown above them.</summary>
public sealed class DataUserPlay
{
    /// <summary>The main hero comes first.</summary>
    public List<PlayerHero> ListPlayerHero { get; set; } = [];

    public List<int> HeroIds => ListPlayerHero.ConvertAll(hero => hero.HeroId);

    /// <summary>VIP level earned by purchases.</summary>
    public int VipIapLevel { get; set; }

    /// <summary>Whether the heroes' owner wants the VIP level from purchases to be shown.</summary>
    public bool IsShowVipIap { get; set; }

    /// <summary>VIP level earned by watching ads.</summary>
    public int VipIaaLevel { get; set; }

    /// <summary>Whether the heroes' owner wants the VIP level from ads to be shown.</summary>
    public bool IsShowVipIaa { get; set; }

    /// <summary>Copies the VIP levels from an opponent's profile.</summary>
    public void SetVip(CompactPlayerInfo info) =>
        (VipIapLevel, IsShowVipIap, VipIaaLevel, IsShowVipIaa) = (info.VipIapLevel, info.IsShowVipIap, info.VipIaaLevel, info.IsShowVipIaa);

    public PlayerHero? GetHero(bool isMain) => ListPlayerHero.ElementAtOrDefault(isMain ? 0 : 1);
}
