namespace Eightfold;

/// <summary>A/B tests: players get different variants of a table or a screen.</summary>
public enum AbTest
{
    /// <summary>Stages of the campaign: each variant has its own.</summary>
    CampaignStages,

    /// <summary>Whether heroes and enemies deal magical instead of physical damage.</summary>
    MagicalDamage,

    /// <summary>Table of the second starter packs, which are offered after the first ones.</summary>
    StarterPack2,

    /// <summary>Table of the weekly sale of whole groups of packs.</summary>
    FlashSale3,

    /// <summary>Table of the offers of full equipment sets.</summary>
    FullSetOffer,

    /// <summary>Rewards of the campaign's stages.</summary>
    CampaignStageRewards,
    StarterWeaponPrice,

    /// <summary>Unused. The weekly flash sale of a single pack has no variants.</summary>
    FlashSale,

    /// <summary>Version of the tutorial.</summary>
    Tutorial,

    /// <summary>In variant 1, the dialog after the first victory in a stage only offers to continue.</summary>
    OnlyContinueAfterFirstVictory,
}
