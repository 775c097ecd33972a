using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for who is there at certain hours.</summary>
public sealed class PlayerEventGoldenTime : IEventTrack
{
    [JsonProperty("1")]
    public List<int> Claimed { get; set; } = [];

    public bool IsClaimed(int id) => Claimed.Contains(id);

    public bool CanClaim(RewardStep step, EventMoment now) => !IsClaimed(step.Id) && step.Day == now.Day && step.IsInTime(now.Now);

    public void Claim(int id) => Claimed.Add(id);
}
