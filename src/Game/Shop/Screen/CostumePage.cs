namespace Eightfold;

/// <summary>Costumes, each worn by its hero. Whoever is chosen stands large beside the stall.</summary>
public sealed class CostumePage : ShopPage
{
    private readonly List<CostumeCell> _shown = [];
    private CellList<CostumeCell> _cells = null!;
    private PurchasePack? _chosen;

    [FromTemplate] private Template CostumeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Costumes { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Text CostumeName { get; set; } = null!;
    [FromTemplate] private Text Kind { get; set; } = null!;
    [FromTemplate] private Button DetailButton { get; set; } = null!;

    internal override void Show(ShopShelf shelf, Buyer buyer)
    {
        var packs = shelf.PacksFor(buyer);
        _cells.Show(packs, (cell, pack) => cell.Show(pack, buyer));
        Choose(packs.Find(pack => pack == _chosen) ?? packs[0]);
    }

    protected override void OnCreated()
    {
        _cells = new CellList<CostumeCell>(CostumeTemplate, Costumes, made: cell => cell.Chosen = Choose);
        DetailButton.Clicked.Add(_ => UtilityGame.ShowDetail(_chosen!.Rewards[0]));
    }

    private void Choose(PurchasePack pack)
    {
        _chosen = pack;
        var costume = ItemRecords.Find(TypeResources.Costume, pack.Rewards[0].Id)!;
        Hero.Show(costume.HeroLimit, previewHero: new PlayerHero(costume.HeroLimit) { Skin = costume.Id });
        CostumeName.Content = pack.PackName.Localize();
        CostumeName.Color = ItemHelper.GetRarityColor(costume.Rarity);
        Kind.Content = UtilityGame.Format("costume_for".Localize(), costume.Rarity.ToString().ToLowerInvariant().Localize(), HeroBannerInfo.Of(costume.HeroLimit).GetHeroNameLocalized());
    }
}
