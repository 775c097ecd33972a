namespace Eightfold;

public static class PlayerContextExtensions
{
    private static readonly LocalClient Client = new();

    extension(PlayerContext)
    {
        /// <summary>Context of the local player.</summary>
        public static PlayerContext Local => new(DataAccountPlayer.Own, DataAccountPlayer.Rules, DataAccountPlayer.PlayerEventTimes) { Client = Client };
    }

    private sealed class LocalClient : IPlayerClient
    {
        public int VariantOf(RemoteConfigParam trial) => Trials.Of(trial);

        public bool IsOpen(FeatureType feature) => DataAccountPlayer.ServerFeatureManager.IsOpen(feature);
    }
}
