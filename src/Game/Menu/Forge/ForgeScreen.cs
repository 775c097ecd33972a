namespace Eightfold;

/// <summary>Forge screen: the piece floats over the anvil, with a preview of the result below. The selectable items are on the right.</summary>
public sealed class ForgeScreen : AnimatorUGUIPanel, IControlShowInventory
{
    private static readonly Dictionary<ForgeWay, MainMenuPanelType> Panels = new()
    {
        [ForgeWay.Enhance] = MainMenuPanelType.ItemEnhancePanel, [ForgeWay.Awaken] = MainMenuPanelType.AwakenItemPanel,
        [ForgeWay.Runes] = MainMenuPanelType.RuneEmbedPanel,
        [ForgeWay.Bonuses] = MainMenuPanelType.StatRefreshScreen, [ForgeWay.FuseGear] = MainMenuPanelType.FuseItemNew,
        [ForgeWay.FusePairs] = MainMenuPanelType.FuseItem, [ForgeWay.FuseRunes] = MainMenuPanelType.RuneFusionPanel,
    };

    private readonly List<Toggle> _tabs = [];
    private int _uid;

    /// <summary>Current operation. The template sets the initial one.</summary>
    public ForgeWay Way { get; set; }

    public PlayerEquipment? Piece => DataAccountPlayer.Own.FindPiece(_uid);

    private ForgeWork Work => Works[(int)Way];

    /// <summary>Views of the operations, in the order of <see cref="ForgeWay"/>.</summary>
    [FromTemplate] private ForgeWork[] Works { get; set; } = [];
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;

    /// <summary>Image over the anvil.</summary>
    [FromTemplate] private Image Thing { get; set; } = null!;

    /// <summary>Animation of the hammer.</summary>
    [FromTemplate] private SceneObject Strike { get; set; } = null!;

    [FromTemplate] private SceneObject Ring { get; set; } = null!;
    [FromTemplate] private SceneObject Anvil { get; set; } = null!;
    [FromTemplate] private Text PanelTitle { get; set; } = null!;
    [FromTemplate] private Text PanelCount { get; set; } = null!;
    [FromTemplate] private Text HintText { get; set; } = null!;
    [FromTemplate] private ModuleShowInventory Inventory { get; set; } = null!;
    [FromTemplate] private Button ChancesButton { get; set; } = null!;
    [FromTemplate] private Button DoButton { get; set; } = null!;
    [FromTemplate] private Text DoLabel { get; set; } = null!;
    [FromTemplate] private Text PriceText { get; set; } = null!;
    [FromTemplate] private Image PriceIcon { get; set; } = null!;

    /// <param name="piece">Piece of gear to work on; null for fusions.</param>
    /// <param name="first">Item that is selected for the fusion from the start.</param>
    public static void Open(ForgeWay way, PlayerEquipment? piece = null, ICellViewInventoryData? first = null)
    {
        if (MainMenuCanvas.Open<ForgeScreen>(Panels[way]) is not { } forge) return;
        forge._uid = piece?.UId ?? 0;
        forge.Turn(way);
        if (first is not null) forge.Choose(first);
    }

    bool IControlShowInventory.IsLockItem(ModuleItemAccessory moduleItemAccessory) => !Work.CanChoose(moduleItemAccessory.DataOfView!);

    bool IControlShowInventory.TakesStacks => Way == ForgeWay.Enhance;

    /// <summary>For "enhance": first the button that selects materials automatically, then the one that enhances the piece.</summary>
    public override UiTransform? WayTo(string what) => what != "enhance" ? base.WayTo(what)
        : Work.OrNull() is not EnhanceWork work ? null : DoButton.Interactable ? DoButton.Rect : work.FillButton;

    /// <summary>Updates the whole screen, including price and chances.</summary>
    public void Refresh()
    {
        if (!IsOpened || Way < ForgeWay.FuseGear && Piece is null) return;
        var work = Work;
        work.Show();
        Thing.Sprite = work.Picture?.Enlarged(3);
        Thing.Object.ActiveSelf = work.Picture != null;
        (PanelTitle.Content, PanelCount.Content) = (work.Title, work.Count);
        var things = work.Things?.ToList();
        Inventory.Object.ActiveSelf = things is not null;
        Inventory.Chosen = things?.Find(work.IsChosen);
        if (things is not null) Inventory.FillItem(things, cell => Choose(cell.DataOfView!), this);
        ChancesButton.Object.ActiveSelf = work.Odds.Any();
        ShowDeal(work.Deal);
    }

