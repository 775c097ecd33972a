using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Dig sites that the player has excavated on the treasure map.</summary>
public sealed class PlayerEventTreasureHunter
{
    [JsonProperty("1")]
    public List<int> ExcavatedSites { get; set; } = [];

    /// <summary>Whether all sites on the way to this one have been excavated.</summary>
    public bool IsReached(PurchasePack site) => site.Prerequisites.TrueForAll(ExcavatedSites.Contains);
}
