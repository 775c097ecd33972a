namespace Eightfold;

/// <summary>What the makers try out: some players get one variant of a table or a screen, some another.</summary>
public enum RemoteConfigParam
{
    /// <summary>Which stages the campaign has.</summary>
    CampaignLevelDesignId,

    /// <summary>Heroes and enemies with magical damage.</summary>
    TestingHeroMagicInfo,
    TestingStarterPack2Info,
    TestingFlashSale3Info,
    TestingFullSetOfferInfo,
    TestingRewardStageCampaignInfo,
    TestingPriceStarterWeaponInfo,
    TestingFlashSaleInfo,
    TestingTutorial,

    /// <summary>With 1, the first victory in a stage offers no other way than on.</summary>
    TestingOnlyButtonNextWinPopup,
}
