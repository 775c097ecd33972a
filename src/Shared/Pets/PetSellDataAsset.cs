namespace Eightfold;

/// <summary>Sale prices of pets: a price by rarity, multiplied by a rate for the level.</summary>
public sealed class PetSellDataAsset : SheetAsset<PetSellDataAsset>
{
    private readonly Dictionary<RarityType, Resource> _prices = [];
    private readonly List<(int Level, float Rate)> _rates = [];

    /// <summary>0 gold for a rarity without a price. A level without a rate has that of the first row.</summary>
    public Resource GetSellPrice(RarityType rarity, int level)
    {
        var price = (_prices.GetValueOrDefault(rarity) ?? Resource.Gold).Clone();
        var rate = _rates.Find(row => row.Level == level) is { Level: > 0 } match ? match.Rate : _rates[0].Rate;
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
