using System.Numerics;
using R3;

namespace Eightfold;

/// <summary>Popup of a stage: enemies, team, quests and rewards, with buttons to fight, skip the battle, watch an ad for a buff, or train.</summary>
public sealed class StageDetailsPopup : AnimatedPanel
{
    private const string AdPlacement = "buff_card_campaign";

    /// <summary>Width of the fight button: alone, beside the skip button, and beside the ad button.</summary>
    private const float FightButtonWidth = 456, WidthBesideSkip = 296, WidthBesideAd = 240;

    private LandStage _stage = CampaignConfig.FirstStageId;
    private StageDefinition _rules = null!;

    /// <summary>Scale of the reward cells while the row has no more than the maximum. With more rewards, they are scaled down further.</summary>
    private const float RewardScale = 0.55f, MaxRewardsPerRow = 5;

    /// <summary>Whether a request to start or skip the battle is pending.</summary>
    private bool _isRequestPending;

    [FromTemplate] private WorldBackground Background { get; set; } = null!;
    [FromTemplate] private StageEnemies Enemies { get; set; } = null!;

    /// <summary>Shown if the hero of the land is the final opponent.</summary>
    [FromTemplate] private SceneObject Rival { get; set; } = null!;

    [FromTemplate] private UiHeroFigure RivalFigure { get; set; } = null!;
    [FromTemplate] private Text RivalName { get; set; } = null!;
    [FromTemplate] private TeamSlot[] Heroes { get; set; } = [];
    [FromTemplate] private Text StageNumber { get; set; } = null!;
    [FromTemplate] private Text StageName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private StagePower Power { get; set; } = null!;
    [FromTemplate] private StageQuestRow[] QuestRows { get; set; } = [];

    /// <summary>Rewards of the stage.</summary>
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;

    /// <summary>Shown if the player hasn't won the stage yet.</summary>
    [FromTemplate] private SceneObject FirstWinNote { get; set; } = null!;

    [FromTemplate] private SceneObject HiddenArtifact { get; set; } = null!;

    /// <summary>Text that tells whether the hidden artifact is still available.</summary>
    [FromTemplate] private Text HiddenArtifactStatus { get; set; } = null!;

    [FromTemplate] private Button TrainingButton { get; set; } = null!;
    [FromTemplate] private Text TrainingReward { get; set; } = null!;
    [FromTemplate] private Button ChangeTeamButton { get; set; } = null!;
    [FromTemplate] private Button FightButton { get; set; } = null!;
    [FromTemplate] private Text FightStaminaText { get; set; } = null!;

    /// <summary>Offers a buff for watching an ad.</summary>
    [FromTemplate] private SceneObject BuffAdButton { get; set; } = null!;
    [FromTemplate] private Text BuffName { get; set; } = null!;

    /// <summary>Number of ads that the player can still watch today.</summary>
    [FromTemplate] private Text AdsLeftText { get; set; } = null!;

    [FromTemplate] private SceneObject SkipCampaignButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney[] SkipCosts { get; set; } = [];

    private static PlayerCampaign? Campaign => DataAccountPlayer.PlayerCampaign;

    private List<PlayerHero> Team => DataAccountPlayer.PlayerHeroes?.GetFormation(_stage.Land.TeamMode) ?? [];

    /// <summary>Whether the stage belongs to the campaign. Only there, the player can watch an ad, train or skip the battle.</summary>
    private bool IsCampaign => _stage.Land == Land.Campaign;

    /// <summary>Whether the stage has to be played with the land's hero alone.</summary>
    private bool IsLandHeroOnly => _rules.RequiresHero && _stage.Land.HeroId >= 0;

    private Money Cost => _stage.Land.EntryCostOf(_rules, DataAccountPlayer.Account);

