namespace Eightfold;

/// <summary>Sale prices of pets: a base price for the rarity, multiplied by a factor for the level.</summary>
public sealed class PetSalePrices : SheetAsset<PetSalePrices>
{
    private readonly Dictionary<RarityType, Resource> _prices = [];
    private readonly List<(int Level, float Rate)> _levelFactors = [];

    /// <summary>Returns the sale price: 0 gold if the rarity isn't listed. If the level isn't listed, the factor of the first row applies.</summary>
    public Resource GetSellPrice(RarityType rarity, int level)
    {
        var price = (_prices.GetValueOrDefault(rarity) ?? Resource.Gold).Clone();
        var factor = _levelFactors.Find(row => row.Level == level) is { Level: > 0 } match ? match.Rate : _levelFactors[0].Rate;
        price.Value = (long)(price.Value * factor);
        return price;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (row.Reward() is { } price) _prices[(RarityType)row.Int("rarity")] = price;
            _levelFactors.Add((row.Int("level"), row.Float("rate")));
        }
    }
}
