using System.Numerics;

namespace Eightfold;

/// <summary>Equipment screen: the hero with the equipped items, the bag, and between them the selected item or the current sale.</summary>
public sealed class ModuleUIEquipment : UnanimatedPanel, IHubDestination
{
    private const int NoHero = -1;

    /// <summary>A second press on the same item within this time performs its main action.</summary>
    private const float MaxDoublePressSeconds = 0.4f;

    private static int _selectedHeroId = NoHero;

    /// <summary>Hero that was shown when the screen was hidden. The screen shows the same one when the player returns to it.</summary>
    private int _previousHeroId = NoHero;
    private IInventoryEntry? _selected;
    private double _selectionTime;

    [FromTemplate] private HeroEquipmentView HeroView { get; set; } = null!;
    [FromTemplate] private BagView Bag { get; set; } = null!;
    [FromTemplate] private ShowHideAnimation ItemPanel { get; set; } = null!;
    [FromTemplate] private ScrollView ItemView { get; set; } = null!;
    [FromTemplate] private ItemCard ItemDetails { get; set; } = null!;
    [FromTemplate] private ItemActions Actions { get; set; } = null!;
    [FromTemplate] private ShowHideAnimation SaleAnimation { get; set; } = null!;
    [FromTemplate] private SalePanel SaleItems { get; set; } = null!;
    [FromTemplate] private Button NextHeroButton { get; set; } = null!;
    [FromTemplate] private Button PreviousHeroButton { get; set; } = null!;

    /// <summary>Red dot: another hero has an empty slot that could be filled.</summary>
    [FromTemplate] private SceneObject OtherHeroesDot { get; set; } = null!;

    /// <summary>Buttons below the bag while no sale is open.</summary>
    [FromTemplate] private SceneObject DefaultButtons { get; set; } = null!;

    /// <summary>Highlighted button that equips the best gear. Shown while the bag contains something better.</summary>
    [FromTemplate] private SceneObject EquipBestButton { get; set; } = null!;

    /// <summary>Replaces <see cref="EquipBestButton"/> while the hero already wears the best gear. Not highlighted.</summary>
    [FromTemplate] private SceneObject BestEquippedButton { get; set; } = null!;

    [FromTemplate] private SceneObject FuseButton { get; set; } = null!;
    [FromTemplate] private SceneObject SaleButton { get; set; } = null!;

    /// <summary>Buttons below the bag during a sale.</summary>
    [FromTemplate] private SceneObject SaleButtons { get; set; } = null!;

    /// <summary>Hero whose equipment is shown: the one that was selected here, or else the player's main hero.</summary>
    public static PlayerHero? CurrentHero =>
        DataAccountPlayer.PlayerHeroes?.GetPlayerHero(_selectedHeroId) ?? DataAccountPlayer.PlayerHeroes?.GetSelectedHero();

    private bool IsSelling => Bag.AmountInSale is not null;

    public override UiTransform? FindTutorialTarget(string target) => target switch
    {
        // First the best weapon in the bag, then the button that equips it.
        "weapon" => Actions.EquipButtonRect == null ? Bag.FindCell(IsWeaponForCurrentHero) : Actions.EquipButtonRect,
        // First the equipped weapon, then the button that opens the forge.
        "enhance" => Actions.ForgeButtonRect == null ? HeroView.SlotOf(EquipmentType.Weapon) : Actions.ForgeButtonRect,
        _ => base.FindTutorialTarget(target),
    };

    /// <summary>Shows another hero's equipment until the screen is left.</summary>
    public void SetCurrentHero(int heroId)
    {
        _selectedHeroId = heroId;
        Refresh();
    }

    public void OnOpened(HubRequest request, object? data)
    {
        if (data is int heroId) SetCurrentHero(heroId);
    }

    /// <summary>Closes the sale or the item card if one is open, otherwise the screen.</summary>
    public override void Close()
    {
        if (IsSelling) EndSale();
        else if (_selected is not null) CloseCard();
        else base.Close();
    }

    /// <summary>
    /// Click handler of the item card's close button. If the item is equipped, the bag was filtered by its slot, and
    /// shows everything again.
    /// </summary>
    public void CloseCard()
    {
        if (_selected is EquipmentPiece piece && CurrentHero?.IsWearing(piece.UId) == true) Bag.FilterBySlot(EquipmentType.None);
        Select(null);
    }

    /// <summary>Click handler, set in the template.</summary>
    public void EquipBest()
    {
        if (CurrentHero is not { } hero || DataAccountPlayer.PlayerInventory is not { } bag) return;
        if (BestGear.FindUpgrades(hero, bag) is { Count: > 0 } best) HeroRequests.EquipHeroItem(hero.HeroId, best);
        else Toasts.Show("best_is_worn".Localize());
    }

