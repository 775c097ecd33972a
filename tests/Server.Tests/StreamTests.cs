/*
 * Plays through a scripted session against a test server and compares the logged analytics with
 * the rows of AnalyticsEvents. The script wins a battle, enriches the account on the server,
 * visits the hub's screens, buys packs, claims a reward and loses a battle. Stream notes each
 * event's name and parameter names along the way, and the checks at the end read those notes. The
 * steps depend on each other: purchases, for example, need the progress given to the account
 * earlier.
 */
using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Analytics events of an hour of play.</summary>
public sealed class StreamTests : RealClient
{
    private const int Screen = 60;

    /// <summary>Events that the test doesn't trigger. They need longer play, other game modes, or a restart of a stage.</summary>
    private static readonly AnalyticsEvent[] NotInThisHour =
    [
        AnalyticsEvents.FacebookLogin, AnalyticsEvents.TutorialCompletion, AnalyticsEvents.StageRestart, AnalyticsEvents.ArtifactFound,
        AnalyticsEvents.ArtifactFoundInStage, AnalyticsEvents.ArenaStart, AnalyticsEvents.ArenaEnd, AnalyticsEvents.TowerStart, AnalyticsEvents.TowerEnd,
        AnalyticsEvents.StarterPackEnd,
    ];

    private readonly Stream _stream = new();

    /// <summary>
    /// Looked up on each access, so it follows the current canvas; it needs one to exist.
    /// </summary>
    private static PanelUGUIControl Panels => MainMenuCanvas.Instance!.ControllerPanel;

