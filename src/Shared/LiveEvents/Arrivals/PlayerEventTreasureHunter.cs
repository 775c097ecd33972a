using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Where a player has dug on the treasure map.</summary>
public sealed class PlayerEventTreasureHunter
{
    [JsonProperty("1")]
    public List<int> Dug { get; set; } = [];

    /// <summary>One gets there only by the places before it.</summary>
    public bool IsReached(PurchasePack place) => place.Before.TrueForAll(Dug.Contains);
}
