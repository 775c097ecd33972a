/*
 * Turns a request for a hub screen into an opened screen, whether the player is in the hub or in a
 * battle. Navigate is the entry point: outside a battle it closes the popups and calls Open at
 * once, while inside one it only leaves the request and its parameter on SceneManager and starts
 * the return to the hub. Open looks up the panel in the Screens table, opens it and hands the
 * request on to it.
 */
namespace Eightfold;

/// <summary>Opens the hub screen that was requested, also from inside a battle.</summary>
internal static class HubNavigation
{
    /// <summary>
    /// Several requests may share a panel: OpenMap and OpenStage both give CampaignScreen, so the
    /// panel alone doesn't tell what was asked for. The indexer syntax lets a repeated key silently
    /// replace the earlier entry instead of throwing.
    /// </summary>
    private static readonly Dictionary<HubRequest, PanelType> Screens = new()
    {
        [HubRequest.OpenMap] = PanelType.CampaignScreen,
        [HubRequest.OpenStage] = PanelType.CampaignScreen,
        [HubRequest.OpenEquipment] = PanelType.EquipmentScreen,
        [HubRequest.OpenSkills] = PanelType.CharacterSelectScreen,
        [HubRequest.OpenHeroes] = PanelType.CharacterSelectScreen,
        [HubRequest.OpenRudevavHeroPage] = PanelType.CharacterSelectScreen,
        [HubRequest.OpenShop] = PanelType.ShopScreen,
        [HubRequest.OpenCostumeShop] = PanelType.ShopScreen,
        [HubRequest.OpenGacha] = PanelType.GachaPanel,
        [HubRequest.OpenArena] = PanelType.ArenaScreen,
        [HubRequest.OpenTower] = PanelType.TowerScreen,
        [HubRequest.OpenDailyDungeon] = PanelType.DailyDungeonScreen,
        [HubRequest.OpenSurvival] = PanelType.SurvivalScreen,
        [HubRequest.OpenSurvival2] = PanelType.Survival2Screen,
        [HubRequest.OpenGuildWar] = PanelType.GuildScreen,
        [HubRequest.OpenVipIAA] = PanelType.VipSystem,
        [HubRequest.OpenVipIAP] = PanelType.VipSystem,
        [HubRequest.OpenBossTrial] = PanelType.EventBossTrialMenuScreen,
        [HubRequest.OpenExpedition] = PanelType.EventExpeditionScreen,
        [HubRequest.OpenDeraZududedPass] = PanelType.EventDeraZududedPassScreen,
        [HubRequest.OpenMapFrozenLand] = PanelType.EventFrozenLandCampaignScreen,
        [HubRequest.OpenStageFrozenLand] = PanelType.EventFrozenLandCampaignScreen,
        [HubRequest.OpenMapRareduLand] = PanelType.RareduSchoolScreen,
        [HubRequest.OpenStageRareduLand] = PanelType.RareduSchoolScreen,
        [HubRequest.OpenHeroBoostMapZezozirLand] = PanelType.HeroLandScreenZezozir,
        [HubRequest.OpenHeroBoostStageZezozirLand] = PanelType.HeroLandScreenZezozir,
        [HubRequest.OpenHeroBoostMapRuziroLand] = PanelType.HeroLandScreenRuziro,
        [HubRequest.OpenHeroBoostStageRuziroLand] = PanelType.HeroLandScreenRuziro,
        [HubRequest.OpenHeroBoostMapRareduLand] = PanelType.HeroLandScreenRaredu,
        [HubRequest.OpenHeroBoostStageRareduLand] = PanelType.HeroLandScreenRaredu,
        [HubRequest.OpenHeroBoostMapVidevuLand] = PanelType.HeroLandScreenVidevu,
        [HubRequest.OpenHeroBoostStageVidevuLand] = PanelType.HeroLandScreenVidevu,
        [HubRequest.OpenHeroBoostMapRudevavLand] = PanelType.HeroLandScreenRudevav,
        [HubRequest.OpenHeroBoostStageRudevavLand] = PanelType.HeroLandScreenRudevav,
        [HubRequest.OpenHeroBoostMapDeraZududedLand] = PanelType.HeroLandScreenDeraZududed,
        [HubRequest.OpenHeroBoostStageDeraZududedLand] = PanelType.HeroLandScreenDeraZududed,
    };

    /// <summary>Opens the requested screen. In a battle, returns to the hub first.</summary>
    /// <param name="parameter">Parameter for the screen, for example a hero's id.</param>
    public static void Navigate(HubRequest request, object? parameter = null)
    {
        // Posted ahead of the battle check, so listeners are told in both cases, before popups
        // close or the battle is left.
        MenuSignals.LinkFollowed.Post();
        if (ManagerModeBase.Instance is { } battle)
        {
            (SceneManager.Instance.PendingHubScreen, SceneManager.Instance.PendingHubParameter) = (request, parameter);
            // The pending request is stored before this call, so it is already in place when the
            // return begins. Open isn't called on this path.
            battle.ReturnToHub();
        }
        else
        {
            // Without a menu canvas this does nothing, but Open is still called.
            MainMenuCanvas.Instance?.ClosePopups();
            Open(request, parameter);
        }
    }

    /// <summary>
    /// The panel is opened first and then told the request, which lets it distinguish requests that
    /// share it. If no destination comes back, OnOpened is skipped and the parameter is dropped
    /// without an error.
    /// </summary>
    public static void Open(HubRequest request, object? parameter) => MainMenuCanvas.Open<IHubDestination>(ScreenOf(request))?.OnOpened(request, parameter);

    /// <summary>Returns the screen for a request; None for the home screen.</summary>
    public static PanelType ScreenOf(HubRequest request) => Screens.GetValueOrDefault(request);
}
