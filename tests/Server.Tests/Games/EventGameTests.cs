using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Plays the minigames of live events to their last reward, and compares client and server.</summary>
public sealed class EventGameTests : PlayerInHub
{
    /// <summary>Each reward needs its completed line, and can be claimed once.</summary>
    [Fact]
    public void EachLineOfABoardPaysOnce()
    {
        Stage(LiveEvents.Bingo);
        var claim = LiveEvents.Bingo.Claims[0];
        CompleteCells(0, 1, 2, 3);
        Assert.Equal([5], ReadyRewards());
        Claim(5);
        CompleteCells(6);
        Assert.Equal([2], ReadyRewards());
        Refuse(claim, 1);
        Refuse(claim, 5);
        CompleteCells(4, 5, 7, 8);
        Assert.Equal([0, 1, 2, 3, 4, 6, 7, 8], ReadyRewards());
        foreach (var line in ReadyRewards()) Claim(line);
        Assert.Empty(ReadyRewards());
        Agree(LiveEvents.Bingo);

        List<int> ReadyRewards() => [.. claim.ReadySteps(LiveEvents.Bingo.Player!, LiveEvents.Bingo.ActiveContext!.Value).Select(line => line.Id).Order()];

        void Claim(int line) =>
            Play(() => GameEventHandler.Claim(LiveEvents.Bingo, claim, claim.Steps(LiveEvents.Bingo.ActiveContext!.Value).First(step => step.Id == line)));

        void CompleteCells(params int[] cells) => Alter(LiveEvents.Bingo, standing =>
        {
            foreach (var cell in cells) ((PlayerEventBingo)standing)[cell]!.State = 1;
        });
    }

    /// <summary>One spin is free and three are for ads. The server refuses any more of them.</summary>
    [Fact]
    public void TurnsThatAreGivenAwayAreCounted()
    {
        Stage(LiveEvents.GemWheel, new Resource(TypeResources.Money, (int)MoneyType.Gem, 60));
        var gems = Held(MoneyType.Gem);
        for (var turn = 0; turn < 4; turn++)
            Play(() => GameEventHandler.Spin(LiveEvents.GemWheel, isMultiple: false, brought => gems += brought.FullReward.Rewards
                .Where(reward => reward is { Type: TypeResources.Money, Id: (int)MoneyType.Gem })
                .Sum(reward => reward.Value)));
        Assert.Equal((1, 3, gems), (LiveEvents.GemWheel.Player!.UsedFreeSpins, LiveEvents.GemWheel.Player!.UsedAdSpins, Held(MoneyType.Gem)));
        foreach (var road in (PaymentMethod[])[PaymentMethod.Free, PaymentMethod.Ad])
            Play(() => Requests.AskForResult<WheelSpinResponse>(LiveEvents.GemWheel.PrizeWheel!.OpCode,
                LiveEvents.GemWheel.PrizeWheel.CreateRequest(road, isMultiple: false), answer => Assert.Equal(LogicCode.INVALID_INPUT_DATA, answer.LogicCode)));
        Play(() => GameEventHandler.Spin(LiveEvents.GemWheel, isMultiple: false, brought =>
            gems += brought.FullReward.Rewards.Where(reward => reward is { Type: TypeResources.Money, Id: (int)MoneyType.Gem }).Sum(reward => reward.Value)));
        Assert.Equal(gems - 60, Held(MoneyType.Gem));
        Agree(LiveEvents.GemWheel);

        // An ad that began before midnight counts for the new day.
        Alter(LiveEvents.GemWheel, static standing => ((IEventDaily)standing).BeginDay(1, daysPassed: 1));
        Play(() => Requests.AskForResult<WheelSpinResponse>(LiveEvents.GemWheel.PrizeWheel!.OpCode,
            LiveEvents.GemWheel.PrizeWheel.CreateRequest(PaymentMethod.Ad, isMultiple: false), answer => Assert.True(answer.IsSuccess)));
        Renew(LiveEvents.GemWheel);
        Assert.Equal((0, 1), (LiveEvents.GemWheel.Player!.UsedFreeSpins, LiveEvents.GemWheel.Player!.UsedAdSpins));
    }

