/*
 * Moves a manual clock through event days and hours, sends claims as the client would, and
 * compares what the server grants with the progress it reports. The clock starts on Wednesday,
 * January 7th 2026, and the expected day numbers follow from that date. Claim and GetProgress wrap
 * the two requests that the event tests share.
 */
namespace Eightfold.Server.Tests;

/// <summary>Online time, and the events that reward logins.</summary>
public sealed class LoginEventTests : ServerTestBase
{
    public LoginEventTests() : base("2026-01-07") { }

    /// <summary>The event runs for a week, from Wednesday.</summary>
    [Fact]
    public void MissedLuckyDayCannotBeClaimed()
    {
        Assert.True(Claim(OpCode.EVENT_LUCKY_DAY_CLAIM, 0));
        Assert.False(Claim(OpCode.EVENT_LUCKY_DAY_CLAIM, 0));
        Clock.Set("2026-01-08");
        // The player is seen on day 1 but claims nothing, so the refusal on the 9th concerns a
        // missed claim and not a missed login.
        Assert.Equal(1, GetProgress<PlayerEventLuckyDay>(GameEventType.EVENT_LUCKY_DAY)!.GetLastLoginDay());
        Clock.Set("2026-01-09");
        Assert.False(Claim(OpCode.EVENT_LUCKY_DAY_CLAIM, 1));
        Assert.True(Claim(OpCode.EVENT_LUCKY_DAY_CLAIM, 2));
        // Seven days after the start the event is over, so the answer has no progress for it.
        Clock.Set("2026-01-14");
        Assert.Null(GetProgress<PlayerEventLuckyDay>(GameEventType.EVENT_LUCKY_DAY));
        Assert.False(Claim(OpCode.EVENT_LUCKY_DAY_CLAIM, 3));
        Assert.Empty(Complaints);
    }

    /// <summary>The event runs from Monday to Friday of every week.</summary>
    [Fact]
    public void WeeklyChallengeRewardsEachDayOnce()
    {
        // Reward 2 is refused on the first day of login and granted on the second.
        Assert.False(Claim(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, 2));
        Clock.Set("2026-01-08");
        Assert.True(Claim(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, 2));
        Assert.False(Claim(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, 2));
        Clock.Set("2026-01-12");
        // On the next Monday the list starts again with day 0, and one login is enough for reward
        // 1.
        Assert.Equal([0], GetProgress<PlayerEventLoginDays>(GameEventType.EVENT_WEEKLY_CHALLENGE)!.LoginDays);
        Assert.True(Claim(OpCode.EVENT_WEEKLY_CHALLENGE_CLAIM, 1));
    }

    /// <summary>The first reward is available on Friday, from 03:00 to 06:00.</summary>
    [Theory]
    [InlineData("2026-01-09", "02:59:59", false)]
    [InlineData("2026-01-09", "03:00", true)]
    [InlineData("2026-01-09", "05:59:59", true)]
    [InlineData("2026-01-09", "06:00", false)]
    [InlineData("2026-01-10", "03:00", false)]
    public void GoldenTimeCanOnlyBeClaimedInItsHours(string day, string time, bool expected)
    {
        Clock.Set(day, time);
        Assert.Equal(expected, Claim(OpCode.EVENT_GOLDEN_TIME_CLAIM, 1));
        // Progress has to exist outside the hours as well, or this line would fail on null.
        Assert.Equal(expected, GetProgress<PlayerEventGoldenTime>(GameEventType.EVENT_GOLDEN_TIME)!.ClaimedStepIds.Contains(1));
    }

    [Fact]
    public void OnlineTimeCountsOnceDespiteRefusedRequest()
    {
        // Ten minutes are expected, so the count starts at 12:00.
        Assert.Equal(600, SecondsAt("12:10"));
        // Refused, since no items are selected.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask(OpCode.ITEM_DISMANTLE));
        Assert.Equal(1200, SecondsAt("12:20"));
        // Correcting a clock that was years behind doesn't count as online time.
        Assert.InRange(SecondsAt("12:20", "2036-01-07"), 1200, 100_000);

        // The date defaults to the first day, so the last call alone jumps by ten years. That is
        // over 300 million seconds, far above the limit of 100,000.
        long SecondsAt(string time, string day = "2026-01-07")
        {
            Clock.Set(day, time);
            return FetchData<PlayerStatistics>(PlayerDataType.STATISTICS).TotalTimeOnline;
        }
    }

    /// <summary>
    /// A granted claim has to return the requested id and at least one resource. A refusal gives
    /// false, whatever its code.
    /// </summary>
    private bool Claim(OpCode opCode, int id)
    {
        var result = Ask<FullRewardAndByteIdInbound>(opCode, new OutboundBuilder().PutByte(id));
        if (result.IsSuccess) Assert.Equal((id, true), (result.Id, result.FullReward.Resources.Count > 0));
        return result.IsSuccess;
    }

    /// <summary>
    /// Returns null if the answer has no entry for the event. The tavern is requested along with
    /// it, but its progress is ignored.
    /// </summary>
    private T? GetProgress<T>(GameEventType type) where T : class => (T?)Ask<EventDataInbound>(
        OpCode.EVENT_DATA_GET, new PlayerDataMask().With((int)type).With((int)GameEventType.EVENT_TAVERN)).ProgressByEvent.GetValueOrDefault(type);
}
