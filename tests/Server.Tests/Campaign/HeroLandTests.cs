/*
 * Checks lands, which keep their own record of cleared stages beside the campaign, with the game's
 * client connected to a real server. Each test starts a server, logs in, prepares the account
 * directly on the server and then calls FetchAccount, so that the client works with the prepared
 * state. One test sends the start, win and bonus requests itself and checks which of them are
 * accepted. The others operate the screens, through a whole duel or with the arrow key alone.
 */
namespace Eightfold.Server.Tests;

/// <summary>Lands beside the campaign, from the world map to the result screen, against a real server.</summary>
public sealed class HeroLandTests : ClientServerTestBase
{
    /// <summary>
    /// The duel test records victories in the stages before this one, so that it is the next one to
    /// be played.
    /// </summary>
    private const int DuelStageId = 110105;

    private const int FirstStageId = CampaignConfig.FirstStageId;

    /// <summary>
    /// Each land becomes a test case of its own, passed by name and turned back into the land with
    /// Land.ByName.
    /// </summary>
    public static IEnumerable<object[]> LandNames => Land.All.Select(land => (object[])[land.Name]);

    /// <summary>
    /// Read anew on each use, as the canvas can change with the scene. It throws while there is no
    /// canvas, so the wait after ReturnToMap checks the instance for null itself.
    /// </summary>
    private static PanelManager Panels => MainMenuCanvas.Instance!.Panels;

    /// <summary>A victory unlocks the next stage, earned stars are kept, and each battle is rewarded once.</summary>
    [Theory]
    [MemberData(nameof(LandNames))]
    public void StagesUnlockInOrderInEveryLand(string name)
    {
        using var server = StartServer();
        LogIn();
        var (land, player) = (Land.ByName(name), NetworkController.ConnectionHandler!.PlayerId);
        Change(account =>
        {
            account.Info.Money[MoneyType.Stamina] = 500;
            if (land.Event is { } liveEvent) server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            // A negative HeroId means that the land has no hero of its own. TryWin then sends hero
            // 0 into battle instead.
            if (land.HeroId >= 0) server.Treasury.Give(account, new Resource(ResourceType.Hero, land.HeroId, 1));
        });
        FetchAccount();

        Assert.False(TryStart(FirstStageId + 1));
        Assert.True(TryStart(FirstStageId));
        // A result without stars is refused but doesn't use up the started battle, so the next
        // line can still win it.
        Assert.False(TryWin(FirstStageId, stars: 0));
        Assert.True(TryWin(FirstStageId, stars: 0b011));
        // The battle is already rewarded, so even a better result needs a new start.
        Assert.False(TryWin(FirstStageId, stars: 0b111));
        // Stars from separate victories add up: 0b011 | 0b101 = 0b111, although neither battle
        // earned all three.
        Assert.True(TryStart(FirstStageId) && TryWin(FirstStageId, stars: 0b101));
        Assert.True(TryStart(FirstStageId + 1));
        // Adding 10,000 to a stage's ID gives the same stage in the next difficulty, which is
        // still locked here.
        Assert.False(TryStart(FirstStageId + 10_000));
        // The second stage was started but not won, so the first is still the newest one cleared.
        ReadRecord(record => Assert.Equal((0b111, FirstStageId), (record.QuestMasks[FirstStageId], record.NewestClearedStageId)));

        // The last stage unlocks the next difficulty. The bonus for victories with the land's own hero is paid once.
        var stages = land.Config.GetMaps(1, DifficultyLevel.Normal).SelectMany(map => land.Config.GetStages(map, DifficultyLevel.Normal)).ToList();
        // Fills the record directly instead of fighting each battle. Only the last stage is then
        // also won by request.
        ReadRecord(record => stages.ForEach(stage => record.RecordVictory(stage, questMask: 1)));
        Assert.True(TryStart(stages[^1]) && TryWin(stages[^1], stars: 0b001) && TryStart(FirstStageId + 10_000));
        if (land.HeroBonusRequest is null) return;
        Assert.True(IsAccepted<FullRewardInbound>(land.HeroBonusRequest!.Value, new OutboundBuilder()));
        Assert.False(IsAccepted<FullRewardInbound>(land.HeroBonusRequest!.Value, new OutboundBuilder()));
        // A claim covers all bonus stages earned so far, so afterwards both sets are equal.
        ReadRecord(record => Assert.Equal(record.EarnedHeroBonusStages, record.ClaimedHeroBonusStages));

        void Change(Action<Account> change) => server.Accounts.RunAndSave(() => change(server.Accounts.Open(player)!));

        // Goes through Change, so the callback may also alter the record and have it saved, as the
        // loop over all stages does.
        void ReadRecord(Action<PlayerLand> read) => Change(account => read((PlayerLand)land.RecordOf(account)));

        bool TryStart(int stage) => IsAccepted<StartCampaignInBound>(land.StartRequest, new OutboundBuilder().PutInt(stage));

        bool TryWin(int stage, int stars) => IsAccepted<FullRewardInbound>(
            land.WinRequest, new OutboundBuilder().PutJson(new BattleResultMessage
            {
                Land = land, StageId = stage, StarMask = stars, HeroIds = [Math.Max(0, land.HeroId)]
            }));

        // Sends a request and runs the game until the response arrives. Null means that there is
        // no response yet, which keeps a refusal (false) apart from waiting.
        bool IsAccepted<T>(OpCode opCode, Outbound body) where T : ResultInbound, new()
        {
            bool? isSuccess = null;
            Requests.AskForResult<T>(opCode, body, response => isSuccess = response.IsSuccess);
            Game.StepUntil(() => isSuccess is not null);
            return isSuccess!.Value;
        }
    }

