using System.Numerics;
using R3;

namespace Eightfold;

/// <summary>Popup of a stage: enemies, team, quests and rewards, with buttons to fight, skip the battle, watch an ad for a buff, or train.</summary>
public sealed class ModuleItemStageInfo : AnimatorUGUIPanel
{
    private const string Placement = "buff_card_campaign";
    private const int AllStars = 7;

    /// <summary>Width of the fight button: alone, beside the skip button, and beside the ad button.</summary>
    private const float Wide = 456, BesideSkip = 296, BesideVideo = 240;

    private LandStage _place = CampaignConfig.FirstStage;
    private StageReward _stage = null!;

    /// <summary>Scale of the reward cells, and how many fit into the row at this scale. With more rewards, they are scaled down further.</summary>
    private const float RewardScale = 0.55f, InRow = 5;

    /// <summary>Whether a request to start or skip the battle is pending.</summary>
    private bool _isAsking;

    [FromTemplate] private WorldPicture Picture { get; set; } = null!;
    [FromTemplate] private StageFoes Foes { get; set; } = null!;

    /// <summary>Shown if the hero of the land is the final opponent.</summary>
    [FromTemplate] private SceneObject Rival { get; set; } = null!;

    [FromTemplate] private SkinGraphicUIPlayer RivalFigure { get; set; } = null!;
    [FromTemplate] private Text RivalName { get; set; } = null!;
    [FromTemplate] private TeamPlace[] Heroes { get; set; } = [];
    [FromTemplate] private Text TitleName { get; set; } = null!;
    [FromTemplate] private Text MapName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private StagePower Power { get; set; } = null!;
    [FromTemplate] private StageQuestRow[] QuestPanel { get; set; } = [];
    [FromTemplate] private ModuleShowRewards ModuleShowRewards { get; set; } = null!;
    [FromTemplate] private SceneObject FirstWin { get; set; } = null!;
    [FromTemplate] private SceneObject HiddenArtifact { get; set; } = null!;
    [FromTemplate] private Text HiddenValue { get; set; } = null!;
    [FromTemplate] private Button TrainingBT { get; set; } = null!;
    [FromTemplate] private Text TrainingReward { get; set; } = null!;
    [FromTemplate] private Button SwitchBT { get; set; } = null!;
    [FromTemplate] private Button FightButton { get; set; } = null!;
    [FromTemplate] private Text FightStaminaText { get; set; } = null!;

    /// <summary>Offers a buff for watching an ad.</summary>
    [FromTemplate] private SceneObject ViewAdsButton { get; set; } = null!;
    [FromTemplate] private Text InfoBuff { get; set; } = null!;
    [FromTemplate] private Text LimitAds { get; set; } = null!;
    [FromTemplate] private SceneObject SkipCampaignButton { get; set; } = null!;
    [FromTemplate] private ModuleItemMoney[] SkipCosts { get; set; } = [];

    private static PlayerCampaign? Campaign => DataAccountPlayer.PlayerCampaign;

    private List<PlayerHero> Team => DataAccountPlayer.PlayerHeroes?.GetFormation(_place.Land.Type) ?? [];

    /// <summary>Whether the stage belongs to the campaign. Only there, the player can watch an ad, train or skip the battle.</summary>
    private bool IsCampaign => _place.Land == Land.Campaign;

    /// <summary>Whether the stage has to be played with the land's hero alone.</summary>
    private bool IsForOne => _stage.IsRequiredHero && _place.Land.HeroId >= 0;

    private Money Cost => _place.Land.EntryCostOf(_stage, DataAccountPlayer.Own);

