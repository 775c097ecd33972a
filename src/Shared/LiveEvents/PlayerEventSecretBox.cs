using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One box a day.</summary>
public sealed class PlayerEventSecretBox : IEventDaily
{
    /// <summary>Today's was opened.</summary>
    [JsonProperty("1")]
    public bool IsClaimed { get; set; }

    public void UpdateStatusClaim() => IsClaimed = true;

    public void BeginDay(int day, int passed) => IsClaimed = false;
}
