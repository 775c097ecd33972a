using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>The day of the account's latest request.</summary>
public sealed class LastDay
{
    /// <summary>Since 1970, in UTC.</summary>
    [JsonProperty("0")]
    public long Day { get; set; }
}
