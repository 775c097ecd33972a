namespace Eightfold.Server.Tests;

/// <summary>Plays the minigames of live events to their last reward, and compares client and server.</summary>
public sealed class EventMinigameTests : HubTestBase
{
    /// <summary>Each reward needs its completed line, and can be claimed once.</summary>
    [Fact]
    public void BingoLinesArePaidOnce()
    {
        StartEvent(LiveEvents.Bingo);
        var claim = LiveEvents.Bingo.Claims[0];
        CompleteCells(0, 1, 2, 3);
        Assert.Equal([5], ReadyRewards());
        Claim(5);
        CompleteCells(6);
        Assert.Equal([2], ReadyRewards());
        AssertClaimIsRefused(claim, 1);
        AssertClaimIsRefused(claim, 5);
        CompleteCells(4, 5, 7, 8);
        Assert.Equal([0, 1, 2, 3, 4, 6, 7, 8], ReadyRewards());
        foreach (var line in ReadyRewards()) Claim(line);
        Assert.Empty(ReadyRewards());
        AssertMatchesServer(LiveEvents.Bingo);

        List<int> ReadyRewards() =>
            [.. claim.ReadySteps(LiveEvents.Bingo.TypedProgress!, LiveEvents.Bingo.ActiveContext!.Value).Select(line => line.Id).Order()];

        void Claim(int line) =>
            PerformAndWait(() =>
                LiveEventRequests.Claim(LiveEvents.Bingo, claim, claim.Steps(LiveEvents.Bingo.ActiveContext!.Value).First(step => step.Id == line)));

        void CompleteCells(params int[] cells) => ChangeProgress(LiveEvents.Bingo, progress =>
        {
            foreach (var cell in cells) ((PlayerEventBingo)progress)[cell]!.State = 1;
        });
    }

