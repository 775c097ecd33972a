using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned piece of equipment.</summary>
public sealed class PlayerEquipment : IHasUId, ICellViewInventoryData
{
    [JsonProperty("0")]
    public int UId { get; set; }

    [JsonProperty("1")]
    public int Id { get; set; }

    [JsonProperty("2")]
    public int Exp { get; set; }

    [JsonProperty("3")]
    public int Level { get; set; }

    [JsonProperty("4")]
    public bool IsAwakenFlag { get; set; }

    [JsonProperty("5")]
    public float MainValue { get; set; }

    [JsonProperty("6")]
    public List<PlayerItemOpt> ListOpt { get; set; } = [];

    /// <summary>Rune ids; -1 is an empty socket.</summary>
    [JsonProperty("7")]
    public List<int> ListSocket { get; set; } = [];

    /// <summary>1 while the player has locked it.</summary>
    [JsonProperty("8")]
    public int LockState { get; set; }

    /// <summary>0 is not awakened.</summary>
    [JsonProperty("9")]
    public int AwakenStar { get; set; }

    /// <summary>Intermediate steps completed towards the next star.</summary>
    [JsonProperty("10")]
    public int AwakenPreUpLevel { get; set; }

    [JsonProperty("11")]
    public PlayerItemOpt? AwakenOpt { get; set; }

    [JsonIgnore]
    public bool IsLock
    {
        get => LockState == 1;
        set => LockState = value ? 1 : 0;
    }

    /// <summary>Whether it has the maximum level without awakening.</summary>
    [JsonIgnore]
    public bool IsMaxBasicLevel => Level >= UtilityGame.MAX_EQUIPMENT_LEVEL;

    [JsonIgnore]
    public bool IsAwaken => AwakenStar > 0;

    public int GetUId() => UId;

    /// <summary>True also for a newer copy of the same piece from the server.</summary>
    public override bool Equals(object? other) => this == other || other is PlayerEquipment { UId: > 0 } piece && piece.UId == UId;

    public override int GetHashCode() => UId;

    int ICellViewInventoryData.GetId() => Id;

    long ICellViewInventoryData.GetValue() => 1;

    TypeResources ICellViewInventoryData.GetTypeResource() => TypeResources.Equipment;
}
