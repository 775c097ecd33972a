using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Buyer segment of the player, and the offers that it unlocks. It is stored and sent, but no screen shows it yet.</summary>
[StoredAs("Segment")]
internal sealed class Segment
{
    [JsonProperty("0")]
    public int Tier { get; set; }

    [JsonProperty("1")]
    public int Phase { get; set; }

    [JsonProperty("2")]
    public int Trigger { get; set; }

    [JsonProperty("3")]
    public List<int> Packs { get; set; } = [];

    [JsonProperty("4")]
    public bool HasAllPacks { get; set; }
}

/// <summary>Progress of the beginner quests. Like the <see cref="Segment"/>, it has no screen yet.</summary>
[StoredAs("BeginnerQuest")]
internal sealed class BeginnerQuest
{
    [JsonProperty("0")]
    public Dictionary<int, QuestProgress> QuestProgress { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ReachedMilestones { get; set; } = [];
}
