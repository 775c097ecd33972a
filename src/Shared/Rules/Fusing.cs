namespace Eightfold;

/// <summary>Fuses three pieces of gear, or two fully enhanced ones, into one of the next rarity.</summary>
public static class Fusing
{
    public const int TripleSize = 3, PairSize = 2;

    /// <summary>Removes the fused pieces from the bag. The server draws the new ones.</summary>
    /// <param name="pieceUIds">Unique ids of three pieces, or of any number of pairs, one after the other.</param>
    public static AccountChange Fuse(IAccount account, IReadOnlyList<int> pieceUIds, RuleBook rules)
    {
        if (pieceUIds.Count == 0 || ConsumedItems.FindInBag(account, pieceUIds) is not { } used) return LogicCode.ITEM_NOT_FOUND;
        if (pieceUIds.Count != TripleSize && pieceUIds.Count % PairSize != 0) return LogicCode.INVALID_INPUT_DATA;
        if (used.Pieces.Any(piece => piece.Level < MinLevel(pieceUIds.Count, rules))) return LogicCode.ITEM_NOT_ENOUGH_LEVEL;
        return GetGroups(account, pieceUIds).All(group => GetResults(group, rules).Count == group.Count)
            ? new AccountChange([], () => used.Consume(account)) : LogicCode.ITEM_MISMATCH;
    }

    /// <summary>Splits the pieces into groups. Each group becomes one piece.</summary>
    public static IEnumerable<List<EquipmentPiece>> GetGroups(IAccount account, IReadOnlyList<int> pieceUIds) =>
        pieceUIds.Chunk(pieceUIds.Count == TripleSize ? TripleSize : PairSize).Select(group => group.Select(uid => account.Bag.GetEquipment(uid)!).ToList());

    /// <summary>
    /// Possible results for a group, all equally likely: for each piece, one of the same type and the next rarity.
    /// Fewer than the pieces if they can't be fused.
    /// </summary>
    public static List<ItemRecord> GetResults(IReadOnlyList<EquipmentPiece> pieces, RuleBook rules)
    {
        var kinds = pieces.Select(piece => rules.Find(ResourceType.Equipment, piece.Id)).OfType<ItemRecord>().ToList();
        return kinds.Exists(kind => kind.Rarity != kinds[0].Rarity) ? [] : [.. kinds.Select(FindBetterKind).OfType<ItemRecord>()];

        ItemRecord? FindBetterKind(ItemRecord kind) => rules.Get<ItemRecords>(AssetPaths.Equipment.Path).All.FirstOrDefault(
            candidate => candidate.Rarity == kind.Rarity + 1 && candidate.Slot == kind.Slot && candidate.RequiredHeroId == kind.RequiredHeroId);
    }

    /// <summary>Minimum level of each piece. It depends on the number of pieces that are fused.</summary>
    public static int MinLevel(int pieceCount, RuleBook rules) =>
        pieceCount == TripleSize ? rules.Get(AssetPaths.ItemFuseMaterials).MinLevel : UtilityGame.MAX_EQUIPMENT_LEVEL;
}
