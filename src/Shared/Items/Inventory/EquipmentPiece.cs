using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned piece of equipment.</summary>
public sealed class EquipmentPiece : IHasUId, IInventoryEntry
{
    [JsonProperty("0")]
    public int UId { get; set; }

    [JsonProperty("1")]
    public int Id { get; set; }

    [JsonProperty("2")]
    public int Exp { get; set; }

    [JsonProperty("3")]
    public int Level { get; set; }

    /// <summary>Unused, but part of the saved format. See <see cref="IsAwakened"/>.</summary>
    [JsonProperty("4")]
    public bool UnusedAwakenFlag { get; set; }

    /// <summary>Rolled value of the main stat.</summary>
    [JsonProperty("5")]
    public float MainStatValue { get; set; }

    [JsonProperty("6")]
    public List<RolledBonus> Bonuses { get; set; } = [];

    /// <summary>Rune ids; -1 is an empty socket.</summary>
    [JsonProperty("7")]
    public List<int> Sockets { get; set; } = [];

    /// <summary>1 if the player has locked the piece, otherwise 0.</summary>
    [JsonProperty("8")]
    public int LockState { get; set; }

    /// <summary>Number of awakening stars; 0 for none.</summary>
    [JsonProperty("9")]
    public int AwakeningStars { get; set; }

    /// <summary>Number of intermediate steps completed since the latest star, 0 to 2. The next star requires both.</summary>
    [JsonProperty("10")]
    public int AwakeningSteps { get; set; }

    [JsonProperty("11")]
    public RolledBonus? AwakeningBonus { get; set; }

    [JsonIgnore]
    public bool IsLocked
    {
        get => LockState == 1;
        set => LockState = value ? 1 : 0;
    }

    /// <summary>Whether the piece has reached the level that is the maximum for gear without awakening stars.</summary>
    [JsonIgnore]
    public bool HasReachedBaseMaxLevel => Level >= UtilityGame.MAX_EQUIPMENT_LEVEL;

    [JsonIgnore]
    public bool IsAwakened => AwakeningStars > 0;

    public int GetUId() => UId;

    /// <summary>Compares unique ids, as the server may send a newer copy of the same piece.</summary>
    public override bool Equals(object? other) => this == other || other is EquipmentPiece { UId: > 0 } piece && piece.UId == UId;

    public override int GetHashCode() => UId;

    int IInventoryEntry.GetId() => Id;

    long IInventoryEntry.GetAmount() => 1;

    ResourceType IInventoryEntry.GetResourceType() => ResourceType.Equipment;
}