    private bool IsBuffOffered => Campaign is { } campaign && Loaders.BuffCardConfigData.Get()!.IsOffered(campaign)
        && DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_ADS_BUFF_POWER_CAMPAIGN) && AdsManager.Instance.IsReadyVideo;

    public override UiTransform? WayTo(string what) => what switch
    {
        "fight" => FightButton.Rect,
        // The tutorial points at the button only if the player has another hero to add.
        "team" => Team.Count < Heroes.Length && DataAccountPlayer.PlayerHeroes?.Heroes.Count > Team.Count ? SwitchBT.Rect : null,
        _ => base.WayTo(what),
    };

    public void Show(LandStage place)
    {
        (_place, _stage, _isAsking) = (place, place.Rules!, false);
        var (land, fullStageId) = place;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(fullStageId);
        var stars = land.Collected?.CampaignProcess.GetValueOrDefault(fullStageId) ?? 0;
        if (IsCampaign) Picture.Show(map);
        else Picture.ShowGround(_stage.MapOverride);
        TitleName.Content = $"{"stage".Localize()} {map}–{stage}";
        MapName.Content = $"{_stage.NameKey.Localize().ToUpper()}";
        Description.Content = $"{_stage.Description.Localize()}  <color=#D6E8B0>{land.PlaceOf(map)}, {UtilityGame.GetLocalizeTypeLevelMap(difficulty)}</color>";
        Foes.Show(place.Waves!);
        Rival.ActiveSelf = land.HasRival(fullStageId);
        if (Rival.ActiveSelf) ShowRival(land, stage);
        for (var i = 0; i < QuestPanel.Length; i++) QuestPanel[i].Show(_stage.QuestData[i], (stars >> i & 1) == 1);
        FirstWin.ActiveSelf = stars == 0;
        var spoils = land.GetRewards(PlayerContext.Local, new(fullStageId), Trials.StageRewards);
        // Account experience isn't listed, because each stage gives it.
        var shown = spoils.Where(static spoil => spoil is not { Type: TypeResources.Money, Id: (int)MoneyType.AccountExp });
        List<Resource> rewards = RewardLists.ConvertBonusGoldAndExpWithVip(Resource.Combine(shown));
        ModuleShowRewards.GenerateRewards(rewards);
        ModuleShowRewards.Transform.LocalScale = new Vector3(RewardScale * Math.Min(1, InRow / rewards.Count));
        HiddenArtifact.ActiveSelf = _stage.HiddenReward.Count > 0;
        var isFound = Campaign?.IsHaveItemHidden(fullStageId) == true;
        HiddenValue.Key = isFound ? "antifact_claimed" : "antifact_available";
        HiddenValue.Color = isFound ? Ink.Good : Ink.Pale;
        TrainingBT.Object.ActiveSelf = IsCampaign;
        if (IsCampaign) ShowTraining(stars == AllStars);
        ShowWays(canSkip: IsCampaign && stars == AllStars);
        ShowTeam();
        MapLevelManager.Prepare(place);
    }

    public void OnClickFight()
    {
        if (_isAsking) return;
        if (!_place.Land.IsOpenNow(PlayerContext.Local))
        {
            Close();
            PopupManager_uGUI.Instance.OpenNotification("not_have_any_event_active".Localize());
        }
        else if (!ResourcesUtil.Instance.IsEnough(Cost))
        {
            ModuleUIShop.Open(ShopTab.CURRENCY_STAMINA);
            ToastMissing(MoneyType.Stamina);
        }
        else if (HasRoom()) StartGame(isWatchAds: false);
    }

    /// <summary>Strengthens the heroes for one battle after the player has watched an ad.</summary>
    public void OnClickViewAds()
    {
        if (!_isAsking && HasRoom()) AdsManager.Instance.Earn(Placement, _ => StartGame(isWatchAds: true));
    }

    /// <summary>Claims the stage's rewards for a ticket, without a battle.</summary>
    public void OnClickSkipBattle()
    {
        if (_isAsking || !HasRoom()) return;
        if (_stage.CostToSkip.FirstOrDefault(cost => !ResourcesUtil.Instance.IsEnough(cost)) is { Value: > 0 } missing) ToastMissing(missing.MoneyType);
        else
        {
            _isAsking = true;
            CampaignHandler.SkipCampaign(_place.Id, Team.ConvertAll(hero => hero.HeroId), () => Show(_place), refused: () => _isAsking = false);
        }
    }

    public void OnTrainingButtonClick() => MainMenuCanvas.Open<ModuleUITraining>(MainMenuPanelType.TrainingPopup)?.CreateCharactersTraining(_place.Id);

    public void OnSwitchBTClick() => ModuleUISwitchHero.Open(_place.Land.Type, (Action)ShowTeam + CampaignSignals.TeamChanged.Post);

    protected override void OnCreated()
    {
        // Stamina regenerates while the popup is open. After a request, it's already paid, so the price isn't marked as too high.
        DataAccountPlayer.Own.Info.ReactivePlayerInfo?.Stamina.Skip(1).Where(_ => !_isAsking).Subscribe(_ => ShowPrice()).AddTo(this);
    }

    /// <summary>Refreshes the popup, because the player may have bought stamina in the shop.</summary>
    protected override void OnShow()
    {
        if (IsBack) Show(_place);
    }

    private static void ToastMissing(MoneyType money) => AndroidUtils.ShowToast(UtilityGame.Format(
        "warning_not_enough_resource_format".Localize(), ThingTexts.GetLocalizeFromType(TypeResources.Money, (int)money)));

    /// <summary>Whether the bag has space for rewards. Shows a message if it's full.</summary>
    private static bool HasRoom()
    {
        if (DataAccountPlayer.PlayerInventory?.IsEnoughCapacity(1) != false) return true;
        PopupManager_uGUI.Instance.ShowFullBag();
        return false;
    }

    private void StartGame(bool isWatchAds)
    {
        if (_isAsking) return;
        _isAsking = true;
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.StartGame);
        var place = _place;
        CampaignHandler.StartCampaign(place, isWatchAds, battleId =>
        {
            TutorialManagerNew.Instance.CompleteStep(TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP);
            MapLevelManager.Instance.StartStage(place, battleId);
            if (place.Land == Land.Campaign) StageNotes.Begin(place.Id);
        }, refused: () => _isAsking = false);
    }

    private void ShowRival(Land land, int stage)
    {
        RivalFigure.Show(land.HeroId, previewHero: land.CreateRival(stage));
        RivalName.Content = HeroBannerInfo.Of(land.HeroId).GetHeroNameLocalized().ToUpper();
    }

    private void ShowTeam()
    {
        var (land, isOpen) = (_place.Land, !IsForOne || DataAccountPlayer.PlayerHeroes!.GetPlayerHero(_place.Land.HeroId) is not null);
        if (IsForOne && isOpen) AccountDataHandler.ChangeListHeroInformation(land.Type, [land.HeroId]);
        var team = isOpen ? Team : [];
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i == 0 || !IsForOne;
            Heroes[i].Pressed = IsForOne ? null : _ => OnSwitchBTClick();
            Heroes[i].Show(team.ElementAtOrDefault(i)?.HeroId ?? -1, isNew: false);
        }
        (SwitchBT.Object.ActiveSelf, FightButton.Interactable) = (!IsForOne, isOpen);
        Power.Show(_stage.Power, StagePower.Of(team));
    }

    /// <summary>Shows the rewards for training, which requires all stars of the stage.</summary>
    private void ShowTraining(bool isOpen)
    {
        TrainingBT.Interactable = isOpen;
        TrainingReward.Content = isOpen
            ? string.Join("\n", Training.Reward(_place.Id, Team[0].HeroId, steps: 1, DataAccountPlayer.Own.Info, DataAccountPlayer.Rules)
                .Where(reward => !DataAccountPlayer.Own.Heroes.IsTooLate(reward))
                .Select(reward =>
                    $"{ThingTexts.GetLocalizeFromType(reward.Type, reward.Id)} {UtilityGame.Format("per_step".Localize(), reward.Value, Training.StepSeconds)}"))
            : UtilityGame.Format("needs_stars".Localize(), UtilityGame.MAX_STAR_OF_STAGE);
    }

    private void ShowWays(bool canSkip)
    {
        var isBuffed = IsCampaign && !canSkip && IsBuffOffered;
        FightButton.Rect.Size = FightButton.Rect.Size with { X = canSkip ? BesideSkip : isBuffed ? BesideVideo : Wide };
        (SkipCampaignButton.ActiveSelf, ViewAdsButton.ActiveSelf) = (canSkip, isBuffed);
        ShowPrice();
        ModuleItemMoney.ShowAll(SkipCosts, _stage.CostToSkip);
        if (!isBuffed) return;
        var (cards, rule) = (Loaders.BuffCardCampaignData.Get()!.Cards, Loaders.BuffCardConfigData.Get()!);
        InfoBuff.Key = cards[^1].NameKey;
        LimitAds.Content = UtilityGame.Format("videos_left".Localize(), rule.MaxPerDay - Campaign!.BuffAdsWatched);
    }

    private void ShowPrice()
    {
        FightStaminaText.Content = $"{Cost.Value}";
        FightStaminaText.Color = ResourcesUtil.Instance.IsEnough(Cost) ? Ink.OnGold : Color.Hex("#B3202E");
    }
}