    /// <summary>Plays the full success animation.</summary>
    public void Celebrate() => Celebrate(isGreat: true);

    /// <param name="isGreat">False for an intermediate step, which gets a smaller animation.</param>
    public void Celebrate(bool isGreat)
    {
        SoundManager.Instance.PlayAudioSE(isGreat ? TypeSoundSE.LevelUpHero : TypeSoundSE.EquipItemButton);
        Ring.ActiveSelf = isGreat;
        Strike.Restart();
        Refresh();
    }

    /// <summary>Switches to another operation for the same piece.</summary>
    public void Turn(ForgeWay way)
    {
        Way = way;
        for (var i = 0; i < _tabs.Count; i++)
        {
            _tabs[i].Object.ActiveSelf = IsOffered((ForgeWay)i, Piece);
            Works[i].Object.ActiveSelf = i == (int)way;
        }
        _tabs[(int)way].On = true;
        Title.Content = (way < ForgeWay.FuseGear ? "forge" : "fuse").Localize();
        Anvil.ActiveSelf = way != ForgeWay.FusePairs;
        MainMenuCanvas.ShowMoney(way == ForgeWay.Bonuses ? TopBarLayout.Bonuses : TopBarLayout.Equipment);
        Work.Begin();
        Refresh();
    }

    protected override void OnCreated()
    {
        foreach (var work in Works) work.Forge = this;
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, tab) in _tabs.Index())
            tab.Changed.Add(isOn =>
            {
                if (isOn && Way != (ForgeWay)i) Turn((ForgeWay)i);
            });
        DoButton.Clicked.Add(_ => Work.Do());
        ChancesButton.Clicked.Add(_ => ShowChances());
        AnySignal.Listen(this, Refresh, BagSignals.ChangeInventoryEquipment, AccountSignals.EarnMoney);
    }

    /// <summary>The player may have bought missing currency in the meantime.</summary>
    protected override void OnShow()
    {
        if (IsBack) Refresh();
    }

    protected override void OnHide() => Strike.ActiveSelf = false;

    private static bool IsOffered(ForgeWay way, PlayerEquipment? piece) => way switch
    {
        >= ForgeWay.FuseGear => piece is null,
        _ when piece is null => false,
        ForgeWay.Awaken => Loaders.AwakenData.Get()!.GetMaxStar(piece.Rarity) > 0,
        ForgeWay.Runes => piece.ListSocket.Count > 0,
        ForgeWay.Bonuses => piece.ListOpt.Count > 0 || piece.AwakenOpt is not null,
        _ => true,
    };

    private void Choose(ICellViewInventoryData thing)
    {
        Work.Choose(thing);
        Refresh();
    }

    private void ShowChances()
    {
        var lines = Work.Odds.OrderByDescending(entry => entry.Chance)
            .Select(entry => $"<color={Ink.Gold}>{OptHelper.Percent(MathF.Round(entry.Chance, 3))}</color>  {entry.Name}");
        MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show($"{string.Join('\n', lines)}\n\n{Work.AboutOdds}", Keys.GACHA_RATE);
    }

    private void ShowDeal(AccountChange deal)
    {
        var cost = deal.Costs is [var price] ? price : default;
        var isEnough = deal.Costs.All(DataAccountPlayer.Own.Info.IsEnough);
        DoLabel.Content = Work.Verb;
        DoButton.Interactable = deal.IsPossible && isEnough;
        var hasNothing = Way >= ForgeWay.FuseGear && Inventory.Data.Count == 0;
        HintText.Content = !deal.IsPossible ? hasNothing ? "bag_nothing_fits".Localize() : Work.Hint
            : isEnough ? ""
            : LogicCode.NOT_ENOUGH_RESOURCES.Localize();
        PriceText.Rect.Parent!.Object.ActiveSelf = cost.Value > 0;
        if (cost.Value == 0) return;
        PriceIcon.Sprite = IconHelper.GetSpriteResource(TypeResources.Money, (int)cost.MoneyType);
        PriceText.Content = isEnough ? UtilityGame.ConvertKMT(cost.Value) : $"<color={Ink.Bad}>{UtilityGame.ConvertKMT(cost.Value)}</color>";
    }
}
