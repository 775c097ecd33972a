using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The manifest of the published content.</summary>
public sealed class BundleManifest
{
    [JsonProperty("version")] public int Version { get; set; }

    [JsonProperty("bundles")] public List<AssetBundleInfo> Bundles { get; set; } = [];
}
