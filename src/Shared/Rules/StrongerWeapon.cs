namespace Eightfold;

/// <summary>Estimates whether another weapon would have won a lost battle.</summary>
public static class StrongerWeapon
{
    /// <param name="bossHealth">Remaining health of the boss, in percent.</param>
    public static bool WouldHaveWon(PlayerHero hero, Resource weapon, int bossHealth, int server, RuleBook rules)
    {
        if (weapon.Type != TypeResources.Equipment
            || rules.Find(TypeResources.Equipment, weapon.Id) is not { } kind
            || !kind.CanBeWornBy(hero.HeroId, EquipmentType.Weapon)) return false;
        var level = rules.Get(Loaders.HeroDataLevelConfig, server, hero.HeroId).GetDataLevel(hero.Level);
        var own = ((StatType[])[StatType.PhysicalDamage, StatType.MagicalDamage]).Sum(stat =>
            level.GetStat(stat) + (rules.Get(Loaders.StatUpgradeData).GetStatUpgradeData(stat, hero.GetStatsUpgradeLevel(stat))?.BonusStat ?? 0));
        var worn = hero.GetCurrentEquipment((int)EquipmentType.Weapon) is { } piece && rules.Find(TypeResources.Equipment, piece.Id) is { } old
            ? Strength(old.Rarity, piece.MainValue, piece.Level) : 0;
        // Assumes the lowest main stat that a new weapon of this rarity can have.
        return (100 - bossHealth) * (own + Strength(kind.Rarity, drawn: 0, level: 0)) >= 100 * (own + worn);

        float Strength(RarityType grade, float drawn, int level) =>
            rules.Get(Loaders.MainOpts).Find((int)EquipmentType.Weapon, grade)?.GetValue(drawn, level) ?? 0;
    }
}
