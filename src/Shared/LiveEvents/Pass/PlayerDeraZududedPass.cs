using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The days with Dera Zududed, from the one on which the player can first have her.</summary>
public sealed class PlayerDeraZududedPass : EventWithNews, IPass
{
    private int _level;

    [JsonProperty("1")]
    public int Exp { get; set; }

    [JsonProperty("2")]
    public BattlePassLine PremiumLine { get; set; } = new();

    [JsonProperty("3")]
    public BattlePassQuestCollection Quests { get; set; } = new();

    [JsonProperty("4")]
    public bool IsPurchasePremium { get; set; }

    /// <summary>0 before it has begun for him.</summary>
    [JsonProperty("5")]
    public long TimeStart { get; set; }

    /// <summary>Behind the line: that has to be there when it rises.</summary>
    [JsonProperty("0", Order = 1)]
    public int Level
    {
        get => _level;
        set
        {
            PremiumLine.BuyLevel(_level, value);
            _level = value;
        }
    }

    [JsonIgnore]
    public bool IsPremium => IsPurchasePremium;

    public bool IsClaimed(int level, bool isPremium) => PremiumLine.IsRewardClaimed(level);

    public void Claim(int level, bool isPremium) => PremiumLine.ClaimNewReward(level);

    public void Open(int pack) => IsPurchasePremium = true;
}
