/*
 * Lets the player fill the slots of one chest offer and exchange the items for rewards. Show takes
 * over the offer and the progress, drops selected items that can no longer be used, and redraws
 * the slots; ShowButton must follow it, since the button depends on the resulting selection. A
 * slot press removes its item or opens a picker, which is given the row's own selection list. The
 * exchange button leads through Exchange and a confirmation to Feed, whose callback empties the
 * selection and passes icons, slot positions and rewards to Exchanged.
 */
namespace Eightfold;

/// <summary>
/// Exchange offer of the hungry chest: slots for the requested items, and the rewards for them. Until the exchange, the
/// items stay in the bag.
/// </summary>
public sealed class ScrapOfferRow : SceneComponent
{
    /// <summary>
    /// The order matters: the item at index i is shown in slot i, and Feed relies on this to find
    /// each item's position.
    /// </summary>
    private readonly List<IInventoryEntry> _selected = [];
    private CellList<ScrapSlot> _slots = null!;
    private ScrapOffer? _offer;
    /// <summary>
    /// Null means that the offer has no way left to pay for it; the row then counts as completed
    /// and ignores slot presses.
    /// </summary>
    private PaymentMethod? _paymentMethod;

    /// <summary>Called after an exchange, with the icons and positions of the items, and the rewards.</summary>
    public Action<List<(Sprite? Icon, UiTransform Slot)>, FullReward>? Exchanged { get; set; }

