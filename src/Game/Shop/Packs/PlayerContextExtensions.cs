/*
 * Builds a PlayerContext from DataAccountPlayer at each read of Local, so one kept from before
 * still has the account, rules and event times of that moment.
 */
namespace Eightfold;

public static class PlayerContextExtensions
{
    /// <summary>
    /// Without state of its own: it looks up variants and features when asked.
    /// </summary>
    private static readonly LocalClient Client = new();

    extension(PlayerContext)
    {
        /// <summary>Context of the local player.</summary>
        public static PlayerContext Local => new(DataAccountPlayer.Account, DataAccountPlayer.Rules, DataAccountPlayer.PlayerEventTimes) { Client = Client };
    }

    private sealed class LocalClient : IPlayerClient
    {
        public int VariantOf(AbTest test) => AbTests.GetValue(test);

        public bool IsFeatureUnlocked(FeatureType feature) => DataAccountPlayer.ServerFeatureManager.IsOpen(feature);
    }
}
