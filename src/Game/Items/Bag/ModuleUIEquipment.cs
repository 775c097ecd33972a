/*
 * Draws one hero's worn gear, stats and power next to a tabbed view of the player's inventory.
 * Signals, tab toggles and OnShow all end in ShowAll or ShowBag, which read the account data
 * afresh, so nothing here changes the inventory itself. Clicks are passed on to UtilityGame, and
 * the signals that follow a change bring the redraw. The hero comes from Wearer, which rests on a
 * static id that lasts until the screen is deactivated.
 */
namespace Eightfold;

/// <summary>What a hero wears, and the bag beside him.</summary>
public sealed class ModuleUIEquipment : ModuleNonAnimatorPanel, IControlShowInventory, IReturnedTo
{
    /// <summary>What is used up one by one, in the order in which it lies there.</summary>
    private static readonly TypeResources[] Consumables =
    [
        TypeResources.ChestItem, TypeResources.ItemSelect, TypeResources.EnhanceCrystal, TypeResources.EquipmentFragment,
        TypeResources.RandomFragment, TypeResources.CostumeFragment,
    ];

    /// <summary>
    /// An id meant to match no hero, so that Wearer falls through to the current one.
    /// </summary>
    private const int Nobody = -1;

    /// <summary>
    /// Static because Wearer is read without an instance; it must therefore be reset by hand when
    /// the screen goes.
    /// </summary>
    private static int _asked = Nobody;

    private readonly List<ModuleItemSlotEquipment> _slots = [];
    private InventoryTab _tab;
    /// <summary>
    /// Stats as last drawn by ShowAll, kept so that a change of gear can be measured against them.
    /// </summary>
    private Dictionary<StatType, float> _stats = [];