    /// <summary>Click handler, set in the template.</summary>
    public void Fuse() => ForgeScreen.Open(Bag.Tab == InventoryTab.Rune ? ForgeMode.FuseRunes : ForgeMode.FuseGear);

    /// <summary>Click handler, set in the template.</summary>
    public void BeginSale()
    {
        Select(null);
        SaleItems.Clear();
        SaleAnimation.Open();
        Bag.AmountInSale = SaleItems.AmountOf;
        DefaultButtons.ActiveSelf = false;
        ShowTabButtons();
        Bag.Show();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void EndSale()
    {
        SaleAnimation.Hide();
        Bag.AmountInSale = null;
        (DefaultButtons.ActiveSelf, SaleButtons.ActiveSelf) = (true, false);
        Bag.Show();
    }

    /// <summary>Click handler, set in the template.</summary>
    public void AddWeakest() => SaleItems.AddWeakest();

    /// <summary>Click handler: buys more bag slots. The price rises with each purchase.</summary>
    public void EnlargeBag() => SpendingPrompt.OfferSlots(
        BagCapacity.Enlarge(DataAccountPlayer.Account, DataAccountPlayer.Rules), "ask_upgrade_inventory", "bag_is_largest",
        () => ForgeRequests.EnlargeBag(() => Toasts.Show("upgrade_inventory_success".Localize())));

    protected override void OnCreated()
    {
        Bag.Pressed = OnItemPressed;
        Bag.TabChanged = () =>
        {
            // Costumes can't be sold in bulk.
            if (IsSelling && Bag.Tab == InventoryTab.Costume) EndSale();
            Select(null);
            ShowTabButtons();
        };
        HeroView.SlotPressed = SelectSlot;
        // Closes the item card for the player, because the tutorial continues on the home screen.
        TutorialManagerNew.StepChanged.Listen(this, step =>
        {
            if (step == TutorialManagerNew.NextStageStep) CloseCard();
        });
        SaleItems.Changed = () => Bag.Show();
        SaleItems.IsVisible = Bag.PassesSlotFilter;
        NextHeroButton.Clicked.Add(_ => SwitchHero(1));
        PreviousHeroButton.Clicked.Add(_ => SwitchHero(-1));
        SignalBase.Listen(this, Refresh, BagSignals.BagChanged, BagSignals.ItemsSold, BagSignals.RewardsChosen,
            BagSignals.ConsumableReceived, BagSignals.CostumeSold);
        BagSignals.HeroEquipmentChanged.Listen(this, () =>
        {
            var oldStats = HeroView.Stats;
            Select(null);
            // The bag was filtered to choose an item for this slot. If the slot is empty now, the player may choose another one.
            if (CurrentHero?.GetCurrentEquipment((int)Bag.SlotFilter) is not null) Bag.FilterBySlot(EquipmentType.None);
            Refresh();
            ShowStatChanges(oldStats, HeroView.Stats);
        });
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Equipment);
        if (IsReturning) _selectedHeroId = _previousHeroId;
        ItemPanel.Object.ActiveSelf = SaleAnimation.Object.ActiveSelf = SaleButtons.ActiveSelf = false;
        (DefaultButtons.ActiveSelf, Bag.AmountInSale, _selected) = (true, null, null);
        Bag.ResetView(IsReturning ? Bag.Tab : InventoryTab.Equipment);
        HeroView.Highlight(EquipmentType.None);
        Refresh();
    }

    protected override void OnHide() => NewItemBadges.Clear(Bag.Tab);

    protected internal override void OnAccountReloaded()
    {
        SaleItems.RemoveLost();
        Refresh();
    }

    protected override void OnDeactivated() => (_previousHeroId, _selectedHeroId) = (_selectedHeroId, NoHero);

    private static bool IsWeaponForCurrentHero(IInventoryEntry entry) =>
        entry is EquipmentPiece { ItemInfo: { } item } && item.CanBeWornBy(CurrentHero?.HeroId ?? 0, EquipmentType.Weapon);

    /// <summary>Shows a rising text for each displayed stat that has changed, with the change that was announced.</summary>
    private static void ShowStatChanges(Dictionary<StatType, float> oldStats, Dictionary<StatType, float> newStats)
    {
        foreach (var (stat, value) in newStats)
        {
            var change = StatFormatter.RoundAsDisplayed(stat, value) - StatFormatter.RoundAsDisplayed(stat, oldStats.GetValueOrDefault(stat));
            if (change == 0 || StatFormatter.GetStatName(stat) is not { Length: > 0 } name) continue;
            var amount = StatFormatter.FormatStat(stat, MathF.Abs(change));
            PopupManager.Instance.StatChangeTexts.ShowStatChange(
                change > 0 ? $"<color=#20D712>+{amount} {name}</color>" : $"<color=#FF0D00>-{amount} {name}</color>");
        }
    }

