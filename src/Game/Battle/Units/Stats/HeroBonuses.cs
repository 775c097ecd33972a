using System.Runtime.CompilerServices;

namespace Eightfold;

/// <summary>
/// All bonuses of a hero besides the level: upgrades, gear, skills, costume and pets. Stat bonuses always count; damage
/// and status effects only during a battle.
/// </summary>
public static class HeroBonuses
{
    /// <summary>Id of the hero whose weapons are magical regardless of the A/B test.</summary>
    private const int MagicHeroId = 7;

    private static readonly ConditionalWeakTable<PlayerHero, CacheEntry> Cache = [];

    /// <summary>Returns the hero's bonuses. Cached until the hero changes.</summary>
    public static IReadOnlyList<HeroBonus> Of(PlayerHero hero)
    {
        var version = HashOf(hero);
        if (Cache.TryGetValue(hero, out var cached) && cached.Version == version) return cached.Bonuses;
        List<HeroBonus> bonuses = [.. GetUpgradeBonuses(hero), .. GetGearBonuses(hero), .. GetSkillBonuses(hero), .. GetCostumeBonuses(hero),
            .. GetPetBonuses(hero)];
        Cache.AddOrUpdate(hero, new CacheEntry(version, bonuses));
        return bonuses;
    }

    /// <summary>
    /// Applies the damage modifiers and status effects of a hero at the start of a battle. The hero's stats include the
    /// stat bonuses already.
    /// </summary>
    public static void ApplyBonuses(this ModifierRouter router, PlayerHero hero)
    {
        foreach (var (_, modifier) in Of(hero))
        {
            foreach (var damage in modifier.Damages) router.ApplyModifier(damage);
            foreach (var effect in modifier.Effects) router.ApplyModifier(effect);
        }
    }

    private static IEnumerable<HeroBonus> GetUpgradeBonuses(PlayerHero hero)
    {
        foreach (var (stat, level) in hero.StatUpgradeLevels)
            if (AssetPaths.StatUpgradeData.Get()!.GetStatUpgradeData(stat, level) is { } row)
                yield return CreateStatBonus(BonusSource.Upgrade, row.GetModifierStat(stat, hero.HeroId));
    }

    private static IEnumerable<HeroBonus> GetGearBonuses(PlayerHero hero)
    {
        var sets = new HashSet<int>();
        foreach (var piece in hero.Equipment.Values)
        {
            if (ItemRecords.Find(ResourceType.Equipment, piece.Id) is not { } item) continue;
            if (AssetPaths.MainStatRanges.Get()!.Find((int)item.Slot, item.Rarity) is { } main)
                yield return CreateStatBonus(BonusSource.Gear, MainBonus(main, piece, item));
            if (piece.AwakeningBonus is { } awakened && GameAssetPaths.AwakenBonuses.Get()![awakened.Id] is { } equipmentBonus)
                yield return new HeroBonus(BonusSource.Gear, equipmentBonus.GetModifier(awakened));
            foreach (var randomBonus in AssetPaths.BonusRanges.Get()!.GetUnlockedModifiers(piece.Bonuses, item.Rarity, piece.Level))
                yield return new HeroBonus(BonusSource.Gear, randomBonus);
            foreach (var rune in piece.Sockets)
                if (GameAssetPaths.RuneBonuses.Get()![rune] is { } runeBonus)
                    yield return new HeroBonus(BonusSource.Rune, runeBonus.GetModifier());
            if (GameAssetPaths.SpecialBonuses.Get()![item.SpecialBonusId] is { } special) yield return new HeroBonus(BonusSource.Gear, special.GetModifier());
            if (!sets.Add(item.SetId)) continue;
            foreach (var bonus in GameAssetPaths.ItemSets.Get()!.ActiveBonuses(item.SetId,
                ItemHelper.CountSetPieces(item.SetId, hero.Equipment, hero.Pets.Count > 0)))
                yield return new HeroBonus(BonusSource.Set, bonus.GetModifier());
        }
    }

