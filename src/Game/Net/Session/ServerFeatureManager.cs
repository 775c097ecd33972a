namespace Eightfold;

/// <summary>The gates that the server has sent.</summary>
public sealed class ServerFeatureManager
{
    public List<ServerFeature> ServerFeatures { get; set; } = [];

    /// <summary>Null for a feature that the server doesn't know.</summary>
    public ServerFeature? GetStateFeature(FeatureType feature) => ServerFeatures.Find(gate => gate.FeatureId == feature);
}
