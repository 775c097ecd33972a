namespace Eightfold;

/// <summary>
/// Action buttons for the selected item. Buttons that don't apply are hidden. The golden main button offers the most
/// likely action.
/// </summary>
public sealed class ItemActions : SceneComponent
{
    /// <summary>Fraction of combat power. If equipping an item loses more, the player is asked for confirmation.</summary>
    private const float NoticedLoss = 0.02f;

    private ICellViewInventoryData _entry = Resource.None;
    private Action? _main;

    [FromTemplate] private Button MainButton { get; set; } = null!;
    [FromTemplate] private Text MainLabel { get; set; } = null!;
    [FromTemplate] private Button SellButton { get; set; } = null!;
    [FromTemplate] private Button TakeOffButton { get; set; } = null!;
    [FromTemplate] private Button LockButton { get; set; } = null!;
    [FromTemplate] private Image LockIcon { get; set; } = null!;

    /// <summary>Buttons that open the forge.</summary>
    [FromTemplate] private SceneObject Ways { get; set; } = null!;
    [FromTemplate] private Button EnhanceButton { get; set; } = null!;
    [FromTemplate] private Button AwakenButton { get; set; } = null!;
    [FromTemplate] private Button RunesButton { get; set; } = null!;
    [FromTemplate] private Button BonusesButton { get; set; } = null!;

    /// <summary>Tells which hero can wear the item, if the current one can't.</summary>
    [FromTemplate] private Text Hint { get; set; } = null!;

    /// <summary>Button that equips the item; null if it can't be equipped.</summary>
    public UiTransform? EquipRect => _main == Equip && IsActive ? MainButton.Rect : null;

    /// <summary>Button that opens the forge with the equipped weapon; null if another item is selected.</summary>
    public UiTransform? ForgeRect => IsActive && SlotWorn() == EquipmentType.Weapon && MainButton.IsActive ? MainButton.Rect : null;

    private static PlayerHero? Wearer => ModuleUIEquipment.Wearer;

    public void Show(ICellViewInventoryData entry)
    {
        _entry = entry;
        var (type, piece, record) = (entry.GetTypeResource(), entry as PlayerEquipment, ItemRecords.Find(entry.GetTypeResource(), entry.GetId()));
        var isWorn = SlotWorn() != EquipmentType.None;
        var only = type is TypeResources.Equipment or TypeResources.Costume ? record?.RequiredHeroId ?? -1 : -1;
        Hint.Content = only >= 0 && only != Wearer?.HeroId
            ? UtilityGame.Format("only_hero_wears".Localize(), HeroBannerInfo.Of(only).GetHeroNameLocalized())
            : "";
        Hint.Object.ActiveSelf = Hint.Content.Length > 0;
        ShowWays(piece, record?.Rarity ?? RarityType.None, isWorn);
        SellButton.Object.ActiveSelf = !isWorn && (piece is { IsLock: false } || RewardLists.GetSellReward(entry).Value > 0);
        TakeOffButton.Object.ActiveSelf = isWorn;
        LockButton.Object.ActiveSelf = piece is not null;
        LockIcon.Color = piece is { IsLock: true } ? Ink.Gold : Ink.Bright;
        LockIcon.Sprite = World.Assets.Sprite(piece is { IsLock: true } ? "common/glyph_lock" : "common/glyph_unlock");
        var (label, action) = MainOf(type, piece, isWorn, only);
        SetMain(label, action);
    }

    /// <summary>Performs the action of the main button.</summary>
    public void DoMain() => _main?.Invoke();

    public void Equip()
    {
        var (entry, piece) = (_entry, _entry as PlayerEquipment);
        var slot = ItemRecords.Find(entry.GetTypeResource(), entry.GetId())!.Slot;
        var power = UnitStatsDisplay.GetCombatPower(Wearer!);
        var loss = piece is null ? 0 : power - UnitStatsDisplay.GetCombatPower(Wearer!.WithEquipment(slot, piece));
        if (loss > NoticedLoss * power)
            PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format("sure_to_wear_weaker".Localize(), Math.Round(loss)), PutOn, isYesNo: true);
        else PutOn();

