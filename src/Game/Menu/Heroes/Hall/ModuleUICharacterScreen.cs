namespace Eightfold;

/// <summary>Heroes screen: a list of all heroes, and the selected one with pages for stats, skills and costumes.</summary>
public sealed class ModuleUICharacterScreen : UnanimatedPanel, IHubDestination
{
    private const float TabsHeight = 74;

    /// <summary>Heroes whose entrance animation has been played since the screen was opened.</summary>
    private readonly HashSet<int> _introducedHeroes = [];

    private readonly List<Toggle> _tabs = [];
    private CellList<HeroListRow> _slots = null!;
    private int _heroId;
    private int _selectedTab;

    [FromTemplate] private Transform Slots { get; set; } = null!;
    [FromTemplate] private Template SlotTemplate { get; set; } = null!;
    [FromTemplate] private ToggleGroup Tabs { get; set; } = null!;

    /// <summary>Pages in the order of the tabs.</summary>
    [FromTemplate] private HeroPage[] Pages { get; set; } = [];

    [FromTemplate] private LockedHeroPage LockedPage { get; set; } = null!;
    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;

    /// <summary>Area with the hero figure.</summary>
    [FromTemplate] private SceneObject FigureArea { get; set; } = null!;

    /// <summary>Lights in the colour of the hero.</summary>
    [FromTemplate] private Image[] HeroColorLights { get; set; } = [];

    [FromTemplate] private SceneObject UpgradeEffect { get; set; } = null!;
    [FromTemplate] private UiTransform Header { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text HeroLevel { get; set; } = null!;
    [FromTemplate] private Image ClassIcon { get; set; } = null!;
    [FromTemplate] private HeroRadarChart Chart { get; set; } = null!;
    [FromTemplate] private Button StatInfoButton { get; set; } = null!;
    [FromTemplate] private Button SellButton { get; set; } = null!;
    [FromTemplate] private SceneObject StatDot { get; set; } = null!;
    [FromTemplate] private SceneObject SkillDot { get; set; } = null!;
    [FromTemplate] private SceneObject CostumeDot { get; set; } = null!;

    private static PlayerHeroes OwnedHeroes => DataAccountPlayer.PlayerHeroes!;

    /// <summary>Selected hero. If the player doesn't have this hero, a new object stands for it.</summary>
    private PlayerHero Hero => OwnedHeroes.GetPlayerHero(_heroId) ?? new PlayerHero(_heroId) { CostumeId = _previewCostumeId };

    /// <summary>Costume in which a hero is shown that the player doesn't have; -1 for the player's own heroes.</summary>
    private int _previewCostumeId = -1;

    /// <summary>Opens a tab: 0 for stats, 1 for skills, 2 for costumes.</summary>
    public void ClickTab(int tab)
    {
        if (tab >= 0 && tab < _tabs.Count) _tabs[tab].On = true;
    }

    public void OpenHero(int heroId)
    {
        _previewCostumeId = OwnedHeroes.IsUnlocked(heroId) ? -1 : PresetHeroes.GetRandomCostumeId(heroId);
        ShowHero(heroId, keepSelection: false);
    }

    public void OnOpened(HubRequest request, object? data)
    {
        if (data is int heroId) OpenHero(heroId);
        // A hero that the player doesn't have is introduced instead.
        if (request == HubRequest.OpenSkills && OwnedHeroes.IsUnlocked(_heroId)) ClickTab(1);
        if (request != HubRequest.OpenHeroes) return;
        // The player returns from a tryout battle, either with a costume or with a hero that isn't owned.
        if (!OwnedHeroes.IsUnlocked(_heroId)) LockedPage.OfferToBuy();
        else
        {
            ClickTab(2);
            if (BattleParameters.Instance.PlayerTeam is { Heroes: [{ CostumeId: >= 0 and var costumeId }] }) ((Wardrobe)Pages[2]).Preview(costumeId);
        }
    }

    /// <summary>Updates the whole screen.</summary>
    public void Refresh()
    {
        if (!IsOpened) return;
        var (hero, isOwned) = (Hero, OwnedHeroes.IsUnlocked(_heroId));
        // The page is updated first, because it clears the "new" marks that the red dots depend on.
        if (isOwned) Pages[_selectedTab].Show(hero);
        else LockedPage.Show(hero);
        _slots.Show([.. ObjectDataManager.Instance.HeroIds.OrderBy(id => !OwnedHeroes.IsUnlocked(id))],
            (slot, id) => slot.Show(id, OwnedHeroes.GetPlayerHero(id), id == _heroId));
        HeroName.Content = HeroProfile.Of(_heroId).GetLocalizedName().ToUpper();
        HeroLevel.Content = isOwned
            ? $"<color={TextColors.Primary}>{TextKeys.LEVEL.Localize()} {hero.Level}</color>   "
                + UtilityGame.Format("hero_power".Localize(), HeroStatCalculator.GetCombatPower(hero).Format())
            : "not_with_you".Localize();
        ClassIcon.Sprite = HeroProfile.Of(_heroId).ClassIcon;
        Chart.Show(_heroId);
        StatInfoButton.Object.ActiveSelf = isOwned;
        SellButton.Object.ActiveSelf = isOwned && AssetPaths.HeroSellData.Get()!.CanSellHero(_heroId);
        StatDot.ActiveSelf = isOwned && HeroHelper.CanUpgradeAnyStat(hero);
        SkillDot.ActiveSelf = isOwned && HeroHelper.NeedsAnySkillBadge(hero);
        CostumeDot.ActiveSelf = isOwned && NewItemBadges.GetNewCostumes(_heroId).Count > 0;
    }

    /// <summary>Plays the upgrade effect and updates the screen.</summary>
    public void Celebrate()
    {
        UpgradeEffect.Restart();
        Refresh();
    }

    /// <param name="hero">Hero with the costume to try on; null for the equipped costume.</param>
    public void TryOn(PlayerHero? hero) => Figure.Show(_heroId, previewHero: hero);

    protected override void OnCreated()
    {
        // Pressing the selected hero again must change neither the costume nor the selection.
        _slots = new CellList<HeroListRow>(SlotTemplate, Slots, slot => slot.Pressed = heroId =>
        {
            if (heroId != _heroId) OpenHero(heroId);
        });
        foreach (var page in Pages.Append(LockedPage)) page.HeroScreen = this;
        Tabs.Object.GetAllInChildren(_tabs, includeInactive: true);
        foreach (var (i, tab) in _tabs.Index())
            tab.WhenTurnedOn(() =>
            {
                OpenPage(i);
                Refresh();
            });
        StatInfoButton.Clicked.Add(_ => MainMenuCanvas.Open<ModulePanelCharDetailInfo>(PanelType.HeroStatsPopup)?.Show(_heroId));
        SellButton.Clicked.Add(_ => AskToSell());
        AccountSignals.HeroAdded.Listen(this, OpenHero);
        AccountSignals.HeroSold.Listen(this, () => OpenHero(0));
        BagSignals.HeroEquipmentChanged.Listen(this, Refresh);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Heroes);
        _introducedHeroes.Clear();
        if (IsReturning) ShowHero(_heroId, keepSelection: true);
        else
        {
            _tabs[_selectedTab = 0].SetSilently(true);
            OpenHero(OwnedHeroes.SelectedHeroId);
        }
    }

