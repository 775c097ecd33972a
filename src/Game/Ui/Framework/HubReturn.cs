/*
 * Leads from a TypeEventScene value to the matching main menu panel, either directly or by way of
 * leaving a battle. Follow decides by whether a battle manager exists: if so, it records the value
 * and its data on SceneManager and calls BackMenu; if not, it closes the popups and lets Open show
 * the panel. Open relies on Of for the lookup and then passes the value and data to the panel
 * through IReturnedTo. HubNavigation works the same way but has its own enums, table and
 * SceneManager properties, so an entry added to one has no effect on the other.
 */
namespace Eightfold;

/// <summary>Opens the hub screen that was requested, also from inside a battle.</summary>
internal static class HubReturn
{
    /// <summary>
    /// Many values lead to one panel: OpenUpgradeSkill, OpenHeroFunction and
    /// OpenRudevavInHeroScreen all end at CharacterSelectScreen. A value missing here causes no
    /// exception, because the lookup in Of falls back to the panel enum's default.
    /// </summary>
    private static readonly Dictionary<TypeEventScene, MainMenuPanelType> All = new()
    {
        [TypeEventScene.OpenMap] = MainMenuPanelType.CampaignScreen,
        [TypeEventScene.OpenStage] = MainMenuPanelType.CampaignScreen,
        [TypeEventScene.OpenUpdateEquipment] = MainMenuPanelType.EquipmentScreen,
        [TypeEventScene.OpenUpgradeSkill] = MainMenuPanelType.CharacterSelectScreen,
        [TypeEventScene.OpenHeroFunction] = MainMenuPanelType.CharacterSelectScreen,
        [TypeEventScene.OpenRudevavInHeroScreen] = MainMenuPanelType.CharacterSelectScreen,
        [TypeEventScene.OpenShop] = MainMenuPanelType.ShopScreen,
        [TypeEventScene.OpenCostumeShop] = MainMenuPanelType.ShopScreen,
        [TypeEventScene.OpenGacha] = MainMenuPanelType.GachaPanel,
        [TypeEventScene.OpenArena] = MainMenuPanelType.ArenaScreen,
        [TypeEventScene.OpenTower] = MainMenuPanelType.TowerScreen,
        [TypeEventScene.OpenDailyDungeon] = MainMenuPanelType.DailyDungeonScreen,
        [TypeEventScene.OpenSurvival] = MainMenuPanelType.SurvivalScreen,
        [TypeEventScene.OpenSurvival2] = MainMenuPanelType.Survival2Screen,
        [TypeEventScene.OpenGuildWar] = MainMenuPanelType.GuildScene,
        [TypeEventScene.OpenVipIAA] = MainMenuPanelType.VipSystem,
        [TypeEventScene.OpenVipIAP] = MainMenuPanelType.VipSystem,
        [TypeEventScene.EventBossTrialLose] = MainMenuPanelType.EventBossTrialMenuScreen,
        [TypeEventScene.OpenExpedition] = MainMenuPanelType.EventExpeditionScreen,
        [TypeEventScene.OpenDeraZududedPass] = MainMenuPanelType.EventDeraZududedPassScreen,
        [TypeEventScene.OpenMapFrozenLand] = MainMenuPanelType.EventFrozenLandCampaignScreen,
        [TypeEventScene.OpenStageFrozenLand] = MainMenuPanelType.EventFrozenLandCampaignScreen,
        [TypeEventScene.OpenMapRareduLand] = MainMenuPanelType.EventRareduLandCampaignScreen,
        [TypeEventScene.OpenStageRareduLand] = MainMenuPanelType.EventRareduLandCampaignScreen,
        [TypeEventScene.OpenHeroBoostMapZezozirLand] = MainMenuPanelType.HeroBoostLandScreenZezozir,
        [TypeEventScene.OpenHeroBoostStageZezozirLand] = MainMenuPanelType.HeroBoostLandScreenZezozir,
        [TypeEventScene.OpenHeroBoostMapRuziroLand] = MainMenuPanelType.HeroBoostLandScreenRuziro,
        [TypeEventScene.OpenHeroBoostStageRuziroLand] = MainMenuPanelType.HeroBoostLandScreenRuziro,
        [TypeEventScene.OpenHeroBoostMapRareduLand] = MainMenuPanelType.HeroBoostLandScreenRaredu,
        [TypeEventScene.OpenHeroBoostStageRareduLand] = MainMenuPanelType.HeroBoostLandScreenRaredu,
        [TypeEventScene.OpenHeroBoostMapVidevuLand] = MainMenuPanelType.HeroBoostLandScreenVidevu,
        [TypeEventScene.OpenHeroBoostStageVidevuLand] = MainMenuPanelType.HeroBoostLandScreenVidevu,
        [TypeEventScene.OpenHeroBoostMapRudevavLand] = MainMenuPanelType.HeroBoostLandScreenRudevav,
        [TypeEventScene.OpenHeroBoostStageRudevavLand] = MainMenuPanelType.HeroBoostLandScreenRudevav,
        [TypeEventScene.OpenHeroBoostMapDeraZududedLand] = MainMenuPanelType.HeroBoostLandScreenDeraZududed,
        [TypeEventScene.OpenHeroBoostStageDeraZududedLand] = MainMenuPanelType.HeroBoostLandScreenDeraZududed,
    };

    /// <summary>Opens the requested screen. In a battle, returns to the hub first.</summary>
    /// <param name="data">Passed on to the screen.</param>
    public static void Follow(TypeEventScene way, object? data = null)
    {
        // Comes before the branch, so the signal goes out even when the panel can't be shown until
        // the battle has been left.
        MenuSignals.Follow.Post();
        if (ManagerModeBase.Instance is { } battle)
        {
            (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (way, data);
            // Called after the value and data are recorded, because nothing else in this branch
            // carries them over to the hub.
            battle.BackMenu();
        }
        else
        {
            // Popups are closed before the panel opens; with no canvas instance the step is
            // skipped.
            MainMenuCanvas.Instance?.ClosePopups();
            // Reached only when there is no battle, so the data goes straight to the panel and
            // SceneManager's stored values stay untouched.
            Open(way, data);
        }
    }

    /// <summary>
    /// For example, OpenShop with null data opens ShopScreen and then calls ReturnTo(OpenShop,
    /// null) on it. The value is passed along because OpenCostumeShop opens the same panel. When
    /// Open returns null, ReturnTo isn't called and the caller isn't told.
    /// </summary>
    public static void Open(TypeEventScene way, object? data) => MainMenuCanvas.Open<IReturnedTo>(Of(way))?.ReturnTo(way, data);

    /// <summary>Returns the screen for a request; None for the home screen.</summary>
    public static MainMenuPanelType Of(TypeEventScene request) => All.GetValueOrDefault(request);
}
