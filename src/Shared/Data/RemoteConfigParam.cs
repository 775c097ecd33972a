namespace Eightfold;

/// <summary>A/B tests: players get different variants of a table or a screen.</summary>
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

    /// <summary>With 1, the dialog after the first victory in a stage only has the button to continue.</summary>
    TestingOnlyButtonNextWinPopup,
}
