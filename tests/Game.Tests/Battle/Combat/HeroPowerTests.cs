/*
 * Checks how HeroStatCalculator turns a hero's level, skills, equipment, pets, upgrades and
 * costume into stats, and how PetBattleStats derives a pet's stats from its hero. Most tests read
 * a baseline from a fresh PlayerHero, change one input on that same object and read again, so they
 * also notice values that were cached too long. Expected numbers are written as sums and products
 * of the base value and the bonus, which ties them to the game's data tables: rebalancing those
 * tables means updating the numbers here.
 */
namespace Eightfold.Tests;

/// <summary>Stats and combat power of heroes and pets outside of battles.</summary>
public sealed class HeroPowerTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, data rows included, so cases
    /// do not share a world. The tests never read this field; it is held so that the world exists
    /// while a test runs and is disposed afterwards.
    /// </summary>
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Passing five stats is enough: the calculation has to accept a dictionary in which others,
    /// such as PhysicalDefense, are missing.
    /// </summary>
    [Fact]
    public void CombatPowerWeightsStats() => Assert.Equal(815, HeroStatCalculator.ComputeCombatPower(new Dictionary<StatType, float>
    {
        [StatType.Health] = 1000, [StatType.PhysicalDamage] = 100, [StatType.AttackSpeed] = 1,
        [StatType.CriticalRate] = 0.1f, [StatType.CriticalDamage] = 1.5f,
    }), 0.01);

    /// <summary>Flat amounts and percentages are summed separately. Bonuses for other heroes are ignored.</summary>
    [Fact]
    public void StatBonusesAreSummed()
    {
        const int health = (int)StatType.Health;
        // Asked for skill id 3, the sum takes the flat 20, which names no skill, and the 0.5. The
        // 7 belongs to id 4 and the 1000 to another AffectType. Percentages start from 1, so the
        // result is 20 and 1 + 0.5 = 1.5; letting the third entry through would give 8.5.
        List<ModifierStat> bonuses =
        [
            new(AffectType.Player, health, CalculationType.Raw, 20),
            new(AffectType.Player, health, CalculationType.PercentAdd, 0.5f, affectedSkillId: 3),
            new(AffectType.Player, health, CalculationType.PercentAdd, 7, affectedSkillId: 4),
            new(AffectType.Skill, health, CalculationType.Raw, 1000),
        ];
        Assert.Equal((20, 1.5f), HeroStatCalculator.CombineBonuses(health, AffectType.Player, 3, bonuses));
    }

    [Fact]
    public void PreviewedBonusChangesOneStat()
    {
        // Ten upgrade levels make the previewed stat differ from a fresh hero's, so the preview
        // has to multiply the upgraded value.
        var hero = new PlayerHero(0) { StatUpgradeLevels = { [StatType.PhysicalDamage] = 10 } };
        var (baseline, preview) = (HeroStatCalculator.GetStats(hero), HeroStatCalculator.GetStatsWithBonus(hero,
            new ModifierStat(StatType.PhysicalDamage, CalculationType.PercentMultiplier, 0.1f)));
        Assert.Equal(baseline[StatType.PhysicalDamage] * 1.1f, preview[StatType.PhysicalDamage], 0.001f);
        // Exact equality is intended: stats the bonus does not name must come through without even
        // a rounding difference.
        Assert.All(preview, stat => Assert.True(stat.Key == StatType.PhysicalDamage || stat.Value == baseline[stat.Key], $"{stat}"));
        // A known hero has an entry for every StatType, so callers can index the result without
        // checking. The keys are sorted first because dictionary order is not part of the promise.
        Assert.Equal(Enum.GetValues<StatType>(), baseline.Keys.Order());
        // Hero id 5 yields an empty result and a power of 0 instead of an exception.
        Assert.Equal((0, 0), (HeroStatCalculator.GetStats(heroId: 5).Count, HeroStatCalculator.GetCombatPower(heroId: 5)));
    }

    /// <summary>Removing the source has to restore the previous value, so that no outdated stats stay cached.</summary>
    [Theory]
    [InlineData("level of the piece", StatType.PhysicalDamage, 46 + 30 + 1.2f * 10)]
    [InlineData("option that is awake", StatType.Health, 620 + 48)]
    [InlineData("rune", StatType.PhysicalDamage, 46 + 30 + 2)]
    [InlineData("awakening", StatType.CriticalDamage, 1.5f + 0.4f)]
    [InlineData("set with a pet", StatType.Health, (620 + 6 * 48) * 1.08f)]
    [InlineData("upgrade", StatType.PhysicalDefense, 20 + 5)]
    [InlineData("costume", StatType.Health, 620 * 1.05f)]
    [InlineData("pet", StatType.PhysicalDamage, 46 * 1.05f)]
    public void EachStatSourceStrengthensHero(string source, StatType stat, float expected)
    {
        // The baseline is read before the source is added, so a calculator that cached this first
        // result would fail the comparison after the switch.
        var hero = new PlayerHero(0);
        var baseline = HeroStatCalculator.GetStats(hero)[stat];
        // The weapon only counts once a case puts it into slot 1. Cases may change it after
        // equipping it, because the hero holds the same object and stats are read after the
        // switch.
        var weapon = new EquipmentPiece { Id = 1003, MainStatValue = 30 };
        var health = new RolledBonus { Id = 3, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 48 } }] };
        switch (source)
        {
            case "level of the piece": hero.Equipment[1] = weapon; weapon.Level = 10; break;
            // The same option is listed twice, but at level 9 only one is awake: 620 + 48 = 668,
            // where both would give 716.
            case "option that is awake": hero.Equipment[1] = weapon; weapon.Bonuses = [health, health]; weapon.Level = 9; break;
            // The socket value -1 adds nothing, so only rune 1001 contributes its 2 on top of 46 +
            // 30.
            case "rune": hero.Equipment[1] = weapon; weapon.Sockets = [-1, 1001]; break;
            case "awakening": hero.Equipment[1] = weapon; weapon.AwakeningBonus = new RolledBonus { Id = 4,
                Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 0.4f } }] }; break;
            case "set with a pet":
                // The percentage applies to the base and the piece's flat value together: (620 +
                // 288) * 1.08 = 980.64. Multiplying the base alone would give 957.6.
                hero.Equipment[2] = new EquipmentPiece { Id = 2004, MainStatValue = 6 * 48 };
                hero.Pets.Add(new Pet { PassiveSkillId = 12 });
                break;
            case "upgrade": hero.StatUpgradeLevels[StatType.PhysicalDefense] = 10; break;
            case "costume": hero.CostumeId = 100; break;
            case "pet": hero.Pets.Add(new Pet { PassiveSkillId = 1 }); break;
        }
        Assert.Equal(expected, HeroStatCalculator.GetStats(hero)[stat], 0.01f);
        // Clears every place the switch can write to, whichever case ran. A new kind of source
        // needs its own reset here, or the final comparison with the baseline fails.
        hero.Equipment.Clear();
        hero.Pets.Clear();
        hero.StatUpgradeLevels.Clear();
        hero.CostumeId = -1;
        Assert.Equal(baseline, HeroStatCalculator.GetStats(hero)[stat]);
    }

    /// <summary>With the same rune in all sockets, only the highest grade may reach the hero's limit for the stat.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void EachRuneGradeImprovesItsStat(int heroId)
    {
        // Socket count by grade, starting at grade 1: a grade 3 piece has one socket, a grade 5
        // piece two and a grade 6 piece three.
        int[] sockets = [1, 1, 1, 2, 2, 3];
        for (var kind = 1; kind <= 12; kind++)
        {
            // Rune ids are grade * 1000 + kind, so 1000 + kind is the lowest grade. The stat to
            // watch comes from the first modifier of that rune and is used for all six grades.
            var stat = (StatType)GameAssetPaths.RuneBonuses.Get()![1000 + kind]!.GetModifier().Stats[0].StatId;
            var limit = HeroStatLimits.Of(heroId).GetLimit(stat);
            var values = Enumerable.Range(1, 6).Select(grade => HeroStatCalculator.GetStats(CreateEquippedHero(grade, kind))[stat]).ToList();
            // Holds only if the values rise strictly. With 3, 3, 5 the distinct sorted list is 3,
            // 5, which differs from the original, and a drop would change the order.
            Assert.Equal(values.Distinct().Order(), values);
            // Index 4 is grade 5 and must stay below the limit; index 5 is grade 6 and may equal
            // it but not exceed it.
            Assert.True(values[4] < limit && values[5] <= limit, $"{stat}: {string.Join(' ', values)}, at most {limit}");
        }

        PlayerHero CreateEquippedHero(int grade, int rune)
        {
            var hero = new PlayerHero(heroId) { Level = 60, LevelsBySkill = { [11] = 60, [12] = 60 } };
            for (var slot = 1; slot <= 7; slot++)
            {
                // Slot 1 ids also contain the hero: hero 2 at grade 3 gets 1023, while slot 4 at
                // grade 3 is 4003 for all heroes. The runes have the same grade as the piece.
                var item = new EquipmentPiece
                {
                    Id = slot == 1 ? 1000 + heroId * 10 + grade : slot * 1000 + grade, Level = 20,
                    Sockets = [.. Enumerable.Repeat(grade * 1000 + rune, sockets[grade - 1])]
                };
                // Takes the top of the range for this slot and grade, so the limit is checked
                // against the best main stat a piece can roll.
                item.MainStatValue = AssetPaths.MainStatRanges.Get()!.Find(slot, (RarityType)grade)!.ValueRange.Max;
                hero.Equipment[slot] = item;
            }
            return hero;
        }
    }

    [Fact]
    public void EquipmentBonusesHaveDescriptions()
    {
        // The language has to be initialised before descriptions are requested, as the expected
        // texts are the English ones.
        LanguageManager.Instance.InitLanguage();
        Assert.Equal(["On the ground, 24% of all blows cause bleeding for 4 seconds"], GameAssetPaths.SpecialBonuses.Get()![5]!.GetDescription());
        Assert.Equal(["+10% Health", "+10% Attack"], GameAssetPaths.ItemSets.Get()!.ActiveBonuses(5, 4).SelectMany(bonus => bonus.GetDescription()));
    }

    /// <summary>A pet deals a fraction of the hero's damage, but has its own speed. At level 9, one of two innate bonuses is active.</summary>
    [Fact]
    public void PetDamageGrowsWithHeroLevel()
    {
        var innateBonus = new RolledBonus { Id = 1, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 0.1f } }] };
        var boostedStats = new PetBattleStats(new Pet { PetId = 4, Level = 9, Bonuses = [innateBonus, innateBonus] }, new PlayerHero(0)).StatCollection;
        Assert.True(boostedStats.TryGet((int)StatType.PhysicalDamage, out var damage));
        // One bonus of 0.1 gives a ratio near 1.1. If both were active it would be about 1.2, well
        // outside the tolerance of 0.03.
        Assert.Equal(1.1f, damage.Value / damage.BaseValue, 0.03f);
        var (hero, pet) = (new PlayerHero(0), new Pet { PetId = 0, Level = 1 });
        var (lowLevelPet, heroDamage) = (new PetBattleStats(pet, hero), HeroStatCalculator.GetStats(hero)[StatType.PhysicalDamage]);
        Assert.InRange(lowLevelPet.StatCollection.GetValue(StatType.PhysicalDamage) / heroDamage, 0.2f, 0.4f);
        Assert.Equal(0, lowLevelPet.StatCollection.GetValue(StatType.Health));
        // The first pet's stats were built before this change and must keep their old values. If
        // they followed the hero, both pets would deal equal damage and the comparison below would
        // fail.
        hero.Level = 30;
        var highLevelPet = new PetBattleStats(pet, hero);
        Assert.True(highLevelPet.StatCollection.GetValue(StatType.PhysicalDamage) > 2 * lowLevelPet.StatCollection.GetValue(StatType.PhysicalDamage));
        Assert.Equal(lowLevelPet.MoveSpeed, highLevelPet.MoveSpeed);
    }

    [Fact]
    public void PassiveSkillBonusDependsOnLevel()
    {
        var hero = new PlayerHero(0);
        var baseline = HeroStatCalculator.GetStats(hero)[StatType.PhysicalDamage];
        // Level 3 of skill 2 is worth 10% damage, without any equipment or pet.
        hero.LevelsBySkill[2] = 3;
        Assert.Equal(baseline * 1.1f, HeroStatCalculator.GetStats(hero)[StatType.PhysicalDamage], 0.01f);
        Assert.Equal(10 * 0.98f, LearnSkill(12, 1).Cooldown, 0.001f);

        (PlayerHero Hero, float Cooldown) LearnSkill(int skill, int level)
        {
            // Writes to the hero captured from the test, so skill 2 stays learned as well. The
            // base cooldown of 10 is passed in by the caller, and one level of skill 12 shortens
            // it by 2% to 9.8.
            hero.LevelsBySkill[skill] = level;
            return (hero, HeroStatCalculator.GetSkillValue(hero, SkillStatType.Cooldown, 10, 1));
        }
    }
}
