namespace Eightfold;

/// <summary>Makes a piece of the next rarity of three, or of two that are fully enhanced.</summary>
public static class Fusing
{
    public const int Three = 3, Pair = 2;

    /// <summary>Takes the old ones; the server says what comes of them.</summary>
    /// <param name="pieces">Three, or any number of pairs, one after the other.</param>
    public static Deal Fuse(IAccount account, IReadOnlyList<int> pieces, RuleBook rules)
    {
        if (pieces.Count == 0 || Offering.Of(account, pieces) is not { } used) return LogicCode.ITEM_NOT_FOUND;
        if (pieces.Count != Three && pieces.Count % Pair != 0) return LogicCode.INVALID_INPUT_DATA;
        if (used.Pieces.Any(piece => piece.Level < LowestLevel(pieces.Count, rules))) return LogicCode.ITEM_NOT_ENOUGH_LEVEL;
        return Groups(account, pieces).All(group => Results(group, rules).Count == group.Count)
            ? new Deal([], () => used.UseUp(account)) : LogicCode.ITEM_MISMATCH;
    }

    /// <summary>What becomes one.</summary>
    public static IEnumerable<List<PlayerEquipment>> Groups(IAccount account, IReadOnlyList<int> pieces) =>
        pieces.Chunk(pieces.Count == Three ? Three : Pair).Select(group => group.Select(uid => account.Bag.GetEquipment(uid)!).ToList());

    /// <summary>What can come of some: for each of them a piece of its kind, all equally likely. Fewer where they don't go together.</summary>
    public static List<ItemRecord> Results(IReadOnlyList<PlayerEquipment> pieces, RuleBook rules)
    {
        var kinds = pieces.Select(piece => rules.Find(TypeResources.Equipment, piece.Id)).OfType<ItemRecord>().ToList();
        return kinds.Exists(kind => kind.Rarity != kinds[0].Rarity) ? [] : [.. kinds.Select(Better).OfType<ItemRecord>()];

        ItemRecord? Better(ItemRecord kind) => rules.Get<ItemRecords>(Loaders.ItemCollection.Path).All.FirstOrDefault(
            other => other.Rarity == kind.Rarity + 1 && other.ItemType == kind.ItemType && other.HeroLimit == kind.HeroLimit);
    }

    public static int LowestLevel(int pieces, RuleBook rules) =>
        pieces == Three ? rules.Get(Loaders.ItemFuseMaterials).LowestLevel : UtilityGame.MAX_EQUIPMENT_LEVEL;
}
