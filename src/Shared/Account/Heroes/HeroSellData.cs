/*
 * Lists the sellable heroes from a sheet; a hero without a row can't be sold.
 */
namespace Eightfold;

/// <summary>Heroes that can be sold, and the resources returned for each.</summary>
public sealed class HeroSellData : SheetAsset<HeroSellData>
{
    public List<HeroSellInfo> HeroSellInfos { get; } = [];

    public bool CanSellHero(int heroId) => HeroSellInfos.Exists(info => info.Id == heroId);

    protected override void LoadData(List<SheetRow> rows)
    {
        // Rows grouped under one id become a single entry with all their rewards joined.
        foreach (var group in Sheet.Group(rows, "id"))
            HeroSellInfos.Add(new HeroSellInfo(group[0].Int("id"), [.. group.SelectMany(row => row.Rewards())]));
    }
}

public sealed record HeroSellInfo(int Id, List<Resource> Rewards);
