namespace Eightfold;

/// <summary>Start page of expeditions: the player's maps, and the land that the selected map leads to, with its rewards and the team.</summary>
public sealed class ExpeditionBlock : EventBlock
{
    private const float ToastSeconds = 2;

    private CellList<ModuleItemAccessory> _maps = null!;
    private PurchasePack? _more, _pack;
    private int? _chosen;

    /// <summary>Id of the land that is unfolded; null for none.</summary>
    private int? _shown;

    /// <summary>Whether the request to start the battle is pending.</summary>
    private bool _isAsking;

    [FromTemplate] private Template MapTemplate { get; set; } = null!;
    [FromTemplate] private Transform Maps { get; set; } = null!;
    [FromTemplate] private SceneObject Heading { get; set; } = null!;

    /// <summary>Scenery of each land, in the order of their ids.</summary>
    [FromTemplate] private SceneObject[] Lands { get; set; } = [];

    /// <summary>Folds the land's scenery away and unfolds it again.</summary>
    [FromTemplate] private TweenAnimation Fold { get; set; } = null!;

    [FromTemplate] private TeamFigures Team { get; set; } = null!;

    /// <summary>Shown while the player has no map.</summary>
    [FromTemplate] private SceneObject Folded { get; set; } = null!;

    /// <inheritdoc cref="Folded"/>
    [FromTemplate] private SceneObject Invitation { get; set; } = null!;