        void PutOn() => Wear(slot, piece?.UId ?? entry.GetId());
    }

    protected override void OnCreated()
    {
        MainButton.Clicked.Add(_ => DoMain());
        TakeOffButton.Clicked.Add(_ => Wear(SlotWorn(), Equipping.NoItem));
        SellButton.Clicked.Add(_ => Sell());
        LockButton.Clicked.Add(_ => SwitchLock());
        EnhanceButton.Clicked.Add(_ => Open(ForgeWay.Enhance));
        AwakenButton.Clicked.Add(_ => Open(ForgeWay.Awaken));
        RunesButton.Clicked.Add(_ => Open(ForgeWay.Runes));
        BonusesButton.Clicked.Add(_ => Open(ForgeWay.Bonuses));
    }

    private static void Wear(EquipmentType slot, int id) => HeroInteractsHandler.EquipHeroItem(Wearer!.HeroId, slot, id);

    private static void Send(ICellViewInventoryData entry)
    {
        if (entry.GetTypeResource() == TypeResources.Costume) ItemInteractsHandler.SellCostume(entry.GetId());
        else ItemInteractsHandler.SellItem(ItemSellMessage.Of(entry));
    }

    private static List<Resource> PriceOf(ICellViewInventoryData entry) => entry is PlayerEquipment
        ? Resource.Combine(RewardLists.GetEquipmentSellReward(entry))
        : [RewardLists.GetSellReward(entry)];

    /// <summary>Shows the forge buttons, except for the operation that the main button offers.</summary>
    private void ShowWays(PlayerEquipment? piece, RarityType rarity, bool isWorn)
    {
        Ways.ActiveSelf = piece is not null;
        if (piece is null) return;
        EnhanceButton.Object.ActiveSelf = !isWorn && piece.Level < DataAccountPlayer.Rules.MaxLevelOf(piece);
        AwakenButton.Object.ActiveSelf = Loaders.AwakenData.Get()!.GetNextStep(piece, rarity) is not null;
        RunesButton.Object.ActiveSelf = piece.ListSocket.Count > 0;
        BonusesButton.Object.ActiveSelf = piece.AwakenOpt is not null || piece.ListOpt.Count > 0;
    }

    private void SetMain(string label, Action? action)
    {
        _main = action;
        MainButton.Object.ActiveSelf = label != "";
        MainButton.Interactable = action is not null;
        MainLabel.Content = label;
    }

    /// <summary>Chooses the action of the main button: enhance, fuse, or equip.</summary>
    private (string Label, Action? Action) MainOf(TypeResources type, PlayerEquipment? piece, bool isWorn, int only)
    {
        if (isWorn)
            return piece is null || piece.Level >= DataAccountPlayer.Rules.MaxLevelOf(piece)
                ? ("", null)
                : ("enhance".Localize(), () => Open(ForgeWay.Enhance));
        if (type == TypeResources.Rune) return ("fuse".Localize(), Fuse);
        if (type is not (TypeResources.Equipment or TypeResources.Costume)) return ("", null);
        if (only < 0 || only == Wearer?.HeroId) return ("equip".Localize(), Equip);
        if (DataAccountPlayer.PlayerHeroes?.IsUnlock(only) != true) return ("equip".Localize(), null);
        return (UtilityGame.Format("to_hero".Localize(), HeroBannerInfo.Of(only).GetHeroNameLocalized()),
            () => Object.GetInParents<ModuleUIEquipment>()!.SetCurrentHero(only));
    }

    /// <summary>Opens the forge with the selected piece of gear.</summary>
    private void Open(ForgeWay way) => ForgeScreen.Open(way, (PlayerEquipment)_entry);

    private void Fuse()
    {
        if (ItemHelper.GetRarityByResource(TypeResources.Rune, _entry.GetId()) == RarityType.Ultimate)
            AndroidUtils.ShowToast("fusion_rune_max_quality".Localize());
        else ForgeScreen.Open(ForgeWay.FuseRunes, first: _entry);
    }

    /// <summary>Asks for confirmation, and a second time for valuable items.</summary>
    private void Sell()
    {
        var entry = ItemHelper.OneOf(_entry);
        PopupManager_uGUI.Instance.OpenNotificationWithReward(
            null, UtilityGame.Format("are_you_sure_to_dismantle".Localize(), 1, ItemHelper.GetTitle(entry)), PriceOf(entry),
            () => Parting.AskIfDear([entry], "sure_to_sell_high_quality_item", () => Send(entry)));
    }

    /// <summary>Slot in which the current hero wears the item; None if the hero doesn't.</summary>
    private EquipmentType SlotWorn()
    {
        if (Wearer is not { } hero) return EquipmentType.None;
        if (_entry is PlayerEquipment piece) return hero.GetEquipment(piece.UId, out var slot, out _) ? (EquipmentType)slot : EquipmentType.None;
        return _entry.GetTypeResource() == TypeResources.Costume && hero.Skin == _entry.GetId() ? EquipmentType.Skin : EquipmentType.None;
    }

    private void SwitchLock()
    {
        if (_entry is not PlayerEquipment piece) return;
        LockButton.Interactable = false;
        ItemInteractsHandler.LockItem(piece.UId, !piece.IsLock, () =>
        {
            LockButton.Interactable = true;
            BagSignals.ChangeInventoryEquipment.Post();
        });
    }
}
