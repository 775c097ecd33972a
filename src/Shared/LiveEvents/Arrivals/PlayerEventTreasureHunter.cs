using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Places that the player has dug up on the treasure map.</summary>
public sealed class PlayerEventTreasureHunter
{
    [JsonProperty("1")]
    public List<int> DugPlaces { get; set; } = [];

    /// <summary>Whether all places before it have been dug up.</summary>
    public bool IsReached(PurchasePack place) => place.Prerequisites.TrueForAll(DugPlaces.Contains);
}