    private void OnItemPressed(IInventoryEntry item)
    {
        if (IsSelling) SaleItems.Add(item);
        else if (item == _selected && World.Time.UnscaledNow - _selectionTime < MaxDoublePressSeconds) Actions.PerformMainAction();
        else if (!RewardDetails.TryOpenConversion(item)) Select(item);
    }

    /// <summary>Selects the item in an equipment slot, and filters the bag by that slot.</summary>
    private void SelectSlot(EquipmentType slot, IInventoryEntry? worn)
    {
        if (IsSelling) EndSale();
        Bag.FilterBySlot(slot);
        Select(worn);
        HeroView.Highlight(slot);
    }

    private void SwitchHero(int step)
    {
        var heroes = DataAccountPlayer.PlayerHeroes!.GetOwnedHeroIds();
        Select(null);
        SetCurrentHero(heroes[(heroes.IndexOf(CurrentHero!.HeroId) + step + heroes.Count) % heroes.Count]);
    }

    private void Select(IInventoryEntry? item)
    {
        (_selected, _selectionTime) = (item, World.Time.UnscaledNow);
        Bag.Selected = item;
        if (item is null)
        {
            ItemPanel.Hide();
            HeroView.Highlight(EquipmentType.None);
            HeroView.Compare(null);
            return;
        }
        ItemPanel.Open();
        ItemView.ScrollTo(Vector2.Zero);
        ShowSelected(item);
    }

    private void ShowSelected(IInventoryEntry item)
    {
        ItemDetails.Show(item, CurrentHero);
        Actions.Show(item);
        var record = ItemRecords.Find(item.GetResourceType(), item.GetId());
        var slot = record?.Slot ?? EquipmentType.None;
        HeroView.Highlight(slot);
        HeroView.Compare(record?.CanBeWornBy(CurrentHero!.HeroId, slot) != true ? null : item switch
        {
            EquipmentPiece piece => CurrentHero!.WithEquipment(slot, piece),
            Resource { Type: ResourceType.Costume } costume => CurrentHero!.WithCostume(costume.Id),
            _ => null,
        });
    }

    private void Refresh()
    {
        if (!IsOpened || DataAccountPlayer.PlayerInventory is not { } bag || CurrentHero is not { } hero) return;
        Bag.Show();
        HeroView.Show(hero);
        ShowTabButtons();
        OtherHeroesDot.ActiveSelf = DataAccountPlayer.PlayerHeroes!.Heroes.Exists(other => other.HeroId != hero.HeroId && ItemHelper.HasFillableSlot(other));
        NextHeroButton.Object.ActiveSelf = PreviousHeroButton.Object.ActiveSelf = DataAccountPlayer.PlayerHeroes.Heroes.Count > 1;
        // The selected item may have been sold or used up, or replaced by new data from the server.
        if (_selected is EquipmentPiece piece) UpdateSelected(DataAccountPlayer.Account.FindGear(piece.UId));
        else if (_selected is Resource { Type: not ResourceType.Money } item)
            UpdateSelected(bag.Has(item) ? new Resource(item.Type, item.Id, Math.Max(1, bag.GetCount(item.Type, item.Id))) : null);
    }

    /// <summary>Shows the buttons that apply to the current tab as a whole.</summary>
    private void ShowTabButtons()
    {
        if (DataAccountPlayer.PlayerInventory is not { } bag || CurrentHero is not { } hero) return;
        var isGear = Bag.Tab == InventoryTab.Equipment;
        EquipBestButton.ActiveSelf = isGear && BestGear.FindUpgrades(hero, bag).Count > 0;
        BestEquippedButton.ActiveSelf = isGear && !EquipBestButton.ActiveSelf;
        FuseButton.ActiveSelf = isGear || Bag.Tab == InventoryTab.Rune;
        SaleButton.ActiveSelf = Bag.Tab != InventoryTab.Costume;
        // The sale buttons add only gear.
        SaleButtons.ActiveSelf = IsSelling && isGear;
    }

    private void UpdateSelected(IInventoryEntry? item)
    {
        if (item is null) Select(null);
        else
        {
            _selected = Bag.Selected = item;
            ShowSelected(item);
        }
    }
}
