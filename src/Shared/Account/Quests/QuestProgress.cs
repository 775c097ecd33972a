using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress of a quest or an achievement.</summary>
public sealed class QuestProgress
{
    [JsonProperty("0")]
    public long Progress { get; set; }

    [JsonProperty("1")]
    public QuestState State { get; set; }
}

public enum QuestState
{
    /// <summary>In progress.</summary>
    Doing,

    /// <summary>Completed, with a reward to claim.</summary>
    Done,
    Claimed,
}
