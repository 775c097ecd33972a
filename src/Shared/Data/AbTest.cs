namespace Eightfold;

/// <summary>A/B tests: players get different variants of a table or a screen.</summary>
public enum AbTest
{
    /// <summary>Set of stages in the campaign.</summary>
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

    /// <summary>In variant 1, the dialog after the first victory in a stage only offers to continue.</summary>
    TestingOnlyButtonNextWinPopup,
}
