namespace Eightfold;

/// <summary>Properties of gear that several rules need.</summary>
public static class GearExtensions
{
    public static RarityType RarityOf(this RuleBook rules, EquipmentPiece piece) => rules.Find(ResourceType.Equipment, piece.Id)?.Rarity ?? RarityType.None;

    /// <summary>Maximum level with the current stars.</summary>
    public static int MaxLevelWithCurrentStars(this RuleBook rules, EquipmentPiece piece) =>
        rules.Get(AssetPaths.AwakenData).GetMaxLevel(piece, rules.RarityOf(piece));
}
