namespace Eightfold;

/// <summary>Costume page of a hero. The hero figure wears the selected costume.</summary>
public sealed class Wardrobe : HeroPage
{
    private CellList<WardrobeCell> _cells = null!;
    private PlayerHero _hero = null!;

    /// <summary>Id of the selected costume; -1 for none. The default costume has the id of its hero.</summary>
    private int _previewCostume;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Transform Costumes { get; set; } = null!;
    [FromTemplate] private ItemCard Card { get; set; } = null!;
    [FromTemplate] private Button WearButton { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;
    [FromTemplate] private Button TryButton { get; set; } = null!;
    [FromTemplate] private SceneObject WornMark { get; set; } = null!;

    /// <summary>Message that the costume isn't for sale at the moment.</summary>
    [FromTemplate] private SceneObject NotForSaleNote { get; set; } = null!;

    private static PurchasePack? PackOf(int costume) =>
        PackFamily.Costumes.Packs.OnSale(PlayerContext.Local)
            .FirstOrDefault(pack => pack.Rewards.Exists(reward => reward.Type == ResourceType.Costume && reward.Id == costume));

    public override bool CoversChart => true;

    public override PlayerHero? PreviewHero =>
        _previewCostume < 0 ? null
            : new PlayerHero(_hero.HeroId) { Skin = _previewCostume == _hero.HeroId ? -1 : _previewCostume, Equipment = _hero.Equipment };

    public override void ResetSelection() => _previewCostume = -1;

    public override void Show(PlayerHero hero)
    {
        if (_previewCostume < 0 || _hero.HeroId != hero.HeroId) _previewCostume = hero.GetCostume();
        _hero = hero;
        _cells.Show(Loaders.Costumes.Get()!.All.Where(costume => costume.RequiredHeroId == hero.HeroId).ToList(),
            (cell, costume) => cell.Show(costume, IsOwned(costume.Id), isWorn: costume.Id == hero.GetCostume(), isSelected: costume.Id == _previewCostume));
        NewItemBadges.GetNewCostumes(hero.HeroId).ForEach(NewItemBadges.Clear);
        Card.Show(new Resource(ResourceType.Costume, _previewCostume, 1));
        var (isOwned, isWorn, pack) = (IsOwned(_previewCostume), _previewCostume == hero.GetCostume(), PackOf(_previewCostume));
        WornMark.ActiveSelf = isWorn;
        WearButton.Object.ActiveSelf = isOwned && !isWorn;
        BuyButton.Object.ActiveSelf = !isOwned && pack is not null;
        TryButton.Object.ActiveSelf = !isOwned;
        NotForSaleNote.ActiveSelf = !isOwned && pack is null;
        if (!isOwned && pack is not null) BuyButton.Show(pack, isEnabled: true, isGold: true);
    }

    protected override void OnCreated()
    {
        _cells = new CellList<WardrobeCell>(CellTemplate, Costumes, cell => cell.Pressed = Preview);
        WearButton.Clicked.Add(_ =>
            HeroRequests.EquipHeroItem(_hero.HeroId, EquipmentType.Skin, _previewCostume == _hero.HeroId ? Equipping.NoItem : _previewCostume));
        BuyButton.Clicked.Add(_ => ShopHandler.Buy(PackFamily.Costumes, PackOf(_previewCostume)!));
        TryButton.Clicked.Add(_ => TryoutBattle.Start(_hero.HeroId, _previewCostume == _hero.HeroId ? -1 : _previewCostume));
        ShopSignals.Bought.Listen(this, () => HeroScreen.Refresh());
    }

    /// <summary>Puts the equipped costume back on the hero figure.</summary>
    protected override void OnDeactivated() => HeroScreen.TryOn(null);

    private bool IsOwned(int costume) => costume == _hero.HeroId || DataAccountPlayer.PlayerInventory!.Costumes.Contains(costume);

    private void Preview(int costume)
    {
        _previewCostume = costume;
        HeroScreen.TryOn(PreviewHero);
        Show(_hero);
    }
}
