namespace Eightfold;

/// <summary>A/B tests: players get different variants of a table or a screen.</summary>
public enum AbTest
{
    /// <summary>Stages of the campaign: each variant has its own.</summary>
    CampaignStages,

    /// <summary>Whether the heroes of the table "hero_id_magic_damage" deal magical damage, and enemies a mix of both kinds.</summary>
    MagicalDamage,

    /// <summary>Packs of the starter offer whose items the player selects, see <see cref="PlayerStarterPack2"/>.</summary>
    StarterPack2,

    /// <summary>Packs of the flash sale that sells them in groups, see <see cref="PlayerFlashSale3"/>.</summary>
    FlashSale3,

    /// <summary>Offered packs with full equipment sets.</summary>
    FullSetOffer,

    /// <summary>Rewards of the campaign's stages.</summary>
    CampaignStageRewards,
    StarterWeaponPrice,

    /// <summary>Unused. The flash sale of single packs has no variants.</summary>
    FlashSale,

    /// <summary>Version of the tutorial.</summary>
    Tutorial,

    /// <summary>In variant 1, the dialog after the first victory in a stage of the campaign only offers to continue.</summary>
    OnlyContinueAfterFirstVictory,
}
