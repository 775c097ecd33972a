namespace Eightfold;

/// <summary>States of the game's features, as sent by the server.</summary>
public sealed class ServerFeatureManager
{
    public List<ServerFeature> ServerFeatures { get; set; } = [];

    /// <summary>Returns the state of a feature; null if the server hasn't sent it.</summary>
    public ServerFeature? GetFeature(FeatureType feature) => ServerFeatures.Find(serverFeature => serverFeature.FeatureId == feature);
}
