namespace Eightfold.Tests;

public sealed class LiveEventTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Steps have unique ids that fit into a request, and the player's record of the event supports them.</summary>
    [Fact]
    public void EveryRowFitsItsRecordAndItsTable()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var live in LiveEvents.All.Values)
            foreach (var claim in live.Claims.Where(claim => claim is not (GiftClaim or DailyMapClaim)))
            {
                var context = new EventContext(new EventTime { DataId = 1 }, 0, World.Assets);
                var standing = live.CreateRecord();
                claim.Prepare(standing, context);
                var steps = claim.Steps(context);
                Assert.True(steps.Count > 0 && steps.DistinctBy(step => step.Id).Count() == steps.Count, $"{live.Type}");
                Assert.Empty(claim.ReadySteps(standing, context));
                // Several quests with the same text would be indistinguishable.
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

    /// <summary>Events without a page on the event screen must not lead there.</summary>
    [Fact]
    public void WhatHasNoPageAmongTheEventsIsSeenElsewhere() =>
        Assert.Equal(LiveEvents.All.Values.Where(live => live.Screen == MainMenuPanelType.EventScreen),
            LiveEventExtensions.WithPageOn(MainMenuPanelType.EventScreen));

    /// <summary>A line without requirements is a free reward in the pet bingo. In the other bingo it has none.</summary>
    [Fact]
    public void AnEmptyLineIsAGiftForPetsAlone()
    {
        World.Assets.TextOverride = file => file is "conf/event/event_bingo_config.csv" or "conf/pet_bingo/pet_bingo_reward_config.csv"
            ? "id,required_1,required_2\n0,0,1\n1,,\n2,4,"
            : null;
        var context = new EventContext(new EventTime { DataId = 1 }, 0, World.Assets);
        Assert.Equal((0, 1), (CountReadySteps(LiveEvents.Bingo), CountReadySteps(LiveEvents.PetBingo)));

        int CountReadySteps(LiveEvent live)
        {
            var board = live.CreateRecord();
            live.Claims[0].Prepare(board, context);
            return live.Claims[0].ReadySteps(board, context).Count();
        }
    }

    /// <summary>Covers days on which the player claimed nothing, and days without a login.</summary>
    [Fact]
    public void ALuckyDayIsMissedOnceItIsOver()
    {
        var context = new EventContext(new EventTime { DataId = 1 }, 3 * TimeHelper.SecondsInDay, World.Assets);
        var days = new PlayerEventLuckyDay();
        days.BeginDay(0, daysPassed: 1);
        days.BeginDay(3, daysPassed: 3);
        Assert.Equal([StepState.Missed, StepState.Missed, StepState.Missed, StepState.Ready, StepState.NotReached],
            EventStepStatus.Of(LiveEvents.LuckyDay, days, context).Take(5).Select(gift => gift.State));
    }

    /// <summary>The next reward would come after the end of the event, so it has no countdown.</summary>
    [Fact]
    public void NothingIsPromisedForTheDayAfterTheLast()
    {
        var run = new EventTime { DataId = 1, EndTime = 3 * TimeHelper.SecondsInDay };
        var days = new PlayerEventCheckIn();
        days.BeginDay(1, daysPassed: 1);
        Assert.Equal(TimeHelper.SecondsInDay - 60, GetSecondsLeft(day: 1));
        Assert.Null(GetSecondsLeft(day: 2));

        long? GetSecondsLeft(int day) =>
            EventStepStatus.Of(LiveEvents.CheckIn, days, new EventContext(run, day * TimeHelper.SecondsInDay + 60, World.Assets))[1].SecondsLeft;
    }

    /// <summary>The online time restarts at midnight, so rewards that can't be reached before are missed.</summary>
    [Fact]
    public void NobodyWaitsForWhatMidnightTakes()
    {
        var context = new EventContext(new EventTime { DataId = 1 }, TimeHelper.SecondsInDay - 600, World.Assets);
        var there = new PlayerEventOnline();
        there.StartTiming(context.Now, isNewDay: true);
        Assert.Equal([(StepState.NotReached, 300L), (StepState.Missed, null), (StepState.Missed, null)],
            EventStepStatus.Of(LiveEvents.Online, there, context).Take(3).Select(gift => (gift.State, gift.SecondsLeft)));
    }

    /// <summary>An unset start time must not count as 1970.</summary>
    [Fact]
    public void WhoWasThereBeforeTheFireWasLitLeavesWithNothing()
    {
        var context = new EventContext(new EventTime { DataId = 1 }, 100 * TimeHelper.SecondsInDay, World.Assets);
        var there = new PlayerEventOnline();
        there.StopTiming(context.Now);
        there.StartTiming(context.Now, isNewDay: false);
        Assert.Equal(0, there.GetProgress(context));
    }

    /// <summary>Without the notification, players would only notice a completed quest when they look.</summary>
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
        Assert.False(HasPending());
        var challenge = LiveEvents.WeeklyChallenge.Player = new PlayerEventWeeklyChallenge();
        Assert.False(HasPending());
        challenge.BeginDay(0, daysPassed: 1);
        Assert.True(HasPending());
        challenge.Claim(1, default);
        Assert.False(HasPending());
        challenge.BeginDay(1, daysPassed: 1);
        Assert.True(HasPending());
        run.EndTime = now;
        Assert.False(HasPending());

        static bool HasPending() => LiveEvents.WeeklyChallenge.PendingCount > 0;
    }

    /// <summary>The server notifies the client of each completed quest, even if it no longer counts.</summary>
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
