using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for who is there at certain hours.</summary>
public sealed class PlayerEventGoldenTime
{
    [JsonProperty("1")]
    public List<int> Claimed { get; set; } = [];

    public bool IsClaimed(int id) => Claimed.Contains(id);

    public void Claim(int id) => Claimed.Add(id);
}
