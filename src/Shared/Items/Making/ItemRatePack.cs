namespace Eightfold;

/// <summary>
/// What a chest or a random thing can turn out to be. First the rarity is drawn, then a group of that rarity, then one
/// of its things.
/// </summary>
public sealed class ItemRatePack
{
    public List<ItemRarityRate> ItemRarities { get; } = [];

    /// <summary>Whether a piece of gear may come out.</summary>
    public bool HoldsGear => ItemRarities.Exists(rarity =>
        rarity.Groups.Exists(group => group.Items.Exists(item => item.Type is TypeResources.Equipment or TypeResources.RandomItem)));

    /// <summary>-1 when nothing in it is that rare.</summary>
    public int GetItemRarityIndex(RarityType rarity) => ItemRarities.FindIndex(entry => entry.Rarity == rarity);

    /// <summary>From 0 to 1.</summary>
    public float GetChance(int index) => ItemRarities[index].Rate / ItemRarities.Sum(entry => entry.Rate);

    public bool Holds(Resource thing) =>
        ItemRarities.Exists(rarity => rarity.Groups.Exists(group => group.Items.Exists(item => item.Type == thing.Type && item.Id == thing.Id)));

    public List<Resource> GetAllItems() => [.. Enumerable.Range(0, ItemRarities.Count).SelectMany(GetAllItemInPack)];

    public List<Resource> GetAllItemInPack(int index) => [.. ItemRarities[index].Groups.SelectMany(group => group.Items)];

    /// <param name="luck">How often each thing comes beside the others of its group; by itself as its table says.</param>
    public Resource Draw(Random random, Func<DataResourceWithRate, float>? luck = null) => Draw(
        Draw(Draw(ItemRarities, entry => entry.Rate, random).Groups, entry => entry.Rate, random).Items, luck ?? (entry => entry.Rate), random);

    /// <summary>The same as numbers: each thing that can come, and how often of 1.</summary>
    public IEnumerable<(Resource Thing, float Chance)> Chances(Func<DataResourceWithRate, float> luck) =>
        ItemRarities.Index().SelectMany(rarity => Chances(rarity.Index, luck));

    /// <summary>Those of one rarity.</summary>
    public IEnumerable<(Resource Thing, float Chance)> Chances(int index, Func<DataResourceWithRate, float>? luck = null) =>
        from grouped in ItemRarities[index].Groups
        let rate = luck ?? (entry => entry.Rate)
        from thing in grouped.Items
        select ((Resource)thing, GetChance(index) * grouped.Rate / ItemRarities[index].Groups.Sum(entry => entry.Rate) * rate(thing) / grouped.Items.Sum(rate));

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
