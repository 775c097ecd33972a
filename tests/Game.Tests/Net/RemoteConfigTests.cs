namespace Eightfold.Tests;

public class RemoteConfigTests
{
    private sealed class Fetched : IRemoteConfiguration
    {
        public void SetDefaults(IReadOnlyDictionary<string, string> values) { }

        public void Fetch(Action<bool> done) => done(true);

        public string Get(string key) => "0";
    }

    [Theory]
    [InlineData(RemoteConfigParam.CampaignLevelDesignId, 3)]
    [InlineData(RemoteConfigParam.TestingHeroMagicInfo, 0)]
    public void OnlySomeSwitchesOfADeveloperWinOverTheService(RemoteConfigParam param, int expected)
    {
        using var world = new GameWorld();
        var remote = FirebaseRemoteConfigManager.Instance;
        remote.Fake(param, 3);
        Assert.Equal(3, remote.Get(param));
        World.Device.Services.RemoteConfiguration = new Fetched();
        Assert.Equal(expected, remote.Get(param));
    }
}
