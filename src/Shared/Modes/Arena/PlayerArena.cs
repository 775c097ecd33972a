using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's state in the arena.</summary>
[StoredAs("PlayerArena")]
public sealed class PlayerArena : ExpiringData
{
    /// <summary>Id of the pack in the arena's shop that is paid for by watching an ad.</summary>
    public const int AdPackId = 3601;

    [JsonProperty("1")]
    public int Elo { get; set; }

    [JsonProperty("2")]
    public int TicketsBoughtToday { get; set; }

    /// <summary>Unused, but part of the saved format.</summary>
    [JsonProperty("3")]
    public long TicketRegenTime { get; set; }

    [JsonProperty("4")]
    public int BattleCount { get; set; }

    /// <summary>Number of purchases in the arena's shop by pack.</summary>
    [JsonProperty("5")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Number of tickets received for ads today.</summary>
    [JsonProperty("6")]
    public int AdTicketsToday { get; set; }

    /// <summary>Unused, but part of the saved format. Changes of the opponents are limited per search, not per day.</summary>
    [JsonProperty("7")]
    public int OpponentChangesToday { get; set; }

    [JsonProperty("8")]
    public int LoseStreak { get; set; }

    [JsonProperty("9")]
    public int AdPacksToday { get; set; }

    /// <summary>Whether the player was attacked since the battle history was last opened.</summary>
    [JsonIgnore]
    public bool WasAttacked { get; set; }

    /// <summary>Updates the record after a battle that this player started.</summary>
    /// <param name="eloChange">Never negative; subtracted after a defeat.</param>
    public void RecordResult(bool isWin, int eloChange) =>
        (Elo, BattleCount, LoseStreak) = (Elo + (isWin ? eloChange : -eloChange), BattleCount + 1, isWin ? 0 : LoseStreak + 1);

    /// <summary>
    /// Resets the daily limits. Of the shop's packs, only the one for watching an ad is available again. The others
    /// return with the next season.
    /// </summary>
    public void BeginDay()
    {
        (TicketsBoughtToday, AdTicketsToday, AdPacksToday, OpponentChangesToday) = (0, 0, 0, 0);
        PurchaseCounts.Remove(AdPackId);
    }
}
