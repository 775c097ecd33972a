namespace Eightfold;

/// <summary>Choice of a pack's content, which the player makes before buying it.</summary>
/// <param name="Request">Request that sends the choice to the server.</param>
/// <param name="GetSelectedPositions">
/// Returns the chosen items by pack, as positions in <see cref="PurchasePack.SelectableItems"/>, starting at 1.
/// </param>
public sealed record PackSelection(OpCode Request, Func<PlayerContext, Dictionary<int, List<int>>> GetSelectedPositions)
{
    /// <summary>Whether a purchase clears the choice, so that the player must choose again. The last purchase keeps it.</summary>
    public bool IsClearedByPurchase { get; init; }

    /// <summary>Returns the chosen items; empty until the player has chosen.</summary>
    public List<Resource> ItemsOf(PurchasePack pack, PlayerContext player) =>
        [.. PositionsOf(pack, player).Select(position => pack.SelectableItems[position - 1])];

    /// <summary>Returns the additional items that come with the chosen ones.</summary>
    public List<Resource> BonusOf(PurchasePack pack, PlayerContext player) =>
        [.. PositionsOf(pack, player).SelectMany(position => pack.SelectionBonus[position])];

    /// <summary>Whether the player hasn't chosen yet, or already has some of the chosen items.</summary>
    public bool IsIncomplete(PurchasePack pack, PlayerContext player) => ItemsOf(pack, player).Count(item => !player.Owns(item)) < pack.SelectionCount;

    /// <summary>Whether the positions are a complete choice, without duplicates or items that the player already has.</summary>
    public static bool IsValid(PurchasePack pack, IReadOnlyList<int> positions, PlayerContext player) =>
        pack.SelectionCount > 0 && positions.Count == pack.SelectionCount && positions.Distinct().Count() == positions.Count
        && positions.All(position => position > 0 && position <= pack.SelectableItems.Count && !player.Owns(pack.SelectableItems[position - 1]));

    /// <summary>Whether the player already owns so many of the selectable items that too few are left to choose from.</summary>
    public static bool IsExhausted(PurchasePack pack, PlayerContext player) => pack.SelectableItems.Count(item => !player.Owns(item)) < pack.SelectionCount;

    /// <summary>Completes a missing or invalid choice automatically: a paid pack must always be delivered.</summary>
    public void Complete(PurchasePack pack, PlayerContext player)
    {
        if (!IsIncomplete(pack, player)) return;
        var positions = Enumerable.Range(1, pack.SelectableItems.Count).OrderBy(position => player.Owns(pack.SelectableItems[position - 1]));
        GetSelectedPositions(player)[pack.Id] = [.. positions.Take(pack.SelectionCount)];
    }

    private IEnumerable<int> PositionsOf(PurchasePack pack, PlayerContext player) =>
        GetSelectedPositions(player).GetValueOrDefault(pack.Id, []).Where(position => position <= pack.SelectableItems.Count);
}
