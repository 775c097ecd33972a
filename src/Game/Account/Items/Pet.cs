/*
 * Stores a pet's state under short numeric JSON keys and reads its rarity and awakening level from
 * the ItemRecords table by PetId, so those two are not part of the serialized data.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned pet.</summary>
public sealed class Pet : IHasUId, ICellViewInventoryData, IComparable<Pet>
{
    [JsonProperty("0")]
    public int UId { get; set; }

    [JsonProperty("1")]
    public int PetId { get; set; }

    [JsonProperty("2")]
    public int Level { get; set; }

    [JsonProperty("3")]
    public long Exp { get; set; }

    [JsonProperty("4")]
    public int PassiveSkillId { get; set; }

    [JsonProperty("5")]
    public List<PlayerItemOpt> ListOpt { get; set; } = [];

    /// <summary>It is grown, and looks it.</summary>
    [JsonIgnore]
    public bool CanAwaken => Level >= ItemRecords.Find(TypeResources.Pet, PetId)?.LevelAwaken;

    /// <summary>
    /// A pet without a table record gets None here, and CanAwaken is false for it because a
    /// comparison with null yields false.
    /// </summary>
    private RarityType Rarity => ItemRecords.Find(TypeResources.Pet, PetId)?.Rarity ?? RarityType.None;

    public int GetUId() => UId;

    /// <summary>The more precious and the further it has come, the later.</summary>
    public int CompareTo(Pet? other) => other is null ? 1 : (Rarity, Level, UId).CompareTo((other.Rarity, other.Level, other.UId));

    /// <summary>
    /// Gives the kind of pet; GetUId tells two pets of the same kind apart.
    /// </summary>
    int ICellViewInventoryData.GetId() => PetId;

    long ICellViewInventoryData.GetValue() => 1;

    TypeResources ICellViewInventoryData.GetTypeResource() => TypeResources.Pet;
}
