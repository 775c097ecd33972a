namespace Eightfold;

/// <summary>Items that are selected for a common sale, with the total price.</summary>
public abstract class SaleBoard : SceneComponent
{
    private const int Most = 20;

    private static readonly MoneyType[] Prices = [MoneyType.Gold, MoneyType.BasicMaterial, MoneyType.PremiumMaterial, MoneyType.AwakenStone];

    private readonly List<ICellViewInventoryData> _things = [];

    /// <summary>Items that the player has removed from the sale. They aren't added automatically again.</summary>
    private readonly HashSet<ICellViewInventoryData> _kept = [];

    private CellList<ModuleItemAccessory> _cells = null!;

    /// <summary>Whether the sale was filled automatically. If so, it is refilled after each sale.</summary>
    private bool _goesOn;

    /// <summary>Filter of the view that the items come from: hidden items aren't added automatically. Null if all are visible.</summary>
    public Predicate<ICellViewInventoryData>? IsInView { get; set; }

    /// <summary>Called when items were added or removed.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text[] PriceTexts { get; set; } = [];
    [FromTemplate] private Button SellButton { get; set; } = null!;
    [FromTemplate] private Text SellLabel { get; set; } = null!;

    /// <summary>Slots of the selected items.</summary>
    [FromTemplate] private SceneObject Places { get; set; } = null!;

    [FromTemplate] private Template CellTemplate { get; set; } = null!;

    /// <summary>Rarity filter for adding items automatically; null where there is no such choice.</summary>
    [FromTemplate] private GradeChoice? Grades { get; set; }

    protected IReadOnlyList<ICellViewInventoryData> Things => _things;

    /// <summary>Total price of the selected items.</summary>
    protected abstract IEnumerable<Resource> Price { get; }

    /// <summary>Items that may be added automatically, the weakest first.</summary>
    protected abstract IEnumerable<ICellViewInventoryData> Weakest { get; }

    public void Clear()
    {
        _kept.Clear();
        Empty();
    }

    /// <summary>Returns how many of an item are selected for sale.</summary>
    public long Taken(ICellViewInventoryData thing) => _things.Find(other => ItemHelper.IsSame(other, thing))?.GetValue() ?? 0;

    /// <summary>Adds one item. Returns false if it can't be sold or the sale is full.</summary>
    public bool Add(ICellViewInventoryData thing)
    {
        var same = _things.FindIndex(other => ItemHelper.IsSame(other, thing));
        var refusal = WhyNot(thing) ?? (same < 0 && _things.Count >= Most ? "max_item_per_sell" : null);
        if (refusal is not null)
        {
            AndroidUtils.ShowToast(refusal.Localize());
            return false;
        }
        _kept.Remove(thing);
        if (same >= 0) _things[same] = new Resource(thing.GetTypeResource(), thing.GetId(), _things[same].GetValue() + 1);
        else _things.Add(ItemHelper.OneOf(thing));
        Show();
        Changed?.Invoke();
        return true;
    }

    /// <summary>
    /// Fills the sale automatically, with the weakest items first. Leaves out items that can't be sold and those that
    /// the player has removed.
    /// </summary>
    public void AddWeakest()
    {
        var weakest = Weakest.Where(thing => WhyNot(thing) is null
            && !_things.Contains(thing)
            && !_kept.Contains(thing)
            && IsInView?.Invoke(thing) != false
            && Grades.OrNull()?.Has(thing) != false).Take(Most - _things.Count).ToList();
        if (weakest.Count == 0 && _things.Count < Most) AndroidUtils.ShowToast("nothing_of_these_grades".Localize());
        _things.AddRange(weakest);
        _goesOn = _things.Count == Most;
        Show();
        Changed?.Invoke();
    }

    /// <summary>Asks for confirmation if valuable items are among them.</summary>
    public void Sell() => Parting.AskIfDear(_things, "confirm_sell_unique", Send);

    protected abstract void Send(Action sold);

    /// <summary>Returns the text key of the reason why an item can't be sold; null if it can.</summary>
    protected virtual string? WhyNot(ICellViewInventoryData thing) => null;

    protected override void OnCreated()
    {
        _cells = new CellList<ModuleItemAccessory>(CellTemplate, Places.Transform, cell => cell.SetOnClick(pressed => TakeBack(pressed.DataOfView)));
        SellButton.Clicked.Add(_ => Sell());
        Show();
    }

    private void Send() => Send(() =>
    {
        var goesOn = _goesOn;
        Empty();
        if (goesOn) AddWeakest();
        else Changed?.Invoke();
    });

    private void Empty()
    {
        _goesOn = false;
        _things.Clear();
        Show();
    }

    private void TakeBack(ICellViewInventoryData? thing)
    {
        if (thing is null) return;
        _things.Remove(thing);
        _kept.Add(thing);
        Show();
        Changed?.Invoke();
    }

    private void Show()
    {
        for (var i = 0; i < Most; i++)
        {
            var cell = _cells.Show(i);
            if (i < _things.Count) cell.LoadItem(_things[i]);
            else cell.LoadDefaultSlot();
        }
        Title.Content = $"{_things.Count}<color={Ink.Faint}>/{Most}</color>";
        var price = Resource.Combine(Price);
        for (var i = 0; i < PriceTexts.Length; i++)
        {
            var amount = price.Find(reward => reward.Type == TypeResources.Money && reward.Id == (int)Prices[i])?.Value ?? 0;
            PriceTexts[i].Content = UtilityGame.ConvertKMT(amount);
            PriceTexts[i].Color = amount > 0 ? Color.White : Color.White.Fade(0.35f);
            // Only awakened gear yields awakening stones.
            if (Prices[i] == MoneyType.AwakenStone) PriceTexts[i].Rect.Parent!.Object.ActiveSelf = amount > 0;
        }
        SellButton.Interactable = _things.Count > 0;
        SellLabel.Content = UtilityGame.Format("sell_so_many".Localize(), _things.Sum(thing => thing.GetValue()));
    }
}
