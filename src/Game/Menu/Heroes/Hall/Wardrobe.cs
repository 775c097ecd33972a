/*
 * Lists the costumes of one hero and offers to wear, buy or try the selected one.
 * _previewCostumeId keeps the selection between calls of Show; pressing a cell runs Preview, which
 * changes it, dresses the figure through HeroScreen.TryOn and draws the page again. ResetSelection
 * has to run before the first Show, because the id starts at 0 and Show would otherwise read the
 * hero before it is set.
 */
namespace Eightfold;

/// <summary>Costume page of a hero. The hero figure wears the selected costume.</summary>
public sealed class Wardrobe : HeroPage
{
    private CellList<WardrobeCell> _cells = null!;
    private PlayerHero _hero = null!;

    /// <summary>Id of the selected costume; -1 for none. The default costume has the id of its hero.</summary>
    private int _previewCostumeId;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Transform Costumes { get; set; } = null!;
    [FromTemplate] private ItemCard Card { get; set; } = null!;
    [FromTemplate] private Button WearButton { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;
    [FromTemplate] private Button TryButton { get; set; } = null!;
    [FromTemplate] private SceneObject WornMark { get; set; } = null!;

    /// <summary>Message that the costume isn't for sale at the moment.</summary>
    [FromTemplate] private SceneObject NotForSaleNote { get; set; } = null!;

    /// <summary>
    /// Finds the first costume pack on sale to the local player that contains the costume; null
    /// means it can't be bought now.
    /// </summary>
    private static PurchasePack? PackOf(int costumeId) =>
        PackFamily.Costumes.Packs.OnSale(PlayerContext.Local)
            .FirstOrDefault(pack => pack.Rewards.Exists(reward => reward.Type == ResourceType.Costume && reward.Id == costumeId));

    public override bool CoversChart => true;

    /// <summary>
    /// A separate hero with the same equipment, so trying on doesn't change the costume of the
    /// player's own. The default costume becomes -1: for hero 3, selected id 3 gives -1, and id 12
    /// stays 12.
    /// </summary>
    public override PlayerHero? PreviewHero =>
        _previewCostumeId < 0 ? null
            : new PlayerHero(_hero.HeroId) { CostumeId = _previewCostumeId == _hero.HeroId ? -1 : _previewCostumeId, Equipment = _hero.Equipment };

    public override void ResetSelection() => _previewCostumeId = -1;

    public override void Show(PlayerHero hero)
    {
        // Has to come before _hero is replaced, since it compares with the hero shown last. The
        // same hero keeps the selection on a refresh; another hero starts with the visible
        // costume.
        if (_previewCostumeId < 0 || _hero.HeroId != hero.HeroId) _previewCostumeId = hero.GetVisibleCostumeId();
        // IsOwned reads this field, so it has to be set before the cells are filled.
        _hero = hero;
        _cells.Show(AssetPaths.Costumes.Get()!.All.Where(costume => costume.RequiredHeroId == hero.HeroId).ToList(),
            (cell, costume) =>
                cell.Show(costume, IsOwned(costume.Id), isWorn: costume.Id == hero.GetVisibleCostumeId(), isSelected: costume.Id == _previewCostumeId));
        NewItemBadges.GetNewCostumes(hero.HeroId).ForEach(NewItemBadges.Clear);
        Card.Show(new Resource(ResourceType.Costume, _previewCostumeId, 1));
        var (isOwned, isWorn, pack) = (IsOwned(_previewCostumeId), _previewCostumeId == hero.GetVisibleCostumeId(), PackOf(_previewCostumeId));
        WornMark.ActiveSelf = isWorn;
        WearButton.Object.ActiveSelf = isOwned && !isWorn;
        BuyButton.Object.ActiveSelf = !isOwned && pack is not null;
        TryButton.Object.ActiveSelf = !isOwned;
        NotForSaleNote.ActiveSelf = !isOwned && pack is null;
        if (!isOwned && pack is not null) BuyButton.Show(pack, isEnabled: true, isGold: true);
    }

    /// <summary>Selects a costume of the hero, and shows the hero in it.</summary>
    public void Preview(int costumeId)
    {
        _previewCostumeId = costumeId;
        HeroScreen.TryOn(PreviewHero);
        Show(_hero);
    }

    protected override void OnCreated()
    {
        _cells = new CellList<WardrobeCell>(CellTemplate, Costumes, cell => cell.Pressed = Preview);
        // The default costume isn't an item, so wearing it means taking the costume off.
        WearButton.Clicked.Add(_ =>
            HeroRequests.EquipHeroItem(_hero.HeroId, EquipmentType.Skin, _previewCostumeId == _hero.HeroId ? Equipping.NoItem : _previewCostumeId));
        BuyButton.Clicked.Add(_ => ShopHandler.Buy(PackFamily.Costumes, PackOf(_previewCostumeId)!));
        TryButton.Clicked.Add(_ => TryoutBattle.Start(_hero.HeroId, _previewCostumeId == _hero.HeroId ? -1 : _previewCostumeId));
        ShopSignals.Bought.Listen(this, () => HeroScreen.Refresh());
    }

    /// <summary>Puts the equipped costume back on the hero figure.</summary>
    protected override void OnDeactivated() => HeroScreen.TryOn(null);

    private bool IsOwned(int costumeId) => costumeId == _hero.HeroId || DataAccountPlayer.PlayerInventory!.Costumes.Contains(costumeId);
}
