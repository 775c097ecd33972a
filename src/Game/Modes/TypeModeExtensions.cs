namespace Eightfold;

public static class TypeModeExtensions
{
    /// <summary>Whether the mode belongs to a hero's land, in which this hero gets a bonus.</summary>
    public static bool IsHeroBoostMode(this TypeMode mode) =>
        mode is >= TypeMode.HeroBoostRareduLand and <= TypeMode.HeroBoostRudevavLand or TypeMode.HeroBoostDeraZududedLand;
}
