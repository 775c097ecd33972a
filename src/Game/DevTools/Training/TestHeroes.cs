namespace Eightfold;

/// <summary>Creates heroes for developer scenes, with gear, skills and upgrades.</summary>
public static class TestHeroes
{
    private const int DefaultLevel = 20;

    private const int AdultPetLevel = 20;

    /// <summary>Id of each hero's pet. The last two heroes have adult pets.</summary>
    private static readonly int[] PetIds = [0, 9, 2, 10, 4, 8, 11, 7];

    public static PlayerHero CreateHero(int heroId)
    {
        var hero = new PlayerHero(heroId)
        {
            Level = DefaultLevel,
            LevelsBySkill = new Dictionary<int, int> { [2] = 3, [6] = 2, [8] = 1 },
            StatUpgradeLevels = new Dictionary<StatType, int> { [StatType.PhysicalDamage] = 12, [StatType.Health] = 10, [StatType.PhysicalDefense] = 6 },
            Pets = [new Pet { PetId = PetIds[heroId], Level = heroId < 6 ? 5 : AdultPetLevel, PassiveSkillId = 6 }],
        };
        Wear(EquipmentType.Weapon, 1005 + 10 * heroId, mainValue: 40, runes: [3001, 3006]);
        Wear(EquipmentType.Helm, 2004, mainValue: 240, runes: [3003]);
        Wear(EquipmentType.Armor, 3004, mainValue: 20, runes: [3004]);
        Wear(EquipmentType.Boots, 4004, mainValue: 20);
        hero.LearnUnlockedSkills(SkillConfig.Instance);
        return hero;

        void Wear(EquipmentType slot, int id, float mainValue, params List<int> runes) => hero.Equipment[(int)slot] = new EquipmentPiece
        {
            UId = id, Id = id, Level = 5, MainStatValue = mainValue, Sockets = runes,
            Bonuses = [new RolledBonus { Id = 3, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = 60 } }] }],
        };
    }

    /// <summary>Creates a hero with the level and the combat power that a stage recommends.</summary>
    public static PlayerHero CreateHero(int heroId, StageDefinition stage) => CreateHero(heroId, stage.ExpectedHeroLevel, stage.RecommendedPower);

    /// <summary>Creates a hero whose gear is chosen so that the combat power is close to the given one.</summary>
    public static PlayerHero CreateHero(int heroId, int level, int power)
    {
        var hero = new PlayerHero(heroId) { Level = level };
        hero.LearnUnlockedSkills(SkillConfig.Instance);
        foreach (var skill in hero.LevelsBySkill.Keys) hero.LevelsBySkill[skill] = Math.Max(1, hero.Level / 2);
        // At low levels, some heroes are strong enough without gear.
        if (HeroStatCalculator.GetCombatPower(hero) >= power) return hero;
        var rarity = RarityType.Ultimate;
        do Wear(rarity, level: 0);
        while (HeroStatCalculator.GetCombatPower(hero) > power && --rarity >= RarityType.Common);
        for (var gearLevel = 1; rarity > RarityType.None && HeroStatCalculator.GetCombatPower(hero) < power; gearLevel++) Wear(rarity, gearLevel);
        return hero;

        void Wear(RarityType rarity, int level)
        {
            hero.Equipment.Clear();
            for (var slot = EquipmentType.Weapon; slot <= EquipmentType.Rings; slot++)
            {
                var id = 1000 * (int)slot + (slot == EquipmentType.Weapon ? 10 * heroId : 0) + (int)rarity;
                hero.Equipment[(int)slot] = new EquipmentPiece { UId = id, Id = id, Level = level };
            }
        }
    }
}
