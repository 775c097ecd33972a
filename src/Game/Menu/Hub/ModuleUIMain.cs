using R3;

namespace Eightfold;

/// <summary>Home screen: the player's main hero in the camp, and buttons that open all features.</summary>
public sealed class ModuleUIMain : UnanimatedPanel
{
    private const float RefreshIntervalSeconds = 5;

    /// <summary>Time from the opening of the home screen to the first popup, except on the first visit.</summary>
    private const float PopupDelaySeconds = 1;

    /// <summary>Time until the entrance animations of the buttons have finished.</summary>
    private const float EntranceSeconds = 0.9f;

    /// <summary>On the first visit, only the hero is visible for this time. Then the buttons appear.</summary>
    private const float ButtonDelaySeconds = 0.3f;

    /// <summary>Time from the appearance of the buttons to the first popup, on the first visit.</summary>
    private const float FirstPopupDelaySeconds = 0.5f;

    private readonly List<FeatureButton> _buttons = [];

    /// <summary>Whether the home screen is being shown for the first time since the game was started.</summary>
    public static bool IsFirstOpen { get; private set; } = true;

    [FromTemplate] private ModuleItemCharacter Hero { get; set; } = null!;

    /// <summary>Elements that appear after the hero, with an entrance animation.</summary>
    [FromTemplate] private SceneObject[] DelayedElements { get; set; } = [];

    [FromTemplate] private Text HeroName { get; set; } = null!;

    [FromTemplate] private Text HeroPower { get; set; } = null!;

    [FromTemplate] private Text NextStage { get; set; } = null!;

    /// <summary>Campaign button.</summary>
    [FromTemplate] public UiTransform CampaignButton { get; private set; } = null!;

    /// <summary>Button of the heroes screen.</summary>
    [FromTemplate] public UiTransform HeroesButton { get; private set; } = null!;

    /// <summary>Button of the equipment screen.</summary>
    [FromTemplate] public UiTransform EquipmentButton { get; private set; } = null!;

    [return: AliveOrNull]
    public FeatureButton? FindButton(PanelType panel) => _buttons.Find(button => button.Panel == panel).OrNull();

    /// <summary>False, because only the scenery is behind the home screen.</summary>
    protected internal override bool BlocksPressesBelow => false;

    protected override void OnCreated()
    {
        HomePopups.BeginVisit();
        Object.GetAllInChildren(_buttons, includeInactive: true);
        foreach (var button in _buttons) button.Object.ActiveSelf = PanelManager.HasTemplate(button.Panel);
        _buttons.RemoveAll(button => !button.Object.ActiveSelf);
        // Progress in an event can make its button visible. Updating the buttons at once keeps it from appearing late and shifting the others.
        // In the same way, a purchase can sell out an offer.
        SignalBase.Listen(this, UpdateButtons, LiveEventSignals.ProgressReceived, ShopSignals.Bought);
        AccountSignals.MainHeroChanged.Listen(this, () =>
        {
            if (IsOpened) Start(ShowHero());
        });
    }

    protected override void OnActivated() => World.Streams.Interval(RefreshIntervalSeconds).Subscribe(_ =>
    {
        UpdateButtons();
        // The server marks the guild when the player was accepted or removed. Loading the guild then shows a message about it.
        if (DataAccountPlayer.PlayerGuild is { NeedsUpdate: true }) AccountDataHandler.RequestParts(PlayerDataType.GUILD_BASIC_INFO);
    }).UntilDeactivated(this);

    protected override void OnShow()
    {
        MainMenuCanvas.Instance?.TopBar.OrNull()?.ShowDefault(true);
        World.Assets.Atlas.TrimCache();
        UpdateButtons();
        Start(ShowHero());
        ShowNextStage();
        TutorialManagerNew.Instance.SkipImpossibleSteps();
        if (IsFirstOpen)
        {
            Start(ShowFirstTime());
            return;
        }
        ShowElements();
        After(Wait.Seconds(PopupDelaySeconds), () => Start(HomePopups.ShowVisitPopup()));
    }

    protected override void OnHide()
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        canvas.PosShowPlayer2.Object.ActiveSelf = false;
        canvas.TopBar.OrNull()?.ShowDefault(false);
    }

    protected internal override void OnAccountReloaded()
    {
        UpdateButtons();
        if (DataAccountPlayer.PlayerHeroes?.GetSelectedHero() is { } hero) ShowNameAndPower(hero);
        ShowNextStage();
    }

    private IEnumerator<Wait> ShowFirstTime()
    {
        yield return Wait.Seconds(ButtonDelaySeconds);
        IsFirstOpen = false;
        ShowElements();
        // Runs on the hub, so that it isn't cancelled if the player has left the home screen by then.
        HubScene.Instance?.After(Wait.Seconds(FirstPopupDelaySeconds), HomePopups.ShowStartPopups);
    }

    private void ShowElements()
    {
        foreach (var element in DelayedElements) element.ActiveSelf = true;
        After(Wait.Seconds(EntranceSeconds), () => MenuSignals.HomeScreenReady.Post(this));
    }

    private void UpdateButtons()
    {
        foreach (var button in _buttons) button.UpdateVisibilityAndLock();
    }

    private IEnumerator<Wait> ShowHero()
    {
        Hero.Object.ActiveSelf = false;
        if (DataAccountPlayer.PlayerHeroes?.GetSelectedHero() is not { } hero) yield break;
        ShowNameAndPower(hero);
        HubScene.Instance?.UpdateCompanion(hero.HeroId);

        var isPassOpen = DataAccountPlayer.PlayerEventTimes.IsRunning(GameEventType.EVENT_DERA_ZUDUDED_PASS);
        while (isPassOpen && DataAccountPlayer.PlayerDeraZududedPass is null) yield return Wait.NextFrame;
        PlaceHero(hasPremiumPass: isPassOpen && DataAccountPlayer.PlayerDeraZududedPass!.IsPremiumBought);
        Hero.Object.ActiveSelf = true;
        Hero.Init(hero.HeroId);
    }

    private void ShowNameAndPower(PlayerHero hero)
    {
        HeroName.Content = HeroProfile.Of(hero.HeroId).GetLocalizedName().ToUpper();
        HeroPower.Content = UtilityGame.Format("hero_power".Localize(), UtilityGame.AbbreviateWithDecimals((float)HeroStatCalculator.GetCombatPower(hero)));
    }

    /// <summary>Places the hero figure. Owners of the premium pass have a different place for it.</summary>
    private void PlaceHero(bool hasPremiumPass)
    {
        var canvas = MainMenuCanvas.Instance!;
        canvas.PosShowPlayer2.Object.ActiveSelf = hasPremiumPass;
        Hero.Rect.AnchoredPosition = (hasPremiumPass ? canvas.PosShowPlayer2 : canvas.PosShowPlayer).AnchoredPosition;
    }

    private void ShowNextStage()
    {
        var campaign = MapLevelManager.Campaign;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(campaign.NextStageId);
        // Starts loading the map's image, so that it is ready when the player opens the campaign.
        _ = CampaignMapImage.Of(map).IsReady;
        NextStage.Content = campaign.IsAllCompleted ? "campaign_over".Localize()
            : UtilityGame.Format("next_stage".Localize(), map, stage, UtilityGame.GetMapName(map))
                + (difficulty == DifficultyLevel.Normal ? "" : $"  ·  {UtilityGame.GetDifficultyName(difficulty)}");
    }
}
