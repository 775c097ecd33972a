namespace Eightfold;

/// <summary>Gear grows by what it is fed: crystals and other gear.</summary>
public static class Enhancing
{
    public const int MostAtOnce = 20;

    public static Deal Enhance(IAccount account, ItemUpgradeMessage fed, RuleBook rules)
    {
        if (account.FindPiece(fed.ItemUId) is not { } piece || fed.ListItemsUIds.Contains(fed.ItemUId)) return LogicCode.ITEM_NOT_FOUND;
        if (Offering.Of(account, fed.ListItemsUIds, Offering.Counted(TypeResources.EnhanceCrystal, fed.ListCrystalsIds)) is not { } food)
            return LogicCode.ITEM_NOT_FOUND;
        if (food.Count is < 1 or > MostAtOnce) return LogicCode.INVALID_INPUT_DATA;
        if (piece.Level >= rules.MaxLevelOf(piece)) return LogicCode.ITEM_LEVEL_LIMIT_REACHED;
        var cost = rules.Get(Loaders.ItemEnhanceData).GetCost(rules.RarityOf(piece));
        return new Deal([cost with { Value = cost.Value * food.Count }], () =>
        {
            (piece.Level, piece.Exp) = After(piece, Gain(food, rules), rules);
            food.UseUp(account);
        });
    }

    /// <summary>How far so much experience brings a piece. Beyond its last level only the part of a level stays.</summary>
    public static (int Level, int Exp) After(PlayerEquipment piece, int gain, RuleBook rules)
    {
        var need = rules.Get(Loaders.ItemEnhanceData).GetItemExpNeed(rules.RarityOf(piece));
        if (need < 1) return (piece.Level, piece.Exp);
        var (levels, exp) = Math.DivRem(piece.Exp + gain, need);
        return (Math.Min(piece.Level + levels, rules.MaxLevelOf(piece)), exp);
    }

    /// <summary>What one thing adds.</summary>
    public static int Gain(ICellViewInventoryData food, RuleBook rules) => food is PlayerEquipment piece
        ? rules.Get(Loaders.ItemEnhanceData).GetItemExpGain(rules.RarityOf(piece))
        : rules.Find(food.GetTypeResource(), food.GetId())?.Exp ?? 0;

    private static int Gain(Offering food, RuleBook rules) =>
        food.Pieces.Sum(piece => Gain(piece, rules)) + food.Things.Sum(thing => (int)thing.Value * Gain(thing, rules));
}
