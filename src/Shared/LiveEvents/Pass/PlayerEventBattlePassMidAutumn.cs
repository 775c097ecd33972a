/*
 * Stores the progress of a pass that has a single reward track, along with its quests and the
 * purchase counts of its level packs. PassLeveling raises the level through IPass.Level, which
 * also marks the track; setting BattlePassLevel directly doesn't.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress in the pass of the mid-autumn festival. All its rewards require the purchase of the pass.</summary>
public sealed class PlayerEventBattlePassMidAutumn : ServerCountedProgress, IPass, IDailyEventProgress
{
    [JsonProperty("0")]
    public int BattlePassLevel { get; set; }

    /// <summary>Experience towards the next level.</summary>
    [JsonProperty("1")]
    public int BattlePassExp { get; set; }

    [JsonProperty("2")]
    public BattlePassTrack PremiumTrack { get; set; } = new();

    [JsonProperty("3")]
    public BattlePassQuestCollection DailyQuests { get; set; } = new();

    [JsonProperty("4")]
    public BattlePassQuestCollection WeeklyQuests { get; set; } = new();

    [JsonProperty("5")]
    public bool IsPremiumBought { get; set; }

    /// <summary>Number of purchases by pack of levels.</summary>
    [JsonProperty("6")]
    public Dictionary<int, int> LevelPackPurchaseCounts { get; set; } = [];

    [JsonProperty("7")]
    public BattlePassQuestCollection TrialBossQuests { get; set; } = new();

    int IPass.Level
    {
        get => BattlePassLevel;
        set
        {
            // Must run before the level changes, because it marks the levels between the old and
            // the new one: from 0 to 2, levels 1 and 2.
            PremiumTrack.MarkReached(BattlePassLevel, value);
            BattlePassLevel = value;
        }
    }

    int IPass.Exp { get => BattlePassExp; set => BattlePassExp = value; }

    bool IPass.IsPremium => IsPremiumBought;

    /// <summary>
    /// Ignores isPremium, so both values read the same claimed state.
    /// </summary>
    public bool IsClaimed(int level, bool isPremium) => PremiumTrack.IsRewardClaimed(level);

    public void Claim(int level, bool isPremium) => PremiumTrack.MarkClaimed(level);

    public void UnlockPremium(int packId) => IsPremiumBought = true;

    public void BeginDay(int day, int daysPassed)
    {
        // Daily quests restart on each call, weekly ones only in a new week. TrialBossQuests keep
        // their progress.
        DailyQuests.QuestProgress.ResetAll();
        if (TimeHelper.IsNewWeek(day, daysPassed)) WeeklyQuests.QuestProgress.ResetAll();
    }
}
