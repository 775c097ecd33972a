/*
 * Checks the rules of live events without opening a screen. Most tests build an EventContext from
 * a run, a time in seconds and the assets, bring a player record into the wanted state, and read
 * the steps from the event's claims or from EventStepStatus. Runs without a start time begin at
 * zero, so the time given is also the time passed since the start. The last two tests instead
 * register a run around the current time in the static account and watch AvailableActionCount.
 */
namespace Eightfold.Tests;

public sealed class LiveEventTests : IDisposable
{
    /// <summary>
    /// Supplies the static World whose assets the contexts use, and collects logged problems.
    /// </summary>
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Steps have unique ids that fit into a request, and the player's record of the event supports them.</summary>
    [Fact]
    public void EveryStepFitsItsRecordAndRequest()
    {
        // The quest texts are compared below, so a language has to be set first.
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var liveEvent in LiveEvents.All.Values)
            foreach (var claim in liveEvent.Claims.Where(claim => claim is not (GiftClaim or DailyMapClaim)))
            {
                var context = new EventContext(new EventRun { DataId = 1 }, 0, World.Assets);
                var record = liveEvent.CreateRecord();
                // The record is prepared with the context before its steps are evaluated.
                claim.Prepare(record, context);
                var steps = claim.Steps(context);
                // An empty list would satisfy the check for unique ids, so the count is tested
                // too.
                Assert.True(steps.Count > 0 && steps.DistinctBy(step => step.Id).Count() == steps.Count, $"{liveEvent.Type}");
                // A fresh record at time zero must not offer any reward.
                Assert.Empty(claim.ReadySteps(record, context));
                // Several quests with the same text would be indistinguishable.
                if (claim is QuestClaim) Assert.Equal([], steps.CountBy(step => ((BaseQuestData)step).GetDescription()).Where(text => text.Value > 1));
                foreach (var step in steps)
                {
                    var buffer = new ByteBuf();
                    // Writes the id as a request would and reads it back. An id too large for its
                    // width, such as 300 in a single byte, couldn't return unchanged. With no
                    // width, nothing is sent and zero is expected.
                    buffer.PutId(claim.MessageFormat.RequestIdWidth, step.Id);
                    buffer.Rewind();
                    // The event type is on both sides only so that a failure names the event.
                    Assert.Equal((liveEvent.Type, claim.MessageFormat.RequestIdWidth == IdWidth.None ? 0 : step.Id),
                        (liveEvent.Type, buffer.GetId(claim.MessageFormat.RequestIdWidth)));
                }
            }
        // Checked after the loop, so a problem logged for any of the events fails the test.
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Events without a page on the event screen must not lead there.</summary>
    [Fact]
    public void EventsOnEventScreenHaveAPage() =>
        Assert.Equal(LiveEvents.All.Values.Where(liveEvent => liveEvent.Screen == PanelType.EventScreen),
            LiveEventExtensions.WithPageOn(PanelType.EventScreen));

    /// <summary>A line without requirements is a free reward in the pet bingo. In the other bingo it has none.</summary>
    [Fact]
    public void EmptyBingoLineIsOnlyClaimableInPetBingo()
    {
        World.Assets.TextOverride = file => file is "conf/event/event_bingo_config.csv" or "conf/pet_bingo/pet_bingo_reward_config.csv"
            ? "id,required_1,required_2\n0,0,1\n1,,\n2,4,"
            : null;
        var context = new EventContext(new EventRun { DataId = 1 }, 0, World.Assets);
        Assert.Equal((0, 1), (CountReadySteps(LiveEvents.Bingo), CountReadySteps(LiveEvents.PetBingo)));

        int CountReadySteps(LiveEvent liveEvent)
        {
            // A new record for each event keeps the two counts independent.
            var record = liveEvent.CreateRecord();
            liveEvent.Claims[0].Prepare(record, context);
            return liveEvent.Claims[0].ReadySteps(record, context).Count();
        }
    }

    /// <summary>Covers days on which the player claimed nothing, and days without a login.</summary>
    [Fact]
    public void UnclaimedLuckyDayIsMissed()
    {
        var context = new EventContext(new EventRun { DataId = 1 }, 3 * TimeHelper.SecondsInDay, World.Assets);
        var record = new PlayerEventLuckyDay();
        // The player logs in on day 0, claims nothing, and returns on day 3. Days 0 to 2 are
        // therefore missed, the first for lack of a claim and the others for lack of a login. Day
        // 3 is ready and day 4 still ahead.
        record.BeginDay(0, daysPassed: 1);
        record.BeginDay(3, daysPassed: 3);
        Assert.Equal([StepState.Missed, StepState.Missed, StepState.Missed, StepState.Ready, StepState.NotReached],
            EventStepStatus.GetAll(LiveEvents.LuckyDay, record, context).Take(5).Select(step => step.State));
    }