    /// <summary>The remaining enemies don't have to be defeated. The victory counts for this land only, not for the campaign.</summary>
    [Fact]
    public void DefeatingHeroWinsDuelStage()
    {
        using var server = StartServer();
        LogIn();
        var (land, player) = (Land.HeroLands[0], NetworkController.ConnectionHandler!.PlayerId);
        Change(account =>
        {
            account.Info.Money[MoneyType.Stamina] = 100;
            // Stops just before the duel stage, which is thereby unlocked but not cleared. That
            // makes it the map's next stage and keeps its first-clear reward unpaid.
            for (var stage = CampaignConfig.FirstStageId; stage < DuelStageId; stage++) SeasonFeature.LandOf(account, land).RecordVictory(stage, questMask: 7);
        });
        FetchAccount();
        EnterHub();

        var worldMap = MainMenuCanvas.Instance!.OpenInPlaceWithTopBar(PanelType.WorldMapScreen)!.Object;
        worldMap.Child("tabs/btnHeroBoost")!.Get<Toggle>()!.On = true;
        // The toggle needs a frame to take effect before the land's button is clicked.
        Game.Step();
        worldMap.Child("heroBoost/videvu")!.Get<Button>()!.Click();
        ((StageMapScreen)Panels.GetCurrentPanel()!).NextStageNode!.Open();
        ((StageDetailsPopup)Panels.GetCurrentPanel()!).OnClickFight();
        Game.StepUntil(() => ManagerModeBase.Instance is HeroLandBattle { IsFightInactive: false });
        // The price is paid when the battle starts, not when it is won.
        Assert.Equal(100 - land.FindStage(DuelStageId, PlayerContext.Local)!.StaminaCost, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Stamina));

        // Gold is noted before the victory, so that the difference afterwards is exactly the
        // reward.
        var (battle, gold) = ((HeroLandBattle)ManagerModeBase.Instance!, DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        // Only the opposing hero falls. The test calls OnDead itself instead of dealing damage,
        // and leaves the other enemies standing.
        battle.CurrentOpponent!.Stats.Health.SetFraction(0);
        battle.CurrentOpponent.OnDead(default);
        Game.StepUntil(() => Panels.CurrentPanel == PanelType.BattleResultPopup);
        FetchAccount();
        var stageData = land.FindStage(DuelStageId, PlayerContext.Local)!;
        // The first victory pays both rewards: the one for each repetition and the one for
        // clearing the stage for the first time.
        Assert.Equal(gold + stageData.RepeatRewards[0].Value + stageData.FirstClearRewards[0].Value,
            DataAccountPlayer.PlayerBasicInfo!.GetMoney(MoneyType.Gold));
        Assert.Equal((true, false), (land.Player!.QuestMasks.IsCleared(DuelStageId), DataAccountPlayer.PlayerCampaign!.HasClearedStage(DuelStageId)));

        battle.ReturnToMap();
        Game.StepUntil(() => MainMenuCanvas.Instance?.Panels.GetCurrentPanel() is StageDetailsPopup);
        // The popup has moved on to the stage after the duel, and the land's screen is still open.
        Assert.EndsWith("1–6", Panels.GetCurrentPanel()!.Object.Child("heading/titleName")!.Get<Text>()!.Content);
        Assert.True(Panels.GetOrCreatePanel(PanelType.HeroLandScreenVidevu)!.IsOpened);

        void Change(Action<Account> change) => server.Accounts.RunAndSave(() => change(server.Accounts.Open(player)!));
    }

    /// <summary>The map has to scroll to reach its last stage.</summary>
    [Fact]
    public void RightArrowKeyReachesNextMapButton()
    {
        using var server = StartServer();
        LogIn();
        server.Accounts.RunAndSave(() =>
            server.Feature<LiveEventFeature>().StartForDeveloper(
                server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!, LiveEvents.FrozenLand, day: 0));
        FetchAccount();
        CreateMenuCanvas();
        MainMenuCanvas.Open(PanelType.EventFrozenLandCampaignScreen);
        Game.Step(60);
        // The key is pressed once and held, so the focus has to keep moving by itself for up to
        // 240 frames, past the stages that are out of view at first.
        Game.Input.Hold(Key.Right);
        Game.Step(240);
        Assert.Equal("nextBtn", World.Pointers.Focus.Control!.Name);
    }
}
