using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What of a piece is drawn anew.</summary>
public enum RollKind
{
    /// <summary>Other bonuses.</summary>
    Options,

    /// <summary>The same ones with other numbers.</summary>
    Values,

    /// <summary>What the first star has brought.</summary>
    Awakening,
}

/// <summary>Bonuses that were drawn and paid for a piece.</summary>
public sealed class DrawnBonuses
{
    /// <summary>Its own number; it may be gone by now.</summary>
    [JsonProperty("0")]
    public int Piece { get; set; }

    [JsonProperty("1")]
    public List<PlayerItemOpt> Options { get; set; } = [];
}
