using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Maps a version of the program to its published content.</summary>
public sealed class ContentLink
{
    /// <summary>Version of the program, such as "1.4.2".</summary>
    [JsonProperty("0")] public string ProgramVersion { get; set; } = "";

    /// <summary>Version in the name of the storage folder that has the content, such as "1.4" for "data_1.4".</summary>
    [JsonProperty("1")] public string DataFolder { get; set; } = "";

    /// <summary>Number of the upload whose manifest lists the content's bundles.</summary>
    [JsonProperty("2")] public int UploadNumber { get; set; }

    /// <summary>
    /// Returns the entry for exactly this version. Falls back to that of the newest older version; if it has several,
    /// to the last one. Null if all entries are newer.
    /// </summary>
    public static ContentLink? Choose(List<ContentLink> entries, string version)
    {
        ContentLink? best = null;
        foreach (var entry in entries)
        {
            if (entry.ProgramVersion == version) return entry;
            if (entry.ProgramVersion.CompareVersion(best?.ProgramVersion ?? "0.0.0") >= 0 && entry.ProgramVersion.CompareVersion(version) < 0) best = entry;
        }
        return best;
    }
}
