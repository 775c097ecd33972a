/*
 * Runs the main screen of a pass, where Refresh redraws everything from the event's current
 * context and progress. Opening the screen, turning on a tab, and progress or shop signals all
 * lead to Refresh, which does nothing while the screen is closed or the event has no context or
 * pass. The toggles hold which page is open, so steps that may switch them come before those that
 * read them. ShowTime runs each second on its own and closes the screen when the event ends.
 * Popups are opened through Open, which hands them the event by way of IPassPopup.
 */
using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>
/// Screen of a pass: the player's level, the level rewards, and the quests that give experience. All passes use it,
/// each with a template of its own.
/// </summary>
public sealed class ModuleUiBattlePassScreen : UnanimatedPanel
{
    private const float LevelUpSeconds = 0.5f;

    private readonly List<EventBlock> _blocks = [];
    /// <summary>
    /// Height from the template, to return to when no packs are shown below the track.
    /// </summary>
    private float _trackHeight;

    /// <summary>Whether the track has been scrolled to the player's level since the screen opened.</summary>
    private bool _hasScrolledToLevel;

    /// <summary>Level that was shown last, to detect a level-up; null before the first update.</summary>
    private int? _shownLevel;

    /// <summary>Event that the pass belongs to.</summary>
    public GameEventType Event { get; set; }

    /// <summary>Popup that sells the premium track.</summary>
    public PanelType PremiumPanel { get; set; }

    /// <summary>Popup that sells levels; None if they aren't for sale.</summary>
    public PanelType LevelPanel { get; set; }

    /// <summary>Height of the track while packs are shown below it; 0 if they never are.</summary>
    public float TrackHeightAbovePacks { get; set; }

    /// <summary>Figure of a hero in the last costume among the pass's rewards.</summary>
    [FromTemplate] private CostumedHero HeroFigure { get; set; } = null!;

    [FromTemplate] private Text CostumeName { get; set; } = null!;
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

    /// <summary>
    /// Looked up on each access, so Event has to be set before anything here runs, including
    /// OnCreated.
    /// </summary>
    private LiveEvent LiveEvent => LiveEvents.All[Event];

    /// <summary>
    /// Request that claims all rewards on the open page. In the event's list, the one for levels comes first, then the
    /// one for quests.
    /// </summary>
    private BulkClaim CurrentBulkClaim => LiveEvent.BulkClaims[QuestToggle.On ? 1 : 0];

    public void ClaimAll()
    {
        // Prevents a second press while the request is under way. ShowButtons sets the button
        // again from the number of claimable steps.
        ClaimAllBtn.Interactable = false;
        LiveEventRequests.ClaimAll(LiveEvent, CurrentBulkClaim);
    }

    public void BuyLevels()
    {
        if (LiveEvent is not { ActiveContext: { } context, Progress: IPass pass }) return;
        if (pass.Level >= LiveEvent.Leveling!.MaxLevelOf(context)) PopupManager.Instance.OpenNotification("reach_max_level".Localize());
        else Open(LevelPanel);
    }

    /// <summary>Opens the packs that unlock the premium track: on their own tab, or in a popup.</summary>
    public void OpenPremiumOffer()
    {
        // Turning the tab on is enough, because its listener calls Refresh, which shows the packs.
        if (OffersToggle.OrNull() is { } offers) offers.On = true;
        else Open(PremiumPanel);
    }

    public void ReviewRewards() => Open(PanelType.BattlePassRewardPreview);

    public void OpenShop()
    {
        if (LiveEvents.BattlePassShop.ActiveContext is null) Toasts.Show("not_have_any_event_active".Localize());
        else MainMenuCanvas.Open(PanelType.BattlePassShop);
    }

    protected override void OnCreated()
    {
        // Blocks are collected once, including those that are inactive now, so that Refresh also
        // fills blocks that become visible later.
        Object.GetAllInChildren(_blocks, includeInactive: true);
        RewardToggle.WhenTurnedOn(Refresh);
        QuestToggle.WhenTurnedOn(Refresh);
        OffersToggle.OrNull()?.WhenTurnedOn(Refresh);
        // Must be read before the first Refresh, since ShowOffers may replace the height.
        _trackHeight = Track.Rect.Size.Y;
        SignalBase.Listen(this, Refresh, LiveEventSignals.ProgressReceived, ShopSignals.Bought, ShopSignals.Changed);
        LiveEvent.Claimed.Listen(this, _ =>
        {
            if (IsOpened && Track.IsActive) Track.ScrollToClaimable();
        });
    }