    /// <summary>The next reward would come after the end of the event, so it has no countdown.</summary>
    [Fact]
    public void LastDayHasNoCountdownToNextReward()
    {
        // The event lasts three days, numbered 0 to 2.
        var eventTime = new EventRun { DataId = 1, EndTime = 3 * TimeHelper.SecondsInDay };
        var record = new PlayerEventCheckIn();
        record.BeginDay(1, daysPassed: 1);
        // The time is 60 seconds into day 1, so the next reward is one day minus 60 seconds away.
        // On day 2, the next midnight is the end of the event.
        Assert.Equal(TimeHelper.SecondsInDay - 60, GetSecondsLeft(day: 1));
        Assert.Null(GetSecondsLeft(day: 2));

        // Looks at the second step, the one after the single day that the record has begun.
        long? GetSecondsLeft(int day) =>
            EventStepStatus.GetAll(LiveEvents.CheckIn, record, new EventContext(eventTime, day * TimeHelper.SecondsInDay + 60, World.Assets))[1].SecondsLeft;
    }

    /// <summary>The online time restarts at midnight, so rewards that can't be reached before are missed.</summary>
    [Fact]
    public void RewardsUnreachableBeforeMidnightAreMissed()
    {
        // Ten minutes remain until midnight.
        var context = new EventContext(new EventRun { DataId = 1 }, TimeHelper.SecondsInDay - 600, World.Assets);
        var onlineTime = new PlayerEventOnlineTime();
        onlineTime.StartTiming(context.Now, isNewDay: true);
        // The first reward needs 300 seconds, which fit into the remaining 600. The next two need
        // more than that and get no countdown.
        Assert.Equal([(StepState.NotReached, 300L), (StepState.Missed, null), (StepState.Missed, null)],
            EventStepStatus.GetAll(LiveEvents.OnlineTime, onlineTime, context).Take(3).Select(step => (step.State, step.SecondsLeft)));
    }

    /// <summary>An unset start time must not count as 1970.</summary>
    [Fact]
    public void OnlineTimeWithoutStartDoesNotCount()
    {
        var context = new EventContext(new EventRun { DataId = 1 }, 100 * TimeHelper.SecondsInDay, World.Assets);
        var onlineTime = new PlayerEventOnlineTime();
        // Stops a timer that was never started. If the unset start counted as zero, this would add
        // 100 days of online time.
        onlineTime.StopTiming(context.Now);
        // It isn't a new day, so any time wrongly added above would be kept and show in the
        // progress.
        onlineTime.StartTiming(context.Now, isNewDay: false);
        Assert.Equal(0, onlineTime.GetProgress(context));
    }

    /// <summary>Without the notification, players would only notice a completed quest when they look.</summary>
    [Fact]
    public void EveryEventWithQuestsHasClaimableNotification() =>
        Assert.Empty(LiveEvents.All.Values.Where(liveEvent => liveEvent.ClaimableNotification is null && liveEvent.Claims.OfType<QuestClaim>().Any())
            .Select(liveEvent => liveEvent.Type));

    /// <summary>
    /// Follows one reward through its life. Nothing is pending without a record or before a day has
    /// begun. The first day makes a reward pending, claiming it clears that, and the second day
    /// brings the next.
    /// </summary>
    [Fact]
    public void ClaimableRewardIsPending()
    {
        var now = GameManager.GetCurrentTime();
        var eventTime = new EventRun { EventType = GameEventType.EVENT_WEEKLY_CHALLENGE, DataId = 1, StartTime = now - 10, EndTime = now + 1000 };
        DataAccountPlayer.PlayerEventTimes.Runs[eventTime.EventType] = eventTime;
        Assert.False(HasPending());
        var challenge = LiveEvents.WeeklyChallenge.TypedProgress = new PlayerEventLoginDays();
        Assert.False(HasPending());
        challenge.BeginDay(0, daysPassed: 1);
        Assert.True(HasPending());
        challenge.Claim(1, default);
        Assert.False(HasPending());
        challenge.BeginDay(1, daysPassed: 1);
        Assert.True(HasPending());
        // The second reward is still unclaimed, so only the end of the event can make the count
        // drop to zero.
        eventTime.EndTime = now;
        Assert.False(HasPending());

        static bool HasPending() => LiveEvents.WeeklyChallenge.AvailableActionCount > 0;
    }

    /// <summary>The server notifies the client of each completed quest, even if it no longer counts.</summary>
    [Fact]
    public void QuestsAreNotPendingAtMaxPassLevel()
    {
        var (liveEvent, now) = (LiveEvents.BattlePass, GameManager.GetCurrentTime());
        // Registered first, because ActiveContext has a value only while a run is active, and the
        // maximum level is read from it.
        DataAccountPlayer.PlayerEventTimes.Runs[liveEvent.Type] = new EventRun
        {
            EventType = liveEvent.Type, DataId = 1, StartTime = now - 10, EndTime = now + 1000
        };
        var maxLevel = liveEvent.Leveling!.MaxLevelOf(liveEvent.ActiveContext!.Value);
        // One level below the maximum, where completed quests still count.
        var pass = liveEvent.TypedProgress = new PlayerEventBattlePass { BattlePassLevel = maxLevel - 1 };
        // Claims the free rewards of all levels, so that only the quest can contribute to the
        // count.
        for (var level = 1; level <= maxLevel; level++) pass.Claim(level, isPremium: false);
        liveEvent.HandleNotification(NotificationType.EVENT_BATTLE_PASS_QUEST_COMPLETE);
        Assert.Equal(1, liveEvent.AvailableActionCount);
        // The notification isn't withdrawn. Reaching the maximum level alone must stop it from
        // counting.
        pass.BattlePassLevel = maxLevel;
        Assert.Equal(0, liveEvent.AvailableActionCount);
    }
}
