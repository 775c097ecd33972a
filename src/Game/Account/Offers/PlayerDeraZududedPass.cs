using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The season pass that leads to DeraZududed.</summary>
public sealed class PlayerDeraZududedPass
{
    [JsonProperty("4")]
    public bool IsPurchasePremium { get; set; }

    /// <summary>The server told of progress, or of a quest that is done: the pass asks first.</summary>
    [JsonIgnore]
    public bool IsUpdated { get; set; }

    /// <inheritdoc cref="IsUpdated"/>
    [JsonIgnore]
    public bool IsCompleted { get; set; }
}
