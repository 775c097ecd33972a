using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Screen of a pass: the player's level, the level rewards, and the quests that give experience. All passes use it,
/// each with a template of its own.
/// </summary>
public sealed class ModuleUiBattlePassScreen : ModuleNonAnimatorPanel
{
    private const float SecondsToRise = 0.5f;

    private readonly List<EventBlock> _blocks = [];
    private float _track;

    /// <summary>Whether the track has been scrolled to the player's level since the screen opened.</summary>
    private bool _isPlaced;

    /// <summary>Level that was shown last, to detect a level-up; null before the first update.</summary>
    private int? _level;

    /// <summary>Event that the pass belongs to.</summary>
    public GameEventType Event { get; set; }

    /// <summary>Popups that sell the premium track and levels.</summary>
    public MainMenuPanelType PremiumPanel { get; set; }

    /// <inheritdoc cref="PremiumPanel"/>
    public MainMenuPanelType LevelPanel { get; set; }

    /// <summary>Height of the track while packs are shown below it; 0 if they never are.</summary>
    public float TrackAbovePacks { get; set; }

    /// <summary>Figure of a hero in the last costume among the pass's rewards.</summary>
    [FromTemplate] private EventGuest Guest { get; set; } = null!;

    [FromTemplate] private Text GuestName { get; set; } = null!;
    [FromTemplate] private Text LevelTxt { get; set; } = null!;
    [FromTemplate] private Text? LevelNumber { get; set; }
    [FromTemplate] private Text ExpTxt { get; set; } = null!;
    [FromTemplate] private ProgressBar ExpFill { get; set; } = null!;
    [FromTemplate] private Text RemainTimeTxt { get; set; } = null!;
    [FromTemplate] private Button PurchaseLevelBtn { get; set; } = null!;
    [FromTemplate] private Toggle RewardToggle { get; set; } = null!;
    [FromTemplate] private Toggle QuestToggle { get; set; } = null!;
    [FromTemplate] private Toggle? OffersToggle { get; set; }
    [FromTemplate] private SceneObject QuestBadge { get; set; } = null!;
    [FromTemplate] private Text QuestCount { get; set; } = null!;
    [FromTemplate] private PassTrack Track { get; set; } = null!;
    [FromTemplate] private PassQuests Quests { get; set; } = null!;

    /// <summary>Packs that are part of the screen: on their own tab, or below the track.</summary>
    [FromTemplate] private PassOffers? Offers { get; set; }

    [FromTemplate] private SceneObject Buttons { get; set; } = null!;

    [FromTemplate] private Button UnlockBtn { get; set; } = null!;
    [FromTemplate] private Text UnlockTxt { get; set; } = null!;
    [FromTemplate] private Button ClaimAllBtn { get; set; } = null!;
    [FromTemplate] private SceneObject ClaimBadge { get; set; } = null!;
    [FromTemplate] private Text ClaimCount { get; set; } = null!;

    private LiveEvent Live => LiveEvents.All[Event];

    /// <summary>
    /// Request that claims all rewards on the open page. In the event's list, the one for levels comes first, then the
    /// one for quests.
    /// </summary>
    private BulkClaim Together => Live.BulkClaims[QuestToggle.On ? 1 : 0];

    public void ClaimAll()
    {
        ClaimAllBtn.Interactable = false;
        GameEventHandler.ClaimAll(Live, Together);
    }

    public void BuyLevels()
    {
        if (Live is not { Now: { } now, Standing: IPass pass }) return;
        if (pass.Level >= Live.Leveling!.MaxLevelOf(now)) PopupManager_uGUI.Instance.OpenNotification("reach_max_level".Localize());
        else Open(LevelPanel);
    }

    public void Unlock()
    {
        if (OffersToggle.OrNull() is { } offers) offers.On = true;
        else Open(PremiumPanel);
    }

    public void ReviewRewards() => Open(MainMenuPanelType.BattlePassRewardReview);

    public void OpenShop()
    {
        if (LiveEvents.BattlePassShop.Now is null) AndroidUtils.ShowToast("not_have_any_event_active".Localize());
        else MainMenuCanvas.Open(MainMenuPanelType.ShopBattlePassScreen);
    }

    protected override void OnCreated()
    {
        Object.GetAllInChildren(_blocks, includeInactive: true);
        RewardToggle.WhenTurnedOn(Refresh);
        QuestToggle.WhenTurnedOn(Refresh);
        OffersToggle.OrNull()?.WhenTurnedOn(Refresh);
        _track = Track.Rect.Size.Y;
        AnySignal.Listen(this, Refresh, LiveEventSignals.GetDataEvent, ShopSignals.Bought, ShopSignals.Changed);
        Live.Claimed.Listen(this, _ =>
        {
            if (IsOpened && Track.IsActive) Track.GoToWaiting();
        });
    }

