using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Says which published content belongs to which version of the program.</summary>
public sealed class LinkVersion
{
    /// <summary>"1.4.2".</summary>
    [JsonProperty("0")] public string Build { get; set; } = "";

    /// <summary>The name of its data folder.</summary>
    [JsonProperty("1")] public string Data { get; set; } = "";

    /// <summary>The upload in which its manifest lies.</summary>
    [JsonProperty("2")] public int UpVersion { get; set; }

    /// <summary>The entry of this very version; else the newest of an older one, the last of equals. Null when all are newer.</summary>
    public static LinkVersion? Choose(List<LinkVersion> entries, string version)
    {
        LinkVersion? best = null;
        foreach (var entry in entries)
        {
            if (entry.Build == version) return entry;
            if (entry.Build.CompareVersion(best?.Build ?? "0.0.0") >= 0 && entry.Build.CompareVersion(version) < 0) best = entry;
        }
        return best;
    }
}
