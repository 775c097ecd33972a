namespace Eightfold;

/// <summary>Marks a thing in a list that sells or trades: as chosen, worn, for sale or on offer.</summary>
public sealed class ItemUI : SceneComponent
{
    /// <summary>Told which one was pressed.</summary>
    public static event Action<ItemUI>? SelectItemEvent;

    /// <summary>The hero whose gear is shown wears it, or another one does: then it isn't for sale.</summary>
    public bool IsEquipCurrentSlot { get; set; }

    /// <inheritdoc cref="IsEquipCurrentSlot"/>
    public bool IsEquipOtherSlot { get; set; }

    public bool IsEquip => IsEquipCurrentSlot || IsEquipOtherSlot;

    public bool CanSelectSell => !IsEquip;

    public bool IsSelectItem { get; private set; }

    public bool IsSelling { get; private set; }

    public bool IsTradingItem { get; private set; }

    [FromTemplate] private Button Item { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;
    [FromTemplate] private SceneObject Tick { get; set; } = null!;
    [FromTemplate] private SceneObject StateBox { get; set; } = null!;
    [FromTemplate] private Text StateText { get; set; } = null!;

    /// <summary>Chosen, or no longer.</summary>
    public void SelectItem() => Selected.ActiveSelf = IsSelectItem = !IsSelectItem;

    /// <summary>A second time takes it back.</summary>
    public void SelectSell(bool isSell) => Tick.ActiveSelf = IsSelling = isSell && !IsSelling;

    /// <summary>What is on offer can't be touched.</summary>
    public void SelectTrading(bool isTrading)
    {
        Tick.ActiveSelf = IsTradingItem = isTrading;
        Item.Interactable = !isTrading;
    }

    public void SetStateEquip(string state)
    {
        StateBox.ActiveSelf = true;
        StateText.Content = state;
    }

    protected override void OnCreated() => Item.Clicked.Add(_ => SelectItemEvent?.Invoke(this));
}
