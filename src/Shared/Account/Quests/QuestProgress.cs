using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far a quest or an achievement has come.</summary>
public sealed class QuestProgress
{
    [JsonProperty("0")]
    public long Progress { get; set; }

    [JsonProperty("1")]
    public QuestState State { get; set; }
}

public enum QuestState
{
    Doing,

    /// <summary>Its reward can be claimed.</summary>
    Done,
    Claimed,
}
