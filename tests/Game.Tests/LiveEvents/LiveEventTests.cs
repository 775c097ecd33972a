namespace Eightfold.Tests;

public sealed class LiveEventTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>What its table offers can be asked for by id, and its record knows these steps.</summary>
    [Fact]
    public void EveryRowFitsItsRecordAndItsTable()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var live in LiveEvents.All.Values)
            foreach (var claim in live.Claims.Where(claim => claim is not (GiftClaim or DailyMapClaim)))
            {
                var now = new EventContext(new EventTime { DataId = 1 }, 0, World.Assets);
                var standing = live.CreateRecord();
                claim.Prepare(standing, now);
                var steps = claim.Steps(now);
                Assert.True(steps.Count > 0 && steps.DistinctBy(step => step.Id).Count() == steps.Count, $"{live.Type}");
                Assert.Empty(claim.ReadySteps(standing, now));
                // "Come to play" stood there three times, and nobody could tell one from the other.
                if (claim is QuestClaim) Assert.Equal([], steps.CountBy(step => ((BaseQuestData)step).GetDescription()).Where(text => text.Value > 1));
                foreach (var step in steps)
                {
                    var buffer = new ByteBuf();
                    buffer.PutId(claim.Wire.RequestIdWidth, step.Id);
                    buffer.Rewind();
                    Assert.Equal((live.Type, claim.Wire.RequestIdWidth == IdWidth.None ? 0 : step.Id), (live.Type, buffer.GetId(claim.Wire.RequestIdWidth)));
                }
            }
        Assert.Empty(_world.Complaints);
    }

    /// <summary>Raredu's chest and the guild's war led to the screen of the events, where they have no page.</summary>
    [Fact]
    public void WhatHasNoPageAmongTheEventsIsSeenElsewhere() =>
        Assert.Equal(LiveEvents.All.Values.Where(live => live.Screen == MainMenuPanelType.EventScreen),
            LiveEventExtensions.WithPageOn(MainMenuPanelType.EventScreen));

    /// <summary>A line that needs no quest is a gift on the pets' board, and nothing on the other one.</summary>
    [Fact]
    public void AnEmptyLineIsAGiftForPetsAlone()
    {
        World.Assets.TextOverride = file => file is "conf/event/event_bingo_config.csv" or "conf/pet_bingo/pet_bingo_reward_config.csv"
            ? "id,required_1,required_2\n0,0,1\n1,,\n2,4,"
            : null;
        var now = new EventContext(new EventTime { DataId = 1 }, 0, World.Assets);
        Assert.Equal((0, 1), (Ready(LiveEvents.Bingo), Ready(LiveEvents.PetBingo)));

        int Ready(LiveEvent live)
        {
            var board = live.CreateRecord();
            live.Claims[0].Prepare(board, now);
            return live.Claims[0].ReadySteps(board, now).Count();
        }
    }

    /// <summary>Whether somebody came and claimed nothing, or didn't come at all.</summary>
    [Fact]
    public void ALuckyDayIsMissedOnceItIsOver()
    {
        var now = new EventContext(new EventTime { DataId = 1 }, 3 * TimeHelper.SecondsInDay, World.Assets);
        var days = new PlayerEventLuckyDay();
        days.BeginDay(0, daysPassed: 1);
        days.BeginDay(3, daysPassed: 3);
        Assert.Equal([StepState.Missed, StepState.Missed, StepState.Missed, StepState.Ready, StepState.NotReached],
            EventStepStatus.Of(LiveEvents.LuckyDay, days, now).Take(5).Select(gift => gift.State));
    }

    /// <summary>Who came too late for all of them isn't told when the next one comes: the event is over by then.</summary>
    [Fact]
    public void NothingIsPromisedForTheDayAfterTheLast()
    {
        var run = new EventTime { DataId = 1, EndTime = 3 * TimeHelper.SecondsInDay };
        var days = new PlayerEventCheckIn();
        days.BeginDay(1, daysPassed: 1);
        Assert.Equal(TimeHelper.SecondsInDay - 60, Wait(day: 1));
        Assert.Null(Wait(day: 2));

        long? Wait(int day) =>
            EventStepStatus.Of(LiveEvents.CheckIn, days, new EventContext(run, day * TimeHelper.SecondsInDay + 60, World.Assets))[1].SecondsLeft;
    }

    /// <summary>The time by the fire begins anew then.</summary>
    [Fact]
    public void NobodyWaitsForWhatMidnightTakes()
    {
        var now = new EventContext(new EventTime { DataId = 1 }, TimeHelper.SecondsInDay - 600, World.Assets);
        var there = new PlayerEventOnline();
        there.StartTiming(now.Now, isNewDay: true);
        Assert.Equal([(StepState.NotReached, 300L), (StepState.Missed, null), (StepState.Missed, null)],
            EventStepStatus.Of(LiveEvents.Online, there, now).Take(3).Select(gift => (gift.State, gift.SecondsLeft)));
    }

    /// <summary>He hasn't sat there since 1970.</summary>
    [Fact]
    public void WhoWasThereBeforeTheFireWasLitLeavesWithNothing()
    {
        var now = new EventContext(new EventTime { DataId = 1 }, 100 * TimeHelper.SecondsInDay, World.Assets);
        var there = new PlayerEventOnline();
        there.StopTiming(now.Now);
        there.StartTiming(now.Now, isNewDay: false);
        Assert.Equal(0, there.GetProgress(now));
    }

    /// <summary>Without it, he learns of a quest that is done only when he looks.</summary>
    [Fact]
    public void EveryEventWithQuestsCallsOnceOneIsDone() =>
        Assert.Empty(LiveEvents.All.Values.Where(live => live.ClaimableNotification is null && live.Claims.OfType<QuestClaim>().Any())
            .Select(live => live.Type));

    [Fact]
    public void SomethingWaitsWhileItCanBeClaimed()
    {
        var now = GameManager.GetCurrentTime();
        var run = new EventTime { EventType = GameEventType.EVENT_WEEKLY_CHALLENGE, DataId = 1, StartTime = now - 10, EndTime = now + 1000 };
        DataAccountPlayer.PlayerEventTimes.EventTimes[run.EventType] = run;
        Assert.False(IsOn());
        var challenge = LiveEvents.WeeklyChallenge.Player = new PlayerEventWeeklyChallenge();
        Assert.False(IsOn());
        challenge.BeginDay(0, daysPassed: 1);
        Assert.True(IsOn());
        challenge.Claim(1, default);
        Assert.False(IsOn());
        challenge.BeginDay(1, daysPassed: 1);
        Assert.True(IsOn());
        run.EndTime = now;
        Assert.False(IsOn());

        static bool IsOn() => LiveEvents.WeeklyChallenge.PendingCount > 0;
    }

    /// <summary>The server tells of each quest that is done.</summary>
    [Fact]
    public void AtTheTopOfAPassNoQuestCallsAnyMore()
    {
        var (live, now) = (LiveEvents.BattlePass, GameManager.GetCurrentTime());
        DataAccountPlayer.PlayerEventTimes.EventTimes[live.Type] = new EventTime
        {
            EventType = live.Type, DataId = 1, StartTime = now - 10, EndTime = now + 1000
        };
        var last = live.Leveling!.MaxLevelOf(live.ActiveContext!.Value);
        var pass = live.Player = new PlayerEventBattlePass { BattlePassLevel = last - 1 };
        for (var level = 1; level <= last; level++) pass.Claim(level, isPremium: false);
        live.HandleNotification(NotificationType.EVENT_BATTLE_PASS_QUEST_COMPLETE);
        Assert.Equal(1, live.PendingCount);
        pass.BattlePassLevel = last;
        Assert.Equal(0, live.PendingCount);
    }
}
