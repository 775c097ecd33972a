/*
 * Plays the tavern event through requests to the server and moves the clock through and beyond its
 * runs. Win and GetProgress read the board as the client receives it, and GetProgress returns null
 * while no run is active. TryClaim always asks for quest 1. To finish quests quickly, some tests
 * write their state directly into the account's PlayerEventTavern record.
 */
namespace Eightfold.Server.Tests;

/// <summary>The tavern event: quests for ten days, every four weeks.</summary>
public sealed class TavernEventTests : ServerTestBase
{
    /// <summary>
    /// The first day of a run, so that the board is available at the start of each test.
    /// </summary>
    public TavernEventTests() : base("2026-01-12") { }

    [Fact]
    public void QuestsCountDuringEventAndResetWithEachRun()
    {
        // Quest 1 asks for ten victories.
        Assert.Equal(4, Win("2026-01-12", 4));
        Assert.False(TryClaim());
        // January 21st is the tenth and last day. The six victories add to the four from the first
        // day and reach the goal of ten.
        Assert.Equal(10, Win("2026-01-21", 6));
        Assert.Equal(QuestState.Done, GetProgress()!.QuestProgress[1].State);
        Assert.True(TryClaim());
        Assert.False(TryClaim());
        Assert.Equal(QuestState.Claimed, GetProgress()!.QuestProgress[1].State);
        Assert.Null(Win("2026-01-22", 1));
        // The next run begins 28 days after January 12th. The count is 1 and not 11, so nothing
        // was carried over.
        Assert.Equal(1, Win("2026-02-09", 1));
        Assert.Empty(Complaints);
    }

    /// <summary>The board shows only a part of the quests at once. The last ones stay until the event ends.</summary>
    [Fact]
    public void CompletedQuestsAreReplacedNextDay()
    {
        var firstQuests = CompleteQuests("2026-01-12");
        // On the same day, claimed quests keep their places on the board.
        Assert.Equal(firstQuests, GetProgress()!.QuestProgress.Keys);
        var secondQuests = CompleteQuests("2026-01-13");
        // The boards of two days together contain each quest of the event, so the second day
        // brought all those that were missing on the first.
        Assert.Equal(World.Assets.Get<EventData<EventQuests>>(AssetPaths.TavernQuests.Path)!.GetEventCollection(1)!.Content.AllQuests.Count,
            firstQuests.Union(secondQuests).Count());
        // No unclaimed quests are left for a third board, so the second one stays.
        Assert.Equal(secondQuests, CompleteQuests("2026-01-14"));

        List<int> CompleteQuests(string day)
        {
            Clock.Set(day);
            // Copies the ids before the quests are claimed, so that the result is the board as the
            // day began.
            var quests = GetProgress()!.QuestProgress.Keys.ToList();
            ChangeAccount(account =>
            {
                foreach (var quest in ((PlayerEventTavern)account.Get(GameEventType.EVENT_TAVERN, LiveEvents.Tavern.CreateRecord)).QuestProgress.Values)
                    quest.State = QuestState.Claimed;
            });
            return quests;
        }
    }

    /// <summary>If no other quests are left, refreshing would only reset the progress, so it is refused.</summary>
    [Fact]
    public void QuestsCanBeRefreshedWhileOthersRemain()
    {
        var firstQuests = GetProgress()!.QuestProgress.Keys.ToList();
        ChangeAccount(account =>
        {
            var quests = ((PlayerEventTavern)account.Get(GameEventType.EVENT_TAVERN, LiveEvents.Tavern.CreateRecord)).QuestProgress;
            // Claims four quests and starts the fifth, which needs a board of at least five. The
            // refresh has to replace the four and keep the fifth with its progress.
            foreach (var id in firstQuests.Take(4)) quests[id].State = QuestState.Claimed;
            quests[firstQuests[4]].Progress = 1;
        });
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.EVENT_TAVERN_REFRESH));
        Assert.Empty(GetProgress()!.QuestProgress.Keys.Intersect(firstQuests.Take(4)));
        Assert.Equal(1, GetProgress()!.QuestProgress[firstQuests[4]].Progress);
        Clock.Set("2026-01-13");
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask(OpCode.EVENT_TAVERN_REFRESH));
    }

    /// <summary>There are fewer new quests than places on the board, but each exchange keeps other old ones.</summary>
    [Fact]
    public void EveryUnwantedQuestCanBeExchanged()
    {
        // Holds the first quests that have not left the board yet. Each exchange removes those
        // that are gone.
        var questIds = GetProgress()!.QuestProgress.Keys.ToHashSet();
        // The gems ensure that an exchange is not refused for lack of money.
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.Gem, 100)));
        for (var exchange = 0; exchange < 2; exchange++)
        {
            Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.EVENT_TAVERN_REFRESH));
            var board = GetProgress()!.QuestProgress;
            Assert.Equal(6, board.Count);
            // A quest that has been away once is done with, even if it returns in the second
            // exchange. Each of the first quests must have been missing from at least one of the
            // two boards.
            questIds.RemoveWhere(id => !board.ContainsKey(id));
        }
        Assert.Empty(questIds);
    }

    /// <summary>
    /// Judges by the paid resources and not by a result code, so a refused claim has to come back
    /// with an empty reward.
    /// </summary>
    private bool TryClaim() => Ask<FullRewardInbound>(OpCode.EVENT_TAVERN_QUEST_CLAIM, new OutboundBuilder().PutInt(1)).FullReward.Resources.Count > 0;

    private long? Win(string day, int victories)
    {
        Clock.Set(day);
        ChangeAccount(account => Server.CountAction(account, QuestType.CAMPAIGN_WIN, victories));
        // Null means that the event is not running, while a number is the progress of quest 1,
        // which must be on the board.
        return GetProgress()?.QuestProgress[1].Progress;
    }

    /// <summary>Requests the tavern's data together with those of other events.</summary>
    private PlayerEventTavern? GetProgress()
    {
        var response = Ask<EventDataInbound>(OpCode.EVENT_DATA_GET, new PlayerDataMask()
            .With((int)GameEventType.EVENT_WEEKLY_CHALLENGE).With((int)GameEventType.EVENT_TAVERN).With((int)GameEventType.TOWER));
        // The request has to succeed even when the tavern is closed. Its entry is then simply
        // absent, which gives null below.
        Assert.True(response.IsSuccess);
        return (PlayerEventTavern?)response.ProgressByEvent.GetValueOrDefault(GameEventType.EVENT_TAVERN);
    }
}
