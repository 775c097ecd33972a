/*
 * Lists the costume packs of a shop tab, filtered by ownership and rarity, along with a large
 * preview of one of them. Show rebuilds the rarity options, the visible packs and their cells,
 * then picks the preview; a changed filter runs Show again through _refresh. A click on a cell or
 * a call of GoTo leads to Select, which stores the pack that the detail and try buttons use. GoTo
 * searches the packs of the last Show, so it has to come after it.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shop page with costumes. The selected one is shown in large.</summary>
public sealed class CostumePage : ShopPage
{
    private CellList<CostumeCell> _cells = null!;
    private PurchasePack? _selectedPack;
    /// <summary>
    /// Repeats the last Show with the current player. Until Show has run once, a filter change does
    /// nothing.
    /// </summary>
    private Action _refresh = static () => { };
    private List<RarityType> _rarities = [];
    /// <summary>
    /// In the same order as the cells, so an index into this list also finds the cell.
    /// </summary>
    private List<PurchasePack> _shownPacks = [];

    [FromTemplate] private Template CostumeTemplate { get; set; } = null!;
    [FromTemplate] private Transform Costumes { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Text CostumeName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Button DetailButton { get; set; } = null!;

    /// <summary>Starts a free battle in which the player tries the costume.</summary>
    [FromTemplate] private Button TryButton { get; set; } = null!;

    /// <summary>Whether to show costumes that the player owns.</summary>
    [FromTemplate] private Toggle ShowOwnedToggle { get; set; } = null!;

    /// <summary>Filters the costumes by rarity.</summary>
    [FromTemplate] private DropDown RarityFilter { get; set; } = null!;

    public override void OnOpened()
    {
        ShowOwnedToggle.SetSilently(true);
        RarityFilter.SetSilently(0);
        View.ScrollTo(Vector2.Zero);
    }

    internal override void Show(ShopTabContent content, PlayerContext player)
    {
        _refresh = () => Show(content, PlayerContext.Local);
        // Drops costumes whose hero isn't among HeroIds before the rarities are collected, so that
        // they add no filter option either.
        var packs = content.PacksFor(player).FindAll(pack => ObjectDataManager.Instance.HeroIds.Contains(CostumeOf(pack).RequiredHeroId));
        _rarities = [.. packs.Select(RarityOf).Distinct().Order()];
        RarityFilter.Options = ["all_rarities".Localize(), .. _rarities.Select(ItemHelper.GetRarityName)];
        // Option 0 stands for all rarities, which shifts the options by one against _rarities:
        // index 2 picks _rarities[1].
        _shownPacks = packs.FindAll(pack =>
            (ShowOwnedToggle.On || !content.Family!.IsPurchaseBlocked(player, pack))
                && (RarityFilter.SelectedIndex == 0 || RarityOf(pack) == _rarities[RarityFilter.SelectedIndex - 1]));
        _cells.Show(_shownPacks, (cell, pack) => cell.Show(pack, player));
        // Keeps the selection if it is still listed, else takes the first listed pack. If the
        // filters hide everything, packs[0] fills the preview.
        Select(_shownPacks.Find(pack => pack == _selectedPack) ?? _shownPacks.FirstOrDefault() ?? packs[0]);
    }

    /// <summary>Selects the costume that the player has tried in battle, if it is sold here.</summary>
    internal void GoTo(int costumeId)
    {
        // FindIndex gives -1 for a costume that isn't sold here or that the filters hide; the
        // selection then stays as it was.
        if (_shownPacks.FindIndex(pack => pack.Rewards[0].Id == costumeId) is not (>= 0 and var index)) return;
        Select(_shownPacks[index]);
        After(Wait.NextFrame, () => View.ScrollTo(_cells.Cells[index].Rect));
    }

    protected override void OnCreated()
    {
        _cells = new CellList<CostumeCell>(CostumeTemplate, Costumes, onCreated: cell => cell.Selected = Select);
        ShowOwnedToggle.Changed.Add(_ => _refresh());
        RarityFilter.Changed.Add(_ => _refresh());
        DetailButton.Clicked.Add(_ => RewardDetails.ShowDetail(_selectedPack!.Rewards[0]));
        TryButton.Clicked.Add(_ => TryoutBattle.Start(CostumeOf(_selectedPack!).RequiredHeroId, CostumeOf(_selectedPack!).Id, isCostume: true));
    }

    private static ItemRecord CostumeOf(PurchasePack pack) => ItemRecords.Find(ResourceType.Costume, pack.Rewards[0].Id)!;

    private static RarityType RarityOf(PurchasePack pack) => ItemHelper.GetRarity(pack.Rewards[0].Type, pack.Rewards[0].Id);

    private void Select(PurchasePack pack)
    {
        _selectedPack = pack;
        var costume = CostumeOf(pack);
        Hero.Show(costume.RequiredHeroId, previewHero: new PlayerHero(costume.RequiredHeroId) { CostumeId = costume.Id });
        CostumeName.Content = pack.NameKey.Localize();
        CostumeName.Color = ItemHelper.GetRarityColor(costume.Rarity);
        Description.Content = UtilityGame.Format("costume_for".Localize(), ItemHelper.GetRarityName(costume.Rarity),
            HeroProfile.Of(costume.RequiredHeroId).GetLocalizedName());
    }
}