    protected override void OnActivated() => Every(1, ShowTime);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        if (Live.Now is null)
        {
            After(Wait.RealSeconds(0.1f), Close);
            return;
        }
        GameEventHandler.GetPlayerEventData(Event);
        if (!IsBack)
        {
            (OffersToggle.OrNull() is { } offers && Live.Standing is IPass { IsPremium: false } ? offers : RewardToggle).On = true;
            _isPlaced = false;
        }
        Refresh();
    }

    private void Open(MainMenuPanelType panel)
    {
        var popup = MainMenuCanvas.Open<MainMenuUGUIBase>(panel);
        (popup as IPassPopup)?.Show(Live);
    }

    private void Refresh()
    {
        if (!IsOpened || Live is not { Now: { } now, Standing: IPass pass }) return;
        var (ladder, questClaims) = (Live.Leveling!, Live.BulkClaims.Length > 1 ? Live.BulkClaims[1] : null);
        var isAtTop = pass.Level >= ladder.MaxLevelOf(now);
        foreach (var block in _blocks) block.Show(Live, pass, now);
        ShowGuest(now);
        ShowLevel(pass, ladder.ExpToNext(pass.Level, now), isAtTop);

        // At the maximum level, quests have no use, so their tab is disabled.
        if (isAtTop && QuestToggle.On) RewardToggle.On = true;
        QuestToggle.Interactable = !isAtTop;
        QuestToggle.Object.ActiveSelf = questClaims is not null;
        var done = questClaims is null || isAtTop ? 0 : questClaims.ReadySteps(pass, now).Count;
        (QuestBadge.ActiveSelf, QuestCount.Content) = (done > 0, done.ToString(CultureInfo.InvariantCulture));

        var isOffering = ShowOffers(pass, now);
        (Track.Object.ActiveSelf, Quests.Object.ActiveSelf) = (!QuestToggle.On && OffersToggle.OrNull() is not { On: true }, QuestToggle.On);
        if (QuestToggle.On) Quests.Show(Live, pass, now);
        else if (Track.Object.ActiveSelf)
        {
            Track.Show(Live, pass, now);
            if (!_isPlaced) Track.GoToWaiting(seconds: 0);
            _isPlaced = true;
        }
        Buttons.ActiveSelf = !isOffering;
        if (!isOffering) ShowButtons(pass, now);
        ShowTime();
    }

    /// <summary>Shows the packs while any of them is still available.</summary>
    private bool ShowOffers(IPass pass, EventContext now)
    {
        if (Offers == null) return false;
        var isThere = Live.Shops[0].IsOffered(PlayerContext.Local);
        if (OffersToggle != null)
        {
            OffersToggle.Object.ActiveSelf = isThere;
            if (!isThere && OffersToggle.On) RewardToggle.On = true;
        }
        var isShown = isThere && (OffersToggle == null ? !QuestToggle.On : OffersToggle.On);
        Offers.Object.ActiveSelf = isShown;
        if (isShown) Offers.Show(Live, pass, now);
        if (TrackAbovePacks > 0) Track.Rect.Size = Track.Rect.Size with { Y = isShown ? TrackAbovePacks : _track };
        return isShown;
    }

    private void ShowButtons(IPass pass, EventContext now)
    {
        UnlockBtn.Object.ActiveSelf = !pass.IsPremium;
        UnlockTxt.Content = pass.Level == 0 ? "pass_second_line".Localize() : UtilityGame.Format("pass_levels_at_once".Localize(), pass.Level);
        var waiting = Together.ReadySteps(pass, now).Count;
        ClaimAllBtn.Interactable = ClaimBadge.ActiveSelf = waiting > 0;
        ClaimCount.Content = waiting.ToString(CultureInfo.InvariantCulture);
    }

    private void ShowGuest(EventContext now)
    {
        var worn = Live.Claims.OfType<PassClaim>().SelectMany(claim => claim.Steps(now)).SelectMany(step => step.Rewards)
            .LastOrDefault(reward => reward.Type == TypeResources.Costume);
        if (worn is not null && Guest.Costume != worn.Id) Guest.Show(worn.Id);
        GuestName.Content = ThingTexts.GetLocalizeFromType(TypeResources.Costume, Guest.Costume);
    }

    private void ShowLevel(IPass pass, int needed, bool isAtTop)
    {
        LevelTxt.Content = UtilityGame.Format("level_number".Localize(), pass.Level);
        if (LevelNumber.OrNull() is { } number) number.Content = pass.Level.ToString(CultureInfo.InvariantCulture);
        ExpTxt.Content = isAtTop ? "" : $"{pass.Exp.Format()}/{needed.Format()}";
        ExpFill.SetInstantly(isAtTop || needed == 0 ? 1 : Math.Min(1, (float)pass.Exp / needed));
        PurchaseLevelBtn.Object.ActiveSelf = LevelPanel != MainMenuPanelType.None && !isAtTop;
        if (pass.Level > _level) Rise();
        _level = pass.Level;
    }

    private void Rise()
    {
        SoundManager.Instance.PlayAudioFile(World.Assets.Get<SoundClip>("event/pass_level"));
        (LevelNumber.OrNull() ?? LevelTxt).Transform.ScaleTo(1, SecondsToRise).From(new Vector3(1.6f)).Ease(Ease.OutBack).InRealTime();
    }

    private void ShowTime()
    {
        if (!IsOpened) return;
        if (Live.Now is not { } now)
        {
            WithdrawWithPopups();
            PopupManager_uGUI.Instance.OpenNotification("not_have_any_event_active".Localize());
            return;
        }
        var left = now.Run.EndTime - now.Now;
        RemainTimeTxt.Content = TimeHelper.ToTimeSpanString(left);
        RemainTimeTxt.Color = left < TimeHelper.SecondsInDay ? Ink.Bad : Ink.Good;
    }
}

/// <summary>Popup for the pass whose screen has opened it.</summary>
internal interface IPassPopup
{
    void Show(LiveEvent live);
}
