/*
 * Claims the daily reward on several dates of a clock set by the test, and compares the amounts
 * paid.
 */
namespace Eightfold.Server.Tests;

public sealed class DailyLoginTests : ServerTestBase
{
    public DailyLoginTests() : base("2026-07-01") { }

    /// <summary>A missed day doesn't skip a reward. After the last reward, the first one follows.</summary>
    [Fact]
    public void DailyRewardIsPaidOnceAndAdIncreasesIt()
    {
        Assert.Equal(1000, Claim(isWatchAd: true));
        Assert.Null(Claim(isWatchAd: false));
        // Two days pass without a claim, and the second reward still comes next.
        Clock.Set("2026-07-04");
        Assert.Equal(60, Claim(isWatchAd: true));
        ChangeAccount(account => account.Get<PlayerDailyLogin>().ClaimedCount = 27);
        Clock.Set("2026-07-05");
        Assert.Equal(1000, Claim(isWatchAd: false));

        // Returns the amount of the first resource, or null if the answer brings none, as after a
        // second claim on the same day.
        long? Claim(bool isWatchAd) =>
            Ask<FullRewardInbound>(OpCode.DAILY_REWARD_CLAIM,
                new OutboundBuilder().PutBool(isWatchAd).PutBool(false)).FullReward.Resources.FirstOrDefault()?.Value;
    }
}
