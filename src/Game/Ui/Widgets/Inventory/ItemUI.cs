namespace Eightfold;

/// <summary>Item in a list for selling or trading, with marks for selected, equipped, for sale and offered for trade.</summary>
public sealed class ItemUI : SceneComponent
{
    /// <summary>Called with the item that was pressed.</summary>
    public static event Action<ItemUI>? SelectItemEvent;

    /// <summary>Whether the hero on screen has the item equipped. Equipped items can't be sold.</summary>
    public bool IsEquipCurrentSlot { get; set; }

    /// <summary>Whether the item is equipped by another hero than the one on screen.</summary>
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

    /// <summary>Toggles the selection.</summary>
    public void SelectItem() => Selected.ActiveSelf = IsSelectItem = !IsSelectItem;

    /// <summary>Toggles the mark for sale; false always removes it.</summary>
    public void SelectSell(bool isSell) => Tick.ActiveSelf = IsSelling = isSell && !IsSelling;

    /// <summary>Marks the item as offered for trade, which also disables it, or removes the mark.</summary>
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
