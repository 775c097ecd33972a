namespace Eightfold;

/// <summary>Panel that sells several items at once, with their total price.</summary>
public abstract class SalePanel : SceneComponent
{
    private const int MaxItems = 20;

    private static readonly MoneyType[] PriceCurrencies = [MoneyType.Gold, MoneyType.BasicMaterial, MoneyType.PremiumMaterial, MoneyType.AwakenStone];

    private readonly List<IInventoryEntry> _items = [];

    /// <summary>Items that the player has removed from the sale. They aren't added automatically again.</summary>
    private readonly HashSet<IInventoryEntry> _removedByPlayer = [];

    private CellList<InventoryCell> _cells = null!;

    /// <summary>Whether <see cref="AddWeakest"/> has filled all slots. It then fills them again after the sale.</summary>
    private bool _isAutoFilled;

    /// <summary>Filter of the view that the items come from: hidden items aren't added automatically. Null if all are visible.</summary>
    public Predicate<IInventoryEntry>? IsVisible { get; set; }

    /// <summary>Called when items were added or removed.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text[] PriceAmounts { get; set; } = [];
    [FromTemplate] private Button SellButton { get; set; } = null!;
    [FromTemplate] private Text SellLabel { get; set; } = null!;

    /// <summary>Slots of the selected items.</summary>
    [FromTemplate] private SceneObject ItemSlots { get; set; } = null!;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;

    /// <summary>Rarity filter for adding items automatically; null where there is no such choice.</summary>
    [FromTemplate] private RarityFilter? RarityFilter { get; set; }

    protected IReadOnlyList<IInventoryEntry> Items => _items;

    /// <summary>Total price of the selected items.</summary>
    protected abstract IEnumerable<Resource> TotalPrice { get; }

    /// <summary>Items that may be added automatically, the weakest first.</summary>
    protected abstract IEnumerable<IInventoryEntry> AutoSelectable { get; }

    /// <summary>Removes all items from the sale, and forgets which ones the player has removed before.</summary>
    public void Clear()
    {
        _removedByPlayer.Clear();
        RemoveAll();
    }

    /// <summary>Removes items that the player no longer owns, after the account was reloaded.</summary>
    public void RemoveLost()
    {
        if (_items.RemoveAll(item => CountOwned(item) < item.GetAmount()) > 0) Show();
    }

    /// <summary>Returns how many of an item are selected for sale.</summary>
    public long AmountOf(IInventoryEntry item) => _items.Find(candidate => ItemHelper.IsSame(candidate, item))?.GetAmount() ?? 0;

    /// <summary>Adds one item. If it can't be sold or the sale is full, shows a message instead.</summary>
    public void Add(IInventoryEntry item)
    {
        var index = _items.FindIndex(candidate => ItemHelper.IsSame(candidate, item));
        var refusal = GetRefusalKey(item) ?? (index < 0 && _items.Count >= MaxItems ? "max_item_per_sell" : null);
        if (refusal is not null)
        {
            Toasts.Show(refusal.Localize());
            return;
        }
        _removedByPlayer.Remove(item);
        if (index >= 0) _items[index] = new Resource(item.GetResourceType(), item.GetId(), _items[index].GetAmount() + 1);
        else _items.Add(ItemHelper.WithSingleCount(item));
        Show();
        Changed?.Invoke();
    }

    /// <summary>
    /// Fills the sale automatically, with the weakest items first. Leaves out items that can't be sold and those that
    /// the player has removed.
    /// </summary>
    public void AddWeakest()
    {
        var weakest = AutoSelectable.Where(item => GetRefusalKey(item) is null
            && !_items.Contains(item)
            && !_removedByPlayer.Contains(item)
            && IsVisible?.Invoke(item) != false
            && RarityFilter.OrNull()?.Includes(item) != false).Take(MaxItems - _items.Count).ToList();
        if (weakest.Count == 0 && _items.Count < MaxItems) Toasts.Show((RarityFilter == null ? "nothing_to_spare" : "nothing_of_these_grades").Localize());
        _items.AddRange(weakest);
        _isAutoFilled = _items.Count == MaxItems;
        Show();
        Changed?.Invoke();
    }

    /// <summary>Sells the selected items. Asks for confirmation if any of them is valuable.</summary>
    public void Sell() => SpendingPrompt.ConfirmIfValuable(_items, "confirm_sell_unique", Send);

    protected abstract void Send(Action onSold);

    protected abstract int CountOwned(IInventoryEntry item);

    /// <summary>Returns the text key of the reason why an item can't be sold; null if it can.</summary>
    protected virtual string? GetRefusalKey(IInventoryEntry item) => null;

    protected override void OnCreated()
    {
        _cells = new CellList<InventoryCell>(CellTemplate, ItemSlots.Transform, cell => cell.SetOnClick(pressed => RemoveItem(pressed.Entry)));
        SellButton.Clicked.Add(_ => Sell());
        Show();
    }

    private void Send() => Send(() =>
    {
        var wasAutoFilled = _isAutoFilled;
        RemoveAll();
        if (wasAutoFilled) AddWeakest();
        else Changed?.Invoke();
    });

    private void RemoveAll()
    {
        _isAutoFilled = false;
        _items.Clear();
        Show();
    }

    private void RemoveItem(IInventoryEntry? item)
    {
        if (item is null) return;
        _items.Remove(item);
        _removedByPlayer.Add(item);
        Show();
        Changed?.Invoke();
    }

    private void Show()
    {
        for (var i = 0; i < MaxItems; i++)
        {
            var cell = _cells.ActivateCell(i);
            if (i < _items.Count) cell.LoadItem(_items[i]);
            else cell.ShowEmpty();
        }
        Title.Content = $"{_items.Count}<color={TextColors.Muted}>/{MaxItems}</color>";
        var price = Resource.Combine(TotalPrice);
        for (var i = 0; i < PriceAmounts.Length; i++)
        {
            var amount = price.Find(reward => reward.Type == ResourceType.Money && reward.Id == (int)PriceCurrencies[i])?.Value ?? 0;
            PriceAmounts[i].Content = UtilityGame.AbbreviateWithDecimals(amount);
            PriceAmounts[i].Color = amount > 0 ? Color.White : Color.White.Fade(0.35f);
            // Only awakened gear yields awakening stones.
            if (PriceCurrencies[i] == MoneyType.AwakenStone) PriceAmounts[i].Rect.Parent!.Object.ActiveSelf = amount > 0;
        }
        SellButton.Interactable = _items.Count > 0;
        SellLabel.Content = UtilityGame.Format("sell_so_many".Localize(), _items.Sum(item => item.GetAmount()));
    }
}
