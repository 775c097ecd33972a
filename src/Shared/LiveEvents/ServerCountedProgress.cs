using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Player's record in an event whose progress the server counts. When the server reports progress, the client's copy is
/// outdated until the client requests it again.
/// </summary>
public abstract class ServerCountedProgress
{
    /// <summary>
    /// Whether the server has reported progress since the last update. The event's screen then requests a new record
    /// before it opens.
    /// </summary>
    [JsonIgnore]
    public bool HasNewProgress { get; set; }

    /// <summary>Whether the server has reported a claimable reward since the last update, see <see cref="HasNewProgress"/>.</summary>
    [JsonIgnore]
    public bool HasNewClaimableReward { get; set; }

    [JsonIgnore]
    public bool IsOutdated => HasNewProgress || HasNewClaimableReward;
}
