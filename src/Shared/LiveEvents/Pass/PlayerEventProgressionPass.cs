using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress in the pass that accompanies the whole campaign.</summary>
public sealed class PlayerEventProgressionPass : ServerCountedProgress, IPass
{
    [JsonProperty("0")]
    public int Level { get; set; }

    [JsonProperty("1")]
    public int Exp { get; set; }

    [JsonProperty("2")]
    public BattlePassTrack BasicTrack { get; set; } = new();

    [JsonProperty("3")]
    public BattlePassTrack PremiumTrack { get; set; } = new();

    /// <summary>Unlike the daily quests of other passes, each of these counts only once.</summary>
    [JsonProperty("4")]
    public BattlePassQuestCollection DailyQuests { get; set; } = new();

    [JsonProperty("5")]
    public bool IsPremium { get; set; }

    public bool IsClaimed(int level, bool isPremium) => TrackOf(isPremium).IsRewardClaimed(level);

    public void Claim(int level, bool isPremium) => TrackOf(isPremium).MarkClaimed(level);

    public void UnlockPremium(int packId) => IsPremium = true;

    private BattlePassTrack TrackOf(bool isPremium) => isPremium ? PremiumTrack : BasicTrack;
}
