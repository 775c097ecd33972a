namespace Eightfold;

/// <summary>Levels up gear by feeding it crystals and other gear.</summary>
public static class Enhancing
{
    public const int MaxMaterials = 20;

    public static AccountChange Enhance(IAccount account, ItemUpgradeMessage message, RuleBook rules)
    {
        if (account.FindGear(message.ItemUId) is not { } piece || message.ListItemsUIds.Contains(message.ItemUId)) return LogicCode.ITEM_NOT_FOUND;
        if (ConsumedItems.FindInBag(account, message.ListItemsUIds,
            ConsumedItems.FromCounts(TypeResources.EnhanceCrystal, message.ListCrystalsIds)) is not { } materials)
            return LogicCode.ITEM_NOT_FOUND;
        if (materials.Count is < 1 or > MaxMaterials) return LogicCode.INVALID_INPUT_DATA;
        if (piece.Level >= rules.MaxLevelOf(piece)) return LogicCode.ITEM_LEVEL_LIMIT_REACHED;
        var cost = rules.Get(Loaders.ItemEnhanceData).GetCost(rules.RarityOf(piece));
        return new AccountChange([cost with { Value = cost.Value * materials.Count }], () =>
        {
            (piece.Level, piece.Exp) = LevelAfter(piece, GetExpGain(materials, rules), rules);
            materials.Consume(account);
        });
    }

    /// <summary>Level and experience of a piece after a gain. Levels beyond the maximum are lost.</summary>
    public static (int Level, int Exp) LevelAfter(PlayerEquipment piece, int gain, RuleBook rules)
    {
        var need = rules.Get(Loaders.ItemEnhanceData).GetItemExpNeed(rules.RarityOf(piece));
        if (need < 1) return (piece.Level, piece.Exp);
        var (levels, exp) = Math.DivRem(piece.Exp + gain, need);
        return (Math.Min(piece.Level + levels, rules.MaxLevelOf(piece)), exp);
    }

    /// <summary>Experience that an item gives when fed to gear.</summary>
    public static int GetExpGain(ICellViewInventoryData item, RuleBook rules) => item is PlayerEquipment piece
        ? rules.Get(Loaders.ItemEnhanceData).GetItemExpGain(rules.RarityOf(piece))
        : rules.Find(item.GetTypeResource(), item.GetId())?.Exp ?? 0;

    private static int GetExpGain(ConsumedItems materials, RuleBook rules) =>
        materials.Pieces.Sum(piece => GetExpGain(piece, rules)) + materials.Resources.Sum(resource => (int)resource.Value * GetExpGain(resource, rules));
}
