namespace Eightfold;

/// <summary>
/// Action buttons for the selected item. Buttons that don't apply are hidden. The golden main button offers the most
/// likely action.
/// </summary>
public sealed class ItemActions : SceneComponent
{
    /// <summary>Loss of combat power above which the player has to confirm that an item is equipped, as a fraction of the hero's power.</summary>
    private const float ConfirmedPowerLossFraction = 0.02f;

    private IInventoryEntry _item = Resource.None;
    private Action? _mainAction;

    [FromTemplate] private Button MainButton { get; set; } = null!;
    [FromTemplate] private Text MainLabel { get; set; } = null!;
    [FromTemplate] private Button SellButton { get; set; } = null!;
    [FromTemplate] private Button TakeOffButton { get; set; } = null!;
    [FromTemplate] private Button LockButton { get; set; } = null!;
    [FromTemplate] private Image LockIcon { get; set; } = null!;

    /// <summary>Buttons that open the forge.</summary>
    [FromTemplate] private SceneObject ForgeButtons { get; set; } = null!;
    [FromTemplate] private Button EnhanceButton { get; set; } = null!;
    [FromTemplate] private Button AwakenButton { get; set; } = null!;
    [FromTemplate] private Button RunesButton { get; set; } = null!;
    [FromTemplate] private Button BonusesButton { get; set; } = null!;

    /// <summary>Tells which hero can wear the item, if the current one can't.</summary>
    [FromTemplate] private Text RequiredHeroText { get; set; } = null!;

    /// <summary>Button that equips the item; null if it can't be equipped.</summary>
    public UiTransform? EquipButtonRect => _mainAction == Equip && IsActive ? MainButton.Rect : null;

    /// <summary>Button that opens the forge with the equipped weapon; null if another item is selected.</summary>
    public UiTransform? ForgeButtonRect => IsActive && GetEquippedSlot() == EquipmentType.Weapon && MainButton.IsActive ? MainButton.Rect : null;

    private static PlayerHero? CurrentHero => ModuleUIEquipment.CurrentHero;

    public void Show(IInventoryEntry item)
    {
        _item = item;
        var (type, piece, record) = (item.GetResourceType(), item as EquipmentPiece, ItemRecords.Find(item.GetResourceType(), item.GetId()));
        var isWorn = GetEquippedSlot() != EquipmentType.None;
        var requiredHeroId = type is ResourceType.Equipment or ResourceType.Costume ? record?.RequiredHeroId ?? -1 : -1;
        RequiredHeroText.Content = requiredHeroId >= 0 && requiredHeroId != CurrentHero?.HeroId
            ? UtilityGame.Format("only_hero_wears".Localize(), HeroProfile.Of(requiredHeroId).GetLocalizedName())
            : "";
        RequiredHeroText.Object.ActiveSelf = RequiredHeroText.Content.Length > 0;
        ShowForgeButtons(piece, record?.Rarity ?? RarityType.None, isWorn);
        SellButton.Object.ActiveSelf = !isWorn && (piece is { IsLocked: false } || RewardHelper.GetSalePrice(item).Value > 0);
        TakeOffButton.Object.ActiveSelf = isWorn;
        LockButton.Object.ActiveSelf = piece is not null;
        LockIcon.Color = piece is { IsLocked: true } ? TextColors.Gold : TextColors.Primary;
        LockIcon.Sprite = World.Assets.Sprite(piece is { IsLocked: true } ? "common/glyph_lock" : "common/glyph_unlock");
        var (label, action) = GetMainAction(type, piece, isWorn, requiredHeroId);
        SetMainButton(label, action);
    }

    /// <summary>Performs the action of the main button.</summary>
    public void PerformMainAction() => _mainAction?.Invoke();

    public void Equip()
    {
        var (item, piece) = (_item, _item as EquipmentPiece);
        var slot = ItemRecords.Find(item.GetResourceType(), item.GetId())!.Slot;
        // Rounded before the subtraction, like the change that the screen shows.
        var power = Math.Round(HeroStatCalculator.GetCombatPower(CurrentHero!));
        var loss = piece is null ? 0 : power - Math.Round(HeroStatCalculator.GetCombatPower(CurrentHero!.WithEquipment(slot, piece)));
        if (loss > ConfirmedPowerLossFraction * power)
            PopupManager.Instance.OpenNotification(UtilityGame.Format("sure_to_wear_weaker".Localize(), loss.Format()), PutOn, isYesNo: true);
        else PutOn();

        void PutOn() => EquipInSlot(slot, piece?.UId ?? item.GetId());
    }

    protected override void OnCreated()
    {
        MainButton.Clicked.Add(_ => PerformMainAction());
        TakeOffButton.Clicked.Add(_ => EquipInSlot(GetEquippedSlot(), Equipping.NoItem));
        SellButton.Clicked.Add(_ => Sell());
        LockButton.Clicked.Add(_ => ToggleLock());
        EnhanceButton.Clicked.Add(_ => OpenForge(ForgeMode.Enhance));
        AwakenButton.Clicked.Add(_ => OpenForge(ForgeMode.Awaken));
        RunesButton.Clicked.Add(_ => OpenForge(ForgeMode.ChangeRunes));
        BonusesButton.Clicked.Add(_ => OpenForge(ForgeMode.RerollBonuses));
    }