    protected override void OnActivated() => Every(1, ShowTime);

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        if (LiveEvent.ActiveContext is null)
        {
            After(Wait.RealSeconds(0.1f), Close);
            return;
        }
        // The Refresh below shows what is already known; the listener for received progress
        // refreshes again later.
        LiveEventRequests.RequestProgress(Event);
        // Returning to the screen keeps the tab and the scroll position. Otherwise it starts on
        // the offers tab if there is one and the pass is known not to be premium, else on the
        // rewards.
        if (!IsReturning)
        {
            (OffersToggle.OrNull() is { } offers && LiveEvent.Progress is IPass { IsPremium: false } ? offers : RewardToggle).On = true;
            _hasScrolledToLevel = false;
        }
        Refresh();
    }

    private void Open(PanelType panel)
    {
        // The popup is open before it learns its event. Panels that don't implement IPassPopup are
        // just opened.
        var popup = MainMenuCanvas.Open<MenuPanel>(panel);
        (popup as IPassPopup)?.Show(LiveEvent);
    }

    private void Refresh()
    {
        if (!IsOpened || LiveEvent is not { ActiveContext: { } context, Progress: IPass pass }) return;
        // An event with a single bulk claim has no quest rewards to claim, so null here hides the
        // quest tab and its badge.
        var (leveling, questClaims) = (LiveEvent.Leveling!, LiveEvent.BulkClaims.Length > 1 ? LiveEvent.BulkClaims[1] : null);
        var (isMaxLevel, areQuestsOver) = (pass.Level >= leveling.MaxLevelOf(context), leveling.AreQuestsOver(pass, context));
        foreach (var block in _blocks) block.Show(LiveEvent, pass, context);
        ShowHero(context);
        ShowLevel(pass, leveling.ExpToNext(pass.Level, context), isMaxLevel);

        // Leaves the quest page before its toggle is disabled, so that the player isn't stuck on
        // it.
        if (areQuestsOver && QuestToggle.On) RewardToggle.On = true;
        QuestToggle.Interactable = !areQuestsOver;
        QuestToggle.Object.ActiveSelf = questClaims is not null;
        var claimableQuests = questClaims is null || areQuestsOver ? 0 : questClaims.ReadySteps(pass, context).Count;
        (QuestBadge.ActiveSelf, QuestCount.Content) = (claimableQuests > 0, claimableQuests.ToString(CultureInfo.InvariantCulture));

        // Has to run before the pages are chosen, because it turns the reward tab on when the
        // offers tab is open but its packs are gone.
        var showsOffers = ShowOffers(pass, context);
        (Track.Object.ActiveSelf, Quests.Object.ActiveSelf) = (!QuestToggle.On && OffersToggle.OrNull() is not { On: true }, QuestToggle.On);
        if (QuestToggle.On) Quests.Show(LiveEvent, pass, context);
        else if (Track.Object.ActiveSelf)
        {
            Track.Show(LiveEvent, pass, context);
            // Jumps without animation the first time the track is visible, which can be later than
            // the opening if another tab came first. Later refreshes leave the player's scroll
            // position alone.
            if (!_hasScrolledToLevel) Track.ScrollToClaimable(seconds: 0);
            _hasScrolledToLevel = true;
        }
        Buttons.ActiveSelf = !showsOffers;
        if (!showsOffers) ShowButtons(pass, context);
        ShowTime();
    }

    /// <summary>Shows the packs while any of them is still available.</summary>
    private bool ShowOffers(IPass pass, EventContext context)
    {
        if (Offers == null) return false;
        var areAvailable = LiveEvent.Shops[0].IsOffered(PlayerContext.Local);
        if (OffersToggle != null)
        {
            OffersToggle.Object.ActiveSelf = areAvailable;
            if (!areAvailable && OffersToggle.On) RewardToggle.On = true;
        }
        // Without a tab of their own, the packs lie below the track and are hidden only by the
        // quest page. With one, they are visible just while it is on.
        var isShown = areAvailable && (OffersToggle == null ? !QuestToggle.On : OffersToggle.On);
        Offers.Object.ActiveSelf = isShown;
        if (isShown) Offers.Show(LiveEvent, pass, context);
        // With 600 set here and 900 in the template, the track shrinks to 600 above the packs and
        // goes back to 900 without them. A value of 0 leaves the height untouched.
        if (TrackHeightAbovePacks > 0) Track.Rect.Size = Track.Rect.Size with { Y = isShown ? TrackHeightAbovePacks : _trackHeight };
        return isShown;
    }

    private void ShowButtons(IPass pass, EventContext context)
    {
        UnlockBtn.Object.ActiveSelf = !pass.IsPremium;
        UnlockTxt.Content = pass.Level == 0 ? "pass_second_line".Localize() : UtilityGame.Format("pass_levels_at_once".Localize(), pass.Level);
        // Depends on the open page, so the count matches what ClaimAll would request.
        var claimableCount = CurrentBulkClaim.ReadySteps(pass, context).Count;
        ClaimAllBtn.Interactable = ClaimBadge.ActiveSelf = claimableCount > 0;
        ClaimCount.Content = claimableCount.ToString(CultureInfo.InvariantCulture);
    }

    private void ShowHero(EventContext context)
    {
        // The order is by claim, then step, then reward, so a costume in a later claim wins even
        // over one at a higher level in an earlier claim.
        var costume = LiveEvent.Claims.OfType<PassClaim>().SelectMany(claim => claim.Steps(context)).SelectMany(step => step.Rewards)
            .LastOrDefault(reward => reward.Type == ResourceType.Costume);
        // The comparison avoids showing the same costume anew on each refresh. Without a costume,
        // the figure stays as it is.
        if (costume is not null && HeroFigure.CostumeId != costume.Id) HeroFigure.Show(costume.Id);
        // Other costumes aren't named, because they would look like rewards.
        CostumeName.Content = costume is null ? "" : ItemTexts.GetName(costume.Type, costume.Id);
    }

    private void ShowLevel(IPass pass, int neededExp, bool isMaxLevel)
    {
        LevelTxt.Content = UtilityGame.Format("level_number".Localize(), pass.Level);
        if (LevelNumber.OrNull() is { } number) number.Content = pass.Level.ToString(CultureInfo.InvariantCulture);
        ExpTxt.Content = isMaxLevel ? "" : $"{pass.Exp.Format()}/{neededExp.Format()}";
        // 150 of 200 gives 0.75, and surplus experience stops at 1. A need of 0 counts as full,
        // which avoids dividing by zero.
        ExpFill.SetInstantly(isMaxLevel || neededExp == 0 ? 1 : Math.Min(1, (float)pass.Exp / neededExp));
        PurchaseLevelBtn.Object.ActiveSelf = LevelPanel != PanelType.None && !isMaxLevel;
        // A comparison with null is false, so the first update plays nothing. After that, going
        // from 5 to 6 plays the animation once, because the shown level is stored right after.
        if (pass.Level > _shownLevel) PlayLevelUp();
        _shownLevel = pass.Level;
    }

    private void PlayLevelUp()
    {
        SoundManager.Instance.PlayClip(World.Assets.Get<SoundClip>("event/pass_level"));
        (LevelNumber.OrNull() ?? LevelTxt).Transform.ScaleTo(1, LevelUpSeconds).From(new Vector3(1.6f)).Ease(Ease.OutBack).InRealTime();
    }

    private void ShowTime()
    {
        if (!IsOpened) return;
        // The context is gone once the event is no longer active, and this check each second is
        // what notices it while the screen is open.
        if (LiveEvent.ActiveContext is not { } context)
        {
            CloseWithPopups();
            PopupManager.Instance.OpenNotification("not_have_any_event_active".Localize());
            return;
        }
        var secondsLeft = context.Run.EndTime - context.Now;
        RemainTimeTxt.Content = TimeHelper.FormatTime(secondsLeft);
        // Exactly one day left still counts as good; one second less doesn't.
        RemainTimeTxt.Color = secondsLeft < TimeHelper.SecondsInDay ? TextColors.Bad : TextColors.Good;
    }
}

/// <summary>Popup for the pass whose screen has opened it.</summary>
internal interface IPassPopup
{
    /// <summary>
    /// Called after the popup has opened, each time the screen opens it, so it must replace
    /// whatever an earlier pass left behind.
    /// </summary>
    void Show(LiveEvent liveEvent);
}
