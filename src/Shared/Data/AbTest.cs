namespace Eightfold;

/// <summary>A/B tests: players get different variants of a table or a screen.</summary>
public enum AbTest
{
    /// <summary>Stages of the campaign: each variant has its own.</summary>
    CampaignStages,

    /// <summary>Whether heroes and enemies deal magical instead of physical damage.</summary>
    MagicalDamage,
    StarterPack2,
    FlashSale3,
    FullSetOffer,

    /// <summary>Rewards of the campaign's stages.</summary>
    CampaignStageRewards,
    StarterWeaponPrice,
    FlashSale,

    /// <summary>Version of the tutorial.</summary>
    Tutorial,

    /// <summary>In variant 1, the dialog after the first victory in a stage only offers to continue.</summary>
    OnlyContinueAfterFirstVictory,
}
