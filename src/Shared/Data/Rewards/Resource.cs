using Newtonsoft.Json;

namespace Eightfold;

/// <summary>An amount of a currency or item: a reward, a possession or a price.</summary>
public class Resource : ResourceBase, IInventoryEntry
{
    /// <summary>Shared instance: <see cref="Clone"/> it before changing its value.</summary>
    public static readonly Resource None = new();

    /// <inheritdoc cref="None"/>
    public static readonly Resource Gold = new(ResourceType.Money, (int)MoneyType.Gold, 0);

    /// <inheritdoc cref="None"/>
    public static readonly Resource BasicMaterial = new(ResourceType.Money, (int)MoneyType.BasicMaterial, 0);

    /// <inheritdoc cref="None"/>
    public static readonly Resource PremiumMaterial = new(ResourceType.Money, (int)MoneyType.PremiumMaterial, 0);

    public Resource() { }

    public Resource(ResourceType type, int id, long value) => (Type, Id, Value) = (type, id, value);

    public Resource(Money money) : this(ResourceType.Money, (int)money.MoneyType, money.Value) { }

    [JsonProperty("2")]
    public long Value { get; set; } = -1;

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("3")]
    public string? Data { get; set; }

    /// <summary>Merges entries for the same item or currency, at the position of the first one.</summary>
    public static List<Resource> Combine(IEnumerable<Resource> rewards)
    {
        var combined = new List<Resource>();
        foreach (var reward in rewards)
            if (combined.Find(entry => entry.Type == reward.Type && entry.Id == reward.Id) is { } existing) existing.Value += reward.Value;
            else combined.Add(reward.Clone());
        return combined;
    }

    /// <summary>Copies the resource without <see cref="Data"/>.</summary>
    public Resource Clone() => new(Type, Id, Value);

    int IInventoryEntry.GetId() => Id;

    long IInventoryEntry.GetAmount() => Value;

    ResourceType IInventoryEntry.GetResourceType() => Type;

    public override string ToString() => $"{Value} {Type} {Id}";
}
