using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A hero owned by this player or another one.</summary>
public sealed class PlayerHero : IComparable<PlayerHero>
{
    /// <summary>Upgradable stats, in display order.</summary>
    public static readonly StatType[] UpgradableStats =
        [StatType.PhysicalDamage, StatType.Health, StatType.MagicalDamage, StatType.PhysicalDefense, StatType.MagicResistance];

    public PlayerHero() { }

    public PlayerHero(int heroId) => HeroId = heroId;

    [JsonProperty("0")]
    public int HeroId { get; set; }

    /// <summary>Id of the worn costume; below 1 for the default look.</summary>
    [JsonProperty("1")]
    public int CostumeId { get; set; } = -1;

    [JsonProperty("2")]
    public int Level { get; set; } = 1;

    /// <summary>Experience within the level.</summary>
    [JsonProperty("3")]
    public long Exp { get; set; }

    /// <summary>Level by skill id.</summary>
    [JsonProperty("4")]
    public Dictionary<int, int> LevelsBySkill { get; set; } = [];

    /// <summary>Worn equipment by slot.</summary>
    [JsonProperty("5")]
    public Dictionary<int, EquipmentPiece> Equipment { get; set; } = [];

    /// <summary>Upgrade level by stat.</summary>
    [JsonProperty("6")]
    public Dictionary<StatType, int> StatUpgradeLevels { get; set; } = [];

    [JsonProperty("7")]
    public List<Pet> Pets { get; set; } = [];

    /// <summary>Level before the latest gain of experience, or when the record was received; −1 for a new hero.</summary>
    [JsonIgnore]
    public int PreviousLevel { get; set; } = -1;

    /// <summary>Skills that were added by the latest <see cref="LearnUnlockedSkills"/>.</summary>
    [JsonIgnore]
    public List<int> NewSkillIds { get; set; } = [];

    public int CompareTo(PlayerHero? other) => HeroId.CompareTo(other?.HeroId ?? -1);

    public bool HasDefaultCostume() => CostumeId < 1;

    /// <summary>Id of the visible costume. That of the default look is the hero's id.</summary>
    public int GetVisibleCostumeId() => HasDefaultCostume() ? HeroId : CostumeId;

    public void SetCostume(int costumeId) => CostumeId = costumeId;

    public EquipmentPiece? GetCurrentEquipment(int slot) => Equipment.GetValueOrDefault(slot);

    public void SetEquipment(int slot, EquipmentPiece equipment) => Equipment[slot] = equipment;

    public void RemoveEquipment(int slot) => Equipment.Remove(slot);

    /// <summary>Copies the hero with a different piece of equipment, to preview its effect.</summary>
    /// <param name="piece">Null for an empty slot.</param>
    public PlayerHero WithEquipment(EquipmentType slot, EquipmentPiece? piece)
    {
        var copy = (PlayerHero)MemberwiseClone();
        copy.Equipment = new Dictionary<int, EquipmentPiece>(Equipment);
        if (piece is null) copy.Equipment.Remove((int)slot);
        else copy.Equipment[(int)slot] = piece;
        return copy;
    }

    /// <summary>Copies the hero with a different costume.</summary>
    public PlayerHero WithCostume(int costumeId)
    {
        var copy = (PlayerHero)MemberwiseClone();
        copy.SetCostume(costumeId);
        return copy;
    }

    public bool IsWearing(int uid) => TryGetEquipment(uid, out _, out _);

    /// <summary>Finds a worn piece by its unique id. The slot is −1 if the hero doesn't wear it.</summary>
    public bool TryGetEquipment(int uid, out int slot, out EquipmentPiece? equipment)
    {
        foreach (var (wornSlot, worn) in Equipment)
            if (worn.UId == uid)
            {
                (slot, equipment) = (wornSlot, worn);
                return true;
            }
        (slot, equipment) = (-1, null);
        return false;
    }

    /// <summary>0 for a skill that isn't learned.</summary>
    public int GetSkillLevel(int skillId) => LevelsBySkill.GetValueOrDefault(skillId);

    public bool HasLearnedSkill(int skillId) => GetSkillLevel(skillId) != 0;

    public void UpgradeSkill(int skillId)
    {
        if (skillId < 0) Log.Error($"Upgrade Skill Id = {skillId}");
        else LevelsBySkill[skillId] = GetSkillLevel(skillId) + 1;
    }

    /// <summary>Learns the active skills that the hero's level has unlocked, and lists them in <see cref="NewSkillIds"/>.</summary>
    public void LearnUnlockedSkills(SkillConfig config)
    {
        NewSkillIds = [.. config.Rows.Where(row => Level >= row.ActiveUnlockLevel && !LevelsBySkill.ContainsKey(row.ActiveSkillId))
            .Select(row => row.ActiveSkillId)];
        foreach (var skill in NewSkillIds) LevelsBySkill[skill] = 1;
    }

    public void ResetSkills(SkillConfig config)
    {
        LevelsBySkill.Clear();
        LearnUnlockedSkills(config);
        // Skills that are learned again after a reset aren't new.
        NewSkillIds.Clear();
    }

    public int GetStatUpgradeLevel(StatType stat) => StatUpgradeLevels.GetValueOrDefault(stat);

    public void UpgradeStat(StatType stat) => StatUpgradeLevels[stat] = GetStatUpgradeLevel(stat) + 1;

    /// <summary>Whether the stat can be upgraded further: its upgrade level can't exceed the hero's level.</summary>
    public bool CanUpgradeStat(StatType stat) => GetStatUpgradeLevel(stat) < Level;

    /// <summary>Adds an entry for each upgradable stat that has none.</summary>
    public void AddMissingStatUpgrades()
    {
        foreach (var stat in UpgradableStats) StatUpgradeLevels.TryAdd(stat, 0);
    }

    public void ResetStatUpgrades()
    {
        foreach (var stat in StatUpgradeLevels.Keys) StatUpgradeLevels[stat] = 0;
    }

    public Pet? GetPet(int petUId) => Pets.Find(pet => pet.UId == petUId);

    public Pet? GetFirstPet() => Pets.Count > 0 ? Pets[0] : null;

    public void AddPet(Pet pet)
    {
        if (GetPet(pet.UId) is null) Pets.Add(pet);
    }

    /// <summary>Removes all pets from the hero, and returns them.</summary>
    public List<Pet> RemovePets()
    {
        var removedPets = Pets;
        Pets = [];
        return removedPets;
    }
}
