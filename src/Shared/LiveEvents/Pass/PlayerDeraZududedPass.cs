using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress in the pass for the hero Dera Zududed. It starts on the first day on which the player can get this hero.</summary>
public sealed class PlayerDeraZududedPass : ServerCountedProgress, IPass
{
    private int _level;

    [JsonProperty("1")]
    public int Exp { get; set; }

    [JsonProperty("2")]
    public BattlePassTrack PremiumTrack { get; set; } = new();

    [JsonProperty("3")]
    public BattlePassQuestCollection Quests { get; set; } = new();

    [JsonProperty("4")]
    public bool IsPremiumBought { get; set; }

    /// <summary>0 until the pass has started for the player.</summary>
    [JsonProperty("5")]
    public long StartTime { get; set; }

    /// <summary>Serialized after <see cref="PremiumTrack"/>, because the setter needs it during deserialization.</summary>
    [JsonProperty("0", Order = 1)]
    public int Level
    {
        get => _level;
        set
        {
            PremiumTrack.MarkReached(_level, value);
            _level = value;
        }
    }

    [JsonIgnore]
    public bool IsPremium => IsPremiumBought;

    public bool IsClaimed(int level, bool isPremium) => PremiumTrack.IsRewardClaimed(level);

    public void Claim(int level, bool isPremium) => PremiumTrack.MarkClaimed(level);

    public void UnlockPremium(int packId) => IsPremiumBought = true;
}
