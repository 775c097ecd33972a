namespace Eightfold;

/// <summary>Which files a player gets of those that the makers have in several variants.</summary>
internal static class Trials
{
    public static bool IsMagicTried => Of(RemoteConfigParam.TestingHeroMagicInfo) != 0;

    public static bool IsMagical(int heroId) => IsMagicTried && Loaders.HeroIdMagicData.Get()?.Contains(heroId) == true;

    /// <summary>Other enemies for some or all stages; 0 is the usual campaign.</summary>
    public static int CampaignLevelDesign => Of(RemoteConfigParam.CampaignLevelDesignId);

    public static int EnemyStats() => IsMagicTried ? 1 : 0;

    public static int StageRewards() => Of(RemoteConfigParam.TestingRewardStageCampaignInfo);

    public static int StarterPack2() => Of(RemoteConfigParam.TestingStarterPack2Info);

    public static int FlashSale3() => Of(RemoteConfigParam.TestingFlashSale3Info);

    public static int FullSetOffer() => Of(RemoteConfigParam.TestingFullSetOfferInfo);

    /// <summary>The first weapon has several prices.</summary>
    public static int StarterWeapon() => Of(RemoteConfigParam.TestingPriceStarterWeaponInfo);

    private static int Of(RemoteConfigParam param) => FirebaseRemoteConfigManager.Instance.Get(param);
}
