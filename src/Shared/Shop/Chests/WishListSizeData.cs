namespace Eightfold;

/// <summary>Maximum number of heroes on the wish list for weapons.</summary>
public sealed class WishListSizeData : SheetAsset<WishListSizeData>
{
    public int MaxHeroes { get; private set; }

    protected override void LoadData(List<SheetRow> rows) => MaxHeroes = rows[0].Int("wish_list_size");
}
