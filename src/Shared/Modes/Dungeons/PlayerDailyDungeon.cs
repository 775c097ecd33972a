using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's progress in the daily dungeons.</summary>
[StoredAs("PlayerDailyDungeon")]
public sealed class PlayerDailyDungeon
{
    /// <summary>Highest unlocked difficulty by dungeon.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> UnlockedDifficulties { get; set; } = [];

    /// <summary>Number of tickets received for watching ads today, by dungeon.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> AdTicketsToday { get; set; } = [];

    /// <summary>Returns the highest difficulty that the player has unlocked.</summary>
    public int GetMaxDifficulty(int dungeonId) => Math.Max(1, UnlockedDifficulties.GetValueOrDefault(dungeonId));

    /// <summary>Unlocks the next difficulty after a victory.</summary>
    public void CompleteDungeon(int dungeonId, int difficulty)
    {
        if (!UnlockedDifficulties.TryGetValue(dungeonId, out var unlocked)) UnlockedDifficulties[dungeonId] = difficulty + 1;
        else if (difficulty >= unlocked) UnlockedDifficulties[dungeonId] = unlocked + 1;
    }

    public int GetAdTicketsToday(int dungeonId) => AdTicketsToday.GetValueOrDefault(dungeonId);
}
