using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One owned piece of equipment.</summary>
public sealed class PlayerEquipment : IHasUId, ICellViewInventoryData, IComparable<PlayerEquipment>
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

    /// <summary>Steps done toward the next star.</summary>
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

    /// <summary>What it is; null for a piece that the tables don't know.</summary>
    [JsonIgnore]
    public ItemRecord? ItemInfo => ItemRecords.Find(TypeResources.Equipment, Id);

    [JsonIgnore]
    public RarityType Rarity => ItemInfo?.Rarity ?? RarityType.None;

    /// <summary>As far as it goes without awakening.</summary>
    [JsonIgnore]
    public bool IsMaxBasicLevel => Level >= UtilityGame.MAX_EQUIPMENT_LEVEL;

    /// <summary>As far as it goes with all stars.</summary>
    [JsonIgnore]
    public bool IsMaxLevelEnhance => Level == Loaders.AwakenData.Get()!.CalculateMaxLevelEnhanceAfterAwaken(Rarity);

    [JsonIgnore]
    public bool IsAwaken => AwakenStar > 0;

    [JsonIgnore]
    public bool IsAwakenMax => IsAwaken && AwakenStar == Loaders.AwakenData.Get()!.GetMaxStar(Rarity);

    /// <summary>The best comes last.</summary>
    public int CompareTo(PlayerEquipment? other) => other is null ? 1 : Worth(this).CompareTo(Worth(other));

    public int GetUId() => UId;

    int ICellViewInventoryData.GetId() => Id;

    long ICellViewInventoryData.GetValue() => 1;

    TypeResources ICellViewInventoryData.GetTypeResource() => TypeResources.Equipment;

    private static (RarityType, int, int, EquipmentType, int, float) Worth(PlayerEquipment piece) =>
        (piece.Rarity, piece.AwakenStar, piece.Level, piece.ItemInfo?.ItemType ?? EquipmentType.None, piece.Id, piece.MainValue);
}
