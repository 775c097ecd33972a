namespace Eightfold;

/// <summary>Costume page of a hero. The hero figure wears the selected costume.</summary>
public sealed class Wardrobe : HeroPage
{
    private CellList<WardrobeCell> _cells = null!;
    private PlayerHero _hero = null!;
    private int _tried;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;
    [FromTemplate] private Transform Costumes { get; set; } = null!;
    [FromTemplate] private ItemCard Card { get; set; } = null!;
    [FromTemplate] private Button WearButton { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;
    [FromTemplate] private Button TryButton { get; set; } = null!;
    [FromTemplate] private SceneObject Worn { get; set; } = null!;

    /// <summary>Message that the costume isn't for sale at the moment.</summary>
    [FromTemplate] private SceneObject Elsewhere { get; set; } = null!;

    private static PurchasePack? PackOf(int costume) =>
        PurchaseFamily.Costumes.Packs.OnSale(PlayerContext.Local)
            .FirstOrDefault(pack => pack.Rewards.Exists(reward => reward.Type == TypeResources.Costume && reward.Id == costume));

    public override bool TakesChart => true;

    public override PlayerHero? Tried =>
        _tried < 0 ? null : new PlayerHero(_hero.HeroId) { Skin = _tried == _hero.HeroId ? -1 : _tried, Equipment = _hero.Equipment };

    public override void Begin() => _tried = -1;

    public override void Show(PlayerHero hero)
    {
        if (_tried < 0 || _hero.HeroId != hero.HeroId) _tried = hero.GetCostume();
        _hero = hero;
        _cells.Show(Loaders.Costumes.Get()!.All.Where(costume => costume.RequiredHeroId == hero.HeroId).ToList(),
            (cell, costume) => cell.Show(costume, IsOwned(costume.Id), isWorn: costume.Id == hero.GetCostume(), isChosen: costume.Id == _tried));
        NewItemMarks.CostumesOf(hero.HeroId).ForEach(NewItemMarks.Clear);
        Card.Show(new Resource(TypeResources.Costume, _tried, 1));
        var (isOwned, isWorn, pack) = (IsOwned(_tried), _tried == hero.GetCostume(), PackOf(_tried));
        Worn.ActiveSelf = isWorn;
        WearButton.Object.ActiveSelf = isOwned && !isWorn;
        BuyButton.Object.ActiveSelf = !isOwned && pack is not null;
        TryButton.Object.ActiveSelf = !isOwned;
        Elsewhere.ActiveSelf = !isOwned && pack is null;
        if (!isOwned && pack is not null) BuyButton.Show(pack, isOn: true, isGold: true);
    }

    protected override void OnCreated()
    {
        _cells = new CellList<WardrobeCell>(CellTemplate, Costumes, cell => cell.Pressed = Try);
        WearButton.Clicked.Add(_ => HeroInteractsHandler.EquipHeroItem(_hero.HeroId, EquipmentType.Skin, _tried == _hero.HeroId ? Equipping.NoItem : _tried));
        BuyButton.Clicked.Add(_ => ShopHandler.Buy(PurchaseFamily.Costumes, PackOf(_tried)!));
        TryButton.Clicked.Add(_ => CostumeTrial.Begin(_hero.HeroId, _tried == _hero.HeroId ? -1 : _tried));
        ShopSignals.Bought.Listen(this, () => Hall.Refresh());
    }

    /// <summary>Puts the equipped costume back on the hero figure.</summary>
    protected override void OnDeactivated() => Hall.TryOn(null);

    private bool IsOwned(int costume) => costume == _hero.HeroId || DataAccountPlayer.PlayerInventory!.ListCostume.Contains(costume);

    private void Try(int costume)
    {
        _tried = costume;
        Hall.TryOn(Tried);
        Show(_hero);
    }
}
