namespace Eightfold;

/// <summary>Variants of A/B tests that this player gets.</summary>
internal static class AbTests
{
    public static bool IsInMagicTest => GetValue(AbTest.MagicalDamage) != 0;

    /// <summary>Variant of the campaign's enemies; 0 for the standard campaign.</summary>
    public static int CampaignVariant => GetValue(AbTest.CampaignStages);

    public static int StageRewardVariant => GetValue(AbTest.CampaignStageRewards);

    public static bool HasMagicVariant(MagicalHeroSet testedHeroes, int heroId) =>
        testedHeroes != MagicalHeroSet.None && IsInMagicTest
            && (testedHeroes == MagicalHeroSet.All || GameAssetPaths.AbTestMagicHeroes.Get()?.Contains(heroId) == true);

    /// <summary>Returns the number of the variant, as used in file names.</summary>
    public static int GetFileVariant(AbTest test) => test == AbTest.MagicalDamage && IsInMagicTest ? 1 : GetValue(test);

    public static int GetValue(AbTest test) => RemoteConfig.Instance.Get(test);
}
