using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>A guild, as the server stores it.</summary>
[StoredAs("Guild")]
internal sealed class GuildRecord
{
    /// <summary>Id of the guild; 0 before the guild is founded, and after its last member has left.</summary>
    [JsonProperty("0")]
    public int Id { get; set; }

    [JsonProperty("1")]
    public string Name { get; set; } = "";

    [JsonProperty("2")]
    public bool IsPublic { get; set; }

    [JsonProperty("3")]
    public int EmblemId { get; set; }

    [JsonProperty("4")]
    public string Description { get; set; } = "";

    [JsonProperty("5")]
    public long MasterId { get; set; }

    /// <summary>Members, with the time at which each of them joined.</summary>
    [JsonProperty("6")]
    public Dictionary<long, long> Members { get; set; } = [];

    [JsonProperty("7")]
    public long CreatedTime { get; set; }

    /// <summary>Open applications, with the time at which they were made.</summary>
    [JsonProperty("8")]
    public Dictionary<long, long> Applications { get; set; } = [];

    [JsonProperty("9")]
    public GuildWar War { get; set; } = new();

    /// <summary>Time up to which the fights of bots have been simulated.</summary>
    [JsonProperty("10")]
    public long FightsSimulatedUntil { get; set; }
}

/// <summary>Guilds to which the player has applied since last joining one. Some may have refused.</summary>
[StoredAs("GuildRequests")]
internal sealed class GuildApplications
{
    [JsonProperty("0")]
    public HashSet<int> GuildIds { get; set; } = [];
}

/// <summary>Table of the predefined guilds, whose members are bots.</summary>
public sealed class PredefinedGuilds : SheetAsset<PredefinedGuilds>
{
    public List<Row> Rows { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) =>
        Rows = rows.ConvertAll(row => new Row(row.String("guild"), row.Int("emblem"), row.Bool("is_public"), row.Int("members"), row.String("text")));

    /// <param name="MemberCount">Number of members.</param>
    public sealed record Row(string Name, int Emblem, bool IsPublic, int MemberCount, string Description);
}
