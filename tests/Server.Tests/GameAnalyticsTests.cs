namespace Eightfold.Server.Tests;

/// <summary>Analytics events of an hour of play.</summary>
public sealed class GameAnalyticsTests : ClientServerTestBase
{
    private const int ScreenFrames = 60;

    /// <summary>Events that the test doesn't trigger. They need longer play, other game modes, or a restart of a stage.</summary>
    private static readonly AnalyticsEvent[] UntestedEvents =
    [
        AnalyticsEvents.FacebookLogin, AnalyticsEvents.TutorialCompletion, AnalyticsEvents.StageRestart, AnalyticsEvents.ArtifactFound,
        AnalyticsEvents.ArtifactFoundInStage, AnalyticsEvents.ArenaStart, AnalyticsEvents.ArenaEnd, AnalyticsEvents.TowerStart, AnalyticsEvents.TowerEnd,
        AnalyticsEvents.StarterPackEnd,
    ];

    private readonly AnalyticsRecorder _analytics = new();

    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    /// <summary>Each event logged matches one row of the table in name and parameters, and every row occurs.</summary>
    [Fact]
    public void LoggedEventsMatchTheTable()
    {
        World.Device.Services.Analytics = _analytics;
        using var server = StartServer(clock: new ManualClock("2026-01-13"));
        World.Scenes.Load(nameof(SceneName.loadingMenu));
        WaitAndClick("tabToPlayButton");
        Fight(isWon: true);
        server.Accounts.RunAndSave(() =>
        {
            var account = server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!;
            new SampleProgress(server, account).Fill();
            account.Get<PlayerShop>().PocketMoney.BalanceCents = 10_000;
            account.Get<PlayerCampaign>().RecordVictory(PackFamily.FullSets.Packs.All(server.RuleBook).First().Condition.ConditionValue, 0b111);
        });
        FetchAccount();
        EnterHub();
        Game.Step(2 * ScreenFrames);
        GoHome();
        OpenAllScreens();
        Buy(PackFamily.GroupedFlashSales, PaymentMethod.Store);
        // The next ad counts as the player's first.
        (DataAccountPlayer.PlayerSkipAdOffer, DataAccountPlayer.PlayerStatistics!.RewardAdsWatched) = (new PlayerSkipAdOffer(), 0);
        Buy(PackFamily.GroupedFlashSales, PaymentMethod.Ad);
        Buy(PackFamily.FullSets, PaymentMethod.Store);
        DailyLoginHandler.ClaimDailyReward(withAdBonus: false);
        ResourcesUtil.Instance.AddMoney(new Money(MoneyType.AccountExp, 1_000_000));
        Game.Step(ScreenFrames);
        const int stage = CampaignConfig.FirstStageId;
        CampaignHandler.StartStage(stage, hasWatchedAd: false, battle =>
        {
            MapLevelManager.Instance.StartStage(stage, battle);
            StageAnalytics.TrackStart(stage);
        }, refused: () => Assert.Fail("he isn't let in"));
        Fight(isWon: false);

        var all = typeof(AnalyticsEvents).GetFields().Select(row => (AnalyticsEvent)row.GetValue(null)!).ToList();
        var matches = _analytics.Events.ConvertAll(loggedEvent => all.FindAll(row => loggedEvent.Name.StartsWith(row.Name)
            && loggedEvent.Name[row.Name.Length..].All(char.IsAsciiDigit)
            && row.ParameterNames.SequenceEqual(loggedEvent.ParameterNames)));
        Assert.Empty(_analytics.Events.Where((_, i) => matches[i].Count != 1));
        // This event only occurs if a download takes longer than five seconds.
        var missing = all.Except(matches.Select(row => row[0])).Where(row => row != AnalyticsEvents.Downloading).ToList();
        Assert.True(NamesOf(UntestedEvents) == NamesOf(missing), NamesOf(missing));

        static string NamesOf(IEnumerable<AnalyticsEvent> rows) => string.Join(' ', rows.Select(row => row.Name).Order());
    }

    private void Fight(bool isWon)
    {
        Game.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && BattleDebugTools.Hero is { State.IsControlled: true });
        // Without any action of the hero, the end of the battle isn't logged.
        Game.Press(Key.J, ScreenFrames);
        ManagerModeBase.Instance!.Finish(isWon);
        Game.StepUntil(() => Panels.CurrentPanel is PanelType.RevivePopup or PanelType.BattleResultPopup);
        if (Panels.CurrentPanel == PanelType.RevivePopup) Panels.GetCurrentPanel()!.Close();
        Game.StepUntil(() => FindButton("nextButton") != null || FindButton("homeButton") != null);
    }

    /// <summary>Opens every screen of the hub, and each of its tabs.</summary>
    private void OpenAllScreens()
    {
        foreach (var featureButton in FindIn<FeatureButton>(Panels.GetCurrentPanel()!.Object).Where(featureButton =>
            featureButton.IsOpen && featureButton.Object.IsActive))
        {
            featureButton.OpenFeature();
            Game.Step(ScreenFrames);
            foreach (var tab in FindIn<Toggle>(Panels.GetCurrentPanel()!.Object).Where(tab => tab.IsUsable))
            {
                tab.On = true;
                tab.Clicked.Notify(tab);
                Game.Step(2);
            }
            GoHome();
        }
        FindIn<MoneyCounter>(MainMenuCanvas.Instance!.Object).Find(counter =>
            counter.Money == MoneyType.Gem)!.Object.Child("addButton")!.Get<Button>()!.Click();
        Game.Step(ScreenFrames);
        GoHome();
    }

    private void Buy(PackFamily family, PaymentMethod paymentMethod)
    {
        ShopHandler.Buy(family,
            family.Packs.OnSale(PlayerContext.Local).First(pack =>
                pack.PaymentMethod == paymentMethod && family.CheckAvailability(pack, PlayerContext.Local) == LogicCode.SUCCESS));
        Game.Step(ScreenFrames);
        // Some purchases need a confirmation.
        FindButton("yesButton").OrNull()?.Click();
        Game.Step(ScreenFrames);
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
    }

    private void WaitAndClick(string name)
    {
        Game.StepUntil(() => FindButton(name) != null);
        FindButton(name)!.Click();
        Game.Step(ScreenFrames);
    }

    private sealed class AnalyticsRecorder : IAnalytics
    {
        public List<(string Name, string[] ParameterNames)> Events { get; } = [];

        public string InstallId => "";

        public void LogEvent(string eventName, params ReadOnlySpan<(string Name, object Value)> parameters) =>
            Events.Add((eventName, [.. parameters.ToArray().Select(parameter => parameter.Name)]));

        public void SetUserProperty(string name, string value) { }
    }
}
