namespace Eightfold;

/// <summary>A/B tests: the variants of files that this player gets.</summary>
internal static class Trials
{
    public static bool IsMagicTried => Of(RemoteConfigParam.TestingHeroMagicInfo) != 0;

    /// <summary>Variant of the campaign's enemies; 0 for the standard campaign.</summary>
    public static int CampaignLevelDesign => Of(RemoteConfigParam.CampaignLevelDesignId);

    public static int StageRewards => Of(RemoteConfigParam.TestingRewardStageCampaignInfo);

    public static bool IsMagical(MagicalHeroes among, int heroId) =>
        among != MagicalHeroes.None && IsMagicTried && (among == MagicalHeroes.All || GameLoaders.HeroIdMagicData.Get()?.Contains(heroId) == true);

    /// <summary>Returns the number of the variant, as used in file names.</summary>
    public static int VariantOf(RemoteConfigParam param) => param == RemoteConfigParam.TestingHeroMagicInfo && IsMagicTried ? 1 : Of(param);

    public static int Of(RemoteConfigParam param) => FirebaseRemoteConfigManager.Instance.Get(param);
}
