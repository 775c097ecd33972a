namespace Eightfold;

/// <summary>Start page of expeditions: the player's maps, and the land that the selected map leads to, with its rewards and the team.</summary>
public sealed class ExpeditionBlock : EventBlock
{
    private CellList<InventoryCell> _maps = null!;
    private PurchasePack? _extraMapPack, _mapPack;
    private int? _selectedUid;

    /// <summary>Unique id of the map to which the list has scrolled since the screen was opened; null for none.</summary>
    private int? _scrolledUid;

    /// <summary>Id of the land whose scenery is visible; null for none.</summary>
    private int? _shownLandId;

    /// <summary>Whether the request to start the battle is pending.</summary>
    private bool _isRequesting;

    [FromTemplate] private Template MapTemplate { get; set; } = null!;
    [FromTemplate] private Transform Maps { get; set; } = null!;
    [FromTemplate] private ScrollView MapList { get; set; } = null!;
    [FromTemplate] private SceneObject Heading { get; set; } = null!;

    /// <summary>Scenery of each land, in the order of their ids.</summary>
    [FromTemplate] private SceneObject[] LandScenery { get; set; } = [];

    /// <summary>Animation that folds the land's scenery away and unfolds it again.</summary>
    [FromTemplate] private TweenAnimation FoldAnimation { get; set; } = null!;

    [FromTemplate] private TeamLineup Team { get; set; } = null!;

    /// <summary>Shown while the player has no map, or no expedition is possible.</summary>
    [FromTemplate] private SceneObject NoMapImage { get; set; } = null!;

    /// <summary>Shown together with <see cref="NoMapImage"/>.</summary>
    [FromTemplate] private SceneObject NoMapText { get; set; } = null!;

    /// <summary>Information about the selected map.</summary>
    [FromTemplate] private SceneObject Details { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text TriesLeft { get; set; } = null!;
    /// <summary>Combat power that is recommended for the map, compared with the team's.</summary>
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private PriceButton RerollButton { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards GuaranteedRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards RandomRewards { get; set; } = null!;
    [FromTemplate] private SceneObject FightButton { get; set; } = null!;
    [FromTemplate] private Text Stamina { get; set; } = null!;

    /// <summary>Button that claims today's free map. After that, it offers another map for watching an ad.</summary>
    [FromTemplate] private PriceButton ExtraMapButton { get; set; } = null!;

    [FromTemplate] private Text ExtraMapTitle { get; set; } = null!;

    /// <summary>Button that sells a pack of maps for real money.</summary>
    [FromTemplate] private PriceButton PackButton { get; set; } = null!;

    private static List<ExpeditionMap> OwnedMaps => PlayerContext.Local.Account.Bag.ExpeditionMaps;

    private static List<PlayerHero> Heroes => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVEMode) ?? [];

    private static PackFamily Offers => LiveEvents.ExpeditionOffer.Shop!;

    /// <summary>Selected map. Without a selection, the first one that the team is strong enough for.</summary>
    private ExpeditionMap? SelectedMap =>
        OwnedMaps.Find(map => map.UId == _selectedUid) ?? OwnedMaps.Find(map => StagePower.IsSufficient(RequiredPower(map), StagePower.GetTeamPower(Heroes)))
            ?? OwnedMaps.FirstOrDefault();

    /// <summary>Called by the button: starts an expedition with the selected map.</summary>
    public void OnClickFight()
    {
        if (_isRequesting) return;
        if (!ExpeditionBattles.IsOpen(PlayerContext.Local)) Toasts.Show("not_have_any_event_active".Localize());
        else if (SelectedMap is not { } map || ExpeditionBattles.DestinationOf(PlayerContext.Local, map.Id) is not { } land)
            Toasts.Show("must_select_map_to_play".Localize());
        else if (!ResourcesUtil.Instance.CanAfford(land.Cost))
        {
            ModuleUIShop.Open(ShopTab.CURRENCY_STAMINA);
            Toasts.Show(ItemTexts.GetNotEnoughMessage(MoneyType.Stamina));
        }
        else if (PlayerContext.Local.IsBagFull) ShopHandler.ShowRefusal(LogicCode.ITEM_FULL_SLOT);
        else
        {
            _isRequesting = true;
            SoundManager.Instance.PlaySound(SoundType.StartGame);
            ExpeditionHandler.StartExpedition(map, battleId => MapLevelManager.Instance.StartEventExpedition(map.UId, map.Id, battleId),
                refused: () => _isRequesting = false);
        }
    }

    /// <summary>Called by the button: lets the player change the team.</summary>
    public void OnSwitchBTClick() => ModuleUISwitchHero.Open(TypeMode.PVEMode, ShowTeam);

    /// <summary>Called by the button: lists the lands with their rewards.</summary>
    public void BtnMapRewardOnClick() => MainMenuCanvas.Open(PanelType.EventExpeditionMapReward);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var (player, selected) = (PlayerContext.Local, SelectedMap);
        // Keeps the selection, even if a change of the team would suggest another map.
        _selectedUid = selected?.UId;
        var land = selected is null || !ExpeditionBattles.IsOpen(player) ? null : ExpeditionBattles.DestinationOf(player, selected.Id);
        _maps.Show(OwnedMaps, (cell, map) =>
        {
            cell.LoadItem(map);
            cell.IsSelected = map == selected;
        });
        if (selected is not null && selected.UId != _scrolledUid) MapList.ScrollTo(_maps.Cells[OwnedMaps.IndexOf(selected)].Rect);
        _scrolledUid = selected?.UId;
        ShowLand(land?.Id);
        Heading.ActiveSelf = Details.ActiveSelf = Team.Object.ActiveSelf = FightButton.ActiveSelf = land is not null;
        NoMapImage.ActiveSelf = NoMapText.ActiveSelf = land is null;
        ShowMapOffers(liveEvent, progress, context);
        if (selected is null || land is null) return;
        var mapInfo = selected.MapRecord!;
        var rarity = mapInfo.Rarity;
        MapName.Content = mapInfo.Name;
        TriesLeft.Content = $"<color={ItemHelper.GetRarityColor(rarity)}>{ItemHelper.GetRarityName(rarity)}</color>   "
            + UtilityGame.Format("expedition_tries".Localize(), selected.TriesLeft);
        var price = ExpeditionBattles.Reroll(player, selected.UId).Costs[0];
        RerollButton.Show(UtilityGame.AbbreviateWithDecimals(price.Value), IconHelper.GetIcon(ResourceType.Money, (int)price.MoneyType), isEnabled: true,
            isGold: false, isUnaffordable: !player.Info.CanAfford(price));
        GuaranteedRewards.ShowRewards(RewardHelper.AddVipBonus(land.Rewards));
        RandomRewards.ShowRewards(land.RandomRewards);
        Stamina.Content = $"{land.Cost.Value}";
        ShowTeam();
    }

