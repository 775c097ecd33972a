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
    private static readonly MoneyType[] MaterialCurrencies =
        [MoneyType.KeyBasic, MoneyType.KeyPremium, MoneyType.AwakenStone, MoneyType.SoulUpgrade, MoneyType.BasicMaterial, MoneyType.PremiumMaterial];

    private readonly List<Toggle> _tabs = [];
    private BagSortOrder _order;

    public InventoryTab Tab { get; private set; }

    /// <summary>Slot filter; None shows all.</summary>
    public EquipmentType SlotFilter { get; private set; }

    /// <summary>Amount of an item that is selected for sale and therefore not shown here. Null when no sale is open.</summary>
    public Func<ICellViewInventoryData, long>? AmountInSale { get; set; }

    public Action<ICellViewInventoryData>? Pressed { get; set; }

    /// <summary>Called after a tab was opened.</summary>
    public Action? TabChanged { get; set; }

    /// <summary>Selected item. Its cell is highlighted.</summary>
    public ICellViewInventoryData? Selected
    {
        get => Bag.Highlighted;
        set
        {
            Bag.Highlighted = value;
            Bag.Refresh();
        }
    }

    [FromTemplate] private ModuleShowInventory Bag { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;
    [FromTemplate] private Text CapacityText { get; set; } = null!;

    /// <summary>Buys more bag slots.</summary>
    [FromTemplate] private SceneObject RoomButton { get; set; } = null!;

    [FromTemplate] private Button OrderButton { get; set; } = null!;
    [FromTemplate] private Text OrderText { get; set; } = null!;

    /// <summary>Removes the slot filter.</summary>
    [FromTemplate] private Button PlaceButton { get; set; } = null!;

    [FromTemplate] private Text SlotFilterText { get; set; } = null!;
    [FromTemplate] private Text EmptyText { get; set; } = null!;

    private static PlayerInventory? Inventory => DataAccountPlayer.PlayerInventory;

    /// <summary>Whether to grey out an item: gear that only another hero can wear, except during a sale.</summary>
    public bool IsLockItem(ModuleItemAccessory moduleItemAccessory) => AmountInSale is null && IsForOtherHero(moduleItemAccessory.DataOfView);

    public bool TakesStacks => AmountInSale is not null;

    /// <summary>Whether the item passes the slot filter.</summary>
    public bool PassesSlotFilter(ICellViewInventoryData item) =>
        SlotFilter == EquipmentType.None || item is PlayerEquipment piece && piece.ItemInfo?.Slot == SlotFilter;

    /// <summary>Returns the cell of the first matching item; null if it isn't visible.</summary>
    public UiTransform? FindCell(Predicate<ICellViewInventoryData> predicate) =>
        Bag.GetItemSlot(Bag.Data.FindIndex(predicate)).OrNull()?.Transform as UiTransform;

    /// <summary>Opens a tab without slot filter. Called when the screen is shown.</summary>
    public void ResetView(InventoryTab tab)
    {
        (Tab, SlotFilter, Bag.Highlighted) = (tab, EquipmentType.None, null);
        Open(Tab);
        Show(isReload: true);
    }

    public void Open(InventoryTab tab) => _tabs[(int)tab].On = true;

    /// <summary>Shows only gear for a slot, or all gear for None.</summary>
    public void FilterBySlot(EquipmentType slot)
    {
        SlotFilter = slot;
        if (slot != EquipmentType.None) Open(slot == EquipmentType.Skin ? InventoryTab.Costume : InventoryTab.Equipment);
        Show(isReload: true);
    }

    public void Show(bool isReload = false)
    {
        if (Inventory is not { } bag) return;
        var isGear = Tab == InventoryTab.Equipment;
        List<ICellViewInventoryData> items = [.. ItemsInTab(bag).Select(WithoutItemsInSale).Where(item => item.GetValue() > 0)];
        Bag.FillItem(items, cell => Pressed?.Invoke(cell.DataOfView!), this, isGear && SlotFilter == EquipmentType.None ? bag.CurrentCapacity : 0, isReload);
        var pieceCount = bag.Equipments.Count(piece => AmountInSale is null || AmountInSale(piece) == 0);
        CapacityText.Content = isGear
            ? $"<color={(pieceCount > bag.CurrentCapacity ? TextColors.Bad : TextColors.Primary)}>{pieceCount}</color>/{bag.CurrentCapacity}" : "";
        RoomButton.ActiveSelf = isGear;
        OrderButton.Object.ActiveSelf = isGear || Tab == InventoryTab.Rune;
        OrderText.Content = _order.GetName();
        PlaceButton.Object.ActiveSelf = isGear && SlotFilter != EquipmentType.None;
        if (SlotFilter != EquipmentType.None) SlotFilterText.Content = ItemHelper.GetLocalizeItemType(SlotFilter);
        EmptyText.Rect.Parent!.Object.ActiveSelf = items.Count == 0 && AmountInSale is null;
        EmptyText.Content = SlotFilter == EquipmentType.None ? $"bag_empty_{Tab}".ToLowerInvariant().Localize() : "bag_nothing_fits".Localize();
    }

    protected override void OnCreated()
    {
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, toggle) in _tabs.Index())
            toggle.Changed.Add(isOn =>
            {
                if (isOn && Tab != (InventoryTab)i) SwitchTab((InventoryTab)i);
            });
        OrderButton.Clicked.Add(_ =>
        {
            _order = _order.Next();
            Show(isReload: true);
        });
        PlaceButton.Clicked.Add(_ => FilterBySlot(EquipmentType.None));
    }

    private static bool IsForOtherHero(ICellViewInventoryData? entry) =>
        entry is PlayerEquipment { ItemInfo.RequiredHeroId: >= 0 and var requiredHeroId } && requiredHeroId != ModuleUIEquipment.CurrentHero?.HeroId;

    private static IEnumerable<Resource> OwnedItems(PlayerInventory bag, TypeResources type) => ItemRecords.Of(type)!.All
        .Select(item => new Resource(type, item.Id, bag.GetCount(type, item.Id))).Where(item => item.Value > 0).Reverse();

    private void SwitchTab(InventoryTab tab)
    {
        // Items in the previous tab aren't new any more.
        NewItemBadges.Clear(Tab);
        Tab = tab;
        if (tab != InventoryTab.Equipment) SlotFilter = EquipmentType.None;
        Show(isReload: true);
        TabChanged?.Invoke();
    }

    private IEnumerable<ICellViewInventoryData> ItemsInTab(PlayerInventory bag) => Tab switch
    {
        InventoryTab.Equipment => _order.Sort(bag.Equipments.Where(PassesSlotFilter)),
        InventoryTab.Rune => _order == BagSortOrder.Weakest ? OwnedItems(bag, TypeResources.Rune).Reverse() : OwnedItems(bag, TypeResources.Rune),
        InventoryTab.Costume => bag.ListCostume.Where(costume => !IsEquipped(costume)).Select(costume => new Resource(TypeResources.Costume, costume, 1)),
        // Of the consumables, only enhancement crystals can be sold.
        _ when AmountInSale is not null => OwnedItems(bag, TypeResources.EnhanceCrystal),
        _ => Consumables.SelectMany(type => OwnedItems(bag, type))
            .Concat(MaterialCurrencies.Select(money => new Resource(new Money(money, DataAccountPlayer.Account.Info.GetMoney(money))))),
    };

    private static bool IsEquipped(int costume) => DataAccountPlayer.PlayerHeroes?.Heroes.Exists(hero => hero.Skin == costume) == true;

    private ICellViewInventoryData WithoutItemsInSale(ICellViewInventoryData item) => AmountInSale?.Invoke(item) is > 0 and var amountInSale
        ? new Resource(item.GetTypeResource(), item.GetId(), item.GetValue() - amountInSale) : item;
}