    /// <summary>Plays three rounds with different main rewards. After the last one, no card can be opened and no key bought.</summary>
    [Fact]
    public void TheMazeEndsAfterItsLastRound()
    {
        Stage(LiveEvents.MazeOfLove, new Resource(TypeResources.Money, (int)MoneyType.ValentineKeyOfLove, 25),
            new Resource(TypeResources.Money, (int)MoneyType.Gem, 9000));
        // The message contains the number as a byte, in which 256 would be 0.
        Play(() => EventMinigames.BuyKeys(256));
        // All keys that the round needs can be bought at once.
        Play(() =>
        {
            EventMinigames.BuyKeys(29);
            World.Scenes.Find<ModuleUINotification>()!.ClickBtnYes();
        });
        Assert.Equal((54, 29), (Held(MoneyType.ValentineKeyOfLove), LiveEvents.MazeOfLove.Player!.BoughtKey));
        var great = LiveEvents.MazeOfLove.Claims[0];
        for (var round = 1; round <= 3; round++)
        {
            Play(() => EventMinigames.SelectBigReward(1000 * (round % 3 + 1) + 1));
            Assert.Equal(-1, LiveEvents.MazeOfLove.Player!.GetSelectedWish());
            Play(() => EventMinigames.SelectBigReward(1000 * round + 1));
            for (var card = 0; card < 8; card++)
            {
                Assert.Empty(ReadyRewards());
                Play(() => EventMinigames.OpenCard(card * 2, _ => { }));
                // The progress has to survive a reload in the middle of the round.
                if (card == 3) Agree(LiveEvents.MazeOfLove);
            }
            Play(() => GameEventHandler.Claim(LiveEvents.MazeOfLove, great, ReadyRewards().Single()));
            Assert.Equal(round, LiveEvents.MazeOfLove.Player!.GetCompletedRounds());
        }
        Play(() => Requests.AskForResult<EventMazeOfLoveInbound>(OpCode.EVENT_VALENTINE_OPEN_CARD, new OutboundBuilder().PutInt(3),
            answer => Assert.Equal((3, LogicCode.INVALID_INPUT_DATA), (answer.Position, answer.LogicCode))));
        Play(() => EventMinigames.BuyKeys(1));
        Assert.Equal(30, Held(MoneyType.ValentineKeyOfLove));
        Agree(LiveEvents.MazeOfLove);

        IEnumerable<IEventStep> ReadyRewards() => great.ReadySteps(LiveEvents.MazeOfLove.Player!, LiveEvents.MazeOfLove.ActiveContext!.Value);
    }

    /// <summary>An offer needs the right number of items of the right rarity, all different and none of them locked.</summary>
    [Fact]
    public void TheHungryChestEatsOnlyWhatItAsksFor()
    {
        Stage(LiveEvents.HungryChest);
        Change(LiveEvents.HungryChest, account =>
        {
            account.Bag.Equipments.Clear();
            foreach (var (number, id) in ((int, int)[])[(1, 2002), (2, 2002), (3, 3002), (4, 3002), (5, 2003)])
                account.Bag.Equipments.Add(new PlayerEquipment { UId = number, Id = id, LockState = number == 4 ? 1 : 0 });
        });
        foreach (var pieces in (int[][])[[1, 2, 3], [1, 2, 3, 3], [1, 2, 3, 4], [1, 2, 3, 5], [1, 2, 3, 6]])
            Play(() => Requests.AskForResult<FullRewardInbound>(OpCode.EVENT_ENHANCE_SCRAP_CLAIM,
                new OutboundBuilder().PutByte(1).PutBool(false).PutIntList(pieces).PutIntList([]), answer => Assert.False(answer.IsSuccess)));
        Change(LiveEvents.HungryChest, account => account.Bag.GetEquipment(4)!.LockState = 0);
        var keys = Held(MoneyType.KeyBasic);
        Play(() =>
            EventMinigames.Feed(LiveEvents.HungryChest.ActiveContext!.Value.Get(Loaders.EventEnhanceScrapData)!.Content[1]!, [1, 2, 3, 4], [], _ => { }));
        Assert.Equal((keys + 3, 5), (Held(MoneyType.KeyBasic), DataAccountPlayer.PlayerInventory!.Equipments.Single().UId));
        Agree(LiveEvents.HungryChest);
    }

