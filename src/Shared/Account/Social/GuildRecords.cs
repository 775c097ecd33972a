using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A guild, as those see it who look for one.</summary>
public sealed class GuildSearchInfo : IComparable<GuildSearchInfo>
{
    [JsonProperty("0")]
    public int GuildId { get; set; }

    [JsonProperty("1")]
    public int Server { get; set; }

    [JsonProperty("2")]
    public bool IsFull { get; set; }

    [JsonProperty("3")]
    public int MemberNumber { get; set; }

    /// <summary>Typed by its founder: escape it before it enters rich text. So is the description.</summary>
    [JsonProperty("4")]
    public string GuildName { get; set; } = "";

    [JsonProperty("5")]
    public string GuildDescription { get; set; } = "";

    /// <summary>The number of its emblem.</summary>
    [JsonProperty("6")]
    public int Avatar { get; set; }

    [JsonProperty("7")]
    public long LastTimeActive { get; set; }

    [JsonProperty("8")]
    public string GuildMasterName { get; set; } = "";

    /// <summary>Anybody joins at once; else its master decides.</summary>
    [JsonProperty("9")]
    public bool IsPublic { get; set; }

    /// <summary>The player waits for an answer.</summary>
    [JsonProperty("10")]
    public bool IsApplied { get; set; }

    /// <summary>The largest first.</summary>
    public int CompareTo(GuildSearchInfo? other) => (other?.MemberNumber, LastTimeActive).CompareTo((MemberNumber, other?.LastTimeActive ?? 0));
}

/// <summary>The player's own guild.</summary>
public sealed class GuildDetail
{
    /// <summary>Guilds that belong to the game speak the reader's language: their description is the key of a text.</summary>
    private const string Made = "guild_says_";

    [JsonProperty("0")]
    public int GuildId { get; set; }

    /// <summary>Typed by its founder: escape it before it enters rich text. So is the description.</summary>
    [JsonProperty("1")]
    public string GuildName { get; set; } = "";

    [JsonProperty("2")]
    public bool IsPublic { get; set; }

    /// <inheritdoc cref="GuildSearchInfo.Avatar"/>
    [JsonProperty("3")]
    public int Avatar { get; set; }

    [JsonProperty("4")]
    public string GuildDescription { get; set; } = "";

    [JsonProperty("6")]
    public long LeaderId { get; set; }

    /// <summary>By player id, the master included.</summary>
    [JsonProperty("7")]
    public Dictionary<long, GuildMember> AllMembers { get; set; } = [];

    [JsonProperty("8")]
    public long CreatedTime { get; set; }

    public static string Describe(string description) => description.StartsWith(Made) && Localize.Has(description) ? description.Localize() : description;
}

/// <summary>Somebody of the player's guild.</summary>
public sealed class GuildMember : IComparable<GuildMember>
{
    [JsonProperty("0")]
    public long PlayerId { get; set; }

    /// <summary>Typed by its owner: escape it before it enters rich text.</summary>
    [JsonProperty("1")]
    public string PlayerName { get; set; } = "";

    [JsonProperty("2")]
    public int Avatar { get; set; }

    [JsonProperty("3")]
    public int PlayerLevel { get; set; }

    [JsonProperty("4")]
    public long LastOnlineTime { get; set; }

    /// <summary>The heroes with whom he fights.</summary>
    [JsonProperty("6")]
    public List<PlayerHero> Heroes { get; set; } = [];

    /// <summary>Of all of them together; 0 from a server that leaves it to the game to reckon it.</summary>
    [JsonProperty("5")]
    public double CombatPower { get; init; }

    /// <summary>For what friends have too: when he was last seen.</summary>
    [JsonIgnore]
    public PlayerFriend AsFriend =>
    new() { FriendId = PlayerId, FriendName = PlayerName, Avatar = Avatar, Level = PlayerLevel, LastTimeLogin = LastOnlineTime };

    /// <summary>Who was there last comes first.</summary>
    public int CompareTo(GuildMember? other) => (other?.LastOnlineTime ?? 0).CompareTo(LastOnlineTime);
}

/// <summary>How far a guild has come in the war of a season.</summary>
public sealed class GuildWar
{
    public const float Whole = 100;

    [JsonProperty("0")]
    public int GuildId { get; set; }

    /// <summary>What each member has given to each stage, in percent of it.</summary>
    [JsonProperty("1")]
    public Dictionary<long, Dictionary<int, float>> PlayerDonations { get; set; } = [];

    /// <summary>The one that is fought for now; one more than there are when all have fallen.</summary>
    [JsonProperty("2")]
    public int CurrentGuildStageId { get; set; } = 1;

    /// <summary>When the war begins or began, if the master has chosen.</summary>
    [JsonProperty("3")]
    public long StartTime { get; set; }

    [JsonProperty("4")]
    public bool StartTimePicked { get; set; }

    [JsonProperty("5")]
    public long Season { get; set; }

    /// <summary>Of the whole guild.</summary>
    public float GetStageCompletePercent(int stageId) =>
        stageId < CurrentGuildStageId ? Whole : Math.Min(Whole, PlayerDonations.Values.Sum(given => given.GetValueOrDefault(stageId)));

    public float Given(long playerId, int stageId) => PlayerDonations.GetValueOrDefault(playerId)?.GetValueOrDefault(stageId) ?? 0;

    /// <summary>Somebody has fought: a stage that is whole falls, once.</summary>
    /// <param name="most">What one member can give to it.</param>
    /// <returns>What counted of his share.</returns>
    public float Give(long playerId, int stage, float share, float most)
    {
        share = Math.Clamp(share, 0, Math.Max(0, Math.Min(most - Given(playerId, stage), Whole - GetStageCompletePercent(stage))));
        if (!PlayerDonations.TryGetValue(playerId, out var given)) PlayerDonations[playerId] = given = [];
        given[stage] = given.GetValueOrDefault(stage) + share;
        // Hundredths are told: what is left of them is no reason to wait.
        if (stage == CurrentGuildStageId && GetStageCompletePercent(stage) > Whole - 0.005f) CurrentGuildStageId++;
        return share;
    }
}

/// <summary>What the server answers to a battle of the war.</summary>
public sealed class GuildWarBattleComplete
{
    [JsonProperty("0")]
    public LogicCode LogicCode { get; set; }

    [JsonProperty("1")]
    public int StageId { get; set; }

    /// <inheritdoc cref="GuildWar.PlayerDonations"/>
    [JsonProperty("2")]
    public Dictionary<long, Dictionary<int, float>> PlayerDonations { get; set; } = [];

    /// <summary>What this battle has added.</summary>
    [JsonProperty("3")]
    public float Share { get; set; }

    [JsonProperty("4")]
    public int CurrentStageId { get; set; }
}
