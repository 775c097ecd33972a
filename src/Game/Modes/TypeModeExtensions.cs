namespace Eightfold;

public static class TypeModeExtensions
{
    /// <summary>One of the lands in which a single hero is stronger.</summary>
    public static bool IsHeroBoostMode(this TypeMode mode) =>
        mode is >= TypeMode.HeroBoostRareduLand and <= TypeMode.HeroBoostRudevavLand or TypeMode.HeroBoostDeraZududedLand;
}
