using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Groups of packs that are offered to the player for some hours.</summary>
[StoredAs("PlayerFlashSale3")]
public sealed class PlayerFlashSale3
{
    /// <summary>Start time by group.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> OpenState { get; set; } = [];

    /// <summary>Number of purchases by pack.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> BoughtState { get; set; } = [];

    /// <summary>Whether the player has seen the sale.</summary>
    [JsonProperty("2")]
    public bool HadShown { get; set; }

    /// <summary>Starts the sale of a group, and resets its purchase counts.</summary>
    public void Begin(int group, IEnumerable<PurchasePack> packs, long now)
    {
        (OpenState[group], HadShown) = (now, false);
        foreach (var pack in packs) BoughtState.Remove(pack.Id);
    }
}
