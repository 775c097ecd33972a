namespace Eightfold;

/// <summary>The player's bag, with tabs, sort order and capacity.</summary>
public sealed class BagView : SceneComponent, IInventoryScreen
{
    /// <summary>Item types in the consumables tab, in display order.</summary>
    private static readonly ResourceType[] Consumables =
    [
        ResourceType.ChestItem, ResourceType.ItemSelect, ResourceType.EnhanceCrystal, ResourceType.EquipmentFragment,
        ResourceType.RandomFragment, ResourceType.CostumeFragment,
    ];

    /// <summary>Upgrade materials that are stored as currencies. They are listed after the consumables.</summary>
    private static readonly MoneyType[] MaterialCurrencies =
        [MoneyType.KeyBasic, MoneyType.KeyPremium, MoneyType.AwakenStone, MoneyType.SoulUpgrade, MoneyType.BasicMaterial, MoneyType.PremiumMaterial];

    private readonly List<Toggle> _tabs = [];
    private BagSortOrder _sortOrder;

    public InventoryTab Tab { get; private set; }

    /// <summary>Equipment slot whose items are shown; None shows the items for all slots.</summary>
    public EquipmentType SlotFilter { get; private set; }

    /// <summary>Returns how many of an item are selected for sale. They are hidden in the bag. Null when no sale is open.</summary>
    public Func<IInventoryEntry, long>? AmountInSale { get; set; }

    public Action<IInventoryEntry>? Pressed { get; set; }

    /// <summary>Called after a tab was opened.</summary>
    public Action? TabChanged { get; set; }

    /// <summary>Selected item. Its cell is highlighted.</summary>
    public IInventoryEntry? Selected
    {
        get => ItemList.Highlighted;
        set
        {
            ItemList.Highlighted = value;
            ItemList.Refresh();
        }
    }