    [FromTemplate] private ModuleShowInventory Bag { get; set; } = null!;
    [FromTemplate] private Text Room { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;
    [FromTemplate] private SceneObject Slots { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;

    /// <summary>Whose gear is looked at: he puts on what is chosen. The main hero, unless another was asked for.</summary>
    public static PlayerHero? Wearer =>
        DataAccountPlayer.PlayerHeroes?.GetPlayerHero(_asked) ?? DataAccountPlayer.PlayerHeroes?.GetCurrentHero();

    private static PlayerInventory? Inventory => DataAccountPlayer.PlayerInventory;

    /// <summary>The best weapon in the bag for this hero, if it is seen.</summary>
    public UiTransform? WeaponRect => Bag.GetItemSlot(Bag.Data.FindIndex(IsWeaponOfWearer)).OrNull()?.Transform as UiTransform;

    /// <summary>Gear that only another hero can wear is grey.</summary>
    public bool IsLockItem(ModuleItemAccessory moduleItemAccessory) => moduleItemAccessory.PlayerEquipment is { } piece
        && ItemRecords.Find(TypeResources.Equipment, piece.Id)?.HeroLimit is { } only && only >= 0 && only != Wearer?.HeroId;

    /// <summary>Until the screen is left.</summary>
    public void SetCurrentHero(int heroId)
    {
        // Stored even while the screen is closed: ShowAll then returns early, and OnShow draws
        // this hero later.
        _asked = heroId;
        ShowAll();
    }

    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (data is int heroId) SetCurrentHero(heroId);
    }

    protected override void OnCreated()
    {
        Slots.GetAllInChildren(_slots, includeInactive: true);
        foreach (var slot in _slots)
        {
            slot.SetOnClick(worn => UtilityGame.ShowDetail(worn.DataOfView!, isOwn: true));
            slot.EmptyPlace.Clicked.Add(_ => Offer(slot.SlotItemType));
        }
        var tabs = new List<Toggle>();
        Tabs.Object.GetAllInChildren(tabs, includeInactive: true);
        // The position of a toggle among the children is cast to InventoryTab, so their order must
        // match the values of that enum.
        foreach (var (i, tab) in tabs.Index())
            tab.Changed.Add(isOn =>
            {
                // Changed also tells of the toggle that goes off, which must not open its tab.
                if (isOn) Open((InventoryTab)i);
            });
        AnySignal.Listen(this, ShowAll, BagSignals.ChangeInventoryEquipment, BagSignals.ItemSellActionFinish,
            BagSignals.ChangeConsumableItem, BagSignals.ReceiveNewConsumable);
        // Kept apart from the signals above because only a change of what is worn shows the stat
        // differences.
        BagSignals.ChangeAccessoryEquipped.Listen(this, () =>
        {
            // Must be taken before ShowAll, which puts the new stats into the field.
            var before = _stats;
            ShowAll();
            Compare(before, _stats);
        });
    }

    protected override void OnShow()
    {
        MainMenuCanvas.Instance?.TopBar.OrNull()?.ShowMoney(TopBarLayout.Equipment);
        ShowAll();
    }

    protected override void OnHide() => NewItemMarks.Clear(_tab);

    protected override void OnDeactivated() => _asked = Nobody;

    /// <summary>
    /// Content sorts gear in descending order, so the first entry of the bag that passes this test
    /// is the best one.
    /// </summary>
    private static bool IsWeaponOfWearer(ICellViewInventoryData entry) => 
        entry is PlayerEquipment && ItemRecords.Find(TypeResources.Equipment, entry.GetId())?.Fits(Wearer?.HeroId ?? 0, EquipmentType.Weapon) == true;

    /// <summary>
    /// The order matters beyond the display, since Offer takes the first entry that fits. The
    /// costume being worn is left out; consumables follow the order of their array.
    /// </summary>
    private static IEnumerable<ICellViewInventoryData> Content(PlayerInventory bag, InventoryTab tab) => tab switch
    {
        InventoryTab.Equipment => bag.Equipments.OrderDescending(),
        InventoryTab.Rune => Held(bag, TypeResources.Rune),
        InventoryTab.Costume => bag.ListCostume.Where(costume => costume != Wearer?.Skin).Select(costume => new Resource(TypeResources.Costume, costume, 1)),
        _ => Consumables.SelectMany(type => Held(bag, type)),
    };

    /// <summary>
    /// Walks the records of the kind rather than the bag, drops those with a count of zero and
    /// turns the order around. The kind must have a table in ItemRecords, as Rune and all of
    /// Consumables do.
    /// </summary>
    private static IEnumerable<Resource> Held(PlayerInventory bag, TypeResources type) => ItemRecords.Of(type)!.All
        .Select(thing => new Resource(type, thing.Id, bag.GetCount(type, thing.Id))).Where(thing => thing.Value > 0).Reverse();

    private static void OnClickItem(ModuleItemAccessory cell)
    {
        if (!UtilityGame.TryUse(cell.DataOfView!)) UtilityGame.ShowDetail(cell.DataOfView!, isOwn: true);
    }

    /// <summary>Each stat that a change has raised or lowered rises as a line.</summary>
    private static void Compare(Dictionary<StatType, float> before, Dictionary<StatType, float> now)
    {
        // A stat missing before counts as 0. The difference is formatted without its sign, and one
        // that formats to "0" or "0%" gives no line. From 100 to 88, for example, 12 is formatted
        // and shown in red with a minus.
        foreach (var (stat, value) in now)
            if (OptHelper.GetValueStat(stat, MathF.Abs(value - before.GetValueOrDefault(stat))) is var change && change is not ("0" or "0%") && OptHelper.GetNameStat(stat) is { Length: > 0 } name)
                PopupManager_uGUI.Instance.ModuleUIEffect.ShowEffectStat(
                    value > before.GetValueOrDefault(stat) ? $"<color=#20D712>+{change} {name}</color>" : $"<color=#FF0D00>-{change} {name}</color>");
    }

    /// <summary>Shows the best thing in the bag that fits an empty place.</summary>
    private static void Offer(EquipmentType place)
    {
        if (Inventory is not { } bag || Wearer is not { } hero) return;
        var best = Content(bag, place == EquipmentType.Skin ? InventoryTab.Costume : InventoryTab.Equipment)
            .FirstOrDefault(thing => ItemRecords.Find(thing.GetTypeResource(), thing.GetId())?.Fits(hero.HeroId, place) == true);
        // Only the details are opened; nothing is put on here.
        if (best is null) AndroidUtils.ShowToast("bag_nothing_fits".Localize());
        else UtilityGame.ShowDetail(best, isOwn: true);
    }

    private void Open(InventoryTab tab)
    {
        // Clears the marks of the tab being left, so it has to come before _tab changes. A toggle
        // that fires while the screen is closed clears none.
        if (IsOpened) NewItemMarks.Clear(_tab);
        _tab = tab;
        ShowBag(isReload: true);
    }

    private void ShowAll()
    {
        // Signals also arrive while the screen is closed; they are dropped here, as OnShow draws
        // everything again.
        if (!IsOpened || Inventory is null || Wearer is not { } hero) return;
        ShowBag(isReload: false);
        Hero.Show(hero.HeroId);
        HeroName.Content = HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized().ToUpper();
        _stats = UnitStatsDisplay.GetHeroStat(hero);
        Power.Content = UtilityGame.ConvertKMT((float)UnitStatsDisplay.ComputeCombatPower(_stats));
        // A costume other than the default fills the skin slot. Any other slot, or a default
        // costume, is looked up by its type number, and if nothing is found there the slot gets
        // its default look for this hero.
        foreach (var slot in _slots)
            if (slot.SlotItemType == EquipmentType.Skin && !hero.IsCostumeDefault()) slot.UpdateData(new Resource(TypeResources.Costume, hero.Skin, 1));
            else if (hero.GetCurrentEquipment((int)slot.SlotItemType) is { } piece) slot.UpdateData(piece);
            else slot.LoadDefaultSlot(hero.HeroId, isPreview: false);
    }

    private void ShowBag(bool isReload)
    {
        if (Inventory is not { } bag) return;
        var isGear = _tab == InventoryTab.Equipment;
        // Capacity counts for gear only, so other tabs pass 0 and leave the room text empty. Only
        // a switch of tab asks for a reload.
        Bag.FillItem([.. Content(bag, _tab)], OnClickItem, this, isGear ? bag.CurrentCapacity : 0, isReload);
        Room.Content = isGear ? UtilityGame.Format("bag_room".Localize(), bag.Equipments.Count, bag.CurrentCapacity) : "";
    }
}