    /// <summary>Returns the main stat bonus of a piece of gear, which grows with its level.</summary>
    public static ModifierStat MainBonus(BonusRange main, EquipmentPiece piece, ItemRecord item)
    {
        main = MainBonus(main, item);
        return new ModifierStat(main.Stat, main.Calculation, main.GetValue(piece.MainStatValue, piece.Level));
    }

    /// <summary>Returns the magical variant of a main bonus if the hero uses magic.</summary>
    public static BonusRange MainBonus(BonusRange main, ItemRecord item) => IsMagic(item.RequiredHeroId) ? main.MagicalVariant ?? main : main;

    private static bool IsMagic(int heroId) => heroId == MagicHeroId || AbTests.IsInMagicTest && GameAssetPaths.AbTestMagicHeroes.Get()!.Contains(heroId);

    private static IEnumerable<HeroBonus> GetSkillBonuses(PlayerHero hero)
    {
        if (CharacterSkills.Of(hero.HeroId) is not { } skills) yield break;
        foreach (var (id, level) in hero.LevelsBySkill)
        {
            if (level <= 0 || skills.GetSkill(id)?.GetLevelData(level).Modifiers is not { } learned) continue;
            var type = skills.GetSkillType(id);
            if (type == SkillKind.SkillPassive) yield return new HeroBonus(BonusSource.Skill, learned.GetModifier());
            else if (type == SkillKind.Passive) yield return CreateStatBonus(BonusSource.Skill, [.. learned.GetModifierStats()]);
        }
        // The hero's innate passive skill always counts exactly once.
        if (skills.InnatePassive is not { } innate) yield break;
        yield return new HeroBonus(BonusSource.Skill, innate.GetLevelData(1).Modifiers.GetModifier(ModifierElementType.StatModifier));
    }

    private static IEnumerable<HeroBonus> GetCostumeBonuses(PlayerHero hero)
    {
        if (!hero.HasDefaultCostume() && GameAssetPaths.CostumeBonuses.Get()![hero.CostumeId] is { } costumeBonus)
            yield return CreateStatBonus(BonusSource.Costume, [.. costumeBonus.GetModifierStats()]);
    }

    private static IEnumerable<HeroBonus> GetPetBonuses(PlayerHero hero) => hero.Pets.Select(pet =>
        CreateStatBonus(BonusSource.Pet, [.. AssetPaths.PetPassiveSkills.Get()!.GetModifierStats(pet.PassiveSkillId)]));

    private static HeroBonus CreateStatBonus(BonusSource source, params ReadOnlySpan<ModifierStat> stats)
    {
        var modifier = new Modifier();
        modifier.Stats.AddRange(stats);
        return new HeroBonus(source, modifier);
    }

    /// <summary>Returns a hash of everything that affects the bonuses.</summary>
    private static int HashOf(PlayerHero hero)
    {
        var hash = new HashCode();
        hash.Add(hero.CostumeId);
        foreach (var (skill, level) in hero.LevelsBySkill) hash.Add(HashCode.Combine(skill, level));
        foreach (var (stat, level) in hero.StatUpgradeLevels) hash.Add(HashCode.Combine(stat, level));
        foreach (var pet in hero.Pets) hash.Add(pet.PassiveSkillId);
        foreach (var piece in hero.Equipment.Values)
        {
            // Random bonuses are compared by reference: the server sends new objects when they change.
            hash.Add(HashCode.Combine(piece, piece.Level, piece.AwakeningBonus));
            foreach (var equipmentBonus in piece.Bonuses) hash.Add(equipmentBonus);
            foreach (var rune in piece.Sockets) hash.Add(rune);
        }
        return hash.ToHashCode();
    }

    private sealed record CacheEntry(int Version, List<HeroBonus> Bonuses);
}

public readonly record struct HeroBonus(BonusSource Source, Modifier Modifier);

/// <summary>Source of a bonus.</summary>
public enum BonusSource { Upgrade, Gear, Rune, Set, Skill, Costume, Pet }