    protected override void OnCreated()
    {
        _maps = new CellList<InventoryCell>(MapTemplate, Maps, cell => cell.SetOnClick(pressed => Select(((ExpeditionMap)pressed.Entry!).UId)));
        RerollButton.Clicked.Add(_ => Reroll());
        ExtraMapButton.Clicked.Add(_ =>
        {
            if (LiveEvents.Expedition is not { ActiveContext: { } context, Progress: { } progress } liveEvent) return;
            if (liveEvent.Claims[0].ReadySteps(progress, context).FirstOrDefault() is { } freeMap)
                LiveEventRequests.Claim(liveEvent, liveEvent.Claims[0], freeMap);
            else if (_extraMapPack is { } extraPack) ShopHandler.Buy(Offers, extraPack);
        });
        PackButton.Clicked.Add(_ => ShopHandler.Buy(Offers, _mapPack!));
    }

    protected override void OnActivated()
    {
        (_shownLandId, _scrolledUid, _isRequesting) = (null, null, false);
        if (LiveEvents.ExpeditionOffer.Progress is null) LiveEventRequests.RequestProgress(LiveEvents.ExpeditionOffer.Type);
        AccountDataHandler.RequestParts(_ => ShopSignals.Changed.Post(), PlayerDataType.INVENTORY, PlayerDataType.BASIC_INFO);
    }

    private static int RequiredPower(ExpeditionMap map) => AssetPaths.PowerTable.Get()!.GetPower(TypeMode.EventExpedition, map.Id);

    private void Select(int uid)
    {
        _selectedUid = uid;
        ShopSignals.Changed.Post();
    }

    private void Reroll()
    {
        if (SelectedMap is not { } map) return;
        if (!ResourcesUtil.Instance.CanAfford([.. ExpeditionBattles.Reroll(PlayerContext.Local, map.UId).Costs]))
            ShopHandler.ShowRefusal(LogicCode.NOT_ENOUGH_RESOURCES);
        else ExpeditionHandler.RerollDestination(map.UId, () =>
        {
            SoundManager.Instance.PlaySound(SoundType.ClaimReward);
            ShopSignals.Changed.Post();
        });
    }

    private void ShowTeam()
    {
        Team.Show(Heroes);
        Power.Content = StagePower.Describe(RequiredPower(SelectedMap!), StagePower.GetTeamPower(Heroes));
    }

    /// <summary>Shows a land's scenery, after the previous one has been folded away.</summary>
    /// <param name="landId">Id of the land; null for none.</param>
    private void ShowLand(int? landId)
    {
        if (landId == _shownLandId) return;
        var isFolding = _shownLandId is not null;
        _shownLandId = landId;
        if (!isFolding)
        {
            ActivateLand();
            return;
        }
        FoldAnimation.Play();
        After(Wait.RealSeconds(FoldAnimation.Seconds), ActivateLand);

        void ActivateLand()
        {
            for (var i = 0; i < LandScenery.Length; i++) LandScenery[i].ActiveSelf = i + 1 == _shownLandId;
        }
    }

    /// <summary>Shows the button for an extra map (free or for an ad) and the one for the pack of maps.</summary>
    private void ShowMapOffers(LiveEvent liveEvent, object progress, EventContext context)
    {
        var packs = LiveEvents.ExpeditionOffer.Progress is null ? [] : Offers.Packs.OnSale(PlayerContext.Local).ToList();
        _extraMapPack = packs.Find(pack => pack.PaymentMethod == PaymentMethod.Ad);
        _mapPack = packs.Find(pack => pack.PaymentMethod == PaymentMethod.Store);
        var hasFreeMap = liveEvent.Claims[0].ReadySteps(progress, context).Any();
        ExtraMapTitle.Key = hasFreeMap ? "expedition_gift" : "expedition_another";
        ExtraMapButton.Object.ActiveSelf = hasFreeMap || _extraMapPack is not null;
        PackButton.Object.ActiveSelf = _mapPack is not null;
        if (hasFreeMap) ExtraMapButton.Show(TextKeys.FREE.Localize(), null, isEnabled: true, isGold: true);
        else if (_extraMapPack is { } extraPack) ShowPrice(ExtraMapButton, extraPack);
        if (_mapPack is { } pack) ShowPrice(PackButton, pack);

        static void ShowPrice(PriceButton button, PurchasePack pack)
        {
            if (Offers.RemainingPurchasesOf(pack, PlayerContext.Local) == 0) button.Show("sold_out".Localize(), null, isEnabled: false, isGold: false);
            else button.Show(pack, isEnabled: true);
        }
    }
}
