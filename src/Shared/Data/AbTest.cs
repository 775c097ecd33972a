namespace Eightfold;

/// <summary>A/B tests: players get different variants of a table or a screen.</summary>
public enum AbTest
{
    /// <summary>Stages of the campaign: each variant has its own.</summary>
    CampaignLevelDesignId,

    /// <summary>Whether heroes and enemies deal magical instead of physical damage.</summary>
    TestingHeroMagicInfo,
    TestingStarterPack2Info,
    TestingFlashSale3Info,
    TestingFullSetOfferInfo,

    /// <summary>Rewards of the campaign's stages.</summary>
    TestingRewardStageCampaignInfo,
    TestingPriceStarterWeaponInfo,
    TestingFlashSaleInfo,

    /// <summary>Version of the tutorial.</summary>
    TestingTutorial,

    /// <summary>In variant 1, the dialog after the first victory in a stage only offers to continue.</summary>
    TestingOnlyButtonNextWinPopup,
}
