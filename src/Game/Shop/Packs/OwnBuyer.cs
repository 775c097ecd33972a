/*
 * Puts together a Buyer from what DataAccountPlayer holds at each read, with a client that answers
 * its questions about trials and open features.
 */
namespace Eightfold;

public static class OwnBuyer
{
    /// <summary>
    /// Holds no state, so all reads of Player can share it.
    /// </summary>
    private static readonly BuyersGame Here = new();

    extension(Buyer)
    {
        /// <summary>The player of this game.</summary>
        public static Buyer Player => new(DataAccountPlayer.Own, DataAccountPlayer.Rules, DataAccountPlayer.PlayerEventTimes) { Client = Here };
    }

    private sealed class BuyersGame : IBuyerClient
    {
        public int VariantOf(RemoteConfigParam trial) => Trials.Of(trial);

        public bool IsOpen(FeatureType feature) => DataAccountPlayer.ServerFeatureManager.IsOpen(feature);
    }
}
