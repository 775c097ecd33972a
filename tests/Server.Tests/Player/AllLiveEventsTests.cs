namespace Eightfold.Server.Tests;

/// <summary>Rules that hold for all live events.</summary>
public sealed class AllLiveEventsTests : ServerTestBase
{
    /// <summary>Players who join late get the same rewards: each once, none after the end, and all of them again in the next run.</summary>
    [Fact]
    public void RewardIsClaimedOncePerRun()
    {
        var testedEvents = 0;
        foreach (var liveEvent in LiveEvents.All.Values)
        {
            if (StartWithReadyReward(liveEvent) is not ({ } claim, { } step)) continue;
            testedEvents++;
            Assert.Equal((liveEvent.Type, true), (liveEvent.Type, Claim(claim, step)));
            // Requests without an id claim the next reward, which may be ready as well.
            if (claim.MessageFormat.RequestIdWidth != IdWidth.None) Assert.Equal((liveEvent.Type, false), (liveEvent.Type, Claim(claim, step)));
            Assert.Equal((liveEvent.Type, (claim, step.Id)),
                (liveEvent.Type, (StartWithReadyReward(liveEvent).Claim, StartWithReadyReward(liveEvent).Step!.Id)));
            Server.DeveloperEvents[liveEvent.Type].EndTime = Server.Now;
            Assert.Equal((liveEvent.Type, false), (liveEvent.Type, Claim(claim, step)));
        }
        Assert.True(testedEvents > 25, $"only {testedEvents} events gave something");
        Assert.Empty(Complaints);
    }

    /// <summary>Checks the game's real calendar. The leaderboard of the boss trial is shown whenever no trial is running.</summary>
    [Fact]
    public void EveryEventRunsWithinYear()
    {
        var calendar = Server.GetTable<EventCalendar>("conf/event/event_times");
        var scheduledEvents = new HashSet<GameEventType>();
        var start = new DateTimeOffset(2027, 1, 1, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        for (var now = start; now < start + 365 * TimeHelper.SecondsInDay; now += TimeHelper.SecondsInDay)
        {
            foreach (var accountAgeDays in (int[])[3, 10, 1000]) scheduledEvents.UnionWith(GetRunningEvents(accountAgeDays));
            Assert.NotEqual(GetRunningEvents(1000).Contains(GameEventType.EVENT_BOSS_TRIAL),
                GetRunningEvents(1000).Contains(GameEventType.EVENT_BOSS_TRIAL_LEADERBOARD));

            HashSet<GameEventType> GetRunningEvents(int accountAgeDays) => [..
                calendar.GetEventTimes(now, now - accountAgeDays * TimeHelper.SecondsInDay).Runs.Values
                .Where(run => run.StartTime <= now && now < run.EndTime)
                .Select(run => run.EventType)];
        }
        Assert.Empty(LiveEvents.All.Values.Where(liveEvent => liveEvent.PersonalPeriod is null && !scheduledEvents.Contains(liveEvent.Type))
            .Select(liveEvent => liveEvent.Type));
    }

    /// <summary>A player who had won all floors of the tower couldn't fill the bingo board until the next season.</summary>
    [Fact]
    public void RecurringQuestsCanAlwaysBeCompleted()
    {
        QuestType[] exhaustibleTypes = [QuestType.PLAY_HELL_TOWER, QuestType.CAMPAIGN_PASS_STAGE,
            QuestType.CAMPAIGN_FIND_HIDDEN_REWARD, QuestType.HERO_ENHANCE_STAT];
        var calendar = Server.GetTable<EventCalendar>("conf/event/event_times");
        var boards = new[] { AssetPaths.BingoQuests, AssetPaths.PetBingoQuests };
        var questTypes = boards.SelectMany(board => Enumerable.Range(1, 20).Select(id => Server.GetTable(board)[id])).OfType<BingoQuest>()
            .Select(quest => quest.Type).ToList();
        for (var week = 100; week < 152; week++)
        {
            var now = Server.Now + week * 7 * TimeHelper.SecondsInDay;
            // Excludes events that begin with the account: they run only once.
            foreach (var run in calendar.GetEventTimes(now, Server.Now).Runs.Values.Where(run => run.StartTime > Server.Now && now < run.EndTime))
            {
                if (!LiveEvents.All.TryGetValue(run.EventType, out var liveEvent)) continue;
                var context = new EventContext(run, now, Server.Content);
                questTypes.AddRange(liveEvent.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(context)).Select(quest => quest.Type));
            }
        }
        Assert.True(questTypes.Distinct().Count() > 10);
        Assert.Empty(questTypes.Intersect(exhaustibleTypes));
    }

