using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned pet.</summary>
public sealed class Pet : IHasUId, IInventoryEntry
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
    public List<RolledBonus> Bonuses { get; set; } = [];

    public int GetUId() => UId;

    /// <summary>Compares unique ids, as the server may send a newer copy of the same pet.</summary>
    public override bool Equals(object? other) => this == other || other is Pet { UId: > 0 } pet && pet.UId == UId;

    public override int GetHashCode() => UId;

    int IInventoryEntry.GetId() => PetId;

    long IInventoryEntry.GetAmount() => 1;

    ResourceType IInventoryEntry.GetResourceType() => ResourceType.Pet;
}
