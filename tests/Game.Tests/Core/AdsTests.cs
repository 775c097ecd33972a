namespace Eightfold.Tests;

public sealed class AdsTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AVideoThatDoesNotComeIsAskedForLessAndLessOften()
    {
        var service = new EmptyAds();
        World.Device.Services.Ads = service;
        AdsManager.Instance.InitAsync();
        AdsManager.Instance.InitAsync();
        _world.StepUntil(() => service.AskedAt.Count == 7);
        var pauses = service.AskedAt.Skip(1).Zip(service.AskedAt, (later, earlier) => (int)Math.Round(later - earlier));
        Assert.Equal([0, 4, 8, 0, 32, 64], pauses);
    }

    [Theory]
    [InlineData(false, "earned False")]
    [InlineData(true, "")]
    public void OnlyWhoWatchesToTheEndIsRewarded(bool isSkipped, string expected)
    {
        World.Device.Services.Ads = new HouseAds();
        var told = "";
        AdsManager.Instance.WatchForReward("test", isSkipAds => told += $"earned {isSkipAds}");
        _world.Step(30);
        Assert.True(AdsManager.Instance.IsShowing);
        if (isSkipped) _world.Press(Key.Escape, 2);
        _world.StepUntil(() => !AdsManager.Instance.IsShowing);
        Assert.Equal(expected, told);
    }

    [Fact]
    public void WhoHasPaidForItGetsTheRewardAtOnce()
    {
        DataAccountPlayer.PlayerShop = new PlayerShop { IsSkipAds = true };
        World.Device.Services.Ads = new EmptyAds();
        var told = "";
        AdsManager.Instance.WatchForReward("test", isSkipAds => told += $"earned {isSkipAds}");
        Assert.Equal("earned True", told);
    }

    private sealed class EmptyAds : IAds
    {
        public List<double> AskedAt { get; } = [];

        public bool IsReady => false;

        public void Load(Action<bool> done)
        {
            AskedAt.Add(World.Time.RealNow);
            done(false);
        }

        public void Show(string placement, Action<AdResult> done, Action<double> paid) => done(AdResult.Failed);
    }
}
