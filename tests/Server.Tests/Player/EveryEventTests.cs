namespace Eightfold.Server.Tests;

/// <summary>Rules that hold for all live events.</summary>
public sealed class EveryEventTests : PlayerOnServer
{
    /// <summary>Players who join late get the same rewards: each once, none after the end, and all of them again in the next run.</summary>
    [Fact]
    public void AGiftIsHadOnceInARun()
    {
        var tried = 0;
        foreach (var live in LiveEvents.All.Values)
        {
            if (Begin(live) is not ({ } claim, { } step)) continue;
            tried++;
            Assert.Equal((live.Type, true), (live.Type, Claim(claim, step)));
            // Requests without an id claim the next reward, which may be ready as well.
            if (claim.Wire.RequestIdWidth != IdWidth.None) Assert.Equal((live.Type, false), (live.Type, Claim(claim, step)));
            Assert.Equal((live.Type, (claim, step.Id)), (live.Type, (Begin(live).Claim, Begin(live).Step!.Id)));
            Server.DeveloperEvents[live.Type].EndTime = Server.Now;
            Assert.Equal((live.Type, false), (live.Type, Claim(claim, step)));
        }
        Assert.True(tried > 25, $"only {tried} events gave something");
        Assert.Empty(Complaints);
    }

    /// <summary>Checks the game's real calendar. The leaderboard of the boss trial is shown whenever no trial is running.</summary>
    [Fact]
    public void EachComesRoundWithinAYear()
    {
        var calendar = Server.GetTable<EventCalendar>("conf/event/event_times");
        var seen = new HashSet<GameEventType>();
        var start = new DateTimeOffset(2027, 1, 1, 12, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        for (var now = start; now < start + 365 * TimeHelper.SecondsInDay; now += TimeHelper.SecondsInDay)
        {
            foreach (var age in (int[])[3, 10, 1000]) seen.UnionWith(On(age));
            Assert.NotEqual(On(1000).Contains(GameEventType.EVENT_BOSS_TRIAL), On(1000).Contains(GameEventType.EVENT_BOSS_TRIAL_LEADERBOARD));

            HashSet<GameEventType> On(int age) => [.. calendar.GetEventTimes(now, now - age * TimeHelper.SecondsInDay).EventTimes.Values
                .Where(run => run.StartTime <= now && now < run.EndTime)
                .Select(run => run.EventType)];
        }
        Assert.Empty(LiveEvents.All.Values.Where(live => live.PersonalTime is null && !seen.Contains(live.Type)).Select(live => live.Type));
    }

    /// <summary>A player who had won all floors of the tower couldn't fill the bingo board until the next season.</summary>
    [Fact]
    public void WhatComesAgainAsksForNothingThatEnds()
    {
        QuestType[] ending = [QuestType.PLAY_HELL_TOWER, QuestType.CAMPAIGN_PASS_STAGE, QuestType.CAMPAIGN_FIND_HIDDEN_REWARD, QuestType.HERO_ENHANCE_STAT];
        var calendar = Server.GetTable<EventCalendar>("conf/event/event_times");
        var boards = new[] { Loaders.EventBingoQuest, Loaders.PlayerEventPetBingoQuest };
        var asked = boards.SelectMany(board => Enumerable.Range(1, 20).Select(id => Server.GetTable(board)[id])).OfType<BingoQuest>()
            .Select(quest => quest.Type).ToList();
        for (var week = 100; week < 152; week++)
        {
            var now = Server.Now + week * 7 * TimeHelper.SecondsInDay;
            // Excludes events that begin with the account: they run only once.
            foreach (var run in calendar.GetEventTimes(now, Server.Now).EventTimes.Values.Where(run => run.StartTime > Server.Now && now < run.EndTime))
            {
                if (!LiveEvents.All.TryGetValue(run.EventType, out var live)) continue;
                var moment = new EventContext(run, now, Server.Content);
                asked.AddRange(live.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(moment)).Select(quest => quest.Type));
            }
        }
        Assert.True(asked.Distinct().Count() > 10);
        Assert.Empty(asked.Intersect(ending));
    }

    [Fact]
    public void ADeedCountsOnceInEachEventThatAsksForIt()
    {
        var counted = new List<long>();
        Change(account =>
        {
            var events = Server.Feature<LiveEventFeature>();
            foreach (var live in LiveEvents.All.Values) events.StartForDeveloper(account, live, day: 0);
            Server.CountAction(account, QuestType.CAMPAIGN_WIN);
            foreach (var live in LiveEvents.All.Values)
                if (events.Find(account, live) is ({ } standing, var now))
                    counted.AddRange(live.Claims.OfType<QuestClaim>().SelectMany(claim => claim.Quests(now)
                        .Where(quest => quest is { Type: QuestType.CAMPAIGN_WIN, TargetId: BaseQuestData.AnyTarget, Required: > 1 }
                            && claim.SelectQuests(standing).QuestProgress.ContainsKey(quest.Id))
                        .Select(quest => claim.SelectQuests(standing).QuestProgress[quest.Id].Progress)));
        });
        Assert.True(counted.Count > 3);
        Assert.All(counted, static progress => Assert.Equal(1, progress));
    }

    /// <summary>Starts the event some days ago, and completes all its conditions.</summary>
    /// <returns>The first free reward that is ready to claim; null if there is none.</returns>
    private (EventClaim? Claim, IEventStep? Step) Begin(LiveEvent live)
    {
        (EventClaim?, IEventStep?) found = default;
        // The start time in seconds identifies the season, so each run needs its own.
        Clock.Pass(TimeSpan.FromSeconds(1));
        Change(account =>
        {
            var events = Server.Feature<LiveEventFeature>();
            events.StartForDeveloper(account, live, day: 2);
            if (events.Find(account, live) is not ({ } standing, var now)) return;
            foreach (var deed in live.ScoredActions) ((IEventCounter)standing).Count(deed, 1_000_000);
            foreach (var quest in live.Claims.OfType<QuestClaim>().SelectMany(claim => claim.SelectQuests(standing).QuestProgress.Values))
                quest.State = QuestState.Done;
            found = live.Claims.Where(claim => claim.PaymentMethod == PaymentMethod.Free)
                .SelectMany(claim => claim.ReadySteps(standing, now).Where(step => claim.IsInTurn(standing, step)),
                    (claim, step) => (claim, step)).FirstOrDefault();
        });
        return found;
    }

    private bool Claim(EventClaim claim, IEventStep step) => Ask<FullRewardInbound>(claim.OpCode, claim.CreateRequest(step)).IsSuccess;
}
