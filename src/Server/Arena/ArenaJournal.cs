using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>What the arena remembers of an account beside what its player sees all the time.</summary>
[StoredAs("ArenaJournal")]
internal sealed class ArenaJournal
{
    /// <summary>More wouldn't fit into one answer, with all that the others wear.</summary>
    private const int MostBattles = 16;

    /// <summary>That its points are of.</summary>
    [JsonProperty("0")]
    public int Season { get; set; }

    /// <summary>Whom the latest search has found, and he hasn't fought yet.</summary>
    [JsonProperty("1")]
    public List<ArenaOpponentInfo> Found { get; set; } = [];

    /// <summary>Found and paid for before the game was closed: the next search leads to them.</summary>
    [JsonProperty("10")]
    public List<ArenaOpponentInfo> Waiting { get; set; } = [];

    /// <summary>How often he has taken another one since that search.</summary>
    [JsonProperty("2")]
    public int Changes { get; set; }

    /// <summary>The one whom he fights now; null in peace.</summary>
    [JsonProperty("3")]
    public ArenaOpponentInfo? Opponent { get; set; }

    /// <summary>The game was started anew in the middle of that fight.</summary>
    [JsonProperty("6")]
    public bool IsLeft { get; set; }

    /// <summary>The latest first.</summary>
    [JsonProperty("4")]
    public List<ArenaBattleHistory> Battles { get; set; } = [];

    /// <summary>Until when it is known who attacked him.</summary>
    [JsonProperty("5")]
    public long WatchedUntil { get; set; }

    /// <summary>Points that others took from him since he last began a fight.</summary>
    [JsonProperty("7")]
    public int LostAway { get; set; }

    /// <summary>In this season, of his own accord: his battles are forgotten sooner.</summary>
    [JsonProperty("8")]
    public bool HasFought { get; set; }

    /// <summary>Somebody has attacked him, and he wasn't told yet.</summary>
    [JsonProperty("9")]
    public bool HasNews { get; set; }

    public void Add(ArenaBattleHistory battle)
    {
        Battles.Insert(0, battle);
        if (Battles.Count > MostBattles) Battles.RemoveAt(MostBattles);
    }
}
