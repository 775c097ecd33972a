/*
 * Checks when ads are loaded and when a reward is paid, by giving AdsManager a service and letting
 * a GameWorld advance the clock. UnavailableAds reports failure inside the call itself, and
 * HouseAdService shows an ad that can be skipped. Each test sets its service before it calls the
 * manager.
 */
namespace Eightfold.Tests;

public sealed class AdsTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void FailedAdLoadsAreRetriedLessAndLessOften()
    {
        var service = new UnavailableAds();
        World.Device.Services.Ads = service;
        AdsManager.Instance.StartLoading();
        AdsManager.Instance.StartLoading();
        _world.StepUntil(() => service.LoadTimes.Count == 7);
        // Pairs each load with the one before it, so seven loads give six delays. They are rounded
        // because a retry can only begin with a frame.
        var retryDelays = service.LoadTimes.Skip(1).Zip(service.LoadTimes, (later, earlier) => (int)Math.Round(later - earlier));
        Assert.Equal([0, 4, 8, 0, 32, 64], retryDelays);
    }

    [Theory]
    [InlineData(false, "earned False")]
    [InlineData(true, "")]
    public void RewardRequiresCompleteAd(bool isSkipped, string expected)
    {
        World.Device.Services.Ads = new HouseAdService();
        var result = "";
        // Text is appended, not assigned, so a reward paid twice would show up in the result.
        AdsManager.Instance.WatchForReward("test", isSkipAds => result += $"earned {isSkipAds}");
        _world.Step(30);
        Assert.True(AdsManager.Instance.IsShowing);
        if (isSkipped) _world.Press(Key.Escape, 2);
        _world.StepUntil(() => !AdsManager.Instance.IsShowing);
        Assert.Equal(expected, result);
    }

    [Fact]
    public void AdFreePlayerGetsRewardImmediately()
    {
        DataAccountPlayer.PlayerShop = new PlayerShop { SkipsAds = true };
        World.Device.Services.Ads = new UnavailableAds();
        var result = "";
        AdsManager.Instance.WatchForReward("test", isSkipAds => result += $"earned {isSkipAds}");
        // No frame passes before this check, so the callback has to run within WatchForReward.
        Assert.Equal("earned True", result);
    }

    private sealed class UnavailableAds : IAds
    {
        public List<double> LoadTimes { get; } = [];

        public bool IsReady => false;

        public void LoadAd(Action<bool> done)
        {
            LoadTimes.Add(World.Time.UnscaledNow);
            done(false);
        }

        public void ShowAd(string placement, Action<AdResult> done, Action<double> paid) => done(AdResult.Failed);
    }
}