    /// <summary>One spin is free and three are for ads. The server refuses any more of them.</summary>
    [Fact]
    public void FreeSpinsAreLimited()
    {
        StartEvent(LiveEvents.GemWheel, new Resource(ResourceType.Money, (int)MoneyType.Gem, 60));
        var gems = GetBalance(MoneyType.Gem);
        for (var spin = 0; spin < 4; spin++)
            PerformAndWait(() => LiveEventRequests.Spin(LiveEvents.GemWheel, isMultiple: false, result => gems += result.FullReward.Resources
                .Where(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.Gem })
                .Sum(reward => reward.Value)));
        Assert.Equal((1, 3, gems),
            (LiveEvents.GemWheel.TypedProgress!.UsedFreeSpins, LiveEvents.GemWheel.TypedProgress!.UsedAdSpins, GetBalance(MoneyType.Gem)));
        foreach (var paymentMethod in (PaymentMethod[])[PaymentMethod.Free, PaymentMethod.Ad])
            PerformAndWait(() => Requests.AskForResult<WheelSpinResponse>(LiveEvents.GemWheel.PrizeWheel!.OpCode,
                LiveEvents.GemWheel.PrizeWheel.CreateRequest(paymentMethod, isMultiple: false), answer =>
                    Assert.Equal(LogicCode.INVALID_INPUT_DATA, answer.LogicCode)));
        PerformAndWait(() => LiveEventRequests.Spin(LiveEvents.GemWheel, isMultiple: false, result =>
            gems += result.FullReward.Resources.Where(reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.Gem }).Sum(reward => reward.Value)));
        Assert.Equal(gems - 60, GetBalance(MoneyType.Gem));
        AssertMatchesServer(LiveEvents.GemWheel);

        // An ad that began before midnight counts for the new day.
        ChangeProgress(LiveEvents.GemWheel, static progress => ((IDailyEventProgress)progress).BeginDay(1, daysPassed: 1));
        PerformAndWait(() => Requests.AskForResult<WheelSpinResponse>(LiveEvents.GemWheel.PrizeWheel!.OpCode,
            LiveEvents.GemWheel.PrizeWheel.CreateRequest(PaymentMethod.Ad, isMultiple: false), answer => Assert.True(answer.IsSuccess)));
        ReloadProgress(LiveEvents.GemWheel);
        Assert.Equal((0, 1), (LiveEvents.GemWheel.TypedProgress!.UsedFreeSpins, LiveEvents.GemWheel.TypedProgress!.UsedAdSpins));
    }

    /// <summary>Plays three rounds with different main rewards. After the last one, no card can be opened and no key bought.</summary>
    [Fact]
    public void MazeOfLoveEndsAfterTheLastRound()
    {
        StartEvent(LiveEvents.MazeOfLove, new Resource(ResourceType.Money, (int)MoneyType.ValentineKeyOfLove, 25),
            new Resource(ResourceType.Money, (int)MoneyType.Gem, 9000));
        // The message contains the number as a byte, in which 256 would be 0.
        PerformAndWait(() => EventMinigames.BuyKeys(256));
        // All keys that the round needs can be bought at once.
        PerformAndWait(() =>
        {
            EventMinigames.BuyKeys(29);
            World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        });
        Assert.Equal((54, 29), (GetBalance(MoneyType.ValentineKeyOfLove), LiveEvents.MazeOfLove.TypedProgress!.BoughtKeyCount));
        var mainRewardClaim = LiveEvents.MazeOfLove.Claims[0];
        for (var round = 1; round <= 3; round++)
        {
            PerformAndWait(() => EventMinigames.SelectMainReward(1000 * (round % 3 + 1) + 1));
            Assert.Equal(-1, LiveEvents.MazeOfLove.TypedProgress!.GetSelectedMainRewardId());
            PerformAndWait(() => EventMinigames.SelectMainReward(1000 * round + 1));
            for (var card = 0; card < 8; card++)
            {
                Assert.Empty(ReadyRewards());
                PerformAndWait(() => EventMinigames.OpenCard(card * 2, _ => { }));
                // The progress has to survive a reload in the middle of the round.
                if (card == 3) AssertMatchesServer(LiveEvents.MazeOfLove);
            }
            PerformAndWait(() => LiveEventRequests.Claim(LiveEvents.MazeOfLove, mainRewardClaim, ReadyRewards().Single()));
            Assert.Equal(round, LiveEvents.MazeOfLove.TypedProgress!.GetCompletedRounds());
        }
        PerformAndWait(() => Requests.AskForResult<EventMazeOfLoveInbound>(OpCode.EVENT_VALENTINE_OPEN_CARD, new OutboundBuilder().PutInt(3),
            answer => Assert.Equal((3, LogicCode.INVALID_INPUT_DATA), (answer.CardPosition, answer.LogicCode))));
        PerformAndWait(() => EventMinigames.BuyKeys(1));
        Assert.Equal(30, GetBalance(MoneyType.ValentineKeyOfLove));
        AssertMatchesServer(LiveEvents.MazeOfLove);

        IEnumerable<IEventStep> ReadyRewards() => mainRewardClaim.ReadySteps(LiveEvents.MazeOfLove.TypedProgress!, LiveEvents.MazeOfLove.ActiveContext!.Value);
    }

    /// <summary>An offer needs the right number of items of the right rarity, all different and none of them locked.</summary>
    [Fact]
    public void HungryChestAcceptsOnlyMatchingItems()
    {
        StartEvent(LiveEvents.HungryChest);
        ChangeAccount(LiveEvents.HungryChest, account =>
        {
            account.Bag.Equipments.Clear();
            foreach (var (uid, id) in ((int, int)[])[(1, 2002), (2, 2002), (3, 3002), (4, 3002), (5, 2003)])
                account.Bag.Equipments.Add(new EquipmentPiece { UId = uid, Id = id, LockState = uid == 4 ? 1 : 0 });
        });
        foreach (var itemUids in (int[][])[[1, 2, 3], [1, 2, 3, 3], [1, 2, 3, 4], [1, 2, 3, 5], [1, 2, 3, 6]])
            PerformAndWait(() => Requests.AskForResult<FullRewardInbound>(OpCode.EVENT_ENHANCE_SCRAP_CLAIM,
                new OutboundBuilder().PutByte(1).PutBool(false).PutIntList(itemUids).PutIntList([]), answer => Assert.False(answer.IsSuccess)));
        ChangeAccount(LiveEvents.HungryChest, account => account.Bag.GetEquipment(4)!.LockState = 0);
        var keys = GetBalance(MoneyType.KeyBasic);
        PerformAndWait(() =>
            EventMinigames.FeedHungryChest(LiveEvents.HungryChest.ActiveContext!.Value.Get(AssetPaths.EventEnhanceScrapData)!.Content[1]!, [1, 2, 3, 4], [],
                _ => { }));
        Assert.Equal((keys + 3, 5), (GetBalance(MoneyType.KeyBasic), DataAccountPlayer.PlayerInventory!.Equipments.Single().UId));
        AssertMatchesServer(LiveEvents.HungryChest);
    }

    /// <summary>The button of the last exchange shows an ad and no price.</summary>
    [Fact]
    public void LastExchangeWithTheHungryChestCostsOnlyAnAd()
    {
        StartEvent(LiveEvents.HungryChest, new Resource(ResourceType.Rune, 3001, 4));
        ChangeProgress(LiveEvents.HungryChest, static progress => ((PlayerEventEnhanceScrap)progress).ExchangeCounts[3] = 5);
        var (gold, keys) = (GetBalance(MoneyType.Gold), GetBalance(MoneyType.KeyPremium));
        var offer = LiveEvents.HungryChest.ActiveContext!.Value.Get(AssetPaths.EventEnhanceScrapData)!.Content[3]!;
        PerformAndWait(() => EventMinigames.FeedHungryChest(offer, [], [3001, 3001, 3001, 3001], _ => { }));
        Assert.Equal((gold, keys + 1), (GetBalance(MoneyType.Gold), GetBalance(MoneyType.KeyPremium)));
        AssertMatchesServer(LiveEvents.HungryChest);
    }

    [Fact]
    public void BoxDropsOfTheCampaignAreLimitedPerDay()
    {
        StartEvent(LiveEvents.LuckyBoxes);
        var foundBoxes = new List<Resource>();
        ChangeAccount(LiveEvents.LuckyBoxes, account =>
        {
            for (var victory = 0; victory < 300; victory++) foundBoxes.AddRange(Server.Feature<EventGameFeature>().DrawEventBoxes(account,
                CampaignConfig.FirstStageId + 500));
        });
        Assert.Equal((8, 12), (foundBoxes.Sum(box => box.Value), foundBoxes.Select(box => box.Id).Distinct().Single()));
        Assert.Equal(8, LiveEvents.LuckyBoxes.TypedProgress!.DailyBoxCount);
    }

    [Fact]
    public void SkippedStagesDropBoxesToo()
    {
        StartEvent(LiveEvents.HarvestNight, new Resource(ResourceType.Money, (int)MoneyType.SkipTicket, 2),
            new Resource(ResourceType.Money, (int)MoneyType.Stamina, 500));
        ChangeAccount(LiveEvents.HarvestNight, account => account.Get<PlayerCampaign>().RecordVictory(CampaignConfig.FirstStageId, questMask: 7));
        PerformAndWait(() => CampaignHandler.SkipStage(CampaignConfig.FirstStageId, [0], () => { }));
        var chestId = LiveEvents.HarvestNight.ActiveContext!.Value.Get(LiveEvents.HarvestNight.BoxDropTable!)!.Content.ChestId;
        Assert.Equal(1, DataAccountPlayer.PlayerInventory!.GetCount(ResourceType.ChestItem, chestId));
        ReloadProgress(LiveEvents.HarvestNight);
        Assert.Equal(1, LiveEvents.HarvestNight.TypedProgress!.DailyBoxCount);
    }

    /// <summary>The client also shows the gems before the player gets them.</summary>
    [Fact]
    public void DuplicateCostumeBecomesGems()
    {
        var costume = new Resource(ResourceType.Costume, 111, 1);
        Assert.Equal(ResourceType.Costume, DataAccountPlayer.Account.ReplaceDuplicateCostume(costume).Type);
        ChangeAccount(LiveEvents.DiceBoard, account =>
        {
            Assert.Equal(ResourceType.Costume, Server.Rewards.Grant(account, [costume]).Resources.Single().Type);
            Assert.Equal((ResourceType.Money, (int)MoneyType.Gem, 1000L),
                Server.Rewards.Grant(account, [costume]).Resources.Single() is var gems ? (gems.Type, gems.Id, gems.Value) : default);
        });
        Assert.Equal(ResourceType.Money, DataAccountPlayer.Account.ReplaceDuplicateCostume(costume).Type);
    }

    private static long GetBalance(MoneyType money) => DataAccountPlayer.PlayerBasicInfo!.GetMoney(money);

    private void AssertClaimIsRefused(EventClaim claim, int id) => PerformAndWait(() =>
        Requests.AskForResult<FullRewardInbound>(claim.OpCode, claim.MessageFormat.BodyFor(id),
            answer => Assert.Equal(LogicCode.INVALID_INPUT_DATA, answer.LogicCode)));

    private void PerformAndWait(Action action)
    {
        action();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        for (var i = 0; i < 3; i++) MainMenuCanvas.Instance!.Panels.GetCurrentPanel()?.Close();
    }

    private void StartEvent(LiveEvent liveEvent, params Resource[] startingResources) => ChangeAccount(liveEvent, account =>
    {
        foreach (var resource in startingResources) Server.Treasury.Give(account, resource);
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
    });

    private void ChangeProgress(LiveEvent liveEvent, Action<object> change) =>
        ChangeAccount(liveEvent, account => change(Server.Feature<LiveEventFeature>().FindProgress(account, liveEvent).Progress!));

    private void ChangeAccount(LiveEvent liveEvent, Action<Account> change)
    {
        ChangeAccount(change);
        ReloadProgress(liveEvent);
    }

    private void ReloadProgress(LiveEvent liveEvent)
    {
        FetchAccount();
        var hasArrived = false;
        LiveEventRequests.RequestProgress(liveEvent, _ => hasArrived = true);
        Game.StepUntil(() => hasArrived);
    }

    /// <summary>Checks that the client's account and its progress in the event match the server's.</summary>
    private void AssertMatchesServer(LiveEvent liveEvent)
    {
        var (clientAccount, progress) = (DataAccountPlayer.Snapshot, Json.Write(liveEvent.Progress!));
        ReloadProgress(liveEvent);
        Assert.Empty(AccountComparison.FindDifferences(clientAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules));
        Assert.Equal(progress, Json.Write(liveEvent.Progress!));
    }
}
