using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Player's record in the flash sale of groups of packs, each offered for a few hours. <see cref="PlayerFlashSale"/> is
/// the sale of single packs.
/// </summary>
[StoredAs("PlayerFlashSale3")]
public sealed class PlayerFlashSale3
{
    /// <summary>Start time by group.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> StartTimes { get; set; } = [];

    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Whether the player has seen the sale.</summary>
    [JsonProperty("2")]
    public bool IsSeen { get; set; }

    /// <summary>Starts the sale of a group, and resets its purchase counts.</summary>
    public void Begin(int groupId, IEnumerable<PurchasePack> packs, long now)
    {
        (StartTimes[groupId], IsSeen) = (now, false);
        foreach (var pack in packs) PurchaseCounts.Remove(pack.Id);
    }
}
