/*
 * Checks which value RemoteConfig returns when a local override and a fetched configuration
 * disagree: CampaignStages keeps its override of 3, while MagicalDamage takes the fetched 0.
 */
namespace Eightfold.Tests;

public class RemoteConfigTests
{
    private sealed class FetchedConfiguration : IRemoteConfiguration
    {
        public void SetDefaults(IReadOnlyDictionary<string, string> values) { }

        public void FetchConfiguration(Action<bool> done) => done(true);

        public string Get(string key) => "0";
    }

    [Theory]
    [InlineData(AbTest.CampaignStages, 3)]
    [InlineData(AbTest.MagicalDamage, 0)]
    public void OnlySomeOverridesWinOverRemoteConfiguration(AbTest param, int expected)
    {
        using var world = new GameWorld();
        var remote = RemoteConfig.Instance;
        remote.SetOverride(param, 3);
        Assert.Equal(3, remote.Get(param));
        // An override of -1 counts as none, so Get returns 0 again.
        remote.SetOverride(param, -1);
        Assert.Equal(0, remote.Get(param));
        remote.SetOverride(param, 3);
        // Replaced after the override is set, so both are present when Get has to choose.
        World.Device.Services.RemoteConfiguration = new FetchedConfiguration();
        Assert.Equal(expected, remote.Get(param));
    }
}