    private static void EquipInSlot(EquipmentType slot, int id) => HeroRequests.EquipHeroItem(CurrentHero!.HeroId, slot, id);

    private static void SendSale(IInventoryEntry item)
    {
        if (item.GetResourceType() == ResourceType.Costume) BagItemRequests.SellCostume(item.GetId());
        else BagItemRequests.SellItem(ItemSellMessage.Create(item));
    }

    private static List<Resource> SalePriceOf(IInventoryEntry item) => item is EquipmentPiece
        ? Resource.Combine(RewardHelper.GetGearSalePrice(item))
        : [RewardHelper.GetSalePrice(item)];

    /// <summary>Shows the forge buttons, except for the operation that the main button offers.</summary>
    private void ShowForgeButtons(EquipmentPiece? piece, RarityType rarity, bool isWorn)
    {
        ForgeButtons.ActiveSelf = piece is not null;
        if (piece is null) return;
        EnhanceButton.Object.ActiveSelf = !isWorn && piece.Level < DataAccountPlayer.Rules.MaxLevelWithCurrentStars(piece);
        AwakenButton.Object.ActiveSelf = AssetPaths.AwakenData.Get()!.GetNextStep(piece, rarity) is not null;
        RunesButton.Object.ActiveSelf = piece.Sockets.Count > 0;
        BonusesButton.Object.ActiveSelf = piece.AwakeningBonus is not null || piece.Bonuses.Count > 0;
    }

    private void SetMainButton(string label, Action? action)
    {
        _mainAction = action;
        MainButton.Object.ActiveSelf = label != "";
        MainButton.Interactable = action is not null;
        MainLabel.Content = label;
    }

    /// <summary>Returns the action of the main button: enhance, fuse, equip, or switch to the hero who can wear the item.</summary>
    private (string Label, Action? Action) GetMainAction(ResourceType type, EquipmentPiece? piece, bool isWorn, int requiredHeroId)
    {
        if (isWorn)
            return piece is null || piece.Level >= DataAccountPlayer.Rules.MaxLevelWithCurrentStars(piece)
                ? ("", null)
                : ("enhance".Localize(), () => OpenForge(ForgeMode.Enhance));
        if (type == ResourceType.Rune) return ("fuse".Localize(), Fuse);
        if (type is not (ResourceType.Equipment or ResourceType.Costume)) return ("", null);
        if (requiredHeroId < 0 || requiredHeroId == CurrentHero?.HeroId) return ("equip".Localize(), Equip);
        if (DataAccountPlayer.PlayerHeroes?.IsUnlocked(requiredHeroId) != true) return ("equip".Localize(), null);
        return (UtilityGame.Format("to_hero".Localize(), HeroProfile.Of(requiredHeroId).GetLocalizedName()),
            () => Object.GetInParents<ModuleUIEquipment>()!.SetCurrentHero(requiredHeroId));
    }

    /// <summary>Opens the forge with the selected piece of gear.</summary>
    private void OpenForge(ForgeMode mode) => ForgeScreen.Open(mode, (EquipmentPiece)_item);

    private void Fuse()
    {
        if (ItemHelper.GetRarity(ResourceType.Rune, _item.GetId()) == RarityType.Ultimate)
            Toasts.Show("fusion_rune_max_quality".Localize());
        else ForgeScreen.Open(ForgeMode.FuseRunes, selected: _item);
    }

    /// <summary>Sells the item after the player has confirmed it. Valuable items need a second confirmation.</summary>
    private void Sell()
    {
        var item = ItemHelper.WithSingleCount(_item);
        PopupManager.Instance.OpenNotificationWithReward(
            null, UtilityGame.Format("are_you_sure_to_dismantle".Localize(), 1, ItemHelper.GetTitle(item)), SalePriceOf(item),
            () => SpendingPrompt.ConfirmIfValuable([item], "sure_to_sell_high_quality_item", () => SendSale(item)));
    }

    /// <summary>Slot in which the current hero wears the item; None if the hero doesn't.</summary>
    private EquipmentType GetEquippedSlot()
    {
        if (CurrentHero is not { } hero) return EquipmentType.None;
        if (_item is EquipmentPiece piece) return hero.TryGetEquipment(piece.UId, out var slot, out _) ? (EquipmentType)slot : EquipmentType.None;
        return _item.GetResourceType() == ResourceType.Costume && hero.CostumeId == _item.GetId() ? EquipmentType.Skin : EquipmentType.None;
    }

    private void ToggleLock()
    {
        if (_item is not EquipmentPiece piece) return;
        LockButton.Interactable = false;
        BagItemRequests.LockItem(piece.UId, !piece.IsLocked, () =>
        {
            LockButton.Interactable = true;
            BagSignals.BagChanged.Post();
        });
    }
}
