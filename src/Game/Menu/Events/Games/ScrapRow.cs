/*
 * Handles one offer row of ScrapBlock, from choosing the items to handing over the rewards. The
 * block calls Show on each row and then ShowButton, as the golden button depends on IsFull of all
 * rows. Pressing a ScrapPlace edits the chosen list or opens a picker that receives this same
 * list. Exchange checks points and completeness, asks about upgraded items and calls Feed; its
 * callback raises Eaten, which starts the chest's animation.
 */
namespace Eightfold;

/// <summary>
/// Exchange offer of the hungry chest: slots for the requested items, and the rewards for them. Until the exchange, the
/// items stay in the bag.
/// </summary>
public sealed class ScrapRow : SceneComponent
{
    /// <summary>
    /// Index i belongs to place i, both when the places are drawn and when Feed looks up where an
    /// item was.
    /// </summary>
    private readonly List<ICellViewInventoryData> _chosen = [];
    private CellList<ScrapPlace> _places = null!;
    private ScrapOffer? _offer;
    /// <summary>
    /// Null once the offer can't be paid for in any way; this marks the row as done and blocks
    /// presses and exchanges.
    /// </summary>
    private PaymentMethod? _road;

    /// <summary>Called after an exchange, with the icons and positions of the items, and the rewards.</summary>
    public Action<List<(Sprite? Icon, UiTransform Slot)>, FullReward>? Eaten { get; set; }

