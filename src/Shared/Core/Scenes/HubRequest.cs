namespace Eightfold;

/// <summary>Screen that the hub opens when the player returns to it.</summary>
public enum HubRequest
{
    None,
    OpenMap,
    OpenStage,
    OpenSurvival,

    /// <summary>Unused.</summary>
    OpenPVP,

    /// <summary>Unused.</summary>
    OpenLadder,
    OpenRaid,

    /// <summary>Unused.</summary>
    OpenAccessories,
    OpenEquipment,
    OpenSkills,
    OpenShop,
    OpenGacha,
    OpenArena,
    OpenCostumeShop,
    OpenTower,
    OpenSurvival2,
    OpenStageFrozenLand,
    OpenMapFrozenLand,
    OpenGuildWar,
    OpenStageRareduLand,
    OpenMapRareduLand,
    OpenHeroes,
    OpenHeroBoostStageZezozirLand,
    OpenHeroBoostMapZezozirLand,
    OpenHeroBoostStageRuziroLand,
    OpenHeroBoostMapRuziroLand,
    OpenHeroBoostStageRareduLand,
    OpenHeroBoostMapRareduLand,
    OpenHeroBoostStageVidevuLand,
    OpenHeroBoostMapVidevuLand,
    OpenHeroBoostStageRudevavLand,
    OpenHeroBoostMapRudevavLand,
    OpenHeroBoostStageDeraZududedLand,
    OpenHeroBoostMapDeraZududedLand,

    /// <summary>VIP levels for watching ads (IAA: in-app advertising).</summary>
    OpenVipIAA,

    /// <summary>Unused.</summary>
    FirstGameLoading,
    OpenBossTrial,
    OpenDeraZududedPass,
    OpenRudevavHeroPage,

    /// <summary>VIP levels for purchases (IAP: in-app purchases).</summary>
    OpenVipIAP,
    OpenDailyDungeon,
    OpenExpedition,
}
