namespace Eightfold;

/// <summary>Loot table of a chest or a random item. A draw selects a rarity, then a group of that rarity, then an item of that group.</summary>
public sealed class LootTable
{
    public List<LootRarity> Rarities { get; } = [];

    /// <summary>Whether the loot can be equipment.</summary>
    public bool HasEquipment => Rarities.Exists(rarity =>
        rarity.Groups.Exists(group => group.Items.Exists(item => item.Type is ResourceType.Equipment or ResourceType.RandomItem)));

    /// <summary>Index of a rarity in this table; −1 if there is none.</summary>
    public int GetRarityIndex(RarityType rarity) => Rarities.FindIndex(entry => entry.Rarity == rarity);

    /// <summary>Probability of a rarity, from 0 to 1.</summary>
    public float GetRarityChance(int rarityIndex) => Rarities[rarityIndex].Weight / Rarities.Sum(entry => entry.Weight);

    public bool Contains(Resource resource) =>
        Rarities.Exists(rarity => rarity.Groups.Exists(group => group.Items.Exists(item => item.Type == resource.Type && item.Id == resource.Id)));

    public List<Resource> GetAllItems() => [.. Enumerable.Range(0, Rarities.Count).SelectMany(GetItemsOfRarity)];

    /// <summary>Returns all possible items of one rarity, by its index.</summary>
    public List<Resource> GetItemsOfRarity(int rarityIndex) => [.. Rarities[rarityIndex].Groups.SelectMany(group => group.Items)];

    /// <param name="getItemWeight">Weight of each item within its group. Defaults to the weight in the table.</param>
    public Resource Draw(Random random, Func<WeightedResource, float>? getItemWeight = null) => Draw(
        Draw(Draw(Rarities, entry => entry.Weight, random).Groups, entry => entry.Weight, random).Items, getItemWeight ?? (entry => entry.Weight), random);

    /// <summary>Every possible item with its probability, from 0 to 1.</summary>
    public IEnumerable<(Resource Item, float Chance)> GetItemChances(Func<WeightedResource, float> getItemWeight) =>
        Rarities.Index().SelectMany(rarity => GetItemChances(rarity.Index, getItemWeight));

    /// <summary>Every possible item of one rarity, with its probability in a draw from the whole table.</summary>
    public IEnumerable<(Resource Item, float Chance)> GetItemChances(int rarityIndex, Func<WeightedResource, float>? getItemWeight = null)
    {
        getItemWeight ??= entry => entry.Weight;
        var groups = Rarities[rarityIndex].Groups;
        var totalGroupWeight = groups.Sum(group => group.Weight);
        foreach (var group in groups)
        {
            var groupChance = GetRarityChance(rarityIndex) * group.Weight / totalGroupWeight;
            var totalItemWeight = group.Items.Sum(getItemWeight);
            foreach (var item in group.Items) yield return (item, groupChance * getItemWeight(item) / totalItemWeight);
        }
    }

    private static T Draw<T>(List<T> entries, Func<T, float> getWeight, Random random) =>
        entries[Math.Max(0, WeightedRandom.DrawIndex(entries, getWeight, random.NextSingle()))];
}

public sealed record LootRarity(RarityType Rarity, float Weight)
{
    public List<LootGroup> Groups { get; } = [];
}

public sealed record LootGroup(int Id, float Weight)
{
    public List<WeightedResource> Items { get; } = [];
}