    /// <summary>Whether all slots are filled and the offer is available.</summary>
    public bool IsFull => _offer is { } offer && _road is not null && !IsEarly && _chosen.Count == offer.ItemCount;

    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Template PlaceTemplate { get; set; } = null!;
    [FromTemplate] private Transform Places { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Text Left { get; set; } = null!;
    [FromTemplate] private PriceButton ExchangeButton { get; set; } = null!;
    [FromTemplate] private SceneObject Done { get; set; } = null!;

    /// <summary>
    /// Compares the points earned in another event with the offer's demand; equal is enough. Valid
    /// only after Show has set the offer.
    /// </summary>
    private bool IsEarly => EventGames.SmithPoints < _offer!.RequiredPoints;

    internal void Show(ScrapOffer offer, PlayerEventEnhanceScrap standing)
    {
        // Items chosen for one offer must not carry over when the row is reused for another,
        // whereas a refresh of the same offer keeps them.
        if (_offer != offer) _chosen.Clear();
        (_offer, _road) = (offer, offer.PaymentMethodOf(standing));
        // Removes items that are no longer in the bag or have been locked.
        var bag = PlayerContext.Local.Account.Bag;
        _chosen.RemoveAll(thing => thing is PlayerEquipment piece && (!bag.Equipments.Contains(piece) || piece.IsLock));
        // Drops surplus runes one at a time, until no rune ID is chosen more often than the bag
        // holds it. With four chosen and one left, three passes remove three entries.
        while (_chosen.Find(thing => thing is Resource && Count(thing) > bag.GetCount(TypeResources.Rune, thing.GetId())) is { } missing)
            _chosen.Remove(missing);
        Description.Content = offer.Description.Localize();
        // Never shows a negative number: a limit of 3 with 5 recorded exchanges gives 0.
        Left.Content = UtilityGame.Format("number_left".Localize(), Math.Max(0, offer.Limit - standing.BoughtPack.Of(offer.Id)));
        Rewards.GenerateRewards(offer.Rewards, isClaimed: _road is null);
        Done.ActiveSelf = _road is null;
        ShowPlaces();
    }

    /// <summary>
    /// Goes from the strongest obstacle to the ordinary price. The points and video cases leave the
    /// button on regardless of the places, and Exchange answers a press that comes too early. The
    /// free and priced cases switch it on only when the row is full; a price that the player can't
    /// afford changes the isTooDear flag, not isOn.
    /// </summary>
    internal void ShowButton(bool isGold)
    {
        if (_offer is not { } offer) return;
        if (_road is null) ExchangeButton.Show("exchanged".Localize(), null, isOn: false, isGold: false);
        else if (IsEarly) ExchangeButton.Show(UtilityGame.Format("needs_points".Localize(), offer.RequiredPoints), null, isOn: true, isGold: false);
        else if (_road == PaymentMethod.Video) ExchangeButton.Show("exchange".Localize(), World.Assets.Sprite("hub/icon_video"), isOn: true, isGold: false);
        else if (offer.Cost.Value < 1) ExchangeButton.Show("exchange".Localize(), null, IsFull, isGold);
        else
            ExchangeButton.Show(offer.Cost.Value.Format(), IconHelper.GetSpriteResource(TypeResources.Money, (int)offer.Cost.MoneyType), IsFull, isGold,
                isTooDear: !ResourcesUtil.Instance.IsEnough(offer.Cost));
    }

    protected override void OnCreated()
    {
        _places = new CellList<ScrapPlace>(PlaceTemplate, Places, place => place.Pressed = Press);
        ExchangeButton.Clicked.Add(_ => Exchange());
    }

    /// <summary>
    /// Receives the content of the pressed place. A filled place gives its item back by removing it
    /// from the list, as the item has never left the bag; an empty one opens the rune or item
    /// panel, depending on the offer.
    /// </summary>
    private void Press(ICellViewInventoryData? thing)
    {
        if (_road is null) return;
        if (thing is not null)
        {
            _chosen.Remove(thing);
            ShopSignals.Changed.Post();
        }
        else
            MainMenuCanvas.Open<ModuleUIScrapPicker>(_offer!.IsRune
                ? MainMenuPanelType.RuneSelectPanel
                : MainMenuPanelType.ItemSelectPanel)?.Show(_offer, _chosen);
    }

    private void Exchange()
    {
        // IsFull is false as well while points are missing, so this test must precede it for the
        // player to reach the points event.
        if (IsEarly) GoForPoints();
        else if (!IsFull) AndroidUtils.ShowToast("must_select_enough_item_to_scrap".Localize());
        // Asks only about upgraded items, not about rare ones: the offer demands a certain rarity.
        else Parting.AskIfDear(_chosen.Where(ItemHelper.IsGrown), "use_up_precious", Feed);
    }

    /// <summary>
    /// Splits the chosen things by type, since equipment is sent by UId and runes by Id. Nothing is
    /// cleared before the callback arrives.
    /// </summary>
    private void Feed() => EventGames.Feed(_offer!, [.. _chosen.OfType<PlayerEquipment>().Select(piece => piece.UId)],
        [.. _chosen.OfType<Resource>().Select(rune => rune.Id)], eaten =>
        {
            // Copies icons and places into a new list first; after Clear there would be nothing
            // left for the animation to fly.
            List<(Sprite?, UiTransform)> food = [.. _chosen.Select((thing, index) => (IconHelper.GetSpriteResource(thing), _places.Cells[index].Rect))];
            _chosen.Clear();
            Eaten?.Invoke(food, eaten);
        });

    /// <summary>Opens the gear enhancement event, in which the required points are earned.</summary>
    private void GoForPoints()
    {
        // Without a running enhancement event there is no page to switch to, so a toast explains
        // it. Otherwise the row must sit below a ModuleUIEvent.
        if (LiveEvents.EnhanceGear.Now is null) AndroidUtils.ShowToast("not_have_any_event_active".Localize());
        else Object.GetInParents<ModuleUIEvent>()!.SelectEvent(LiveEvents.EnhanceGear.Type);
    }

    /// <summary>
    /// The offer sets the number of places, not the selection: three requested and one chosen gives
    /// one filled and two empty places.
    /// </summary>
    private void ShowPlaces() =>
        _places.Show([.. Enumerable.Range(0, _offer!.ItemCount)], (place, index) => place.Show(index < _chosen.Count ? _chosen[index] : null, _offer.Rarity));

    /// <summary>
    /// Counts the given thing itself too, so a single chosen rune yields 1.
    /// </summary>
    private int Count(ICellViewInventoryData thing) => _chosen.Count(other => other is Resource && other.GetId() == thing.GetId());
}

/// <summary>Slot for an item of such an offer.</summary>
public sealed class ScrapPlace : SceneComponent
{
    private ICellViewInventoryData? _thing;

    /// <summary>Called with the item in the slot; null if it is empty.</summary>
    public Action<ICellViewInventoryData?>? Pressed { get; set; }

    [FromTemplate] private Image Empty { get; set; } = null!;
    [FromTemplate] private ModuleItemAccessory Thing { get; set; } = null!;
    [FromTemplate] private Button PlaceButton { get; set; } = null!;

    internal void Show(ICellViewInventoryData? thing, RarityType rarity)
    {
        _thing = thing;
        // The picture number starts at 1, so a rarity of 0 is raised to it.
        Empty.Sprite = World.Assets.Sprite($"event_gacha_collection/{Math.Max(1, (int)rarity)}");
        (Empty.Object.ActiveSelf, Thing.Object.ActiveSelf) = (thing is null, thing is not null);
        if (thing is not null) Thing.LoadItem(thing);
    }

    protected override void OnCreated()
    {
        // The button and the item's icon lead to the same callback. Both read the field when
        // pressed, so they needn't be set again after each Show.
        PlaceButton.Clicked.Add(_ => Pressed?.Invoke(_thing));
        Thing.SetOnClick(_ => Pressed?.Invoke(_thing));
    }
}
