/*
 * Decides which items the current tab holds and shows them in the inventory grid. A toggle or the
 * sort button changes the tab, rarity or order, then Show rebuilds the list from ItemsInTab. The
 * owning screen sets Pressed, TabChanged and AmountInSale, and must call Show itself after the
 * account or the sale has changed, as nothing here listens for that.
 */
namespace Eightfold;

/// <summary>Tabs of the pet screen: pets without a hero, food and eggs, and the gallery of all kinds.</summary>
public sealed class PetCollectionView : SceneComponent
{
    /// <summary>
    /// Positions matter: a tab's index is cast to PetInventoryTab and a rarity toggle's to
    /// RarityType, so the order in the template must match the enums.
    /// </summary>
    private readonly List<Toggle> _tabs = [], _rarityToggles = [];
    private BagSortOrder _sortOrder;

    public PetInventoryTab Tab { get; private set; }

    public Action<IInventoryEntry>? Pressed { get; set; }

    public Action? TabChanged { get; set; }

    /// <summary>Returns how many of an item are selected for sale. They are hidden here. Null when no sale is open.</summary>
    public Func<IInventoryEntry, long>? AmountInSale { get; set; }

    /// <summary>Selected item. Its cell is highlighted.</summary>
    public IInventoryEntry? Selected
    {
        get => Inventory.Highlighted;
        set
        {
            Inventory.Highlighted = value;
            Inventory.Refresh();
        }
    }

    /// <summary>First item in the current tab; null if the tab is empty.</summary>
    public IInventoryEntry? FirstItem => ItemsInTab().FirstOrDefault();

    [FromTemplate] private ModuleShowInventory Inventory { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;

    /// <summary>Row with the capacity, and the button that raises it.</summary>
    [FromTemplate] private SceneObject CapacityRow { get; set; } = null!;

    [FromTemplate] private Text CapacityText { get; set; } = null!;
    [FromTemplate] private Button SortButton { get; set; } = null!;
    [FromTemplate] private Text SortText { get; set; } = null!;
    [FromTemplate] private ToggleGroup Rarities { get; set; } = null!;
    [FromTemplate] private Text EmptyText { get; set; } = null!;

    [FromTemplate] private SceneObject SaleButton { get; set; } = null!;

    private static PlayerPets Pets => DataAccountPlayer.Account.Pets;

    /// <summary>
    /// FindIndex gives -1 when no toggle is on; Max turns that into 0, the same as the first
    /// toggle.
    /// </summary>
    private RarityType SelectedRarity => (RarityType)Math.Max(0, _rarityToggles.FindIndex(toggle => toggle.On));

    public void OpenTab(PetInventoryTab tab) => _tabs[(int)tab].On = true;

    public void Show(bool scrollsToTop = false)
    {
        var (isPetTab, capacity) = (Tab == PetInventoryTab.Pet, Pets.Capacity(DataAccountPlayer.Rules));
        List<IInventoryEntry> items = [.. ItemsInTab()];
        // The pet tab gets at least as many cells as the capacity, so that free slots are visible:
        // 3 pets with a capacity of 20 show 20 cells.
        Inventory.Show(items, cell => Pressed?.Invoke(cell.Entry!), minCells: isPetTab ? capacity : 0, scrollsToTop: scrollsToTop);
        CapacityRow.ActiveSelf = SaleButton.ActiveSelf = isPetTab;
        CapacityText.Content = $"<color={(Pets.UnassignedPets.Count > capacity ? TextColors.Bad
            : TextColors.Primary)}>{Pets.UnassignedPets.Count}</color>/{capacity}";
        SortText.Content = _sortOrder.GetName();
        Rarities.Object.ActiveSelf = Tab == PetInventoryTab.Gallery;
        // During a sale the list may be empty just because the pets are all in the sale, so no
        // message is shown then.
        EmptyText.Rect.Parent!.Object.ActiveSelf = items.Count == 0 && AmountInSale is null;
        EmptyText.Content = $"pets_empty_{Tab}".ToLowerInvariant().Localize();
    }

    protected override void OnCreated()
    {
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, toggle) in _tabs.Index())
            toggle.Changed.Add(isOn =>
            {
                // Ignores toggles going off, and the tab that is already current, which would
                // otherwise reset the rarity and the scroll position.
                if (isOn && Tab != (PetInventoryTab)i) SwitchTab((PetInventoryTab)i);
            });
        Rarities.Object.GetAllInChildren(_rarityToggles, includeInactive: true);
        foreach (var toggle in _rarityToggles)
            toggle.WhenTurnedOn(() => Show(scrollsToTop: true));
        SortButton.Clicked.Add(_ =>
        {
            _sortOrder = _sortOrder.Next();
            Show(scrollsToTop: true);
        });
    }

    private static IEnumerable<Resource> OwnedItems(ResourceType type, Dictionary<int, int> counts) =>
        counts.Where(count => count.Value > 0)
            .Select(count => new Resource(type, count.Key, count.Value))
            .OrderByDescending(item => ItemHelper.GetRarity(type, item.Id));

    private void SwitchTab(PetInventoryTab tab)
    {
        // Tab comes first, as Show reads it. TabChanged comes last, so that its listener finds the
        // new tab and its FirstItem.
        Tab = tab;
        _rarityToggles[0].SetSilently(true);
        Show(scrollsToTop: true);
        TabChanged?.Invoke();
    }

    /// <summary>
    /// Pets drop out once any amount of them is in the sale. Eggs come before food, each group by
    /// descending rarity. Gallery samples are new Pet objects on each pass, not the instances shown
    /// before.
    /// </summary>
    private IEnumerable<IInventoryEntry> ItemsInTab() => Tab switch
    {
        PetInventoryTab.Pet => _sortOrder.Sort(Pets.UnassignedPets.Where(pet => AmountInSale is null || AmountInSale(pet) == 0)),
        PetInventoryTab.Consumable => OwnedItems(ResourceType.PetEgg, Pets.PetEggs).Concat(OwnedItems(ResourceType.FoodPet, Pets.PetFood)),
        _ => ItemRecords.Of(ResourceType.Pet)!.All.Where(record =>
            record.IsShownInGallery && (SelectedRarity == RarityType.None || record.Rarity == SelectedRarity))
            .OrderByDescending(record => record.Rarity).Select(record => PetFigure.CreateSample(record.Id)),
    };
}
