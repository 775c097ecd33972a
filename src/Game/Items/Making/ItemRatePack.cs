namespace Eightfold;

/// <summary>
/// What a chest or a random thing can turn out to be. First the rarity is drawn, then a group of that rarity, then one
/// of its things.
/// </summary>
public sealed class ItemRatePack
{
    public List<ItemRarityRate> ItemRarities { get; } = [];

    /// <summary>-1 when nothing in it is that rare.</summary>
    public int GetItemRarityIndex(RarityType rarity) => ItemRarities.FindIndex(entry => entry.Rarity == rarity);

    /// <summary>From 0 to 1.</summary>
    public float GetChance(int index) => ItemRarities[index].Rate / ItemRarities.Sum(entry => entry.Rate);

    public List<Resource> GetAllItemInPack(int index) => [.. ItemRarities[index].Groups.SelectMany(group => group.Items)];

    public Resource Draw(Random random) => Draw(Draw(Draw(ItemRarities, random).Groups, random).Items, random);

    private static T Draw<T>(List<T> entries, Random random) where T : IGetRate
    {
        var draw = random.NextSingle() * entries.Sum(entry => entry.GetRate());
        foreach (var entry in entries)
            if ((draw -= entry.GetRate()) < 0)
                return entry;
        return entries[^1];
    }
}

public sealed record ItemRarityRate(RarityType Rarity, float Rate) : IGetRate
{
    public List<ItemGroupRate> Groups { get; } = [];

    float IGetRate.GetRate() => Rate;
}

public sealed record ItemGroupRate(int Group, float Rate) : IGetRate
{
    public List<DataResourceWithRate> Items { get; } = [];

    float IGetRate.GetRate() => Rate;
}
