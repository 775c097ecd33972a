using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in the armoury event: pieces of gear found in chests, and the claimed rewards for full shelves.</summary>
public sealed class PlayerEventArmoury
{
    /// <summary>Id of the first piece found, by rarity and equipment slot.</summary>
    [JsonProperty("0")]
    public Dictionary<int, Dictionary<int, int>> FoundPieces { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ClaimedShelves { get; set; } = [];

    public IReadOnlyCollection<int> FoundPiecesOf(RarityType rarity) => FoundPieces.TryGetValue((int)rarity, out var pieces) ? pieces.Values : [];

    public StepState StateOf(GearShelf shelf) =>
        ClaimedShelves.Contains(shelf.Id) ? StepState.Claimed : FoundPiecesOf(shelf.Rarity).Count >= shelf.RequiredPieces ? StepState.Ready
            : StepState.NotReached;

    public void Add(ItemRecord piece)
    {
        if (!FoundPieces.TryGetValue((int)piece.Rarity, out var pieces)) FoundPieces[(int)piece.Rarity] = pieces = [];
        pieces.TryAdd((int)piece.Slot, piece.Id);
    }
}
