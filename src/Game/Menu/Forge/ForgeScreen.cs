/*
 * Hosts one view per forge operation and draws the frame around it. Open stores the piece's id and
 * calls SwitchMode, which activates the matching view, resets its selection and refreshes. Refresh
 * lets the current view show itself, then reads its texts, items, chances and planned change. The
 * selection lives in the views: a press on an item goes to the view's Select, followed by another
 * Refresh, and the main button calls its Execute. Tabs, Views and the comparisons with FuseGear
 * all rely on the order of ForgeMode, so they must be changed together with it.
 */
namespace Eightfold;

/// <summary>Forge screen: the piece floats over the anvil, with a preview of the result below. The selectable items are on the right.</summary>
public sealed class ForgeScreen : AnimatedPanel, IInventoryScreen
{
    /// <summary>
    /// Open looks up the panel by index, so a mode without an entry here would throw.
    /// </summary>
    private static readonly Dictionary<ForgeMode, PanelType> Panels = new()
    {
        [ForgeMode.Enhance] = PanelType.ItemEnhancePanel, [ForgeMode.Awaken] = PanelType.AwakenItemPanel,
        [ForgeMode.ChangeRunes] = PanelType.RuneEmbedPanel,
        [ForgeMode.RerollBonuses] = PanelType.RerollBonusesScreen, [ForgeMode.FuseGear] = PanelType.FuseThreeItems,
        [ForgeMode.FuseEnhancedPairs] = PanelType.FuseItemPairs, [ForgeMode.FuseRunes] = PanelType.RuneFusionPanel,
    };

    /// <summary>
    /// Filled in OnCreated from the children of Tabs. The position in the list is used as the
    /// number of the mode, so the template must keep the tabs in that order.
    /// </summary>
    private readonly List<Toggle> _tabs = [];
    /// <summary>
    /// Only the id is stored. Piece looks it up on each access and so reflects the account's
    /// current data, or becomes null once the piece is gone. It is 0 if the forge was opened
    /// without a piece.
    /// </summary>
    private int _pieceUId;

    /// <summary>Current operation. The template sets the initial one.</summary>
    public ForgeMode Mode { get; set; }

    public EquipmentPiece? Piece => DataAccountPlayer.Account.FindGear(_pieceUId);

    private ForgeModeView CurrentView => Views[(int)Mode];

    /// <summary>Views of the operations, in the order of <see cref="ForgeMode"/>.</summary>
    [FromTemplate] private ForgeModeView[] Views { get; set; } = [];
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;

    /// <summary>Image over the anvil.</summary>
    [FromTemplate] private Image AnvilImage { get; set; } = null!;

    /// <summary>Animation of the hammer.</summary>
    [FromTemplate] private SceneObject HammerAnimation { get; set; } = null!;

    [FromTemplate] private SceneObject FullSuccessEffect { get; set; } = null!;
    [FromTemplate] private SceneObject Anvil { get; set; } = null!;
    [FromTemplate] private Text SelectionTitle { get; set; } = null!;
    [FromTemplate] private Text SelectionCount { get; set; } = null!;
    [FromTemplate] private Text HintText { get; set; } = null!;
    [FromTemplate] private ModuleShowInventory Inventory { get; set; } = null!;
    [FromTemplate] private Button ChancesButton { get; set; } = null!;
    [FromTemplate] private Button ActionButton { get; set; } = null!;
    [FromTemplate] private Text ActionLabel { get; set; } = null!;
    [FromTemplate] private Text PriceText { get; set; } = null!;
    [FromTemplate] private Image PriceIcon { get; set; } = null!;

    /// <param name="piece">Piece of gear to work on; null for fusions.</param>
    /// <param name="selected">Item that is selected for the fusion from the start.</param>
    public static void Open(ForgeMode mode, EquipmentPiece? piece = null, IInventoryEntry? selected = null)
    {
        if (MainMenuCanvas.Open<ForgeScreen>(Panels[mode]) is not { } forge) return;
        // The order matters: SwitchMode needs the id to find out which tabs fit the piece, and it
        // resets the selection, so the preselected item can only be chosen after it.
        forge._pieceUId = piece?.UId ?? 0;
        forge.SwitchMode(mode);
        if (selected is not null) forge.Select(selected);
    }