    private bool IsBuffOffered => Campaign is { } campaign && AssetPaths.BuffCardConfigData.Get()!.IsOffered(campaign)
        && DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_ADS_BUFF_POWER_CAMPAIGN) && AdsManager.Instance.IsAdRewardAvailable;

    public override UiTransform? FindTutorialTarget(string target) => target switch
    {
        "fight" => FightButton.Rect,
        // The tutorial points at the button only if the player has another hero to add.
        "team" => Team.Count < Heroes.Length && DataAccountPlayer.PlayerHeroes?.Heroes.Count > Team.Count ? ChangeTeamButton.Rect : null,
        _ => base.FindTutorialTarget(target),
    };

    public void Show(LandStage landStage)
    {
        (_stage, _rules, _isRequestPending) = (landStage, landStage.Rules!, false);
        var (land, fullStageId) = landStage;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        var starMask = land.StarProgress?.QuestMasks.GetValueOrDefault(fullStageId) ?? 0;
        if (IsCampaign) Background.Show(map);
        else Background.ShowMap(_rules.MapOverride);
        StageNumber.Content = $"{"stage".Localize()} {map}–{stage}";
        StageName.Content = $"{_rules.NameKey.Localize().ToUpper()}";
        Description.Content = $"{_rules.DescriptionKey.Localize()}  <color=#D6E8B0>{land.GetMapName(map)}, {UtilityGame.GetDifficultyName(difficulty)}</color>";
        Enemies.Show(landStage.Waves!);
        Rival.ActiveSelf = land.HasRival(fullStageId);
        if (Rival.ActiveSelf) ShowRival(land, stage);
        for (var i = 0; i < QuestRows.Length; i++) QuestRows[i].Show(_rules.Quests[i], (starMask >> i & 1) == 1);
        FirstWinNote.ActiveSelf = starMask == 0;
        var allRewards = land.GetRewards(PlayerContext.Local, new(fullStageId), AbTests.StageRewardVariant);
        // Account experience isn't listed, because each stage gives it.
        var listedRewards = allRewards.Where(static reward => reward is not { Type: ResourceType.Money, Id: (int)MoneyType.AccountExp });
        List<Resource> rewards = RewardHelper.AddVipBonus(Resource.Combine(listedRewards));
        ModuleShowRewards.ShowRewards(rewards);
        ModuleShowRewards.Transform.LocalScale = new Vector3(RewardScale * Math.Min(1, MaxRewardsPerRow / rewards.Count));
        HiddenArtifact.ActiveSelf = _rules.HiddenRewards.Count > 0;
        var isFound = Campaign?.HasFoundArtifact(fullStageId) == true;
        HiddenArtifactStatus.Key = isFound ? "antifact_claimed" : "antifact_available";
        HiddenArtifactStatus.Color = isFound ? TextColors.Good : TextColors.Secondary;
        TrainingButton.Object.ActiveSelf = IsCampaign;
        if (IsCampaign) ShowTraining(starMask == Land.AllStarsMask);
        ShowButtons(canSkip: IsCampaign && starMask == Land.AllStarsMask);
        ShowTeam();
        MapLevelManager.Preload(landStage);
    }

    public void OnClickFight()
    {
        if (_isRequestPending) return;
        if (!_stage.Land.IsAvailableNow(PlayerContext.Local))
        {
            Close();
            PopupManager.Instance.OpenNotification("not_have_any_event_active".Localize());
        }
        else if (!ResourcesUtil.Instance.CanAfford(Cost))
        {
            ModuleUIShop.Open(ShopTab.CURRENCY_STAMINA);
            ShowMissingToast(MoneyType.Stamina);
        }
        else if (HasBagSpace()) StartGame(hasWatchedAd: false);
    }

    /// <summary>Shows an ad, then starts the battle with a buff for the heroes.</summary>
    public void OnClickViewAds()
    {
        if (!_isRequestPending && HasBagSpace()) AdsManager.Instance.WatchForReward(AdPlacement, _ => StartGame(hasWatchedAd: true));
    }

    /// <summary>Claims the stage's rewards for a ticket, without a battle.</summary>
    public void OnClickSkipBattle()
    {
        if (_isRequestPending || !HasBagSpace()) return;
        if (_rules.CostToSkip.FirstOrDefault(cost => !ResourcesUtil.Instance.CanAfford(cost)) is { Value: > 0 } missing) ShowMissingToast(missing.MoneyType);
        else
        {
            _isRequestPending = true;
            CampaignHandler.SkipStage(_stage.Id, Team.ConvertAll(hero => hero.HeroId), () => Show(_stage), refused: () => _isRequestPending = false);
        }
    }

    public void OnTrainingButtonClick() => MainMenuCanvas.Open<ModuleUITraining>(PanelType.TrainingPopup)?.ShowStage(_stage.Id);

    /// <summary>Opens the selection of the team.</summary>
    public void OnSwitchBTClick() => ModuleUISwitchHero.Open(_stage.Land.TeamMode, (Action)ShowTeam + CampaignSignals.TeamChanged.Post);

    protected override void OnCreated()
    {
        // Stamina regenerates while the popup is open. After a request, it's already paid, so the price isn't marked as too high.
        DataAccountPlayer.Account.Info.ReactivePlayerInfo?.Stamina.Skip(1).Where(_ => !_isRequestPending).Subscribe(_ => ShowPrice()).AddTo(this);
    }

    /// <summary>Refreshes the popup, because the player may have bought stamina in the shop.</summary>
    protected override void OnShow()
    {
        if (IsReturning) Show(_stage);
    }

    protected internal override void OnAccountReloaded()
    {
        if (!_isRequestPending) Show(_stage);
    }

    private static void ShowMissingToast(MoneyType money) => Toasts.Show(UtilityGame.Format(
        "warning_not_enough_resource_format".Localize(), ItemTexts.GetName(ResourceType.Money, (int)money)));

    /// <summary>Whether the bag has space for rewards. Shows a message if it's full.</summary>
    private static bool HasBagSpace()
    {
        if (DataAccountPlayer.PlayerInventory?.HasSpaceFor(1) != false) return true;
        PopupManager.Instance.ShowFullBag();
        return false;
    }

    private void StartGame(bool hasWatchedAd)
    {
        if (_isRequestPending) return;
        _isRequestPending = true;
        SoundManager.Instance.PlaySound(SoundType.StartGame);
        var landStage = _stage;
        CampaignHandler.StartStage(landStage, hasWatchedAd, battleId =>
        {
            TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.NextStageStep);
            MapLevelManager.Instance.StartStage(landStage, battleId);
            if (landStage.Land == Land.Campaign) StageAnalytics.TrackStart(landStage.Id);
        }, refused: () => _isRequestPending = false);
    }

    private void ShowRival(Land land, int stage)
    {
        RivalFigure.Show(land.HeroId, previewHero: land.CreateRival(stage));
        RivalName.Content = HeroProfile.Of(land.HeroId).GetLocalizedName().ToUpper();
    }

    private void ShowTeam()
    {
        var (land, isUnlocked) = (_stage.Land, !IsLandHeroOnly || DataAccountPlayer.PlayerHeroes!.GetPlayerHero(_stage.Land.HeroId) is not null);
        if (IsLandHeroOnly && isUnlocked && !Team.Select(hero => hero.HeroId).SequenceEqual([land.HeroId]))
            AccountDataHandler.SetFormation(land.TeamMode, [land.HeroId]);
        var team = isUnlocked ? Team : [];
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i == 0 || !IsLandHeroOnly;
            Heroes[i].Pressed = IsLandHeroOnly ? null : _ => OnSwitchBTClick();
            Heroes[i].Show(team.ElementAtOrDefault(i)?.HeroId ?? -1, playsEntrance: false);
        }
        (ChangeTeamButton.Object.ActiveSelf, FightButton.Interactable) = (!IsLandHeroOnly, isUnlocked);
        Power.Show(_rules.RecommendedPower, StagePower.GetTeamPower(team));
    }

    /// <summary>Shows the rewards for training, which requires all stars of the stage.</summary>
    private void ShowTraining(bool isUnlocked)
    {
        TrainingButton.Interactable = isUnlocked;
        TrainingReward.Content = isUnlocked
            ? string.Join("\n", Training.GetRewards(_stage.Id, Team[0].HeroId, intervalCount: 1, DataAccountPlayer.Account.Info, DataAccountPlayer.Rules)
                .Where(reward => !DataAccountPlayer.Account.Heroes.IsWastedExp(reward))
                .Select(reward =>
                    $"{ItemTexts.GetName(reward.Type, reward.Id)} {UtilityGame.Format("per_step".Localize(), reward.Value, Training.RewardIntervalSeconds)}"))
            : UtilityGame.Format("needs_stars".Localize(), UtilityGame.MAX_STARS_PER_STAGE);
    }

    private void ShowButtons(bool canSkip)
    {
        var isBuffOffered = IsCampaign && !canSkip && IsBuffOffered;
        FightButton.Rect.Size = FightButton.Rect.Size with { X = canSkip ? WidthBesideSkip : isBuffOffered ? WidthBesideAd : FightButtonWidth };
        (SkipCampaignButton.ActiveSelf, BuffAdButton.ActiveSelf) = (canSkip, isBuffOffered);
        ShowPrice();
        ModuleItemMoney.ShowAll(SkipCosts, _rules.CostToSkip);
        if (!isBuffOffered) return;
        var (cards, config) = (AssetPaths.CampaignBuffCards.Get()!.Cards, AssetPaths.BuffCardConfigData.Get()!);
        BuffName.Key = cards[^1].NameKey;
        AdsLeftText.Content = UtilityGame.Format("videos_left".Localize(), config.MaxAdsPerDay - Campaign!.BuffAdsWatched);
    }

    private void ShowPrice()
    {
        FightStaminaText.Content = $"{Cost.Value}";
        FightStaminaText.Color = ResourcesUtil.Instance.CanAfford(Cost) ? TextColors.OnGold : Color.Hex("#B3202E");
    }
}
