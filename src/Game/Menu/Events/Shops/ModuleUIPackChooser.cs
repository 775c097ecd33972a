/*
 * Lets the player pick exactly SelectionCount items of a pack and hands the choice to ShopHandler
 * on confirmation. Open calls Show, which resets the selection; after that, presses go through
 * ToggleItem, and Refresh redraws cells, slots, counter and button from _selectedNumbers. Those
 * numbers start at 1, so lookups in SelectableItems subtract 1. The active state of PackView also
 * records which of the two item lists is in use.
 */
namespace Eightfold;

/// <summary>Popup where the player chooses the items of a pack. Nothing changes until the player confirms.</summary>
public sealed class ModuleUIPackChooser : AnimatedPanel
{
    /// <summary>Numbers of the selected items in the pack's list, from 1 on.</summary>
    private readonly List<int> _selectedNumbers = [];
    private CellList<SelectableItemCell> _items = null!;
    private CellList<SelectableItemCell> _costumes = null!;
    private CellList<SelectionSlot> _slots = null!;
    private PackFamily _family = null!;
    private PurchasePack _pack = null!;

    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Count { get; set; } = null!;

    /// <summary>Template for a costume: a hero who wears it. Costumes use the whole popup.</summary>
    [FromTemplate] private Template CostumeTemplate { get; set; } = null!;

    [FromTemplate] private Transform Costumes { get; set; } = null!;

    /// <summary>Template for an item that isn't a costume. Such items are listed above the image of the pack.</summary>
    [FromTemplate] private Template ItemTemplate { get; set; } = null!;

    [FromTemplate] private Transform Items { get; set; } = null!;
    [FromTemplate] private SceneObject PackView { get; set; } = null!;
    [FromTemplate] private Image PackImage { get; set; } = null!;
    [FromTemplate] private TweenAnimation HopAnimation { get; set; } = null!;
    [FromTemplate] private Template SlotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Slots { get; set; } = null!;
    [FromTemplate] private PriceButton ConfirmButton { get; set; } = null!;

    private bool IsFull => _selectedNumbers.Count == _pack.SelectionCount;

    /// <param name="image">Image of the pack; null for none.</param>
    internal static void Open(PackFamily family, PurchasePack pack, Sprite? image) =>
        MainMenuCanvas.Open<ModuleUIPackChooser>(PanelType.CustomPackChoose)?.Show(family, pack, image);

    protected override void OnCreated()
    {
        _items = new CellList<SelectableItemCell>(ItemTemplate, Items, onCreated: item => item.Pressed = ToggleItem);
        _costumes = new CellList<SelectableItemCell>(CostumeTemplate, Costumes, onCreated: item => item.Pressed = ToggleItem);
        _slots = new CellList<SelectionSlot>(SlotTemplate, Slots);
        ConfirmButton.Clicked.Add(_ => Confirm());
    }

    private void Show(PackFamily family, PurchasePack pack, Sprite? image)
    {
        (_family, _pack) = (family, pack);
        _selectedNumbers.Clear();
        // A single item of another type switches to the item layout; an empty list counts as all
        // costumes.
        var areCostumes = pack.SelectableItems.TrueForAll(item => item.Type == ResourceType.Costume);
        (PackView.ActiveSelf, PackImage.Sprite) = (!areCostumes, image?.Enlarged(2));
        PackName.Content = pack.NameKey.Localize();
        Title.Content = (areCostumes ? "choose_costume" : pack.SelectionCount == 1 ? "choose_one" : "choose_two").Localize();
        (areCostumes ? _items : _costumes).HideAll();
        // Must follow the change of PackView, because Refresh reads its active state to pick the
        // list to fill.
        Refresh();
        // Without an end time, no closing is scheduled.
        if (family.Packs.EndTimeOf(pack, PlayerContext.Local) is { } end) CloseAt(end);
    }

    private void ToggleItem(int number)
    {
        // Remove both tests and deselects, so a selected item can be released even when the
        // selection is full.
        if (_selectedNumbers.Remove(number)) { }
        else if (PlayerContext.Local.Owns(_pack.SelectableItems[number - 1])) Toasts.Show("you_owned_this_costume".Localize());
        else if (IsFull) Toasts.Show("limit_selected".Localize());
        else
        {
            // Appending keeps the order of the presses: item 3, then item 1 gives [3, 1], not [1,
            // 3].
            _selectedNumbers.Add(number);
            if (PackView.ActiveSelf) HopAnimation.Play();
        }
        Refresh();
    }

    private void Refresh()
    {
        var player = PlayerContext.Local;
        (PackView.ActiveSelf ? _items : _costumes).Show([.. _pack.SelectableItems.Index()], (cell, item) =>
            cell.Show(item.Index + 1, item.Item, _selectedNumbers.Contains(item.Index + 1), player.Owns(item.Item)));
        _slots.Show(SelectionSlot.SlotsOf(_pack, _selectedNumbers.ConvertAll(number => _pack.SelectableItems[number - 1])), (slot, item) => slot.Show(item));
        Count.Content = $"{_selectedNumbers.Count}/{_pack.SelectionCount}";
        Count.Color = IsFull ? TextColors.Good : TextColors.Bad;
        // Stays enabled while the selection is incomplete, so that a press reaches Confirm and its
        // toast tells the player why nothing happens.
        ConfirmButton.Show("confirm".Localize(), null, isEnabled: true, isGold: IsFull);
        ConfirmButton.IsDefault = IsFull;
    }

    private void Confirm()
    {
        // Passes a copy of the numbers, so later presses can't alter the request. A refusal keeps
        // the popup and the selection, and only redraws.
        if (!IsFull) Toasts.Show("not_enough_select".Localize());
        else ShopHandler.SelectItems(_family, _pack, [.. _selectedNumbers], selected: Close, refused: Refresh);
    }
}
