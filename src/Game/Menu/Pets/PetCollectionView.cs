namespace Eightfold;

/// <summary>Tabs of the pet screen: pets without a hero, food and eggs, and the gallery of all kinds.</summary>
public sealed class PetCollectionView : SceneComponent
{
    private readonly List<Toggle> _tabs = [], _rarities = [];
    private BagOrder _order;

    public PetInventoryTab Tab { get; private set; }

    public Action<ICellViewInventoryData>? Pressed { get; set; }

    public Action? TabChanged { get; set; }

    /// <summary>Amount of an item that is selected for sale and therefore not shown here. Null when no sale is open.</summary>
    public Func<ICellViewInventoryData, long>? Taken { get; set; }

    /// <summary>Selected item. Its cell is highlighted.</summary>
    public ICellViewInventoryData? Chosen
    {
        get => Inventory.Chosen;
        set
        {
            Inventory.Chosen = value;
            Inventory.Refresh();
        }
    }

    /// <summary>First item in the current tab; null if the tab is empty.</summary>
    public ICellViewInventoryData? First => Content().FirstOrDefault();

    [FromTemplate] private ModuleShowInventory Inventory { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;

    /// <summary>Shows the capacity, and the button that raises it.</summary>
    [FromTemplate] private SceneObject RoomRow { get; set; } = null!;

    [FromTemplate] private Text Room { get; set; } = null!;
    [FromTemplate] private Button OrderButton { get; set; } = null!;
    [FromTemplate] private Text OrderText { get; set; } = null!;
    [FromTemplate] private ToggleGroup Rarities { get; set; } = null!;
    [FromTemplate] private Text Nothing { get; set; } = null!;

    [FromTemplate] private SceneObject SaleButton { get; set; } = null!;

    private static PlayerPets Pets => DataAccountPlayer.Own.Pets;

    private RarityType Rarity => (RarityType)Math.Max(0, _rarities.FindIndex(toggle => toggle.On));

    public void Open(PetInventoryTab tab) => _tabs[(int)tab].On = true;

    public void Show(bool isReload = false)
    {
        var (isHome, capacity) = (Tab == PetInventoryTab.Pet, Pets.Capacity(DataAccountPlayer.Rules));
        List<ICellViewInventoryData> things = [.. Content()];
        Inventory.FillItem(things, cell => Pressed?.Invoke(cell.DataOfView!), numberCellMustHave: isHome ? capacity : 0, isReload: isReload);
        RoomRow.ActiveSelf = SaleButton.ActiveSelf = isHome;
        Room.Content = $"<color={(Pets.AllPets.Count > capacity ? Ink.Bad : Ink.Bright)}>{Pets.AllPets.Count}</color>/{capacity}";
        OrderText.Content = _order.GetName();
        Rarities.Object.ActiveSelf = Tab == PetInventoryTab.Gallery;
        Nothing.Rect.Parent!.Object.ActiveSelf = things.Count == 0 && Taken is null;
        Nothing.Content = $"pets_empty_{Tab}".ToLowerInvariant().Localize();
    }

    protected override void OnCreated()
    {
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, toggle) in _tabs.Index())
            toggle.Changed.Add(isOn =>
            {
                if (isOn && Tab != (PetInventoryTab)i) Turn((PetInventoryTab)i);
            });
        Rarities.Object.GetAllInChildren(_rarities, includeInactive: true);
        foreach (var toggle in _rarities)
            toggle.WhenTurnedOn(() => Show(isReload: true));
        OrderButton.Clicked.Add(_ =>
        {
            _order = _order.Next();
            Show(isReload: true);
        });
    }

    private static IEnumerable<Resource> Held(TypeResources type, Dictionary<int, int> counts) =>
        counts.Where(count => count.Value > 0)
            .Select(count => new Resource(type, count.Key, count.Value))
            .OrderByDescending(thing => ItemHelper.GetRarityByResource(type, thing.Id));

    private void Turn(PetInventoryTab tab)
    {
        Tab = tab;
        Show(isReload: true);
        TabChanged?.Invoke();
    }

    private IEnumerable<ICellViewInventoryData> Content() => Tab switch
    {
        PetInventoryTab.Pet => _order.Sort(Pets.AllPets.Where(pet => Taken is null || Taken(pet) == 0)),
        PetInventoryTab.Consumable => Held(TypeResources.PetEgg, Pets.PetEggs).Concat(Held(TypeResources.FoodPet, Pets.FoodPets)),
        _ => ItemRecords.Of(TypeResources.Pet)!.All.Where(kind => kind.ShowInGallery && (Rarity == RarityType.None || kind.Rarity == Rarity))
            .OrderByDescending(kind => kind.Rarity).Select(kind => SkinGraphicUIPet.Young(kind.Id)),
    };
}
