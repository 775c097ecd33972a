using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Arena data of an account that only the server needs, in addition to <see cref="PlayerArena"/>, which clients receive.</summary>
[StoredAs("ArenaJournal")]
internal sealed class ArenaJournal
{
    /// <summary>Maximum length of the battle history, so that it fits into one answer together with the opponents' gear.</summary>
    private const int MaxBattles = 16;

    /// <summary>Season that the account's Elo belongs to.</summary>
    [JsonProperty("0")]
    public int Season { get; set; }

    /// <summary>Opponents from the latest search who haven't been fought yet.</summary>
    [JsonProperty("1")]
    public List<ArenaOpponentInfo> FoundOpponents { get; set; } = [];

    /// <summary>Opponents who were found before the game was closed. The next search returns them.</summary>
    [JsonProperty("10")]
    public List<ArenaOpponentInfo> SavedOpponents { get; set; } = [];

    /// <summary>Number of times that the player has replaced opponents since last paying a ticket for a search.</summary>
    [JsonProperty("2")]
    public int OpponentChangeCount { get; set; }

    /// <summary>Opponent of the current fight; null when there is none.</summary>
    [JsonProperty("3")]
    public ArenaOpponentInfo? CurrentOpponent { get; set; }

    /// <summary>Whether the game was restarted during the current fight.</summary>
    [JsonProperty("6")]
    public bool IsInterrupted { get; set; }

    /// <summary>Battle history, latest first.</summary>
    [JsonProperty("4")]
    public List<ArenaBattleRecord> Battles { get; set; } = [];

    /// <summary>Time up to which bot attacks have been simulated.</summary>
    [JsonProperty("5")]
    public long BotAttacksSimulatedUntil { get; set; }

    /// <summary>Elo lost to attacks since the player last began a fight.</summary>
    [JsonProperty("7")]
    public int EloLostWhileAway { get; set; }

    /// <summary>Whether the player has attacked in this season. The history can't tell, since it drops old battles.</summary>
    [JsonProperty("8")]
    public bool HasAttacked { get; set; }

    /// <summary>Whether there are attacks that the player hasn't been notified of.</summary>
    [JsonProperty("9")]
    public bool HasNewAttacks { get; set; }

    public void Add(ArenaBattleRecord battle)
    {
        Battles.Insert(0, battle);
        if (Battles.Count > MaxBattles) Battles.RemoveAt(MaxBattles);
    }
}
