namespace Eightfold;

/// <summary>Shop page with costumes. The selected one is shown in large.</summary>
public sealed class CostumePage : ShopPage
{
    private CellList<CostumeCell> _cells = null!;
    private PurchasePack? _chosen;
    private Action _showAgain = static () => { };
    private List<RarityType> _rarities = [];
    private List<PurchasePack> _shown = [];

    [FromTemplate] private Template CostumeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Costumes { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Text CostumeName { get; set; } = null!;
    [FromTemplate] private Text Kind { get; set; } = null!;
    [FromTemplate] private Button DetailButton { get; set; } = null!;

    /// <summary>Starts a free battle in which the player tries the costume.</summary>
    [FromTemplate] private Button TryButton { get; set; } = null!;

    /// <summary>Whether to show costumes that the player owns.</summary>
    [FromTemplate] private Toggle Owned { get; set; } = null!;

    /// <summary>Filters the costumes by rarity.</summary>
    [FromTemplate] private DropDown Rarity { get; set; } = null!;

    internal override void Show(ShopShelf shelf, PlayerContext player)
    {
        _showAgain = () => Show(shelf, PlayerContext.Local);
        var packs = shelf.PacksFor(player).FindAll(pack => ObjectDataManager.Instance.ListHeroId.Contains(CostumeOf(pack).RequiredHeroId));
        _rarities = [.. packs.Select(RarityOf).Distinct().Order()];
        Rarity.Options = ["all_rarities".Localize(), .. _rarities.Select(ItemHelper.GetRarityName)];
        _shown = packs.FindAll(pack =>
            (Owned.On || !shelf.Family!.IsSoldOut(player, pack)) && (Rarity.Value == 0 || RarityOf(pack) == _rarities[Rarity.Value - 1]));
        _cells.Show(_shown, (cell, pack) => cell.Show(pack, player));
        Choose(_shown.Find(pack => pack == _chosen) ?? _shown.FirstOrDefault() ?? packs[0]);
    }

    /// <summary>Selects the costume that the player has tried in battle, if it is sold here.</summary>
    internal void GoTo(int costume)
    {
        if (_shown.FindIndex(pack => pack.Rewards[0].Id == costume) is not (>= 0 and var place)) return;
        Choose(_shown[place]);
        After(Wait.NextFrame, () => View.ScrollTo(_cells.Cells[place].Rect));
    }

    protected override void OnCreated()
    {
        _cells = new CellList<CostumeCell>(CostumeTemplate, Costumes, made: cell => cell.Chosen = Choose);
        Owned.Changed.Add(_ => _showAgain());
        Rarity.Changed.Add(_ => _showAgain());
        DetailButton.Clicked.Add(_ => RewardDetails.ShowDetail(_chosen!.Rewards[0]));
        TryButton.Clicked.Add(_ => CostumeTrial.Begin(CostumeOf(_chosen!).RequiredHeroId, CostumeOf(_chosen!).Id, isCostume: true));
    }

    private static ItemRecord CostumeOf(PurchasePack pack) => ItemRecords.Find(TypeResources.Costume, pack.Rewards[0].Id)!;

    private static RarityType RarityOf(PurchasePack pack) => ItemHelper.GetRarityByResource(pack.Rewards[0].Type, pack.Rewards[0].Id);

    private void Choose(PurchasePack pack)
    {
        _chosen = pack;
        var costume = CostumeOf(pack);
        Hero.Show(costume.RequiredHeroId, previewHero: new PlayerHero(costume.RequiredHeroId) { Skin = costume.Id });
        CostumeName.Content = pack.PackName.Localize();
        CostumeName.Color = ItemHelper.GetRarityColor(costume.Rarity);
        Kind.Content = UtilityGame.Format("costume_for".Localize(), ItemHelper.GetRarityName(costume.Rarity),
            HeroBannerInfo.Of(costume.RequiredHeroId).GetHeroNameLocalized());
    }
}
