namespace Eightfold;

/// <summary>Equipment screen: the hero with the equipped items, the bag, and between them the selected item or the current sale.</summary>
public sealed class ModuleUIEquipment : ModuleNonAnimatorPanel, IReturnedTo
{
    private const int Nobody = -1;

    /// <summary>A second press on the same item within this time performs its main action.</summary>
    private const float DoublePressSeconds = 0.4f;

    private static int _asked = Nobody;

    /// <summary>Hero that was shown when the screen was hidden. The screen shows the same one when the player returns to it.</summary>
    private int _left = Nobody;
    private ICellViewInventoryData? _chosen;
    private double _chosenAt;

    [FromTemplate] private HeroStand Stand { get; set; } = null!;
    [FromTemplate] private BagView Bag { get; set; } = null!;
    [FromTemplate] private Appearance Detail { get; set; } = null!;
    [FromTemplate] private ItemCard Card { get; set; } = null!;
    [FromTemplate] private ItemActions Actions { get; set; } = null!;
    [FromTemplate] private Appearance Sale { get; set; } = null!;
    [FromTemplate] private SaleBoard SaleBoard { get; set; } = null!;
    [FromTemplate] private Button NextHero { get; set; } = null!;
    [FromTemplate] private Button BackHero { get; set; } = null!;

    /// <summary>Red dot: another hero has an empty slot that could be filled.</summary>
    [FromTemplate] private SceneObject OthersDot { get; set; } = null!;

    /// <summary>Buttons below the bag outside a sale.</summary>
    [FromTemplate] private SceneObject Usual { get; set; } = null!;

    /// <summary>Button that equips the best gear, highlighted because the bag has something better.</summary>
    [FromTemplate] private SceneObject BestButton { get; set; } = null!;

    /// <summary>The same button without highlight, for when the best gear is already equipped.</summary>
    [FromTemplate] private SceneObject BestWorn { get; set; } = null!;

    [FromTemplate] private SceneObject FuseButton { get; set; } = null!;
    [FromTemplate] private SceneObject SaleButton { get; set; } = null!;

    /// <summary>Buttons below the bag during a sale.</summary>
    [FromTemplate] private SceneObject Selling { get; set; } = null!;

    /// <summary>Hero whose equipment is shown: the one that was selected here, or else the player's main hero.</summary>
    public static PlayerHero? Wearer =>
        DataAccountPlayer.PlayerHeroes?.GetPlayerHero(_asked) ?? DataAccountPlayer.PlayerHeroes?.GetCurrentHero();

    private bool IsSelling => Sale.Object.ActiveSelf && !Sale.IsHiding;

    public override UiTransform? WayTo(string what) => what switch
    {
        // First the best weapon in the bag, then the button that equips it.
        "weapon" => Actions.EquipRect == null ? Bag.CellOf(IsWeaponOfWearer) : Actions.EquipRect,
        // First the equipped weapon, then the button that opens the forge.
        "enhance" => Actions.ForgeRect == null ? Stand.PlaceOf(EquipmentType.Weapon) : Actions.ForgeRect,
        _ => base.WayTo(what),
    };