    bool IInventoryScreen.IsLockItem(InventoryCell cell) => !CurrentView.CanSelect(cell.Entry!);

    bool IInventoryScreen.TakesStacks => Mode == ForgeMode.Enhance;

    /// <summary>For "enhance": first the button that selects materials automatically, then the one that enhances the piece.</summary>
    public override UiTransform? FindTutorialTarget(string target) => target != "enhance" ? base.FindTutorialTarget(target)
        : CurrentView.OrNull() is not EnhanceView view ? null : ActionButton.Interactable ? ActionButton.Rect : view.FillButton;

    /// <summary>Updates the whole screen, including price and chances.</summary>
    public void Refresh() => Refresh(scrollsToTop: false);

    /// <summary>Plays the full success animation.</summary>
    public void Celebrate() => Celebrate(isFullEffect: true);

    /// <param name="isFullEffect">False for an intermediate step, which gets a smaller animation.</param>
    public void Celebrate(bool isFullEffect)
    {
        SoundManager.Instance.PlaySound(isFullEffect ? SoundType.LevelUpHero : SoundType.EquipItemButton);
        FullSuccessEffect.ActiveSelf = isFullEffect;
        HammerAnimation.Restart();
        Refresh();
    }

    /// <summary>Switches to another operation for the same piece.</summary>
    public void SwitchMode(ForgeMode mode)
    {
        // Set before the tab is turned on below. The tab's handler calls SwitchMode only if the
        // mode differs, so this keeps it from running again for the same change.
        Mode = mode;
        for (var i = 0; i < _tabs.Count; i++)
        {
            _tabs[i].Object.ActiveSelf = IsAvailable((ForgeMode)i, Piece);
            Views[i].Object.ActiveSelf = i == (int)mode;
        }
        _tabs[(int)mode].On = true;
        Title.Content = (mode < ForgeMode.FuseGear ? "forge" : "fuse").Localize();
        Anvil.ActiveSelf = mode != ForgeMode.FuseEnhancedPairs;
        MainMenuCanvas.ShowMoney(mode == ForgeMode.RerollBonuses ? TopBarLayout.Bonuses : TopBarLayout.Equipment);
        CurrentView.ResetSelection();
        Refresh(scrollsToTop: true);
    }

