using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A guild in the results of a guild search.</summary>
public sealed class GuildSearchInfo : IComparable<GuildSearchInfo>
{
    [JsonProperty("0")]
    public int GuildId { get; set; }

    [JsonProperty("1")]
    public int ServerId { get; set; }

    [JsonProperty("2")]
    public bool IsFull { get; set; }

    [JsonProperty("3")]
    public int MemberCount { get; set; }

    /// <summary>Entered by the founder, as is the description: escape both before they enter rich text.</summary>
    [JsonProperty("4")]
    public string GuildName { get; set; } = "";

    [JsonProperty("5")]
    public string GuildDescription { get; set; } = "";

    /// <summary>Id of the guild's emblem.</summary>
    [JsonProperty("6")]
    public int EmblemId { get; set; }

    [JsonProperty("7")]
    public long LastActiveTime { get; set; }

    [JsonProperty("8")]
    public string GuildMasterName { get; set; } = "";

    /// <summary>Whether players can join without the guild master's approval.</summary>
    [JsonProperty("9")]
    public bool IsPublic { get; set; }

    /// <summary>Whether the player's application is pending.</summary>
    [JsonProperty("10")]
    public bool HasApplied { get; set; }

    /// <summary>Sorts the largest guilds first; of equally large ones, the one that has been inactive for longest.</summary>
    public int CompareTo(GuildSearchInfo? other) => (other?.MemberCount, LastActiveTime).CompareTo((MemberCount, other?.LastActiveTime ?? 0));
}

/// <summary>The player's own guild.</summary>
public sealed class GuildDetail
{
    /// <summary>Prefix of text keys. The description of a bot's guild is such a key, so that it appears in the reader's language.</summary>
    private const string BotDescriptionPrefix = "guild_says_";

    [JsonProperty("0")]
    public int GuildId { get; set; }

    /// <summary>Entered by the founder, as is the description: escape both before they enter rich text.</summary>
    [JsonProperty("1")]
    public string GuildName { get; set; } = "";

    [JsonProperty("2")]
    public bool IsPublic { get; set; }

    /// <summary>Id of the guild's emblem.</summary>
    [JsonProperty("3")]
    public int EmblemId { get; set; }

    [JsonProperty("4")]
    public string GuildDescription { get; set; } = "";

    [JsonProperty("6")]
    public long LeaderId { get; set; }

    /// <summary>Members by player id, including the guild master.</summary>
    [JsonProperty("7")]
    public Dictionary<long, GuildMember> AllMembers { get; set; } = [];

    [JsonProperty("8")]
    public long CreatedTime { get; set; }

    /// <summary>Returns a guild's description, localised for guilds of bots.</summary>
    public static string LocalizeDescription(string description) =>
        description.StartsWith(BotDescriptionPrefix) && Localize.Has(description) ? description.Localize() : description;
}

/// <summary>A member of the player's guild.</summary>
public sealed class GuildMember : IComparable<GuildMember>
{
    [JsonProperty("0")]
    public long PlayerId { get; set; }

    /// <summary>Entered by the player: escape it before it enters rich text.</summary>
    [JsonProperty("1")]
    public string PlayerName { get; set; } = "";

    [JsonProperty("2")]
    public int AvatarId { get; set; }

    [JsonProperty("3")]
    public int PlayerLevel { get; set; }

    [JsonProperty("4")]
    public long LastOnlineTime { get; set; }

    /// <summary>Heroes of the member's formation.</summary>
    [JsonProperty("6")]
    public List<PlayerHero> Heroes { get; set; } = [];

    /// <summary>Total combat power of the heroes; 0 if the server leaves its calculation to the client.</summary>
    [JsonProperty("5")]
    public double CombatPower { get; init; }

    /// <summary>Converts the member for views that show friends and guild members alike.</summary>
    [JsonIgnore]
    public PlayerFriend AsFriend =>
    new() { FriendId = PlayerId, FriendName = PlayerName, AvatarId = AvatarId, Level = PlayerLevel, LastLoginTime = LastOnlineTime };

    /// <summary>Sorts by last online time, latest first.</summary>
    public int CompareTo(GuildMember? other) => (other?.LastOnlineTime ?? 0).CompareTo(LastOnlineTime);
}

/// <summary>A guild's progress in the guild war of one season.</summary>
public sealed class GuildWar
{
    public const float MaxPercent = 100;

    [JsonProperty("0")]
    public int GuildId { get; set; }

    /// <summary>Contribution to each stage in percent, by player id, then by stage id.</summary>
    [JsonProperty("1")]
    public Dictionary<long, Dictionary<int, float>> ContributionsByPlayer { get; set; } = [];

    /// <summary>The guild's current stage; last stage + 1 when all are cleared.</summary>
    [JsonProperty("2")]
    public int CurrentStageId { get; set; } = 1;

    /// <summary>Start of the war, if the guild master has chosen one.</summary>
    [JsonProperty("3")]
    public long StartTime { get; set; }

    [JsonProperty("4")]
    public bool IsStartTimeChosen { get; set; }

    [JsonProperty("5")]
    public long Season { get; set; }

    /// <summary>Progress of the whole guild in a stage, in percent.</summary>
    public float GetStagePercent(int stageId) =>
        stageId < CurrentStageId ? MaxPercent
            : Math.Min(MaxPercent, ContributionsByPlayer.Values.Sum(contributions => contributions.GetValueOrDefault(stageId)));

    public float GetContribution(long playerId, int stageId) => ContributionsByPlayer.GetValueOrDefault(playerId)?.GetValueOrDefault(stageId) ?? 0;

    /// <summary>Returns how much a member can still contribute to a stage, in percent.</summary>
    /// <param name="max">Maximum contribution of one member to this stage.</param>
    public float GetRemainingContribution(long playerId, int stageId, float max) =>
        Math.Max(0, Math.Min(max - GetContribution(playerId, stageId), MaxPercent - GetStagePercent(stageId)));

    /// <summary>Adds a member's contribution after a battle. A completed stage advances the guild to the next one.</summary>
    /// <param name="max">Maximum contribution of one member to this stage.</param>
    /// <returns>The contribution that counted, in percent.</returns>
    public float AddContribution(long playerId, int stageId, float contribution, float max)
    {
        contribution = Math.Clamp(contribution, 0, GetRemainingContribution(playerId, stageId, max));
        if (!ContributionsByPlayer.TryGetValue(playerId, out var contributions)) ContributionsByPlayer[playerId] = contributions = [];
        contributions[stageId] = contributions.GetValueOrDefault(stageId) + contribution;
        // The game shows two decimal places. A stage is complete once its progress rounds to 100.00 %.
        if (stageId == CurrentStageId && GetStagePercent(stageId) > MaxPercent - 0.005f) CurrentStageId++;
        return contribution;
    }
}

/// <summary>The server's response to a battle of the guild war.</summary>
public sealed class GuildWarBattleResponse
{
    [JsonProperty("0")]
    public LogicCode LogicCode { get; set; }

    [JsonProperty("1")]
    public int StageId { get; set; }

    /// <summary>Contribution to each stage in percent, by player id, then by stage id.</summary>
    [JsonProperty("2")]
    public Dictionary<long, Dictionary<int, float>> ContributionsByPlayer { get; set; } = [];

    /// <summary>Contribution of this battle, in percent.</summary>
    [JsonProperty("3")]
    public float Contribution { get; set; }

    [JsonProperty("4")]
    public int CurrentStageId { get; set; }
}
