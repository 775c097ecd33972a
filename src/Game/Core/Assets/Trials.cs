namespace Eightfold;

/// <summary>Which files a player gets of those that the makers have in several variants.</summary>
internal static class Trials
{
    public static bool IsMagicTried => Of(RemoteConfigParam.TestingHeroMagicInfo) != 0;

    /// <summary>Other enemies for some or all stages; 0 is the usual campaign.</summary>
    public static int CampaignLevelDesign => Of(RemoteConfigParam.CampaignLevelDesignId);

    public static int StageRewards => Of(RemoteConfigParam.TestingRewardStageCampaignInfo);

    public static bool IsMagical(MagicalHeroes among, int heroId) =>
        among != MagicalHeroes.None && IsMagicTried && (among == MagicalHeroes.All || GameLoaders.HeroIdMagicData.Get()?.Contains(heroId) == true);

    /// <summary>The number in the names of its files.</summary>
    public static int VariantOf(RemoteConfigParam param) => param == RemoteConfigParam.TestingHeroMagicInfo && IsMagicTried ? 1 : Of(param);

    public static int Of(RemoteConfigParam param) => FirebaseRemoteConfigManager.Instance.Get(param);
}