    [FromTemplate] private ModuleShowInventory ItemList { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;
    [FromTemplate] private Text CapacityText { get; set; } = null!;

    /// <summary>Button that buys more bag slots.</summary>
    [FromTemplate] private SceneObject EnlargeButton { get; set; } = null!;

    [FromTemplate] private Button SortButton { get; set; } = null!;
    [FromTemplate] private Text SortText { get; set; } = null!;

    /// <summary>Button that removes the slot filter.</summary>
    [FromTemplate] private Button ClearFilterButton { get; set; } = null!;

    [FromTemplate] private Text SlotFilterText { get; set; } = null!;
    [FromTemplate] private Text EmptyText { get; set; } = null!;

    private static PlayerInventory? Inventory => DataAccountPlayer.PlayerInventory;

    /// <summary>Sort order of the current tab. Runes are stacked, so none of them is the newest.</summary>
    private BagSortOrder SortOrder => Tab == InventoryTab.Rune && _sortOrder == BagSortOrder.Newest ? BagSortOrder.Best : _sortOrder;

    /// <summary>Whether to grey out an item: gear that only another hero can wear, except during a sale.</summary>
    public bool IsLockItem(InventoryCell cell) => AmountInSale is null && IsForOtherHero(cell.Entry);

    public bool ShowsRequiredHero => true;

    public bool TakesStacks => AmountInSale is not null;

    /// <summary>Whether the item passes the slot filter.</summary>
    public bool PassesSlotFilter(IInventoryEntry item) =>
        SlotFilter == EquipmentType.None || item is EquipmentPiece piece && piece.ItemInfo?.Slot == SlotFilter;

    /// <summary>Returns the cell of the first matching item; null if it isn't visible.</summary>
    public UiTransform? FindCell(Predicate<IInventoryEntry> predicate) =>
        ItemList.GetFirstRowCell(ItemList.Data.FindIndex(predicate)).OrNull()?.Transform as UiTransform;

    /// <summary>Opens a tab without slot filter. Called when the screen is shown.</summary>
    public void ResetView(InventoryTab tab)
    {
        (Tab, SlotFilter, ItemList.Highlighted) = (tab, EquipmentType.None, null);
        OpenTab(Tab);
        Show(scrollsToTop: true);
    }

    public void OpenTab(InventoryTab tab) => _tabs[(int)tab].On = true;

    /// <summary>Shows only items for one equipment slot. None removes the filter.</summary>
    public void FilterBySlot(EquipmentType slot)
    {
        // Costumes have a tab of their own. A filter would stay set there, and hide all gear in the next tab.
        SlotFilter = slot == EquipmentType.Skin ? EquipmentType.None : slot;
        if (slot != EquipmentType.None) OpenTab(slot == EquipmentType.Skin ? InventoryTab.Costume : InventoryTab.Equipment);
        Show(scrollsToTop: true);
    }

    public void Show(bool scrollsToTop = false)
    {
        if (Inventory is not { } bag) return;
        var isGear = Tab == InventoryTab.Equipment;
        List<IInventoryEntry> items = [.. ItemsInTab(bag).Select(WithoutItemsInSale).Where(item => item.GetAmount() > 0)];
        ItemList.Show(items, cell => Pressed?.Invoke(cell.Entry!), this, isGear && SlotFilter == EquipmentType.None ? bag.MaxGearCount : 0, scrollsToTop);
        var pieceCount = bag.Equipments.Count(piece => AmountInSale is null || AmountInSale(piece) == 0);
        CapacityText.Content = isGear
            ? $"<color={(pieceCount > bag.MaxGearCount ? TextColors.Bad : TextColors.Primary)}>{pieceCount}</color>/{bag.MaxGearCount}" : "";
        EnlargeButton.ActiveSelf = isGear;
        SortButton.Object.ActiveSelf = isGear || Tab == InventoryTab.Rune;
        SortText.Content = SortOrder.GetName();
        ClearFilterButton.Object.ActiveSelf = isGear && SlotFilter != EquipmentType.None;
        if (SlotFilter != EquipmentType.None) SlotFilterText.Content = ItemHelper.GetSlotName(SlotFilter);
        EmptyText.Rect.Parent!.Object.ActiveSelf = items.Count == 0 && AmountInSale is null;
        EmptyText.Content = SlotFilter == EquipmentType.None ? $"bag_empty_{Tab}".ToLowerInvariant().Localize() : "bag_nothing_fits".Localize();
    }

    protected override void OnCreated()
    {
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, toggle) in _tabs.Index())
            toggle.Changed.Add(isOn =>
            {
                if (isOn && Tab != (InventoryTab)i) OnTabSelected((InventoryTab)i);
            });
        SortButton.Clicked.Add(_ =>
        {
            _sortOrder = SortOrder.Next();
            Show(scrollsToTop: true);
        });
        ClearFilterButton.Clicked.Add(_ => FilterBySlot(EquipmentType.None));
    }

    private static bool IsForOtherHero(IInventoryEntry? entry) =>
        entry is EquipmentPiece { ItemInfo.RequiredHeroId: >= 0 and var requiredHeroId } && requiredHeroId != ModuleUIEquipment.CurrentHero?.HeroId;

    /// <summary>Returns the items with the highest ids first. For runes and crystals, these are the rarest ones.</summary>
    private static IEnumerable<Resource> OwnedItems(PlayerInventory bag, ResourceType type) => ItemRecords.Of(type)!.All
        .Select(item => new Resource(type, item.Id, bag.GetCount(type, item.Id))).Where(item => item.Value > 0).OrderByDescending(item => item.Id);

    private void OnTabSelected(InventoryTab tab)
    {
        // Items in the previous tab aren't new any more.
        NewItemBadges.Clear(Tab);
        Tab = tab;
        if (tab != InventoryTab.Equipment) SlotFilter = EquipmentType.None;
        Show(scrollsToTop: true);
        TabChanged?.Invoke();
    }

    private IEnumerable<IInventoryEntry> ItemsInTab(PlayerInventory bag) => Tab switch
    {
        InventoryTab.Equipment => _sortOrder.Sort(bag.Equipments.Where(PassesSlotFilter)),
        InventoryTab.Rune => _sortOrder == BagSortOrder.Weakest ? OwnedItems(bag, ResourceType.Rune).Reverse() : OwnedItems(bag, ResourceType.Rune),
        InventoryTab.Costume => bag.Costumes.Where(costumeId => !IsEquipped(costumeId)).Select(costumeId => new Resource(ResourceType.Costume, costumeId, 1)),
        // Of the consumables, only enhancement crystals can be sold.
        _ when AmountInSale is not null => OwnedItems(bag, ResourceType.EnhanceCrystal),
        _ => Consumables.SelectMany(type => OwnedItems(bag, type))
            .Concat(MaterialCurrencies.Select(money => new Resource(new Money(money, DataAccountPlayer.Account.Info.GetMoney(money))))),
    };

    private static bool IsEquipped(int costumeId) => DataAccountPlayer.PlayerHeroes?.Heroes.Exists(hero => hero.CostumeId == costumeId) == true;

    private IInventoryEntry WithoutItemsInSale(IInventoryEntry item) => AmountInSale?.Invoke(item) is > 0 and var amountInSale
        ? new Resource(item.GetResourceType(), item.GetId(), item.GetAmount() - amountInSale) : item;
}