    /// <summary>Each event logged matches one row of the table in name and parameters, and every row occurs.</summary>
    [Fact]
    public void AnHourOfPlayIsToldAsTheTablePromises()
    {
        // Set before the first scene loads, so that events logged during loading are noted too.
        World.Device.Services.Analytics = _stream;
        using var server = Serve(clock: new SetClock("2026-01-13"));
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        Press("tabToPlayButton");
        Fight(isWon: true);
        server.Accounts.Change(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            new SampleProgress(server, account).Fill();
            account.Get<PlayerShop>().PocketMoney.Balance = 10_000;
            // Buy needs a full set pack that passes its check, so the victory is recorded at the
            // first pack's own condition value.
            account.Get<PlayerCampaign>().RecordVictory(PurchaseFamily.FullSets.Packs.All(server.RuleBook).First().Condition.ConditionValue, 0b111);
        });
        Fetch();
        EnterHub();
        Game.Step(2 * Screen);
        GoHome();
        LookAround();
        Buy(PurchaseFamily.FlashSales3, PaymentMethod.Store);
        // The next ad counts as the player's first.
        (DataAccountPlayer.PlayerSkipAdOffer, DataAccountPlayer.PlayerStatistics!.RewardAdsWatched) = (new PlayerSkipAdOffer(), 0);
        Buy(PurchaseFamily.FlashSales3, PaymentMethod.Ad);
        Buy(PurchaseFamily.FullSets, PaymentMethod.Store);
        DailyLoginHandler.ClaimDailyReward(isWatchAd: false);
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.AccountExp, 1_000_000));
        Game.Step(Screen);
        const int stage = CampaignConfig.FirstStage;
        CampaignHandler.StartCampaign(stage, isWatchAds: false, battle =>
        {
            MapLevelManager.Instance.StartStage(stage, battle);
            StageAnalytics.TrackStart(stage);
        }, refused: () => Assert.Fail("he isn't let in"));
        Fight(isWon: false);

        // Rows come from the public fields by reflection, so a new row must either occur in this
        // test or be listed in NotInThisHour.
        var all = typeof(AnalyticsEvents).GetFields().Select(row => (AnalyticsEvent)row.GetValue(null)!).ToList();
        // A note may add digits to the row's name: a row "level" matches "level" and "level12",
        // but not "level_up". Parameter names must agree in order as well.
        var told = _stream.Notes.ConvertAll(note => all.FindAll(row => note.Name.StartsWith(row.Name)
            && note.Name[row.Name.Length..].All(char.IsAsciiDigit)
            && row.ParameterNames.SequenceEqual(note.ParameterNames)));
        // Fails on notes without a row and on ambiguous ones. It must precede the next step, where
        // row[0] would throw on an empty match.
        Assert.Empty(_stream.Notes.Where((_, i) => told[i].Count != 1));
        // This event only occurs if a download takes longer than five seconds.
        var missing = all.Except(told.Select(row => row[0])).Where(row => row != AnalyticsEvents.Downloading).ToList();
        // Equality works both ways: a listed event that does occur fails the test too. Names are
        // sorted, so the order of the list doesn't matter.
        Assert.True(NamesOf(NotInThisHour) == NamesOf(missing), NamesOf(missing));

        static string NamesOf(IEnumerable<AnalyticsEvent> rows) => string.Join(' ', rows.Select(row => row.Name).Order());
    }

    /// <summary>
    /// Returns once a button to leave the result is there, but doesn't press it.
    /// </summary>
    private void Fight(bool isWon)
    {
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } && BattleDebugTools.Hero is { State.IsControlled: true });
        // Without any action of the hero, the end of the battle isn't logged.
        Game.Press(Key.J, Screen);
        ManagerModeBase.Instance!.Finish(isWon);
        Game.StepUntil(() => Panels.CurrentWindow is MainMenuPanelType.RevivePopup or MainMenuPanelType.BattleResultPopup);
        // A revive offer can come before the result, and has to be closed to get there.
        if (Panels.CurrentWindow == MainMenuPanelType.RevivePopup) Panels.GetCurrentPanel()!.Close();
        Game.StepUntil(() => Find("nextButton") != null || Find("homeButton") != null);
    }

    /// <summary>Opens every screen of the hub, and each of its tabs.</summary>
    private void LookAround()
    {
        foreach (var entry in In<FeatureButton>(Panels.GetCurrentPanel()!.Object).Where(entry => entry.IsOpen && entry.Object.IsActive))
        {
            entry.OpenFeature();
            Game.Step(Screen);
            foreach (var tab in In<Toggle>(Panels.GetCurrentPanel()!.Object).Where(tab => tab.IsUsable))
            {
                tab.On = true;
                tab.Clicked.Notify(tab);
                Game.Step(2);
            }
            // Returns to the hub so that the next entry, taken from the panel shown at the start,
            // can be opened.
            GoHome();
        }
        In<MoneyCounter>(MainMenuCanvas.Instance!.Object).Find(counter => counter.Money == MoneyType.Gem)!.Object.Child("addButton")!.Get<Button>()!.Click();
        Game.Step(Screen);
        GoHome();
    }

    /// <summary>
    /// First throws if no pack on sale has this payment method and passes the check, so the account
    /// must be prepared beforehand.
    /// </summary>
    private void Buy(PurchaseFamily family, PaymentMethod road)
    {
        ShopHandler.Buy(family,
            family.Packs.OnSale(PlayerContext.Local).First(pack =>
                pack.PaymentMethod == road && family.Check(pack, PlayerContext.Local) == LogicCode.SUCCESS));
        Game.Step(Screen);
        // Some purchases need a confirmation.
        Find("yesButton").OrNull()?.Click();
        Game.Step(Screen);
        // Waits for pending requests, so the next step doesn't start in the middle of this
        // purchase.
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
    }

    private void Press(string name)
    {
        Game.StepUntil(() => Find(name) != null);
        Find(name)!.Click();
        Game.Step(Screen);
    }

    private sealed class Stream : IAnalytics
    {
        /// <summary>
        /// Kept in the order of logging; the test pairs notes with their matches by index.
        /// </summary>
        public List<(string Name, string[] ParameterNames)> Notes { get; } = [];

        public string InstallId => "";

        /// <summary>
        /// Values are dropped, as only names are compared. The span is copied to an array because
        /// LINQ's Select can't run on a span.
        /// </summary>
        public void LogEvent(string happening, params ReadOnlySpan<(string Name, object Value)> details) =>
            Notes.Add((happening, [.. details.ToArray().Select(detail => detail.Name)]));

        public void SetUserProperty(string name, string value) { }
    }
}
