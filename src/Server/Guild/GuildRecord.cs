using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>A guild, as the server keeps it.</summary>
[StoredAs("Guild")]
internal sealed class GuildRecord
{
    /// <summary>0 before it was founded, and after its last member has left.</summary>
    [JsonProperty("0")]
    public int Id { get; set; }

    [JsonProperty("1")]
    public string Name { get; set; } = "";

    [JsonProperty("2")]
    public bool IsPublic { get; set; }

    [JsonProperty("3")]
    public int Avatar { get; set; }

    [JsonProperty("4")]
    public string Description { get; set; } = "";

    [JsonProperty("5")]
    public long Master { get; set; }

    /// <summary>Since when each belongs to it.</summary>
    [JsonProperty("6")]
    public Dictionary<long, long> Members { get; set; } = [];

    [JsonProperty("7")]
    public long Created { get; set; }

    /// <summary>Who waits for the master's answer, and since when.</summary>
    [JsonProperty("8")]
    public Dictionary<long, long> Applications { get; set; } = [];

    [JsonProperty("9")]
    public GuildWar War { get; set; } = new();

    /// <summary>Until then it is known who of the made-up members has fought.</summary>
    [JsonProperty("10")]
    public long FoughtUntil { get; set; }
}

/// <summary>Which guilds a player has asked since he last joined one; some may have refused him.</summary>
[StoredAs("GuildRequests")]
internal sealed class GuildRequests
{
    [JsonProperty("0")]
    public HashSet<int> Guilds { get; set; } = [];
}

/// <summary>The guilds that belong to the game.</summary>
public sealed class FirstGuilds : SheetAsset<FirstGuilds>
{
    public List<Row> Rows { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) =>
        Rows = rows.ConvertAll(row => new Row(row.String("guild"), row.Int("emblem"), row.Bool("is_public"), row.Int("members"), row.String("text")));

    public sealed record Row(string Name, int Emblem, bool IsPublic, int Members, string Text);
}
