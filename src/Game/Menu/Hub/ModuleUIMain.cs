using R3;

namespace Eightfold;

/// <summary>The home screen: the hero in the camp, and a way to everything.</summary>
public sealed class ModuleUIMain : ModuleNonAnimatorPanel
{
    private const float RefreshSeconds = 5;

    /// <summary>The home screen is seen before anything comes over it.</summary>
    private const float SecondsToPopups = 1;

    /// <summary>The wheel on the way into the campaign has turned by then.</summary>
    private const float SecondsToComeIn = 0.9f;

    /// <summary>The first look is at the hero alone.</summary>
    private const float SecondsToEntries = 0.3f;

    /// <summary>From then on, to what is going on.</summary>
    private const float SecondsToNews = 0.5f;

    private readonly List<HomeEntry> _entries = [];

    /// <summary>Since the game began, nothing but the hero has been seen.</summary>
    public static bool IsFirstOpen { get; private set; } = true;

    [FromTemplate] private ModuleItemCharacter Hero { get; set; } = null!;

    /// <summary>They come in when the hero has been seen.</summary>
    [FromTemplate] private SceneObject[] TweenObjects { get; set; } = [];

    [FromTemplate] private Text HeroName { get; set; } = null!;

    [FromTemplate] private Text HeroPower { get; set; } = null!;

    [FromTemplate] private Text NextStage { get; set; } = null!;

    /// <summary>The way into the next fight.</summary>
    [FromTemplate] public UiTransform Campaign { get; private set; } = null!;

    [FromTemplate] public UiTransform Heroes { get; private set; } = null!;

    /// <summary>The way to the bag.</summary>
    [FromTemplate] public UiTransform Equipment { get; private set; } = null!;

    [return: AliveOrNull]
    public HomeEntry? WayTo(MainMenuPanelType panel) => _entries.Find(entry => entry.Panel == panel).OrNull();

    /// <summary>Nothing lies below it but the camp.</summary>
    protected internal override bool TakesAllPresses => false;

    protected override void OnCreated()
    {
        HomePopups.BeginVisit();
        Object.GetAllInChildren(_entries, includeInactive: true);
        foreach (var entry in _entries) entry.Object.ActiveSelf = PanelUGUIControl.IsBuilt(entry.Panel);
        _entries.RemoveAll(entry => !entry.Object.ActiveSelf);
        // Some events are there only for who has come so far: their ways don't come in later and push the others aside.
        LiveEventSignals.GetDataEvent.Listen(this, _ => ShowEntries());
        AccountSignals.ChangeMainHero.Listen(this, () =>
        {
            if (IsOpened) Start(ShowHero());
        });
    }

    protected override void OnActivated() => World.Streams.Interval(RefreshSeconds).Subscribe(_ =>
    {
        ShowEntries();
        // A guild has let him in, or sent him away: he is told when it comes.
        if (DataAccountPlayer.PlayerGuild is { IsNeedUpdate: true }) AccountDataHandler.GetPlayerData(PlayerDataType.GUILD_BASIC_INFO);
    }).UntilDeactivated(this);

    protected override void OnShow()
    {
        MainMenuCanvas.Instance?.TopBar.OrNull()?.TurnOnBarsAtHomeScreen(true);
        World.Assets.Atlas.TrimCache();
        ShowEntries();
        Start(ShowHero());
        ShowNextStage();
        TutorialManagerNew.Instance.Validate();
        if (IsFirstOpen)
        {
            Start(OpenFirst());
            return;
        }
        ActiveUI();
        After(Wait.Seconds(SecondsToPopups), () => Start(HomePopups.ShowAllFeaturePopup()));
    }

    protected override void OnHide()
    {
        if (MainMenuCanvas.Instance is not { } canvas) return;
        canvas.PosShowPlayer2.Object.ActiveSelf = false;
        canvas.TopBar.OrNull()?.TurnOnBarsAtHomeScreen(false);
    }

    private IEnumerator<Wait> OpenFirst()
    {
        yield return Wait.Seconds(SecondsToEntries);
        IsFirstOpen = false;
        ActiveUI();
        // Also for who has gone on by then: it isn't told again.
        SceneDemo.Instance?.After(Wait.Seconds(SecondsToNews), HomePopups.FirstActiveAction);
    }

    private void ActiveUI()
    {
        foreach (var part in TweenObjects) part.ActiveSelf = true;
        After(Wait.Seconds(SecondsToComeIn), () => MenuSignals.HomeScreenCameIn.Post(this));
    }

    private void ShowEntries()
    {
        foreach (var entry in _entries) entry.ShowLock();
    }

    private IEnumerator<Wait> ShowHero()
    {
        Hero.Object.ActiveSelf = false;
        if (DataAccountPlayer.PlayerHeroes?.GetCurrentHero() is not { } hero) yield break;
        HeroName.Content = HeroBannerInfo.Of(hero.HeroId).GetHeroNameLocalized().ToUpper();
        HeroPower.Content = UtilityGame.Format("hero_power".Localize(), UtilityGame.ConvertKMT((float)UnitStatsDisplay.GetCombatPower(hero)));
        SceneDemo.Instance?.MakeRoomFor(hero.HeroId);

        var isPassOpen = DataAccountPlayer.PlayerEventTimes.IsInTime(GameEventType.EVENT_DERA_ZUDUDED_PASS);
        while (isPassOpen && DataAccountPlayer.PlayerDeraZududedPass is null) yield return Wait.NextFrame;
        Place(isInLight: isPassOpen && DataAccountPlayer.PlayerDeraZududedPass!.IsPurchasePremium);
        Hero.Object.ActiveSelf = true;
        Hero.Init(hero.HeroId);
    }

    private void Place(bool isInLight)
    {
        var canvas = MainMenuCanvas.Instance!;
        canvas.PosShowPlayer2.Object.ActiveSelf = isInLight;
        Hero.Rect.AnchoredPosition = (isInLight ? canvas.PosShowPlayer2 : canvas.PosShowPlayer).AnchoredPosition;
    }

    private void ShowNextStage()
    {
        var campaign = MapLevelManager.Campaign;
        var (_, difficulty, map, stage) = CampaignHelper.ExpandFullStageId(campaign.NextStage);
        // It is painted by the time that somebody goes there.
        _ = LandPicture.Of(map).IsReady;
        NextStage.Content = campaign.IsAllCompleted ? "campaign_over".Localize()
            : UtilityGame.Format("next_stage".Localize(), map, stage, UtilityGame.GetMapName(map))
                + (difficulty == DifficultLevel.Normal ? "" : $"  ·  {UtilityGame.GetLocalizeTypeLevelMap(difficulty)}");
    }
}
