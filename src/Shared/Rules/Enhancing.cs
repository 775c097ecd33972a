/*
 * Checks a request to feed gear and answers with a refusal code or with a price and an action.
 * Nothing changes until that action runs. It sums the experience of the materials, has LevelAfter
 * turn it into a level and leftover experience, then uses up the materials through ConsumedItems.
 */
namespace Eightfold;

/// <summary>Levels up gear by feeding it crystals and other gear.</summary>
public static class Enhancing
{
    public const int MaxMaterials = 20;

    public static AccountChange Enhance(IAccount account, ItemUpgradeMessage message, RuleBook rules)
    {
        // A piece can't be its own material, or Consume would remove the piece being levelled from
        // the bag.
        if (account.FindGear(message.ItemUId) is not { } piece || message.ConsumedItemUIds.Contains(message.ItemUId)) return LogicCode.ITEM_NOT_FOUND;
        if (ConsumedItems.FindInBag(account, message.ConsumedItemUIds,
            ConsumedItems.ToResources(ResourceType.EnhanceCrystal, message.CrystalCounts)) is not { } materials)
            return LogicCode.ITEM_NOT_FOUND;
        // Pieces and single crystals count alike: 2 pieces and 3 crystals make 5 materials, at
        // five times the unit price.
        if (materials.Count is < 1 or > MaxMaterials) return LogicCode.INVALID_INPUT_DATA;
        if (piece.Level >= rules.MaxLevelWithCurrentStars(piece)) return LogicCode.ITEM_LEVEL_LIMIT_REACHED;
        var cost = rules.Get(AssetPaths.ItemEnhanceData).GetCost(rules.RarityOf(piece));
        return new AccountChange([cost with { Value = cost.Value * materials.Count }], () =>
        {
            (piece.Level, piece.Exp) = LevelAfter(piece, GetExpGain(materials, rules), rules);
            materials.Consume(account);
        });
    }

    /// <summary>Level and experience of a piece after a gain. Levels beyond the maximum are lost.</summary>
    public static (int Level, int Exp) LevelAfter(EquipmentPiece piece, int gain, RuleBook rules)
    {
        var expPerLevel = rules.Get(AssetPaths.ItemEnhanceData).GetExpPerLevel(rules.RarityOf(piece));
        if (expPerLevel < 1) return (piece.Level, piece.Exp);
        // With 100 experience per level, a piece at level 3 with 80 that gains 250 has 330. That
        // is three levels and 30 left: level 6, or 5 if that is the maximum, still with 30.
        var (levels, exp) = Math.DivRem(piece.Exp + gain, expPerLevel);
        return (Math.Min(piece.Level + levels, rules.MaxLevelWithCurrentStars(piece)), exp);
    }

    /// <summary>Experience that an item gives when fed to gear.</summary>
    public static int GetExpGain(IInventoryEntry item, RuleBook rules) => item is EquipmentPiece piece
        ? rules.Get(AssetPaths.ItemEnhanceData).GetExpAsMaterial(rules.RarityOf(piece))
        : rules.Find(item.GetResourceType(), item.GetId())?.Exp ?? 0;

    private static int GetExpGain(ConsumedItems materials, RuleBook rules) =>
        materials.Pieces.Sum(piece => GetExpGain(piece, rules)) + materials.Resources.Sum(resource => (int)resource.Value * GetExpGain(resource, rules));
}
