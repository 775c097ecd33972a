/*
 * Decides which action buttons fit the shown entry and carries out what they ask for. Show stores
 * the entry and sets the visibility of the buttons, and the handlers later act on that stored
 * entry. Wearing goes to HeroInteractsHandler for the hero in ModuleUIEquipment.Wearer, while
 * locking and selling go to ItemInteractsHandler with a callback. The popup can show another entry
 * before such a callback runs, so the callbacks compare the entry again before they touch the
 * popup.
 */
namespace Eightfold;

/// <summary>What the player can do with a thing of his bag: each button is there only where it has a use.</summary>
public sealed class ItemActions : SceneComponent
{
    private static readonly Color Locked = Color.Hex("#FFD06A");
    private static readonly Color Unlocked = Color.Hex("#6A7289");

    /// <summary>
    /// Entry that the buttons act on, replaced by each call of Show.
    /// </summary>
    private ICellViewInventoryData _entry = Resource.None;

    [FromTemplate] private AnimatorUGUIPanel Popup { get; set; } = null!;
    [FromTemplate] private Button EquipButton { get; set; } = null!;
    [FromTemplate] private SceneObject UnEquipButton { get; set; } = null!;

    /// <summary>What is only done with gear.</summary>
    [FromTemplate] private SceneObject More { get; set; } = null!;

    [FromTemplate] private SceneObject EnhanceButton { get; set; } = null!;
    [FromTemplate] private SceneObject AwakenButton { get; set; } = null!;
    [FromTemplate] private SceneObject ResetStatButton { get; set; } = null!;
    [FromTemplate] private SceneObject RuneFusionButton { get; set; } = null!;
    [FromTemplate] private SceneObject SellButton { get; set; } = null!;
    [FromTemplate] private Button LockButton { get; set; } = null!;
    [FromTemplate] private Image LockIcon { get; set; } = null!;

    /// <summary>
    /// Null while the button is hidden or disabled, so callers get a position only when the entry
    /// can be equipped.
    /// </summary>
    public UiTransform? EquipRect => EquipButton.Object.IsActive && EquipButton.Interactable ? EquipButton.Rect : null;

    private RarityType Rarity => ItemHelper.GetRarityByResource(_entry.GetTypeResource(), _entry.GetId());

    /// <param name="isOwn">Without, there is nothing to be done.</param>
    public void Show(ICellViewInventoryData entry, bool isOwn)
    {
        // Stored first, because Rarity and SlotWorn read it further down.
        _entry = entry;
        var (type, rarity, awaken) = (entry.GetTypeResource(), Rarity, Loaders.AwakenData.Get()!);
        var piece = entry as PlayerEquipment;
        var isWearable = piece is not null || type == TypeResources.Costume;
        // The type decides as well as ownership: an owned entry that is neither gear, costume,
        // rune nor enhance crystal hides the whole component.
        Object.ActiveSelf = isOwn && (isWearable || type is TypeResources.Rune or TypeResources.EnhanceCrystal);
        var isWorn = isWearable && SlotWorn() != EquipmentType.None;
        UnEquipButton.ActiveSelf = isWorn;
        EquipButton.Object.ActiveSelf = isWearable && !isWorn;
        // A negative limit admits any hero, otherwise the ids must match: with limit 3, the button
        // works for hero 3 and is disabled for hero 4 or without a wearer. An item without a
        // record can't be equipped.
        EquipButton.Interactable = isWearable && ItemRecords.Find(type, entry.GetId())?.HeroLimit is { } only
            && (only < 0 || only == ModuleUIEquipment.Wearer?.HeroId);
        // Hidden once the piece reaches the maximum level for its rarity; the awaken button does
        // the same with stars.
        EnhanceButton.ActiveSelf = piece is not null && piece.Level < awaken.GetMaxLevel(piece, rarity);
        More.ActiveSelf = piece is not null;
        AwakenButton.ActiveSelf = piece is not null && piece.AwakenStar < awaken.GetMaxStar(rarity);
        // There has to be something to reset: an awakening option or at least one entry in
        // ListOpt.
        ResetStatButton.ActiveSelf = piece is not null && (piece.AwakenOpt is not null || piece.ListOpt.Count > 0);
        RuneFusionButton.ActiveSelf = type == TypeResources.Rune;
        SellButton.ActiveSelf = piece is { LockState: 0 } && !isWorn || UtilityGame.GetSellReward(entry).Value > 0 && !IsWornByAnybody(entry);
        LockButton.Object.ActiveSelf = isOwn && piece is not null;
        // Ends the block that SwitchLock sets while its request is running.
        LockButton.Interactable = true;
        LockIcon.Color = piece is { LockState: 1 } ? Locked : Unlocked;
    }

