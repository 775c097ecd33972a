namespace Eightfold;

/// <summary>Loot table of a chest or a random item. A draw selects a rarity, then a group of that rarity, then an item of that group.</summary>
public sealed class ItemRatePack
{
    public List<ItemRarityRate> ItemRarities { get; } = [];

    /// <summary>Whether the loot can be equipment.</summary>
    public bool HasEquipment => ItemRarities.Exists(rarity =>
        rarity.Groups.Exists(group => group.Items.Exists(item => item.Type is TypeResources.Equipment or TypeResources.RandomItem)));

    /// <summary>Index of a rarity in this table; −1 if there is none.</summary>
    public int GetItemRarityIndex(RarityType rarity) => ItemRarities.FindIndex(entry => entry.Rarity == rarity);

    /// <summary>Probability of a rarity, from 0 to 1.</summary>
    public float GetChance(int index) => ItemRarities[index].Rate / ItemRarities.Sum(entry => entry.Rate);

    public bool Contains(Resource resource) =>
        ItemRarities.Exists(rarity => rarity.Groups.Exists(group => group.Items.Exists(item => item.Type == resource.Type && item.Id == resource.Id)));

    public List<Resource> GetAllItems() => [.. Enumerable.Range(0, ItemRarities.Count).SelectMany(GetItemsOfRarity)];

    /// <summary>Returns all possible items of one rarity, by its index.</summary>
    public List<Resource> GetItemsOfRarity(int index) => [.. ItemRarities[index].Groups.SelectMany(group => group.Items)];

    /// <param name="weight">Weight of each item within its group. Defaults to the weight in the table.</param>
    public Resource Draw(Random random, Func<DataResourceWithRate, float>? weight = null) => Draw(
        Draw(Draw(ItemRarities, entry => entry.Rate, random).Groups, entry => entry.Rate, random).Items, weight ?? (entry => entry.Rate), random);

    /// <summary>Every possible item with its probability, from 0 to 1.</summary>
    public IEnumerable<(Resource Thing, float Chance)> GetChances(Func<DataResourceWithRate, float> weight) =>
        ItemRarities.Index().SelectMany(rarity => GetChances(rarity.Index, weight));

    /// <summary>Every possible item of one rarity, with its probability in a draw from the whole table.</summary>
    public IEnumerable<(Resource Thing, float Chance)> GetChances(int index, Func<DataResourceWithRate, float>? weight = null)
    {
        weight ??= entry => entry.Rate;
        var groups = ItemRarities[index].Groups;
        var totalRate = groups.Sum(group => group.Rate);
        foreach (var group in groups)
        {
            var groupChance = GetChance(index) * group.Rate / totalRate;
            var totalWeight = group.Items.Sum(weight);
            foreach (var item in group.Items) yield return (item, groupChance * weight(item) / totalWeight);
        }
    }

    private static T Draw<T>(List<T> entries, Func<T, float> rate, Random random) =>
        entries[Math.Max(0, RateHelper.GetIndex(entries, rate, random.NextSingle()))];
}

public sealed record ItemRarityRate(RarityType Rarity, float Rate)
{
    public List<ItemGroupRate> Groups { get; } = [];
}

public sealed record ItemGroupRate(int Group, float Rate)
{
    public List<DataResourceWithRate> Items { get; } = [];
}
