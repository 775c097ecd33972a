namespace Eightfold;

/// <summary>The hall of the heroes: one stands in the light, and beside him what he has learned, can learn, and wears.</summary>
public sealed class ModuleUICharacterScreen : ModuleNonAnimatorPanel, IReturnedTo
{
    private const float RoomOfTabs = 74;

    /// <summary>Who has come in since the hall was entered doesn't do it again.</summary>
    private readonly HashSet<int> _met = [];

    private readonly List<Toggle> _tabs = [];
    private CellList<ModuleItemSlotChar> _slots = null!;
    private int _heroId;
    private int _tab;

    [FromTemplate] private Transform Slots { get; set; } = null!;
    [FromTemplate] private Template SlotTemplate { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;

    /// <summary>One for each tab.</summary>
    [FromTemplate] private HeroPage[] Pages { get; set; } = [];

    [FromTemplate] private HeroInvitation Invitation { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;

    /// <summary>Where he stands.</summary>
    [FromTemplate] private SceneObject Stage { get; set; } = null!;

    /// <summary>They have the colour of the hero.</summary>
    [FromTemplate] private Image[] Lights { get; set; } = [];

    [FromTemplate] private SceneObject Burst { get; set; } = null!;
    [FromTemplate] private UiTransform Header { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text HeroLevel { get; set; } = null!;
    [FromTemplate] private Image ClassIcon { get; set; } = null!;
    [FromTemplate] private UIInfoCharHex Chart { get; set; } = null!;
    [FromTemplate] private Button StatInfoButton { get; set; } = null!;
    [FromTemplate] private Button SellHero { get; set; } = null!;
    [FromTemplate] private SceneObject StatDot { get; set; } = null!;
    [FromTemplate] private SceneObject SkillDot { get; set; } = null!;
    [FromTemplate] private SceneObject ClothesDot { get; set; } = null!;

    private static PlayerHeroes Owned => DataAccountPlayer.PlayerHeroes!;

    /// <summary>A hero who isn't there yet is shown by a record of nobody's.</summary>
    private PlayerHero Hero => Owned.GetPlayerHero(_heroId) ?? new PlayerHero(_heroId) { Skin = _skin };

    private int _skin = -1;

    /// <summary>0 for stats, 1 for skills, 2 for clothes.</summary>
    public void ClickTab(int tab)
    {
        if (tab >= 0 && tab < _tabs.Count) _tabs[tab].On = true;
    }

    public void OpenHero(int heroId)
    {
        _skin = Owned.IsUnlock(heroId) ? -1 : GivenHeroes.GetRandomHeroSkinId(heroId);
        Look(heroId, goesOn: false);
    }

    public void ReturnTo(TypeEventScene request, object? data)
    {
        if (data is int heroId) OpenHero(heroId);
        if (request == TypeEventScene.OpenUpgradeSkill) ClickTab(1);
        if (request != TypeEventScene.OpenHeroFunction) return;
        // He comes from a trial: of himself, or of a costume.
        if (Owned.IsUnlock(_heroId)) ClickTab(2);
        else Invitation.Suggest();
    }

    /// <summary>Something about the hero has changed.</summary>
    public void Refresh()
    {
        if (!IsOpened) return;
        var (hero, isOwned) = (Hero, Owned.IsUnlock(_heroId));
        // First: what is seen there is no news any more.
        if (isOwned) Pages[_tab].Show(hero);
        else Invitation.Show(hero);
        _slots.Show([.. ObjectDataManager.Instance.ListHeroId.OrderBy(id => !Owned.IsUnlock(id))],
            (slot, id) => slot.Show(id, Owned.GetPlayerHero(id), id == _heroId));
        HeroName.Content = HeroBannerInfo.Of(_heroId).GetHeroNameLocalized().ToUpper();
        HeroLevel.Content = isOwned
            ? $"<color={Ink.Bright}>{Keys.LEVEL.Localize()} {hero.Level}</color>   {UtilityGame.Format("hero_power".Localize(), UnitStatsDisplay.GetCombatPower(hero).Format())}"
            : "not_with_you".Localize();
        ClassIcon.Sprite = HeroBannerInfo.Of(_heroId).IconClass;
        Chart.Init(_heroId);
        StatInfoButton.Object.ActiveSelf = isOwned;
        SellHero.Object.ActiveSelf = isOwned && Loaders.HeroSellData.Get()!.CanSellHero(_heroId);
        StatDot.ActiveSelf = isOwned && HeroHelper.IsNotifySoul(hero);
        SkillDot.ActiveSelf = isOwned && HeroHelper.IsNotifySkills(hero);
        ClothesDot.ActiveSelf = isOwned && NewItemMarks.CostumesOf(_heroId).Count > 0;
    }

    /// <summary>He has grown.</summary>
    public void Celebrate()
    {
        Burst.Restart();
        Refresh();
    }

    /// <param name="hero">Null shows him as he is.</param>
    public void TryOn(PlayerHero? hero) => Figure.Show(_heroId, previewHero: hero);

    protected override void OnCreated()
    {
        _slots = new CellList<ModuleItemSlotChar>(SlotTemplate, Slots, slot => slot.Pressed = OpenHero);
        foreach (var page in Pages.Append(Invitation)) page.Hall = this;
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, tab) in _tabs.Index())
            tab.WhenTurnedOn(() =>
            {
                Turn(i);
                Refresh();
            });
        StatInfoButton.Clicked.Add(_ => MainMenuCanvas.Open<ModulePanelCharDetailInfo>(MainMenuPanelType.CharInfoDetailPopup)?.Show(_heroId));
        SellHero.Clicked.Add(_ => AskToSell());
        AccountSignals.AddHero.Listen(this, OpenHero);
        AccountSignals.SubHero.Listen(this, () => OpenHero(0));
        AccountSignals.GetDataPlayer.Listen(this, Refresh);
        BagSignals.ChangeAccessoryEquipped.Listen(this, Refresh);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Heroes);
        _met.Clear();
        if (IsBack) Look(_heroId, goesOn: true);
        else OpenHero(Owned.SelectedHero);
    }