    /// <summary>Leads to the screen where that is done.</summary>
    public void Open(MainMenuPanelType screen)
    {
        Popup.Close();
        MainMenuCanvas.Instance?.OpenAndKeepParentWithTopBar(screen);
    }

    /// <summary>The hero whose gear is looked at wears it from now on.</summary>
    public void Equip()
    {
        var type = _entry.GetTypeResource();
        // Gear is identified by the unique id of the piece, a costume by its item id.
        Wear(ItemRecords.Find(type, _entry.GetId())!.ItemType, _entry is PlayerEquipment piece ? piece.UId : _entry.GetId());
    }

    public void UnEquip() => Wear(SlotWorn(), Wearing.Nothing);

    /// <summary>
    /// A rune of the highest fusible rarity gets a message instead of the fusion screen.
    /// </summary>
    public void Fuse()
    {
        if (Rarity == RarityType.Ultimate) AndroidUtils.ShowToast("fusion_rune_max_quality".Localize());
        else Open(MainMenuPanelType.RuneFusionPanel);
    }

    /// <summary>Asks first, and twice about something rare.</summary>
    public void Sell()
    {
        // Copied before asking, so that the answer applies to the entry named in the question even
        // if the popup shows another one by then.
        var (entry, rarity) = (_entry, Rarity);
        var name = $"<color=#{ItemHelper.GetStringColorRarity(rarity)}>{UtilityGame.GetLocalizeFromType(entry.GetTypeResource(), entry.GetId())}</color>";
        PopupManager_uGUI.Instance.OpenNotificationWithReward(
            null, UtilityGame.Format("are_you_sure_to_dismantle".Localize(), 1, name), PriceOf(entry), () =>
            {
                // Rarities below Unique are sent after the first confirmation; Unique and those
                // above it need a second one.
                if (rarity < RarityType.Unique) Send(entry);
                else PopupManager_uGUI.Instance.OpenNotification("sure_to_sell_high_quality_item".Localize(), () => Send(entry), isYesNo: true);
            });
    }

    protected override void OnCreated() => LockButton.Clicked.Add(_ => SwitchLock());

    /// <summary>Where the same hero wears it; None when he doesn't.</summary>
    private EquipmentType SlotWorn()
    {
        // The last comparison looks at the id alone, not at the type, so Show calls this only for
        // gear and costumes.
        if (ModuleUIEquipment.Wearer is not { } hero) return EquipmentType.None;
        if (_entry is PlayerEquipment piece) return hero.GetEquipment(piece.UId, out var slot, out _) ? (EquipmentType)slot : EquipmentType.None;
        return hero.Skin == _entry.GetId() ? EquipmentType.Skin : EquipmentType.None;
    }

    /// <summary>
    /// Needs a wearer, since the request is made for that hero's id. UnEquip passes Wearing.Nothing
    /// as the id to empty the slot.
    /// </summary>
    private void Wear(EquipmentType slot, int id)
    {
        Popup.Close();
        HeroInteractsHandler.EquipHeroItem(ModuleUIEquipment.Wearer!.HeroId, slot, id);
    }

    private void SwitchLock()
    {
        if (_entry is not PlayerEquipment piece) return;
        // Prevents a second press while the request is running. The next Show enables the button
        // again.
        LockButton.Interactable = false;
        ItemInteractsHandler.LockItem(piece.UId, piece.LockState == 0, () =>
        {
            // Looks the piece up again to show its current lock state, and keeps the old object if
            // the account no longer has it. If another entry is shown by now, it is left alone.
            if (_entry == piece) Show(DataAccountPlayer.Own.FindPiece(piece.UId) ?? piece, isOwn: true);
        });
    }

    /// <summary>
    /// Gear can give several resources, which are combined; other entries give a single one.
    /// </summary>
    private static List<Resource> PriceOf(ICellViewInventoryData entry) => entry is PlayerEquipment
        ? UtilityGame.CombineResource(UtilityGame.GetEquipmentSellReward(entry))
        : [UtilityGame.GetSellReward(entry)];

    /// <summary>
    /// Compares a costume with the skins of all heroes of the account, not just the current wearer.
    /// The result is false for other types and while there is no hero list.
    /// </summary>
    private static bool IsWornByAnybody(ICellViewInventoryData entry) => entry.GetTypeResource() == TypeResources.Costume
        && DataAccountPlayer.PlayerHeroes?.Heroes.Exists(hero => hero.Skin == entry.GetId()) == true;

    private void Send(ICellViewInventoryData entry)
    {
        if (entry.GetTypeResource() == TypeResources.Costume) ItemInteractsHandler.SellCostume(entry.GetId(), Sold);
        else ItemInteractsHandler.SellItem(ItemSellMessage.Of(entry), Sold);

        // Meanwhile the popup may show something else: then it stays.
        void Sold()
        {
            if (_entry == entry) MainMenuCanvas.Instance?.ControllerPanel.Close(Popup);
        }
    }
}