    [Fact]
    public void ActionCountsOncePerEvent()
    {
        var progressValues = new List<long>();
        ChangeAccount(account =>
        {
            var events = Server.Feature<LiveEventFeature>();
            foreach (var liveEvent in LiveEvents.All.Values) events.StartForDeveloper(account, liveEvent, day: 0);
            Server.CountAction(account, QuestType.CAMPAIGN_WIN);
            foreach (var liveEvent in LiveEvents.All.Values)
                if (events.FindProgress(account, liveEvent) is ({ } record, var context))
                    progressValues.AddRange(liveEvent.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(context)
                        .Where(quest => quest is { Type: QuestType.CAMPAIGN_WIN, TargetId: BaseQuestData.AnyTarget, RequiredProgress: > 1 }
                            && claim.SelectQuests(record).QuestProgress.ContainsKey(quest.Id))
                        .Select(quest => claim.SelectQuests(record).QuestProgress[quest.Id].Progress)));
        });
        Assert.True(progressValues.Count > 3);
        Assert.All(progressValues, static progress => Assert.Equal(1, progress));
    }

    /// <summary>After a restart of the server, an event that a developer had started begins at the player's own time. Such runs have no season.</summary>
    [Fact]
    public void PersonalEventBeginsAfterDeveloperRun() => ChangeAccount(account =>
    {
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.PetBingo, day: 0);
        ((PlayerPetBingoEvent)account.Get(GameEventType.EVENT_PET_BINGO, LiveEvents.PetBingo.CreateRecord)).StartTime = Server.Now;
        Server.DeveloperEvents.Clear();
        Assert.NotNull(Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.PetBingo).Progress);
    });

    /// <summary>Starts the event some days ago, and completes all its conditions.</summary>
    /// <returns>The first free reward that is ready to claim; null if there is none.</returns>
    private (EventClaim? Claim, IEventStep? Step) StartWithReadyReward(LiveEvent liveEvent)
    {
        (EventClaim?, IEventStep?) ready = default;
        // The start time in seconds identifies the season, so each run needs its own.
        Clock.Advance(TimeSpan.FromSeconds(1));
        ChangeAccount(account =>
        {
            var events = Server.Feature<LiveEventFeature>();
            events.StartForDeveloper(account, liveEvent, day: 2);
            if (events.FindProgress(account, liveEvent) is not ({ } record, var context)) return;
            foreach (var action in liveEvent.ScoredActions) ((IEventCounter)record).CountAction(action, 1_000_000);
            foreach (var quest in liveEvent.Claims.OfType<QuestClaim>().SelectMany(claim => claim.SelectQuests(record).QuestProgress.Values))
                quest.State = QuestState.Done;
            ready = liveEvent.Claims.Where(claim => claim.PaymentMethod == PaymentMethod.Free)
                .SelectMany(claim => claim.ReadySteps(record, context).Where(step => claim.ArePreviousStepsClaimed(record, step)),
                    (claim, step) => (claim, step)).FirstOrDefault();
        });
        return ready;
    }

    private bool Claim(EventClaim claim, IEventStep step) => Ask<FullRewardInbound>(claim.OpCode, claim.CreateRequest(step)).IsSuccess;
}
