/*
 * Lists the gear or runes that an offer accepts and adds the player's picks to the list handed to
 * Show. The popup works on the caller's own list, so a pick is visible there at once, before
 * ShopSignals.Changed is posted. Select then closes the popup if the list has reached ItemCount,
 * or refreshes the remaining items.
 */
namespace Eightfold;

/// <summary>Popup that selects gear or runes from the bag for the hungry chest. It closes when all slots are filled.</summary>
public sealed class ModuleUIScrapPicker : AnimatedPanel
{
    private CellList<InventoryCell> _items = null!;
    private List<IInventoryEntry> _selected = [];
    private ScrapOffer _offer = null!;

    [FromTemplate] private Template ItemTemplate { get; set; } = null!;
    [FromTemplate] private Transform Items { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject EmptyNote { get; set; } = null!;

    /// <param name="selected">Items that are already in the slots. The popup adds those that the player selects.</param>
    public void Show(ScrapOffer offer, List<IInventoryEntry> selected)
    {
        (_offer, _selected) = (offer, selected);
        Description.Content = offer.DescriptionKey.Localize();
        Refresh();
        if (LiveEvents.HungryChest.ActiveContext is { } context) CloseAt(context.Run.EndTime);
    }

    protected override void OnCreated() =>
        _items = new CellList<InventoryCell>(ItemTemplate, Items, cell => cell.SetOnClick(pressed => Select(pressed.Entry)));

    private void Refresh()
    {
        var (bag, rules) = (PlayerContext.Local.Account.Bag, PlayerContext.Local.Rules);
        // Runes are stacks: 5 runes with 2 already selected appear as 3, and a stack at zero drops
        // out. Equipment consists of single pieces that disappear once selected; unlocked pieces
        // come first, then lower levels.
        List<IInventoryEntry> items = _offer.IsRune
            ? [.. bag.Runes.Where(rune => _offer.AcceptsRarity(rules.Find(ResourceType.Rune, rune.Key)?.Rarity ?? RarityType.None))
                .Select(rune => new Resource(ResourceType.Rune, rune.Key, rune.Value - _selected.Count(item => item.GetId() == rune.Key)))
                .Where(rune => rune.Value > 0).OrderBy(rune => rune.Id).Select(rune => (IInventoryEntry)rune)]
            : [.. bag.Equipments.Where(piece => _offer.AcceptsRarity(rules.RarityOf(piece)) && !_selected.Contains(piece))
                .OrderBy(piece => piece.IsLocked).ThenBy(piece => piece.Level)];
        _items.Show(items, (cell, item) => cell.LoadItem(item));
        EmptyNote.ActiveSelf = items.Count == 0;
    }

    private void Select(IInventoryEntry? item)
    {
        if (item is null) return;
        // Locked pieces stay in the list, but pressing one only explains why it cannot be
        // selected.
        if (item is EquipmentPiece { IsLocked: true })
        {
            Toasts.Show("cannot_select_lock".Localize());
            return;
        }
        // The pressed cell stands for the whole remaining stack, so a single rune is added
        // instead. Refresh relies on this when it subtracts one for each selected entry with the
        // same id.
        _selected.Add(item is EquipmentPiece ? item : new Resource(ResourceType.Rune, item.GetId(), 1));
        ShopSignals.Changed.Post();
        if (_selected.Count >= _offer.ItemCount) Close();
        else Refresh();
    }
}