    protected override void OnHide() => HeroUpgradeBadge.MarkAllSeen();

    /// <summary>Shows the other pages if the player has gained or lost the hero, for example on another device.</summary>
    protected internal override void OnAccountReloaded() => ShowHero(_heroId, keepSelection: true);

    /// <param name="keepSelection">Whether the page keeps its selection.</param>
    private void ShowHero(int heroId, bool keepSelection)
    {
        var isOwned = OwnedHeroes.IsUnlocked(heroId);
        _heroId = heroId;
        LockedPage.Object.ActiveSelf = !isOwned;
        Tabs.Object.ActiveSelf = isOwned;
        // Without tabs, the header moves into their place.
        Header.ExtraOffset = Header.ExtraOffset with { Y = isOwned ? 0 : TabsHeight };
        OpenPage(isOwned ? _selectedTab : -1, keepSelection);
        Figure.Show(heroId, playsEntrance: _introducedHeroes.Add(heroId), (isOwned ? Pages[_selectedTab].PreviewHero : null) ?? Hero);
        foreach (var light in HeroColorLights) light.Color = HeroColorTable.Of(heroId).Fade(light.Color.A);
        Refresh();
    }

    private void OpenPage(int tab, bool keepSelection = false)
    {
        for (var i = 0; i < Pages.Length; i++) Pages[i].Object.ActiveSelf = i == tab;
        FigureArea.ActiveSelf = tab < 0 || !Pages[tab].CoversFigure;
        Chart.Object.ActiveSelf = tab < 0 || !Pages[tab].CoversChart;
        if (tab >= 0) _selectedTab = tab;
        // Also for a hero without pages, because the player may get that hero while the screen is open.
        if (!keepSelection) Pages[_selectedTab].ResetSelection();
    }

    private void AskToSell()
    {
        var price = AssetPaths.HeroSellData.Get()!.HeroSellInfos.Find(info => info.Id == _heroId)!.Rewards;
        PopupManager.Instance.OpenNotificationWithReward(null,
            UtilityGame.Format("sell_hero_ask".Localize(), HeroProfile.Of(_heroId).GetLocalizedName(), OwnedHeroes.GetPlayerHero(_heroId)!.Level), price,
            () => HeroRequests.SellHero(_heroId));
    }
}
