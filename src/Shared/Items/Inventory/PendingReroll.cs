using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Kinds of rerolls for a piece of equipment.</summary>
public enum RerollKind
{
    /// <summary>Replaces the random bonuses.</summary>
    Options,

    /// <summary>Keeps the random bonuses, and rerolls their values.</summary>
    Values,

    /// <summary>Replaces the bonus of the first awakening star.</summary>
    Awakening,
}

/// <summary>Result of a reroll that was paid for, but not accepted yet.</summary>
public sealed class PendingReroll
{
    /// <summary>Unique id of the piece. The player may not own it any more.</summary>
    [JsonProperty("0")]
    public int ItemUId { get; set; }

    [JsonProperty("1")]
    public List<RolledBonus> Bonuses { get; set; } = [];
}
