namespace Eightfold;

/// <summary>The heroes of one side, as the menus hand them to a battle.</summary>
public sealed class DataUserPlay
{
    /// <summary>The main one first.</summary>
    public List<PlayerHero> ListPlayerHero { get; set; } = [];

    public List<int> HeroIds => ListPlayerHero.ConvertAll(hero => hero.HeroId);

    /// <summary>By what was paid, and by what was watched; each is shown over the heroes only if its owner wants it.</summary>
    public int VipIapLevel { get; set; }

    /// <inheritdoc cref="VipIapLevel"/>
    public bool IsShowVipIap { get; set; }

    /// <inheritdoc cref="VipIapLevel"/>
    public int VipIaaLevel { get; set; }

    /// <inheritdoc cref="VipIapLevel"/>
    public bool IsShowVipIaa { get; set; }

    /// <summary>An opponent's standing comes with his card.</summary>
    public void SetVip(CompactPlayerInfo info) =>
        (VipIapLevel, IsShowVipIap, VipIaaLevel, IsShowVipIaa) = (info.VipIapLevel, info.IsShowVipIap, info.VipIaaLevel, info.IsShowVipIaa);

    public PlayerHero? GetHero(bool isMain) => ListPlayerHero.ElementAtOrDefault(isMain ? 0 : 1);
}
