namespace Eightfold;

/// <summary>Features that the server has activated or locked.</summary>
public sealed class ServerFeatureManager
{
    public List<ServerFeature> ServerFeatures { get; set; } = [];

    /// <summary>Null if the server hasn't sent this feature.</summary>
    public ServerFeature? GetFeature(FeatureType feature) => ServerFeatures.Find(serverFeature => serverFeature.FeatureId == feature);
}
