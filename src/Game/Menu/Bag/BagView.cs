namespace Eightfold;

/// <summary>The player's bag, with tabs, sort order and capacity.</summary>
public sealed class BagView : SceneComponent, IControlShowInventory
{
    /// <summary>Item types in the consumables tab, in display order.</summary>
    private static readonly TypeResources[] Consumables =
    [
        TypeResources.ChestItem, TypeResources.ItemSelect, TypeResources.EnhanceCrystal, TypeResources.EquipmentFragment,
        TypeResources.RandomFragment, TypeResources.CostumeFragment,
    ];

    /// <summary>Upgrade materials that are stored as currencies. They are listed after the consumables.</summary>
    private static readonly MoneyType[] Materials =
        [MoneyType.KeyBasic, MoneyType.KeyPremium, MoneyType.AwakenStone, MoneyType.SoulUpgrade, MoneyType.BasicMaterial, MoneyType.PremiumMaterial];

    private readonly List<Toggle> _tabs = [];
    private BagOrder _order;

    public InventoryTab Tab { get; private set; }

    /// <summary>Slot filter; None shows all.</summary>
    public EquipmentType Place { get; private set; }

    /// <summary>Amount of an item that is selected for sale and therefore not shown here. Null when no sale is open.</summary>
    public Func<ICellViewInventoryData, long>? Taken { get; set; }

    public Action<ICellViewInventoryData>? Pressed { get; set; }

    /// <summary>Called after a tab was opened.</summary>
    public Action? TabChanged { get; set; }

    /// <summary>Selected item. Its cell is highlighted.</summary>
    public ICellViewInventoryData? Chosen
    {
        get => Bag.Chosen;
        set
        {
            Bag.Chosen = value;
            Bag.Refresh();
        }
    }