    /// <summary>Shows another hero's equipment until the screen is left.</summary>
    public void SetCurrentHero(int heroId)
    {
        _asked = heroId;
        ShowAll();
    }

    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (data is int heroId) SetCurrentHero(heroId);
    }

    /// <summary>Closes the sale or the item card if one is open, otherwise the screen.</summary>
    public override void Close()
    {
        if (IsSelling) EndSale();
        else if (_chosen is not null) Choose(null);
        else base.Close();
    }

    /// <summary>Click handler of the item card's close button.</summary>
    public void CloseCard() => Choose(null);

    /// <summary>Click handler, set in the template.</summary>
    public void EquipBest()
    {
        if (Wearer is not { } hero || DataAccountPlayer.PlayerInventory is not { } bag) return;
        if (BestGear.For(hero, bag) is { Count: > 0 } best) HeroInteractsHandler.EquipHeroItem(hero.HeroId, best);
        else AndroidUtils.ShowToast("best_is_worn".Localize());
    }

    /// <summary>Click handler, set in the template.</summary>
    public void Fuse() => ForgeScreen.Open(Bag.Tab == InventoryTab.Rune ? ForgeWay.FuseRunes : ForgeWay.FuseGear);

    /// <summary>Click handler, set in the template.</summary>
    public void BeginSale()
    {
        Choose(null);
        SaleBoard.Clear();
        Sale.Object.ActiveSelf = true;
        Bag.Taken = SaleBoard.Taken;
        (Usual.ActiveSelf, Selling.ActiveSelf) = (false, true);
        Bag.Show();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void EndSale()
    {
        Sale.Hide();
        Bag.Taken = null;
        (Usual.ActiveSelf, Selling.ActiveSelf) = (true, false);
        Bag.Show();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void AddWeakest() => SaleBoard.AddWeakest();

    /// <summary>Click handler: buys more bag slots. The price rises with each purchase.</summary>
    public void EnlargeBag()
    {
        var deal = BagCapacity.Enlarge(DataAccountPlayer.Own, DataAccountPlayer.Rules);
        if (!deal.IsPossible)
        {
            AndroidUtils.ShowToast("bag_is_largest".Localize());
            return;
        }
        var price = deal.Costs[0];
        PopupManager_uGUI.Instance.OpenNotification(
            UtilityGame.Format("ask_upgrade_inventory".Localize(), CurrencyTexts.Count((int)price.MoneyType, price.Value)), () =>
            {
                if (ResourcesUtil.Instance.IsEnough(price)) ForgeRequests.EnlargeBag(() => AndroidUtils.ShowToast("upgrade_inventory_success".Localize()));
                else PopupManager_uGUI.Instance.ShowLogicCode(LogicCode.NOT_ENOUGH_RESOURCES);
            }, isYesNo: true);
    }

    protected override void OnCreated()
    {
        Bag.Pressed = Press;
        Bag.TabChanged = () =>
        {
            // Costumes can't be sold in bulk.
            if (IsSelling && Bag.Tab == InventoryTab.Costume) EndSale();
            Choose(null);
            ShowWays();
        };
        Stand.Pressed = PressPlace;
        // The tutorial now leads back to the home screen. The player would have to close the item card first.
        TutorialManagerNew.StepChanged.Listen(this, step =>
        {
            if (step == TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP) CloseCard();
        });
        SaleBoard.Changed = () => Bag.Show();
        SaleBoard.IsInView = Bag.IsForPlace;
        NextHero.Clicked.Add(_ => Turn(1));
        BackHero.Clicked.Add(_ => Turn(-1));
        AnySignal.Listen(this, ShowAll, BagSignals.ChangeInventoryEquipment, BagSignals.ItemSellActionFinish, BagSignals.ChangeConsumableItem,
            BagSignals.ReceiveNewConsumable, BagSignals.SubCostume);
        AccountSignals.GetDataPlayer.Listen(this, ShowAll, PlayerDataType.INVENTORY);
        BagSignals.ChangeAccessoryEquipped.Listen(this, () =>
        {
            var before = Stand.Stats;
            Choose(null);
            ShowAll();
            Compare(before, Stand.Stats);
        });
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Equipment);
        if (IsBack) _asked = _left;
        Detail.Object.ActiveSelf = Sale.Object.ActiveSelf = Selling.ActiveSelf = false;
        (Usual.ActiveSelf, Bag.Taken, _chosen) = (true, null, null);
        Bag.Begin(IsBack ? Bag.Tab : InventoryTab.Equipment);
        Stand.Mark(EquipmentType.None);
        ShowAll();
    }

    protected override void OnHide() => NewItemMarks.Clear(Bag.Tab);

    protected override void OnDeactivated() => (_left, _asked) = (_asked, Nobody);

    private static bool IsWeaponOfWearer(ICellViewInventoryData entry) =>
        entry is PlayerEquipment { ItemInfo: { } item } && item.CanBeWornBy(Wearer?.HeroId ?? 0, EquipmentType.Weapon);

    /// <summary>Shows a rising text for each stat that has changed.</summary>
    private static void Compare(Dictionary<StatType, float> before, Dictionary<StatType, float> now)
    {
        foreach (var (stat, value) in now)
            if (OptHelper.GetValueStat(stat, MathF.Abs(value - before.GetValueOrDefault(stat))) is var change
                && change is not ("0" or "0%")
                && OptHelper.GetNameStat(stat) is { Length: > 0 } name)
                PopupManager_uGUI.Instance.ModuleUIEffect.ShowEffectStat(
                    value > before.GetValueOrDefault(stat) ? $"<color=#20D712>+{change} {name}</color>" : $"<color=#FF0D00>-{change} {name}</color>");
    }

    private void Press(ICellViewInventoryData thing)
    {
        if (IsSelling) SaleBoard.Add(thing);
        else if (thing == _chosen && World.Time.RealNow - _chosenAt < DoublePressSeconds) Actions.DoMain();
        else if (!RewardDetails.TryUse(thing)) Choose(thing);
    }

    /// <summary>Selects the item in an equipment slot, and filters the bag by that slot.</summary>
    private void PressPlace(EquipmentType place, ICellViewInventoryData? worn)
    {
        if (IsSelling) EndSale();
        Bag.ShowPlace(place);
        Choose(worn);
        Stand.Mark(place);
    }

    private void Turn(int step)
    {
        var heroes = DataAccountPlayer.PlayerHeroes!.GetAllOwnedHeroesId();
        Choose(null);
        SetCurrentHero(heroes[(heroes.IndexOf(Wearer!.HeroId) + step + heroes.Count) % heroes.Count]);
    }

    private void Choose(ICellViewInventoryData? thing)
    {
        (_chosen, _chosenAt) = (thing, World.Time.RealNow);
        Bag.Chosen = thing;
        if (thing is null)
        {
            Detail.Hide();
            Stand.Mark(EquipmentType.None);
            Stand.Compare(null);
            return;
        }
        Detail.Object.ActiveSelf = true;
        if (Detail.IsHiding) Detail.Show();
        ShowChosen(thing);
    }

    private void ShowChosen(ICellViewInventoryData thing)
    {
        Card.Show(thing, Wearer);
        Actions.Show(thing);
        var record = ItemRecords.Find(thing.GetTypeResource(), thing.GetId());
        var place = record?.Slot ?? EquipmentType.None;
        Stand.Mark(place);
        Stand.Compare(record?.CanBeWornBy(Wearer!.HeroId, place) != true ? null : thing switch
        {
            PlayerEquipment piece => Wearer!.WithEquipment(place, piece),
            Resource { Type: TypeResources.Costume } costume => Wearer!.WithCostume(costume.Id),
            _ => null,
        });
    }

    private void ShowAll()
    {
        if (!IsOpened || DataAccountPlayer.PlayerInventory is not { } bag || Wearer is not { } hero) return;
        Bag.Show();
        Stand.Show(hero);
        ShowWays();
        OthersDot.ActiveSelf = DataAccountPlayer.PlayerHeroes!.Heroes.Exists(other => other.HeroId != hero.HeroId && ItemHelper.HasFreePlace(other));
        NextHero.Object.ActiveSelf = BackHero.Object.ActiveSelf = DataAccountPlayer.PlayerHeroes.Heroes.Count > 1;
        // The selected item may have been sold or used up, or replaced by new data from the server.
        if (_chosen is PlayerEquipment piece) Renew(DataAccountPlayer.Own.FindPiece(piece.UId));
        else if (_chosen is Resource { Type: not TypeResources.Money } thing)
            Renew(bag.Has(thing) ? new Resource(thing.Type, thing.Id, Math.Max(1, bag.GetCount(thing.Type, thing.Id))) : null);
    }

    /// <summary>Shows the buttons that apply to the current tab as a whole.</summary>
    private void ShowWays()
    {
        if (DataAccountPlayer.PlayerInventory is not { } bag || Wearer is not { } hero) return;
        var isGear = Bag.Tab == InventoryTab.Equipment;
        BestButton.ActiveSelf = isGear && BestGear.For(hero, bag).Count > 0;
        BestWorn.ActiveSelf = isGear && !BestButton.ActiveSelf;
        FuseButton.ActiveSelf = isGear || Bag.Tab == InventoryTab.Rune;
        SaleButton.ActiveSelf = Bag.Tab != InventoryTab.Costume;
    }

    private void Renew(ICellViewInventoryData? thing)
    {
        if (thing is null) Choose(null);
        else
        {
            _chosen = Bag.Chosen = thing;
            ShowChosen(thing);
        }
    }
}
