using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned hero, or one of somebody else's.</summary>
public sealed class PlayerHero : IComparable<PlayerHero>
{
    /// <summary>The stats that can be raised, in the order in which they are shown.</summary>
    public static readonly StatType[] Upgradable =
        [StatType.PhysicalDamage, StatType.Health, StatType.MagicalDamage, StatType.PhysicalDefense, StatType.MagicResistance];

    public PlayerHero() { }

    public PlayerHero(int heroId) => HeroId = heroId;

    [JsonProperty("0")]
    public int HeroId { get; set; }

    /// <summary>The worn costume; below 1 it is the hero's own look.</summary>
    [JsonProperty("1")]
    public int Skin { get; set; } = -1;

    [JsonProperty("2")]
    public int Level { get; set; } = 1;

    /// <summary>Within the level.</summary>
    [JsonProperty("3")]
    public long Exp { get; set; }

    /// <summary>Level by skill id.</summary>
    [JsonProperty("4")]
    public Dictionary<int, int> Skills { get; set; } = [];

    /// <summary>By slot.</summary>
    [JsonProperty("5")]
    public Dictionary<int, PlayerEquipment> Equipment { get; set; } = [];

    /// <summary>Upgrade level by stat.</summary>
    [JsonProperty("6")]
    public Dictionary<StatType, int> StatsUpgrade { get; set; } = [];

    [JsonProperty("7")]
    public List<Pet> Pets { get; set; } = [];

    /// <summary>Before the latest experience; -1 when there was none.</summary>
    [JsonIgnore]
    public int OldLevel { get; set; } = -1;

    /// <summary>The skills that the latest look found new.</summary>
    [JsonIgnore]
    public List<int> SkillUnlockNew { get; set; } = [];

    public int CompareTo(PlayerHero? other) => HeroId.CompareTo(other?.HeroId ?? -1);

    public bool IsCostumeDefault() => Skin < 1;

    /// <summary>What he is seen in. The clothes that he came in have his own number.</summary>
    public int GetCostume() => IsCostumeDefault() ? HeroId : Skin;

    public void ReplaceCostume(int costumeId) => Skin = costumeId;

    public PlayerEquipment? GetCurrentEquipment(int slot) => Equipment.GetValueOrDefault(slot);

    public void ReplaceEquip(int slot, PlayerEquipment equipment) => Equipment[slot] = equipment;

    public void RemoveEquip(int slot) => Equipment.Remove(slot);

    /// <summary>The same hero with something else on, to see what it would make of him.</summary>
    /// <param name="piece">Null leaves the place empty.</param>
    public PlayerHero With(EquipmentType slot, PlayerEquipment? piece)
    {
        var other = (PlayerHero)MemberwiseClone();
        other.Equipment = new Dictionary<int, PlayerEquipment>(Equipment);
        if (piece is null) other.Equipment.Remove((int)slot);
        else other.Equipment[(int)slot] = piece;
        return other;
    }

    /// <summary>The same for a costume.</summary>
    public PlayerHero In(int costumeId)
    {
        var other = (PlayerHero)MemberwiseClone();
        other.ReplaceCostume(costumeId);
        return other;
    }

    public bool IsEquipping(int uid) => GetEquipment(uid, out _, out _);

    /// <summary>Where a piece is worn; slot -1 when it isn't.</summary>
    public bool GetEquipment(int uid, out int slot, out PlayerEquipment? equipment)
    {
        foreach (var (wornIn, worn) in Equipment)
            if (worn.UId == uid)
            {
                (slot, equipment) = (wornIn, worn);
                return true;
            }
        (slot, equipment) = (-1, null);
        return false;
    }

    /// <summary>0 for a skill that isn't learned.</summary>
    public int GetSkillLevel(int skillId) => Skills.GetValueOrDefault(skillId);

    public bool CheckUnlockSkill(int skillId) => GetSkillLevel(skillId) != 0;

    public void UpgradeSkill(int skillId)
    {
        if (skillId < 0) Log.Error($"Upgrade Skill Id = {skillId}");
        else Skills[skillId] = GetSkillLevel(skillId) + 1;
    }

    /// <summary>Learns the active skills that the level has opened; they are <see cref="SkillUnlockNew"/> afterwards.</summary>
    public void LearnSkills(SkillConfig config)
    {
        SkillUnlockNew = [.. config.Rows.Where(row => Level >= row.LevelUnlockActive && !Skills.ContainsKey(row.Active)).Select(row => row.Active)];
        foreach (var skill in SkillUnlockNew) Skills[skill] = 1;
    }

    public void ResetSkill(SkillConfig config)
    {
        Skills.Clear();
        LearnSkills(config);
        // He had them before.
        SkillUnlockNew.Clear();
    }

    public int GetStatsUpgradeLevel(StatType stat) => StatsUpgrade.GetValueOrDefault(stat);

    public void UpgradeStats(StatType stat) => StatsUpgrade[stat] = GetStatsUpgradeLevel(stat) + 1;

    /// <summary>No stat can be above the hero's own level.</summary>
    public bool CheckEnoughLevelUpgradeStat(StatType stat) => GetStatsUpgradeLevel(stat) < Level;

    /// <summary>Every stat that can be raised has an entry afterwards.</summary>
    public void InitStatsUpgrade()
    {
        foreach (var stat in Upgradable) StatsUpgrade.TryAdd(stat, 0);
    }

    public void ResetSoul()
    {
        foreach (var stat in StatsUpgrade.Keys) StatsUpgrade[stat] = 0;
    }

    public Pet? GetPet(int petUId) => Pets.Find(pet => pet.UId == petUId);

    public Pet? GetFirstPet() => Pets.Count > 0 ? Pets[0] : null;

    public void AddPet(Pet pet)
    {
        if (GetPet(pet.UId) is null) Pets.Add(pet);
    }

    /// <summary>Takes all pets off and hands them over.</summary>
    public List<Pet> ConsumePet()
    {
        var taken = Pets;
        Pets = [];
        return taken;
    }
}