    [FromTemplate] private SceneObject Details { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text Tries { get; set; } = null!;
    [FromTemplate] private Text Power { get; set; } = null!;
    [FromTemplate] private PriceButton RerollButton { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Always { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Perhaps { get; set; } = null!;
    [FromTemplate] private SceneObject FightButton { get; set; } = null!;
    [FromTemplate] private Text Stamina { get; set; } = null!;

    /// <summary>Claims today's free map, then offers another one for an ad.</summary>
    [FromTemplate] private PriceButton GiftButton { get; set; } = null!;

    [FromTemplate] private Text GiftTitle { get; set; } = null!;

    /// <summary>Buys a pack of maps with real money.</summary>
    [FromTemplate] private PriceButton PackButton { get; set; } = null!;

    private static List<PlayerItemMap> Owned => PlayerContext.Local.Account.Bag.ItemMapExpeditions;

    private static List<PlayerHero> Heroes => DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVEMode) ?? [];

    private static PurchaseFamily Offers => LiveEvents.ExpeditionOffer.Shop!;

    /// <summary>Selected map. Without a selection, the first one that the team is strong enough for.</summary>
    private PlayerItemMap? Chosen =>
        Owned.Find(map => map.UId == _chosen) ?? Owned.Find(map => StagePower.Suffices(PowerFor(map), StagePower.Of(Heroes))) ?? Owned.FirstOrDefault();

    public void OnClickFight()
    {
        if (_isAsking) return;
        if (!ExpeditionBattles.IsOpen(PlayerContext.Local)) Say("not_have_any_event_active".Localize());
        else if (Chosen is not { } map
            || ExpeditionBattles.DestinationOf(PlayerContext.Local, map.Id) is not { } land) Say("must_select_map_to_play".Localize());
        else if (!ResourcesUtil.Instance.IsEnough(land.Cost))
        {
            ModuleUIShop.Open(ShopTab.CURRENCY_STAMINA);
            Say(ThingTexts.NotEnough(MoneyType.Stamina));
        }
        else if (PlayerContext.Local.IsBagFull) ShopHandler.Refuse(LogicCode.ITEM_FULL_SLOT);
        else
        {
            _isAsking = true;
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
            ExpeditionHandler.StartPlayEventExpedition(map, battleId => MapLevelManager.Instance.StartEventExpedition(map.UId, map.Id, battleId),
                refused: () => _isAsking = false);
        }
    }

    public void OnSwitchBTClick() => ModuleUISwitchHero.Open(TypeMode.PVEMode, ShowTeam);

    public void BtnMapRewardOnClick() => MainMenuCanvas.Open(MainMenuPanelType.EventExpeditionMapReward);

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var (player, chosen) = (PlayerContext.Local, Chosen);
        // Keeps the selection, even if a change of the team would suggest another map.
        _chosen = chosen?.UId;
        var land = chosen is null || !ExpeditionBattles.IsOpen(player) ? null : ExpeditionBattles.DestinationOf(player, chosen.Id);
        _maps.Show(Owned, (cell, map) =>
        {
            cell.LoadItem(map);
            cell.IsSelected = map == chosen;
        });
        Unfold(land?.Id);
        Heading.ActiveSelf = Details.ActiveSelf = Team.Object.ActiveSelf = FightButton.ActiveSelf = land is not null;
        Folded.ActiveSelf = Invitation.ActiveSelf = land is null;
        ShowGift(live, standing, now);
        if (chosen is null || land is null) return;
        var kind = chosen.ItemMapInfo!;
        var rarity = kind.Rarity;
        MapName.Content = kind.Name;
        Tries.Content =
            $"<color={ItemHelper.GetRarityColor(rarity)}>{ItemHelper.GetRarityName(rarity)}</color>   {UtilityGame.Format("expedition_tries".Localize(), chosen.TriesLeft)}";
        var price = ExpeditionBattles.Reroll(player, chosen.UId).Costs[0];
        RerollButton.Show(UtilityGame.ConvertKMT(price.Value), IconHelper.GetSpriteResource(TypeResources.Money, (int)price.MoneyType), isOn: true,
            isGold: false, isTooDear: !player.Info.IsEnough(price));
        Always.GenerateRewards(RewardLists.ConvertBonusGoldAndExpWithVip(land.Rewards));
        Perhaps.GenerateRewards(land.RandomRewards);
        Stamina.Content = $"{land.Cost.Value}";
        ShowTeam();
    }

    protected override void OnCreated()
    {
        _maps = new CellList<ModuleItemAccessory>(MapTemplate, Maps, cell => cell.SetOnClick(pressed => Choose(((PlayerItemMap)pressed.DataOfView!).UId)));
        RerollButton.Clicked.Add(_ => Reroll());
        GiftButton.Clicked.Add(_ =>
        {
            if (LiveEvents.Expedition is not { Now: { } now, Standing: { } standing } live) return;
            if (live.Claims[0].ReadySteps(standing, now).FirstOrDefault() is { } gift) GameEventHandler.Claim(live, live.Claims[0], gift);
            else if (_more is { } more) ShopHandler.Buy(Offers, more);
        });
        PackButton.Clicked.Add(_ => ShopHandler.Buy(Offers, _pack!));
    }

    protected override void OnActivated()
    {
        (_shown, _isAsking) = (null, false);
        if (LiveEvents.ExpeditionOffer.Standing is null) GameEventHandler.GetPlayerEventData(LiveEvents.ExpeditionOffer.Type);
        AccountDataHandler.GetPlayerData(_ => ShopSignals.Changed.Post(), PlayerDataType.INVENTORY, PlayerDataType.BASIC_INFO);
    }

    private static int PowerFor(PlayerItemMap map) => Loaders.PowerTable.Get()!.Of(TypeMode.EventExpedition, map.Id);

    private static void Say(string words) => PopupManager_uGUI.Instance.OpenToast(words, ToastSeconds);

    private void Choose(int uid)
    {
        _chosen = uid;
        ShopSignals.Changed.Post();
    }

    private void Reroll()
    {
        if (Chosen is not { } map) return;
        if (!ResourcesUtil.Instance.IsEnough([.. ExpeditionBattles.Reroll(PlayerContext.Local,
            map.UId).Costs])) ShopHandler.Refuse(LogicCode.NOT_ENOUGH_RESOURCES);
        else ExpeditionHandler.RerollMapEventExpedition(map.UId, () =>
        {
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
            ShopSignals.Changed.Post();
        });
    }

    private void ShowTeam()
    {
        Team.Show(Heroes);
        Power.Content = StagePower.Tell(PowerFor(Chosen!), StagePower.Of(Heroes));
    }

    /// <summary>Shows a land's scenery, after the previous one has been folded away.</summary>
    private void Unfold(int? land)
    {
        if (land == _shown) return;
        var isFolding = _shown is not null;
        _shown = land;
        if (!isFolding)
        {
            ActivateLand();
            return;
        }
        Fold.Play();
        After(Wait.RealSeconds(Fold.Seconds), ActivateLand);

        void ActivateLand()
        {
            for (var i = 0; i < Lands.Length; i++) Lands[i].ActiveSelf = i + 1 == _shown;
        }
    }

    /// <summary>Shows the button for today's free map or for another one for an ad, and the pack of maps.</summary>
    private void ShowGift(LiveEvent live, object standing, EventContext now)
    {
        var (player, packs) = (PlayerContext.Local, LiveEvents.ExpeditionOffer.Standing is null ? [] : Offers.Packs.OnSale(PlayerContext.Local).ToList());
        _more = packs.Find(pack => pack.PaymentMethod == PaymentMethod.Video);
        _pack = packs.Find(pack => pack.PaymentMethod == PaymentMethod.Store);
        var isWaiting = live.Claims[0].ReadySteps(standing, now).Any();
        GiftTitle.Key = isWaiting ? "expedition_gift" : "expedition_another";
        GiftButton.Object.ActiveSelf = isWaiting || _more is not null;
        PackButton.Object.ActiveSelf = _pack is not null;
        if (isWaiting) GiftButton.Show(Keys.FREE.Localize(), null, isOn: true, isGold: true);
        else if (_more is { } more) GiftButton.Show(more, isOn: Offers.Check(more, player) == LogicCode.SUCCESS);
        if (_pack is { } pack) PackButton.Show(pack, isOn: Offers.Check(pack, player) == LogicCode.SUCCESS);
    }
}
