using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Groups of packs that are sold to this player for some hours only.</summary>
[StoredAs("PlayerFlashSale3")]
public sealed class PlayerFlashSale3
{
    /// <summary>When each group began.</summary>
    [JsonProperty("0")]
    public Dictionary<int, long> OpenState { get; set; } = [];

    /// <summary>How often each pack was bought.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> BoughtState { get; set; } = [];

    /// <summary>The player has seen it.</summary>
    [JsonProperty("2")]
    public bool HadShown { get; set; }

    /// <summary>What was bought of it in earlier sales doesn't count any more.</summary>
    public void Begin(int group, IEnumerable<PurchasePack> packs, long now)
    {
        (OpenState[group], HadShown) = (now, false);
        foreach (var pack in packs) BoughtState.Remove(pack.Id);
    }
}
