namespace Eightfold;

/// <summary>How rare things are, and how that is shown.</summary>
public static class ItemHelper
{
    private static readonly string[] Colors = ["D2D2D2", "D2D2D2", "C0FF45", "89EDFF", "FF4BF9", "FF8C0D", "FF6215"];

    /// <summary>None for what has no rarity, as money.</summary>
    public static RarityType GetRarityByResource(TypeResources type, int id) =>
        type == TypeResources.EnhanceCrystal ? (RarityType)id : ItemRecords.Find(type, id)?.Rarity ?? RarityType.None;

    public static Color GetRarityColor(RarityType rarity) => Color.Hex("#" + GetStringColorRarity(rarity));

    /// <summary>For rich text.</summary>
    public static string GetStringColorRarity(RarityType rarity) => Colors[(uint)rarity < Colors.Length ? (int)rarity : 0];

    /// <summary>The frame that says how rare something is.</summary>
    public static Sprite? GetFrame(RarityType rarity) => World.Assets.Sprite($"common/frame_{Math.Max(1, (int)rarity)}");
}
