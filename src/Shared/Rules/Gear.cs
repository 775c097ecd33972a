namespace Eightfold;

/// <summary>What all that is done with gear asks about a piece.</summary>
public static class Gear
{
    public static RarityType RarityOf(this RuleBook rules, PlayerEquipment piece) => rules.Find(TypeResources.Equipment, piece.Id)?.Rarity ?? RarityType.None;

    /// <summary>With the stars that it has.</summary>
    public static int MaxLevelOf(this RuleBook rules, PlayerEquipment piece) => rules.Get(Loaders.AwakenData).GetMaxLevel(piece, rules.RarityOf(piece));
}