    [FromTemplate] private ModuleShowInventory Bag { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;
    [FromTemplate] private Text Room { get; set; } = null!;

    /// <summary>Buys more bag slots.</summary>
    [FromTemplate] private SceneObject RoomButton { get; set; } = null!;

    [FromTemplate] private Button OrderButton { get; set; } = null!;
    [FromTemplate] private Text OrderText { get; set; } = null!;

    /// <summary>Removes the slot filter.</summary>
    [FromTemplate] private Button PlaceButton { get; set; } = null!;

    [FromTemplate] private Text PlaceText { get; set; } = null!;
    [FromTemplate] private Text Nothing { get; set; } = null!;

    private static PlayerInventory? Inventory => DataAccountPlayer.PlayerInventory;

    /// <summary>Greys out gear that only another hero can wear, except during a sale.</summary>
    public bool IsLockItem(ModuleItemAccessory moduleItemAccessory) => Taken is null && IsForAnother(moduleItemAccessory.DataOfView);

    public bool TakesStacks => Taken is not null;

    /// <summary>Whether the item passes the slot filter.</summary>
    public bool IsForPlace(ICellViewInventoryData thing) => Place == EquipmentType.None || thing is PlayerEquipment piece && piece.ItemInfo?.Slot == Place;

    /// <summary>Returns the cell of the first matching item; null if it isn't visible.</summary>
    public UiTransform? CellOf(Predicate<ICellViewInventoryData> isMeant) => Bag.GetItemSlot(Bag.Data.FindIndex(isMeant)).OrNull()?.Transform as UiTransform;

    /// <summary>Opens a tab without slot filter. Called when the screen is shown.</summary>
    public void Begin(InventoryTab tab)
    {
        (Tab, Place, Bag.Chosen) = (tab, EquipmentType.None, null);
        Open(Tab);
        Show(isReload: true);
    }

    public void Open(InventoryTab tab) => _tabs[(int)tab].On = true;

    /// <summary>Shows only gear for a slot, or all gear for None.</summary>
    public void ShowPlace(EquipmentType place)
    {
        Place = place;
        if (place != EquipmentType.None) Open(place == EquipmentType.Skin ? InventoryTab.Costume : InventoryTab.Equipment);
        Show(isReload: true);
    }

    public void Show(bool isReload = false)
    {
        if (Inventory is not { } bag) return;
        var isGear = Tab == InventoryTab.Equipment;
        List<ICellViewInventoryData> things = [.. Content(bag).Select(Left).Where(thing => thing.GetValue() > 0)];
        Bag.FillItem(things, cell => Pressed?.Invoke(cell.DataOfView!), this, isGear && Place == EquipmentType.None ? bag.CurrentCapacity : 0, isReload);
        var held = bag.Equipments.Count(piece => Taken is null || Taken(piece) == 0);
        Room.Content = isGear ? $"<color={(held > bag.CurrentCapacity ? Ink.Bad : Ink.Bright)}>{held}</color>/{bag.CurrentCapacity}" : "";
        RoomButton.ActiveSelf = isGear;
        OrderButton.Object.ActiveSelf = isGear || Tab == InventoryTab.Rune;
        OrderText.Content = _order.GetName();
        PlaceButton.Object.ActiveSelf = isGear && Place != EquipmentType.None;
        if (Place != EquipmentType.None) PlaceText.Content = ItemHelper.GetLocalizeItemType(Place);
        Nothing.Rect.Parent!.Object.ActiveSelf = things.Count == 0 && Taken is null;
        Nothing.Content = Place == EquipmentType.None ? $"bag_empty_{Tab}".ToLowerInvariant().Localize() : "bag_nothing_fits".Localize();
    }

    protected override void OnCreated()
    {
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, toggle) in _tabs.Index())
            toggle.Changed.Add(isOn =>
            {
                if (isOn && Tab != (InventoryTab)i) Turn((InventoryTab)i);
            });
        OrderButton.Clicked.Add(_ =>
        {
            _order = _order.Next();
            Show(isReload: true);
        });
        PlaceButton.Clicked.Add(_ => ShowPlace(EquipmentType.None));
    }

    private static bool IsForAnother(ICellViewInventoryData? entry) =>
        entry is PlayerEquipment { ItemInfo.RequiredHeroId: >= 0 and var only } && only != ModuleUIEquipment.Wearer?.HeroId;

    private static IEnumerable<Resource> Held(PlayerInventory bag, TypeResources type) => ItemRecords.Of(type)!.All
        .Select(thing => new Resource(type, thing.Id, bag.GetCount(type, thing.Id))).Where(thing => thing.Value > 0).Reverse();

    private void Turn(InventoryTab tab)
    {
        // Items in the previous tab aren't new any more.
        NewItemMarks.Clear(Tab);
        Tab = tab;
        if (tab != InventoryTab.Equipment) Place = EquipmentType.None;
        Show(isReload: true);
        TabChanged?.Invoke();
    }

    private IEnumerable<ICellViewInventoryData> Content(PlayerInventory bag) => Tab switch
    {
        InventoryTab.Equipment => _order.Sort(bag.Equipments.Where(IsForPlace)),
        InventoryTab.Rune => _order == BagOrder.Weakest ? Held(bag, TypeResources.Rune).Reverse() : Held(bag, TypeResources.Rune),
        InventoryTab.Costume => bag.ListCostume.Where(costume => !IsWorn(costume)).Select(costume => new Resource(TypeResources.Costume, costume, 1)),
        // Of the consumables, only enhancement crystals can be sold.
        _ when Taken is not null => Held(bag, TypeResources.EnhanceCrystal),
        _ => Consumables.SelectMany(type => Held(bag, type))
            .Concat(Materials.Select(money => new Resource(new Money(money, DataAccountPlayer.Own.Info.GetMoney(money))))),
    };

    private static bool IsWorn(int costume) => DataAccountPlayer.PlayerHeroes?.Heroes.Exists(hero => hero.Skin == costume) == true;

    private ICellViewInventoryData Left(ICellViewInventoryData thing) => Taken?.Invoke(thing) is > 0 and var taken
        ? new Resource(thing.GetTypeResource(), thing.GetId(), thing.GetValue() - taken) : thing;
}