    protected override void OnCreated()
    {
        // The views reach the current piece and mode through this reference, so they need it
        // before one of them is shown.
        foreach (var view in Views) view.Forge = this;
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, tab) in _tabs.Index())
            tab.Changed.Add(isOn =>
            {
                if (isOn && Mode != (ForgeMode)i) SwitchMode((ForgeMode)i);
            });
        ActionButton.Clicked.Add(_ => CurrentView.Execute());
        ChancesButton.Clicked.Add(_ => ShowChances());
        SignalBase.Listen(this, Refresh, BagSignals.BagChanged, AccountSignals.CurrencyEarned);
    }

    /// <summary>Updates the screen when the player returns, possibly with currency bought in the meantime.</summary>
    protected override void OnShow()
    {
        // On a first opening nothing is done here, as Open refreshes through SwitchMode.
        if (IsReturning) Refresh();
    }

    protected override void OnHide() => HammerAnimation.ActiveSelf = false;

    /// <summary>Closes the forge if the account no longer has the piece, because the server has fallen back to older data.</summary>
    protected internal override void OnAccountReloaded()
    {
        // Fusions work without a single piece, so they stay open and are only refreshed.
        if (Mode < ForgeMode.FuseGear && Piece is null) CloseThis();
        else Refresh();
    }

    /// <summary>
    /// The order of the arms matters. Fusions are decided first and are offered only without a
    /// piece; the second arm then rejects the other modes if there is none, so the arms below can
    /// use the piece without a null check. A piece with no sockets, for example, loses the tab for
    /// runes but keeps the one for enhancing.
    /// </summary>
    private static bool IsAvailable(ForgeMode mode, EquipmentPiece? piece) => mode switch
    {
        >= ForgeMode.FuseGear => piece is null,
        _ when piece is null => false,
        ForgeMode.Awaken => AssetPaths.AwakenData.Get()!.GetMaxStarCount(piece.Rarity) > 0,
        ForgeMode.ChangeRunes => piece.Sockets.Count > 0,
        ForgeMode.RerollBonuses => piece.Bonuses.Count > 0 || piece.AwakeningBonus is not null,
        _ => true,
    };

    private void Refresh(bool scrollsToTop)
    {
        // Signals can call this while the screen is closed or after the piece has left the
        // account. A closed screen is skipped in any mode, an open one only if its operation needs
        // a piece and there is none.
        if (!IsOpened || Mode < ForgeMode.FuseGear && Piece is null) return;
        var view = CurrentView;
        view.Show();
        AnvilImage.Sprite = view.AnvilSprite?.Enlarged(3);
        AnvilImage.Object.ActiveSelf = view.AnvilSprite != null;
        (SelectionTitle.Content, SelectionCount.Content) = (view.Title, view.CountText);
        // Copied into a list because it is searched for the highlighted item and then shown. Null
        // hides the inventory, while an empty list leaves it visible.
        var items = view.SelectableItems?.ToList();
        Inventory.Object.ActiveSelf = items is not null;
        Inventory.Highlighted = items?.Find(view.IsSelected);
        if (items is not null) Inventory.Show(items, cell => Select(cell.Entry!), this, scrollsToTop: scrollsToTop);
        ChancesButton.Object.ActiveSelf = view.ResultChances.Any();
        // Comes after the inventory has been updated, because ShowPrice reads its number of items
        // to choose the hint.
        ShowPrice(view.PlannedChange);
    }

    private void Select(IInventoryEntry item)
    {
        CurrentView.Select(item);
        Refresh();
    }

    private void ShowChances()
    {
        // The likeliest result comes first. Chances are rounded to three decimals before
        // formatting: 1/7 becomes 0.143.
        var lines = CurrentView.ResultChances.OrderByDescending(entry => entry.Chance)
            .Select(entry => $"<color={TextColors.Gold}>{StatFormatter.FormatPercent(MathF.Round(entry.Chance, 3))}</color>  {entry.Name}");
        MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show($"{string.Join('\n', lines)}\n\n{CurrentView.ChancesNote}", TextKeys.GACHA_RATE);
    }

    private void ShowPrice(AccountChange change)
    {
        // Only a change with exactly one cost has a price to show; otherwise the default with
        // value 0 hides it. Affordability is checked for all costs, and a change without costs
        // counts as affordable.
        var cost = change.Costs is [var price] ? price : default;
        var isEnough = change.Costs.All(DataAccountPlayer.Account.Info.CanAfford);
        ActionLabel.Content = CurrentView.ActionLabel;
        ActionButton.Interactable = change.IsPossible && isEnough;
        var isEmpty = Mode >= ForgeMode.FuseGear && Inventory.Data.Count == 0;
        // An impossible change is explained before a lack of money. A fusion with nothing in the
        // inventory gets its own message, other cases the hint of the view. A possible change that
        // is too expensive names the missing resources, and an affordable one needs no text.
        HintText.Content = !change.IsPossible ? isEmpty ? "bag_nothing_fits".Localize() : CurrentView.Hint
            : isEnough ? ""
            : LogicCode.NOT_ENOUGH_RESOURCES.Localize();
        PriceText.Rect.Parent!.Object.ActiveSelf = cost.Value > 0;
        if (cost.Value == 0) return;
        PriceIcon.Sprite = IconHelper.GetIcon(ResourceType.Money, (int)cost.MoneyType);
        PriceText.Content = isEnough ? UtilityGame.AbbreviateWithDecimals(cost.Value)
            : $"<color={TextColors.Bad}>{UtilityGame.AbbreviateWithDecimals(cost.Value)}</color>";
    }
}
