/*
 * Stores level, experience, quests and claimed rewards of a pass with a free and a premium track.
 * Shared pass code works through IPass, whose explicit members map to the serialized properties.
 * Levels must be raised through IPass.Level, since setting BattlePassLevel directly leaves both
 * tracks unmarked.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress in the season's battle pass.</summary>
public sealed class PlayerEventBattlePass : ServerCountedProgress, IPass, IDailyEventProgress
{
    [JsonProperty("0")]
    public int BattlePassLevel { get; set; }

    /// <summary>Experience towards the next level.</summary>
    [JsonProperty("1")]
    public int BattlePassExp { get; set; }

    [JsonProperty("2")]
    public BattlePassTrack BasicTrack { get; set; } = new();

    /// <summary>Rewards for players who have bought the pass.</summary>
    [JsonProperty("3")]
    public BattlePassTrack PremiumTrack { get; set; } = new();

    [JsonProperty("4")]
    public BattlePassQuestCollection DailyQuests { get; set; } = new();

    [JsonProperty("5")]
    public BattlePassQuestCollection WeeklyQuests { get; set; } = new();

    [JsonProperty("6")]
    public bool IsPremiumBought { get; set; }

    int IPass.Level
    {
        get => BattlePassLevel;
        set
        {
            // The tracks need the old level, so they are marked before it is overwritten. Going
            // from 3 to 5 marks levels 4 and 5; levels already claimed keep their state.
            BasicTrack.MarkReached(BattlePassLevel, value);
            // Marked even without the purchase; PassClaim withholds these rewards until IsPremium
            // is true.
            PremiumTrack.MarkReached(BattlePassLevel, value);
            BattlePassLevel = value;
        }
    }

    int IPass.Exp { get => BattlePassExp; set => BattlePassExp = value; }

    bool IPass.IsPremium => IsPremiumBought;

    public bool IsClaimed(int level, bool isPremium) => TrackOf(isPremium).IsRewardClaimed(level);

    public void Claim(int level, bool isPremium) => TrackOf(isPremium).MarkClaimed(level);

    public void UnlockPremium(int packId) => IsPremiumBought = true;

    public void BeginDay(int day, int daysPassed)
    {
        DailyQuests.QuestProgress.ResetAll();
        if (TimeHelper.IsNewWeek(day, daysPassed)) WeeklyQuests.QuestProgress.ResetAll();
    }

    private BattlePassTrack TrackOf(bool isPremium) => isPremium ? PremiumTrack : BasicTrack;
}