    protected override void OnHide() => GrowthNews.Look();

    /// <param name="goesOn">The page stays as it was left.</param>
    private void Look(int heroId, bool goesOn)
    {
        var isOwned = Owned.IsUnlock(heroId);
        _heroId = heroId;
        Invitation.Object.ActiveSelf = !isOwned;
        Tabs.Object.ActiveSelf = isOwned;
        // Where nothing can be turned to there is room for what is said about him.
        Header.Offset = Header.Offset with { Y = isOwned ? 0 : RoomOfTabs };
        Turn(isOwned ? _tab : -1, goesOn);
        Figure.Show(heroId, isHaveAppear: _met.Add(heroId), (isOwned ? Pages[_tab].Tried : null) ?? Hero);
        foreach (var light in Lights) light.Color = ColorMapAsset.Of(heroId).Fade(light.Color.A);
        Refresh();
    }

    private void Turn(int tab, bool goesOn = false)
    {
        for (var i = 0; i < Pages.Length; i++) Pages[i].Object.ActiveSelf = i == tab;
        Stage.ActiveSelf = tab < 0 || !Pages[tab].TakesStage;
        Chart.Object.ActiveSelf = tab < 0 || !Pages[tab].TakesChart;
        if (tab < 0) return;
        _tab = tab;
        if (!goesOn) Pages[tab].Begin();
    }

    private void AskToSell()
    {
        var price = Loaders.HeroSellData.Get()!.HeroSellInfos.Find(info => info.Id == _heroId)!.Rewards;
        PopupManager_uGUI.Instance.OpenNotificationWithReward(null,
            UtilityGame.Format("sell_hero_ask".Localize(), HeroBannerInfo.Of(_heroId).GetHeroNameLocalized(), Owned.GetPlayerHero(_heroId)!.Level), price,
            () => HeroInteractsHandler.SellHero(_heroId));
    }
}
