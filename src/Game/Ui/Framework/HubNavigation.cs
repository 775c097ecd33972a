namespace Eightfold;

/// <summary>Opens the hub screen that was requested, also from inside a battle.</summary>
internal static class HubNavigation
{
    private static readonly Dictionary<HubRequest, MainMenuPanelType> Screens = new()
    {
        [HubRequest.OpenMap] = MainMenuPanelType.CampaignScreen,
        [HubRequest.OpenStage] = MainMenuPanelType.CampaignScreen,
        [HubRequest.OpenEquipment] = MainMenuPanelType.EquipmentScreen,
        [HubRequest.OpenSkills] = MainMenuPanelType.CharacterSelectScreen,
        [HubRequest.OpenHeroes] = MainMenuPanelType.CharacterSelectScreen,
        [HubRequest.OpenRudevavHeroPage] = MainMenuPanelType.CharacterSelectScreen,
        [HubRequest.OpenShop] = MainMenuPanelType.ShopScreen,
        [HubRequest.OpenCostumeShop] = MainMenuPanelType.ShopScreen,
        [HubRequest.OpenGacha] = MainMenuPanelType.GachaPanel,
        [HubRequest.OpenArena] = MainMenuPanelType.ArenaScreen,
        [HubRequest.OpenTower] = MainMenuPanelType.TowerScreen,
        [HubRequest.OpenDailyDungeon] = MainMenuPanelType.DailyDungeonScreen,
        [HubRequest.OpenSurvival] = MainMenuPanelType.SurvivalScreen,
        [HubRequest.OpenSurvival2] = MainMenuPanelType.Survival2Screen,
        [HubRequest.OpenGuildWar] = MainMenuPanelType.GuildScene,
        [HubRequest.OpenVipIAA] = MainMenuPanelType.VipSystem,
        [HubRequest.OpenVipIAP] = MainMenuPanelType.VipSystem,
        [HubRequest.OpenBossTrial] = MainMenuPanelType.EventBossTrialMenuScreen,
        [HubRequest.OpenExpedition] = MainMenuPanelType.EventExpeditionScreen,
        [HubRequest.OpenDeraZududedPass] = MainMenuPanelType.EventDeraZududedPassScreen,
        [HubRequest.OpenMapFrozenLand] = MainMenuPanelType.EventFrozenLandCampaignScreen,
        [HubRequest.OpenStageFrozenLand] = MainMenuPanelType.EventFrozenLandCampaignScreen,
        [HubRequest.OpenMapRareduLand] = MainMenuPanelType.EventRareduLandCampaignScreen,
        [HubRequest.OpenStageRareduLand] = MainMenuPanelType.EventRareduLandCampaignScreen,
        [HubRequest.OpenHeroBoostMapZezozirLand] = MainMenuPanelType.HeroBoostLandScreenZezozir,
        [HubRequest.OpenHeroBoostStageZezozirLand] = MainMenuPanelType.HeroBoostLandScreenZezozir,
        [HubRequest.OpenHeroBoostMapRuziroLand] = MainMenuPanelType.HeroBoostLandScreenRuziro,
        [HubRequest.OpenHeroBoostStageRuziroLand] = MainMenuPanelType.HeroBoostLandScreenRuziro,
        [HubRequest.OpenHeroBoostMapRareduLand] = MainMenuPanelType.HeroBoostLandScreenRaredu,
        [HubRequest.OpenHeroBoostStageRareduLand] = MainMenuPanelType.HeroBoostLandScreenRaredu,
        [HubRequest.OpenHeroBoostMapVidevuLand] = MainMenuPanelType.HeroBoostLandScreenVidevu,
        [HubRequest.OpenHeroBoostStageVidevuLand] = MainMenuPanelType.HeroBoostLandScreenVidevu,
        [HubRequest.OpenHeroBoostMapRudevavLand] = MainMenuPanelType.HeroBoostLandScreenRudevav,
        [HubRequest.OpenHeroBoostStageRudevavLand] = MainMenuPanelType.HeroBoostLandScreenRudevav,
        [HubRequest.OpenHeroBoostMapDeraZududedLand] = MainMenuPanelType.HeroBoostLandScreenDeraZududed,
        [HubRequest.OpenHeroBoostStageDeraZududedLand] = MainMenuPanelType.HeroBoostLandScreenDeraZududed,
    };

    /// <summary>Opens the requested screen. In a battle, returns to the hub first.</summary>
    /// <param name="parameter">Parameter for the screen, for example a hero's id.</param>
    public static void Navigate(HubRequest request, object? parameter = null)
    {
        MenuSignals.LinkFollowed.Post();
        if (ManagerModeBase.Instance is { } battle)
        {
            (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (request, parameter);
            battle.ReturnToHub();
        }
        else
        {
            MainMenuCanvas.Instance?.ClosePopups();
            Open(request, parameter);
        }
    }

    public static void Open(HubRequest request, object? parameter) => MainMenuCanvas.Open<IHubDestination>(ScreenOf(request))?.OnOpened(request, parameter);

    /// <summary>Returns the screen for a request; None for the home screen.</summary>
    public static MainMenuPanelType ScreenOf(HubRequest request) => Screens.GetValueOrDefault(request);
}