    [Fact]
    public void BoxesFallInTheCampaignUntilTheDayIsEmpty()
    {
        Stage(LiveEvents.LuckyBoxes);
        var found = new List<Resource>();
        Change(LiveEvents.LuckyBoxes, account =>
        {
            for (var victory = 0; victory < 300; victory++) found.AddRange(Server.Feature<EventGameFeature>().FindProgress(account,
                CampaignConfig.FirstStage + 500));
        });
        Assert.Equal((8, 12), (found.Sum(box => box.Value), found.Select(box => box.Id).Distinct().Single()));
        Assert.Equal(8, LiveEvents.LuckyBoxes.Player!.DailyBoxCount);
    }

    [Fact]
    public void SkippedStagesHideBoxes()
    {
        Stage(LiveEvents.HarvestNight, new Resource(TypeResources.Money, (int)MoneyType.SkipTicket, 2),
            new Resource(TypeResources.Money, (int)MoneyType.Stamina, 500));
        Change(LiveEvents.HarvestNight, account => account.Get<PlayerCampaign>().RecordVictory(CampaignConfig.FirstStage, questMask: 7));
        Play(() => CampaignHandler.SkipCampaign(CampaignConfig.FirstStage, [0], () => { }));
        var pumpkin = LiveEvents.HarvestNight.ActiveContext!.Value.Get(LiveEvents.HarvestNight.Drops!)!.Content.Chest;
        Assert.Equal(1, DataAccountPlayer.PlayerInventory!.GetCount(TypeResources.ChestItem, pumpkin));
        Renew(LiveEvents.HarvestNight);
        Assert.Equal(1, LiveEvents.HarvestNight.Player!.DailyBoxCount);
    }

    /// <summary>The client also shows the gems before the player gets them.</summary>
    [Fact]
    public void WhatOneHasIsPromisedAsGems()
    {
        var costume = new Resource(TypeResources.Costume, 111, 1);
        Assert.Equal(TypeResources.Costume, DataAccountPlayer.Account.ReplaceDuplicateCostume(costume).Type);
        Change(LiveEvents.Dice, account =>
        {
            Assert.Equal(TypeResources.Costume, Server.Rewards.Grant(account, [costume]).Rewards.Single().Type);
            Assert.Equal((TypeResources.Money, (int)MoneyType.Gem, 1000L),
                Server.Rewards.Grant(account, [costume]).Rewards.Single() is var gems ? (gems.Type, gems.Id, gems.Value) : default);
        });
        Assert.Equal(TypeResources.Money, DataAccountPlayer.Account.ReplaceDuplicateCostume(costume).Type);
    }

    private static long Held(MoneyType money) => DataAccountPlayer.PlayerBasicInfo!.GetMoney(money);

    private void Refuse(EventClaim claim, int id) => Play(() =>
        Requests.AskForResult<FullRewardInbound>(claim.OpCode, claim.Wire.BodyFor(id), answer => Assert.Equal(LogicCode.INVALID_INPUT_DATA, answer.LogicCode)));

    private void Play(Action move)
    {
        move();
        Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
        for (var opened = 0; opened < 3; opened++) MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel()?.Close();
    }

    private void Stage(LiveEvent live, params Resource[] gifts) => Change(live, account =>
    {
        foreach (var gift in gifts) Server.Treasury.Give(account, gift);
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day: 0);
    });

    private void Alter(LiveEvent live, Action<object> change) =>
        Change(live, account => change(Server.Feature<LiveEventFeature>().Find(account, live).Progress!));

    private void Change(LiveEvent live, Action<Account> change)
    {
        Change(change);
        Renew(live);
    }

    private void Renew(LiveEvent live)
    {
        Fetch();
        var isThere = false;
        GameEventHandler.GetPlayerEventData(live, _ => isThere = true);
        Game.StepUntil(() => isThere);
    }

    /// <summary>Checks that the client's account and its progress in the event match the server's.</summary>
    private void Agree(LiveEvent live)
    {
        var (here, standing) = (DataAccountPlayer.Snapshot, Json.Write(live.Progress!));
        Renew(live);
        Assert.Empty(AccountComparison.FindDifferences(here, DataAccountPlayer.Account, DataAccountPlayer.Rules));
        Assert.Equal(standing, Json.Write(live.Progress!));
    }
}
