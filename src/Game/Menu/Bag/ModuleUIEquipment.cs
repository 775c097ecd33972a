namespace Eightfold;

/// <summary>What a hero wears, the bag beside him, and between them what is looked at or about to be sold.</summary>
public sealed class ModuleUIEquipment : ModuleNonAnimatorPanel, IReturnedTo
{
    private const int Nobody = -1;

    /// <summary>Pressed twice within this time, a thing is put on.</summary>
    private const float DoublePressSeconds = 0.4f;

    private static int _asked = Nobody;

    /// <summary>Whose gear was looked at when something else was opened: it goes on with him.</summary>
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

    /// <summary>Another hero could put something on.</summary>
    [FromTemplate] private SceneObject OthersDot { get; set; } = null!;

    /// <summary>Below the bag, while nothing is sold.</summary>
    [FromTemplate] private SceneObject Usual { get; set; } = null!;

    /// <summary>Golden while there is something better in the bag.</summary>
    [FromTemplate] private SceneObject BestButton { get; set; } = null!;

    /// <summary>The same when there isn't.</summary>
    [FromTemplate] private SceneObject BestWorn { get; set; } = null!;

    [FromTemplate] private SceneObject FuseButton { get; set; } = null!;
    [FromTemplate] private SceneObject SaleButton { get; set; } = null!;

    /// <summary>Below the bag during a sale.</summary>
    [FromTemplate] private SceneObject Selling { get; set; } = null!;

    /// <summary>Whose gear is looked at: he puts on what is chosen. The main hero, unless another was asked for.</summary>
    public static PlayerHero? Wearer =>
        DataAccountPlayer.PlayerHeroes?.GetPlayerHero(_asked) ?? DataAccountPlayer.PlayerHeroes?.GetCurrentHero();

    private bool IsSelling => Sale.Object.ActiveSelf && !Sale.IsHiding;

    public override UiTransform? WayTo(string what) => what switch
    {
        // The best one in the bag, then what puts it on.
        "weapon" => Actions.EquipRect == null ? Bag.CellOf(IsWeaponOfWearer) : Actions.EquipRect,
        // The worn one, then what leads to the forge.
        "enhance" => Actions.ForgeRect == null ? Stand.PlaceOf(EquipmentType.Weapon) : Actions.ForgeRect,
        _ => base.WayTo(what),
    };

    /// <summary>Until the screen is left.</summary>
    public void SetCurrentHero(int heroId)
    {
        _asked = heroId;
        ShowAll();
    }

    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (data is int heroId) SetCurrentHero(heroId);
    }

    /// <summary>First what lies open, then the screen.</summary>
    public override void Close()
    {
        if (IsSelling) EndSale();
        else if (_chosen is not null) Choose(null);
        else base.Close();
    }

    /// <summary>Called by the card's own button.</summary>
    public void CloseCard() => Choose(null);

    /// <summary>Called by the button.</summary>
    public void EquipBest()
    {
        if (Wearer is not { } hero || DataAccountPlayer.PlayerInventory is not { } bag) return;
        if (BestGear.For(hero, bag) is { Count: > 0 } best) HeroInteractsHandler.EquipHeroItem(hero.HeroId, best);
        else AndroidUtils.ShowToast("best_is_worn".Localize());
    }

    /// <summary>Called by the button.</summary>
    public void Fuse() => ForgeScreen.Open(Bag.Tab == InventoryTab.Rune ? ForgeWay.FuseRunes : ForgeWay.FuseGear);

    /// <summary>Called by the button.</summary>
    public void BeginSale()
    {
        Choose(null);
        SaleBoard.Clear();
        Sale.Object.ActiveSelf = true;
        Bag.Taken = SaleBoard.Taken;
        (Usual.ActiveSelf, Selling.ActiveSelf) = (false, true);
        Bag.Show();
    }

    /// <summary>Called by the button.</summary>
    public void EndSale()
    {
        Sale.Hide();
        Bag.Taken = null;
        (Usual.ActiveSelf, Selling.ActiveSelf) = (true, false);
        Bag.Show();
    }

    /// <summary>Called by the button.</summary>
    public void AddWeakest() => SaleBoard.AddWeakest();

    /// <summary>Called by the button: so much more fits in for a price that rises.</summary>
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
            // Costumes are sold one by one.
            if (IsSelling && Bag.Tab == InventoryTab.Costume) EndSale();
            Choose(null);
            ShowWays();
        };
        Stand.Pressed = PressPlace;
        // Whoever has learnt to enhance goes home: the card would have to be closed first.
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

    /// <summary>Each stat that a change has raised or lowered rises as a line.</summary>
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

    /// <summary>Shows what is worn there, and in the bag what could be.</summary>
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
        // What was sold or used up is gone; what came anew from the server is another record.
        if (_chosen is PlayerEquipment piece) Renew(DataAccountPlayer.Own.FindPiece(piece.UId));
        else if (_chosen is Resource { Type: not TypeResources.Money } thing)
            Renew(bag.Has(thing) ? new Resource(thing.Type, thing.Id, Math.Max(1, bag.GetCount(thing.Type, thing.Id))) : null);
    }

    /// <summary>What can be done with all that lies in this part of the bag.</summary>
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
