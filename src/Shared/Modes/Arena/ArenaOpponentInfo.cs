using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Opponent in the arena.</summary>
public sealed class ArenaOpponentInfo : CompactPlayerInfo
{
    [JsonProperty("10")]
    public int Elo { get; set; }
}
