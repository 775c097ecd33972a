namespace Eightfold;

/// <summary>Item in a list for selling or trading, with marks for selected, equipped, for sale and offered for trade.</summary>
public sealed class TradeItemCell : SceneComponent
{
    /// <summary>Called with the item that was pressed.</summary>
    public static event Action<TradeItemCell>? AnyPressed;

    /// <summary>Whether the hero on screen has the item equipped. Equipped items can't be sold.</summary>
    public bool IsEquippedByShownHero { get; set; }

    /// <summary>Whether the item is equipped by another hero than the one on screen.</summary>
    public bool IsEquippedByOtherHero { get; set; }

    public bool IsEquipped => IsEquippedByShownHero || IsEquippedByOtherHero;

    public bool CanBeSold => !IsEquipped;

    public bool IsSelected { get; private set; }

    public bool IsForSale { get; private set; }

    public bool IsOfferedForTrade { get; private set; }

    [FromTemplate] private Button ItemButton { get; set; } = null!;
    [FromTemplate] private SceneObject Selected { get; set; } = null!;
    /// <summary>Tick for an item that is for sale or offered for trade.</summary>
    [FromTemplate] private SceneObject Tick { get; set; } = null!;
    [FromTemplate] private SceneObject StateBox { get; set; } = null!;
    [FromTemplate] private Text StateText { get; set; } = null!;

    /// <summary>Toggles the selection.</summary>
    public void ToggleSelection() => Selected.ActiveSelf = IsSelected = !IsSelected;

    /// <summary>Toggles the mark for sale. If <paramref name="isSell"/> is false, the mark is always removed.</summary>
    public void ToggleForSale(bool isSell) => Tick.ActiveSelf = IsForSale = isSell && !IsForSale;

    /// <summary>Marks the item as offered for trade, which also disables it, or removes the mark.</summary>
    public void SetOfferedForTrade(bool isOffered)
    {
        Tick.ActiveSelf = IsOfferedForTrade = isOffered;
        ItemButton.Interactable = !isOffered;
    }

    public void ShowState(string stateText)
    {
        StateBox.ActiveSelf = true;
        StateText.Content = stateText;
    }

    protected override void OnCreated() => ItemButton.Clicked.Add(_ => AnyPressed?.Invoke(this));
}
