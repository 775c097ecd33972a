namespace Eightfold;

/// <summary>What pets sell for: a price by rarity, times a rate by level.</summary>
public sealed class PetSellDataAsset : SheetAsset<PetSellDataAsset>
{
    private readonly Dictionary<RarityType, Resource> _prices = [];
    private readonly List<(int Level, float Rate)> _rates = [];

    /// <summary>No gold for a rarity without a price; a level without a rate counts like the first.</summary>
    public Resource GetSellPrice(RarityType rarity, int level)
    {
        var price = (_prices.GetValueOrDefault(rarity) ?? Resource.Gold).Clone();
        var rate = _rates.Find(row => row.Level == level) is { Level: > 0 } own ? own.Rate : _rates[0].Rate;
        price.Value = (long)(price.Value * rate);
        return price;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (row.Reward() is { } price) _prices[(RarityType)row.Int("rarity")] = price;
            _rates.Add((row.Int("level"), row.Float("rate")));
        }
    }
}