    /// <summary>Whether all slots are filled and the offer is available.</summary>
    public bool IsReady => _offer is { } offer && _paymentMethod is not null && !LacksPoints && _selected.Count == offer.ItemCount;

    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Template SlotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Slots { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Text ExchangesLeft { get; set; } = null!;
    [FromTemplate] private PriceButton ExchangeButton { get; set; } = null!;
    [FromTemplate] private SceneObject CompletedMark { get; set; } = null!;

    /// <summary>
    /// Requires an earlier Show, because it reads the offer without a null check. IsReady tests the
    /// offer first for that reason.
    /// </summary>
    private bool LacksPoints => EventMinigames.GearEnhancementProgress < _offer!.RequiredPoints;

    internal void Show(ScrapOffer offer, PlayerEventEnhanceScrap progress)
    {
        // A refresh with the same offer keeps the selection; only a change of offer empties it.
        if (_offer != offer) _selected.Clear();
        (_offer, _paymentMethod) = (offer, offer.PaymentMethodOf(progress));
        // Removes items that are no longer in the bag or have been locked.
        var bag = PlayerContext.Local.Account.Bag;
        _selected.RemoveAll(item => item is EquipmentPiece piece && (!bag.Equipments.Contains(piece) || piece.IsLocked));
        // Runes are compared by number per ID, not one by one. With three selected and two in the
        // bag, one pass removes one entry, then 2 > 2 is false and the loop ends.
        while (_selected.Find(item => item is Resource && CountSelected(item) > bag.GetCount(ResourceType.Rune, item.GetId())) is { } missing)
            _selected.Remove(missing);
        Description.Content = offer.DescriptionKey.Localize();
        // An offer without an entry counts as exchanged zero times, and a count above the maximum
        // shows 0 instead of a negative number.
        var exchangesLeft = Math.Max(0, offer.MaxExchanges - progress.ExchangeCounts.GetValueOrDefault(offer.Id));
        ExchangesLeft.Content = UtilityGame.Format("number_left".Localize(), exchangesLeft);
        Rewards.ShowRewards(offer.Rewards, isClaimed: _paymentMethod is null);
        CompletedMark.ActiveSelf = _paymentMethod is null;
        ShowSlots();
    }

    /// <summary>
    /// The order of the cases decides: completed comes before missing points, and these before the
    /// kind of payment. With missing points or payment by ad the button stays enabled even if slots
    /// are empty, so that a press reaches Exchange, which then opens the points event or shows a
    /// toast. Does nothing before the first Show.
    /// </summary>
    internal void ShowButton(bool isGold)
    {
        if (_offer is not { } offer) return;
        if (_paymentMethod is null) ExchangeButton.Show("exchanged".Localize(), null, isEnabled: false, isGold: false);
        else if (LacksPoints) ExchangeButton.Show(UtilityGame.Format("needs_points".Localize(), offer.RequiredPoints), null, isEnabled: true, isGold: false);
        else if (_paymentMethod == PaymentMethod.Ad)
            ExchangeButton.Show("exchange".Localize(), World.Assets.Sprite("hub/icon_video"), isEnabled: true, isGold: false);
        else if (offer.Cost.Value < 1) ExchangeButton.Show("exchange".Localize(), null, IsReady, isGold);
        else
            ExchangeButton.Show(offer.Cost.Value.Format(), IconHelper.GetIcon(ResourceType.Money, (int)offer.Cost.MoneyType), IsReady, isGold,
                isUnaffordable: !ResourcesUtil.Instance.CanAfford(offer.Cost));
    }

    protected override void OnCreated()
    {
        _slots = new CellList<ScrapSlot>(SlotTemplate, Slots, slot => slot.Pressed = OnSlotPressed);
        ExchangeButton.Clicked.Add(_ => Exchange());
    }

    private void OnSlotPressed(IInventoryEntry? item)
    {
        if (_paymentMethod is null) return;
        if (item is not null)
        {
            // Later items move up by one at the next redraw: removing A from A, B, C leaves B and
            // C in the first two slots and the third empty.
            _selected.Remove(item);
            ShopSignals.Changed.Post();
        }
        else
            MainMenuCanvas.Open<ModuleUIScrapPicker>(_offer!.IsRune
                ? PanelType.HungryChestRuneSelect
                : PanelType.HungryChestItemSelect)?.Show(_offer, _selected);
    }

    private void Exchange()
    {
        // Has to be checked first: missing points also make IsReady false, and the player would be
        // told to select items instead of being led to the points.
        if (LacksPoints) OpenPointsEvent();
        else if (!IsReady) Toasts.Show("must_select_enough_item_to_scrap".Localize());
        // Asks only about upgraded items, not about rare ones: the offer demands a certain rarity.
        else SpendingPrompt.ConfirmIfValuable(_selected.Where(ItemHelper.IsUpgraded), "use_up_precious", Feed);
    }

    /// <summary>
    /// Sends equipment by UId and runes by Id in separate lists. The selection stays untouched
    /// until the callback runs.
    /// </summary>
    private void Feed() => EventMinigames.FeedHungryChest(_offer!, [.. _selected.OfType<EquipmentPiece>().Select(piece => piece.UId)],
        [.. _selected.OfType<Resource>().Select(rune => rune.Id)], reward =>
        {
            // Must be built before the selection is cleared, as it reads both the icons and the
            // slot indices from it.
            List<(Sprite?, UiTransform)> items = [.. _selected.Select((item, index) => (IconHelper.GetIcon(item), _slots.Cells[index].Rect))];
            _selected.Clear();
            Exchanged?.Invoke(items, reward);
        });

    /// <summary>Opens the gear enhancement event, in which the required points are earned.</summary>
    private void OpenPointsEvent()
    {
        if (LiveEvents.EnhanceGear.ActiveContext is null) Toasts.Show("not_have_any_event_active".Localize());
        else Object.GetInParents<ModuleUIEvent>()!.SelectEvent(LiveEvents.EnhanceGear.Type);
    }

    /// <summary>
    /// Shows one slot per requested item and pads with null: with four requested and two selected,
    /// slots 2 and 3 are empty.
    /// </summary>
    private void ShowSlots() =>
        _slots.Show([.. Enumerable.Range(0, _offer!.ItemCount)],
            (slot, index) => slot.Show(index < _selected.Count ? _selected[index] : null, _offer.RequiredRarity));

    /// <summary>
    /// Looks only at resources, so a piece of equipment with the same ID does not add to the number
    /// of runes.
    /// </summary>
    private int CountSelected(IInventoryEntry item) => _selected.Count(other => other is Resource && other.GetId() == item.GetId());
}

/// <summary>Slot for an item that the hungry chest requests.</summary>
public sealed class ScrapSlot : SceneComponent
{
    private IInventoryEntry? _item;

    /// <summary>Called with the item in the slot; null if it is empty.</summary>
    public Action<IInventoryEntry?>? Pressed { get; set; }

    [FromTemplate] private Image EmptyImage { get; set; } = null!;
    [FromTemplate] private InventoryCell ItemIcon { get; set; } = null!;
    [FromTemplate] private Button SlotButton { get; set; } = null!;

    internal void Show(IInventoryEntry? item, RarityType rarity)
    {
        _item = item;
        // Rarity 0 or below uses the picture of rarity 1.
        EmptyImage.Sprite = World.Assets.Sprite($"event_gacha_collection/{Math.Max(1, (int)rarity)}");
        (EmptyImage.Object.ActiveSelf, ItemIcon.Object.ActiveSelf) = (item is null, item is not null);
        if (item is not null) ItemIcon.LoadItem(item);
    }

    protected override void OnCreated()
    {
        // Reads the field at the time of the press, so one handler set at creation reports
        // whichever item was shown last.
        SlotButton.Clicked.Add(_ => Pressed?.Invoke(_item));
        ItemIcon.SetOnClick(_ => Pressed?.Invoke(_item));
    }
}
