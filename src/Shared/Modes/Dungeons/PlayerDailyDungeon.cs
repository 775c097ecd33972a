using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far the player has come in the dungeons of the day.</summary>
[StoredAs("PlayerDailyDungeon")]
public sealed class PlayerDailyDungeon
{
    /// <summary>The highest difficulty that is open, by dungeon.</summary>
    [JsonProperty("0")]
    public Dictionary<int, int> CurrentUnlock { get; set; } = [];

    /// <summary>Tickets that an advert gave today, by pack.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> AdsTicketToday { get; set; } = [];

    public int GetMaxDifficulty(int dungeonId) => Math.Max(1, CurrentUnlock.Of(dungeonId));

    /// <summary>A victory opens the next difficulty.</summary>
    public void CompleteDungeon(int dungeonId, int difficulty)
    {
        if (!CurrentUnlock.TryGetValue(dungeonId, out var open)) CurrentUnlock[dungeonId] = difficulty + 1;
        else if (difficulty >= open) CurrentUnlock[dungeonId] = open + 1;
    }

    public int GetDailyAdsViewLimit(int packId) => AdsTicketToday.Of(packId);
}
