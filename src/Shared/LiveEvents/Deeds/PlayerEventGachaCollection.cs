using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Armoury event: pieces of gear that the player got from chests, by rarity.</summary>
public sealed class PlayerEventGachaCollection
{
    /// <summary>Id of the first piece found, by rarity and equipment slot.</summary>
    [JsonProperty("0")]
    public Dictionary<int, Dictionary<int, int>> ItemCollection { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ListClaimed { get; set; } = [];

    public IReadOnlyCollection<int> FoundOf(RarityType rarity) => ItemCollection.TryGetValue((int)rarity, out var found) ? found.Values : [];

    public StepState StateOf(GearShelf shelf) =>
        ListClaimed.Contains(shelf.Id) ? StepState.Claimed : FoundOf(shelf.Rarity).Count >= shelf.Required ? StepState.Ready : StepState.NotReached;

    public void Add(ItemRecord piece)
    {
        if (!ItemCollection.TryGetValue((int)piece.Rarity, out var found)) ItemCollection[(int)piece.Rarity] = found = [];
        found.TryAdd((int)piece.Slot, piece.Id);
    }
}
