/*
 * Runs single game actions and compares everything they report to analytics with an expected list.
 * The constructor installs a recorder as the analytics service, sets known statistics, creates the
 * tracker and then empties the recorder, so that the list holds only what the action causes.
 * Events and user properties end up in the same list as text, which makes their order testable.
 */
namespace Eightfold.Tests;

/// <summary>Analytics events that the game logs.</summary>
public sealed class AnalyticsTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly RecordingAnalytics _analytics = new();

    public AnalyticsTests()
    {
        World.Device.Services.Analytics = _analytics;
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { Money = { [MoneyType.Gold] = 0 } };
        // The expected numbers build on these: 100 gold earned plus 50 gives 150, and four watched
        // videos make the next one the fifth.
        DataAccountPlayer.PlayerStatistics = new PlayerStatistics { MoneyEarned = { [MoneyType.Gold] = 100 }, RewardAdsWatched = 4 };
        // Only accessing the instance matters: the tracker has to exist before an action runs.
        _ = PlayerTracking.Instance;
        // Drops whatever was logged during the setup.
        _analytics.Entries.Clear();
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The actions are delegates, so they run inside the test, after the constructor has prepared
    /// the account.
    /// </summary>
    public static TheoryData<string, Action, string[]> Actions => new()
    {
        { "gold comes and goes", () =>
        {
            ResourcesUtil.Instance.AddMoney(new Money(MoneyType.Gold, 50));
            ResourcesUtil.Instance.TryPay(new Money(MoneyType.Gold, 20));
        }, ["money_achieve_gold=150", "money_spend_gold=20"] },
        { "the fifth video is the last that is told apart", () =>
        {
            // The first call raises the count from 4 to 5, which has an event of its own. The
            // second raises it to 6, which only gets the general one.
            ResourcesUtil.Instance.HandleWatchedAd();
            ResourcesUtil.Instance.HandleWatchedAd();
        }, ["number_ads=5", "af_complete_reward_video5", "af_rewarded_completion count=5 stage=0", "number_ads=6", "af_rewarded_completion count=6 stage=0"] },
        {
            "a stage is won", () => StageAnalytics.TrackFirstVictory(110103, 110104),
            ["stage_max=110103", "complete_stage_110103", "af_complete_stage_110103", "af_stage_unlock stage=110104"]
        },
        { "a harder one is won", () => StageAnalytics.TrackFirstVictory(120103, 120104), ["stage_max=120103", "af_stage_unlock stage=120104"] },
        { "a video is watched", () => AdsManager.Instance.WatchForReward("here", _ => { }),
            ["ads_request", "ad_impression revenue=0 value=0 currency=USD placement=here", "ads_reward ads_location=here"] },
        { "a pack is bought for $4.99", () => ShopSignals.StorePurchaseCompleted.Post("boost_videvu_2"), ["iap_count=0", "revenue=4.99"] },
        { "a gift of the day", MenuSignals.DailyRewardClaimed.Post, ["af_daily_reward"] },
    };

    [Theory]
    [MemberData(nameof(Actions))]
    public void ActionIsLoggedOnce(string description, Action performAction, string[] expectedEntries)
    {
        performAction();
        // Comparing whole sequences also catches duplicates, extra entries and a wrong order. The
        // message lists what was really logged.
        Assert.True(expectedEntries.SequenceEqual(_analytics.Entries), $"{description}: {string.Join(", ", _analytics.Entries)}");
        Assert.Empty(_world.LoggedProblems);
    }

    private sealed class RecordingAnalytics : IAnalytics
    {
        public List<string> Entries { get; } = [];

        public string InstallId => "";

        public void LogEvent(string entry, params ReadOnlySpan<(string Name, object Value)> details)
        {
            // Appends the details in the order given, so that the stage 110104 turns
            // "af_stage_unlock" into "af_stage_unlock stage=110104".
            foreach (var (name, value) in details) entry += $" {name}={value}";
            Entries.Add(entry);
        }

        /// <summary>
        /// Stored without a space, as in "number_ads=5", which sets properties apart from events
        /// with details.
        /// </summary>
        public void SetUserProperty(string name, string value) => Entries.Add($"{name}={value}");
    }
}
