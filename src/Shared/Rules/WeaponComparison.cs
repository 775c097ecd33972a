namespace Eightfold;

/// <summary>Estimates whether another weapon would have won a lost battle.</summary>
public static class WeaponComparison
{
    /// <param name="bossHealthPercent">Remaining health of the boss, in percent.</param>
    public static bool WouldHaveWon(PlayerHero hero, Resource weapon, int bossHealthPercent, int serverId, RuleBook rules)
    {
        if (weapon.Type != ResourceType.Equipment
            || rules.Find(ResourceType.Equipment, weapon.Id) is not { } kind
            || !kind.CanBeWornBy(hero.HeroId, EquipmentType.Weapon))
            return false;
        var level = rules.Get(AssetPaths.HeroLevels, serverId, hero.HeroId).GetLevelStats(hero.Level);
        var heroDamage = ((StatType[])[StatType.PhysicalDamage, StatType.MagicalDamage]).Sum(stat =>
            level.GetStat(stat) + (rules.Get(AssetPaths.StatUpgradeData).GetStatUpgradeData(stat, hero.GetStatUpgradeLevel(stat))?.TotalBonus ?? 0));
        var weaponDamage = hero.GetCurrentEquipment((int)EquipmentType.Weapon) is { } piece && rules.Find(ResourceType.Equipment, piece.Id) is { } wornRecord
            ? GetMainStat(wornRecord.Rarity, piece.MainStatValue, piece.Level) : 0;
        // Assumes the lowest main stat that a new weapon of this rarity can have.
        return (100 - bossHealthPercent) * (heroDamage + GetMainStat(kind.Rarity, rolledValue: 0, level: 0)) >= 100 * (heroDamage + weaponDamage);

        float GetMainStat(RarityType rarity, float rolledValue, int level) =>
            rules.Get(AssetPaths.MainStatRanges).Find((int)EquipmentType.Weapon, rarity)?.GetValue(rolledValue, level) ?? 0;
    }
}
