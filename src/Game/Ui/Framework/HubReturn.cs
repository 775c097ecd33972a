namespace Eightfold;

/// <summary>Where the hub leads for what a battle asked for.</summary>
/// <param name="IsOver">It opens over the home screen, not in its place.</param>
internal sealed record HubReturn(MainMenuPanelType Panel, bool IsOver = false)
{
    private static readonly Dictionary<TypeEventScene, HubReturn> All = new()
    {
        [TypeEventScene.OpenMap] = new(MainMenuPanelType.CampaignScreen),
        [TypeEventScene.OpenStage] = new(MainMenuPanelType.CampaignScreen),
        [TypeEventScene.OpenUpdateEquipment] = new(MainMenuPanelType.EquipmentScreen),
        [TypeEventScene.OpenUpgradeSkill] = new(MainMenuPanelType.CharacterSelectScreen),
        [TypeEventScene.OpenHeroFunction] = new(MainMenuPanelType.CharacterSelectScreen),
        [TypeEventScene.OpenRudevavInHeroScreen] = new(MainMenuPanelType.CharacterSelectScreen),
        [TypeEventScene.OpenShop] = new(MainMenuPanelType.ShopScreen),
        [TypeEventScene.OpenCostumeShop] = new(MainMenuPanelType.ShopScreen),
        [TypeEventScene.OpenGacha] = new(MainMenuPanelType.GachaPanel),
        [TypeEventScene.OpenArena] = new(MainMenuPanelType.ArenaScreen),
        [TypeEventScene.OpenTower] = new(MainMenuPanelType.TowerScreen),
        [TypeEventScene.OpenDailyDungeon] = new(MainMenuPanelType.DailyDungeonScreen),
        [TypeEventScene.OpenSurvival] = new(MainMenuPanelType.SurvivalScreen),
        [TypeEventScene.OpenSurvival2] = new(MainMenuPanelType.Survival2Screen),
        [TypeEventScene.OpenGuildWar] = new(MainMenuPanelType.GuildScene),
        [TypeEventScene.OpenVipIAA] = new(MainMenuPanelType.VipSystem, IsOver: true),
        [TypeEventScene.OpenVipIAP] = new(MainMenuPanelType.VipSystem, IsOver: true),
        [TypeEventScene.EventBossTrialLose] = new(MainMenuPanelType.EventBossTrialMenuScreen),
        [TypeEventScene.OpenExpedition] = new(MainMenuPanelType.EventExpeditionScreen),
        [TypeEventScene.OpenDeraZududedPass] = new(MainMenuPanelType.EventDeraZududedPassScreen),
        [TypeEventScene.OpenMapFrozenLand] = new(MainMenuPanelType.EventFrozenLandCampaignScreen),
        [TypeEventScene.OpenStageFrozenLand] = new(MainMenuPanelType.EventFrozenLandCampaignScreen),
        [TypeEventScene.OpenMapRareduLand] = new(MainMenuPanelType.EventRareduLandCampaignScreen),
        [TypeEventScene.OpenStageRareduLand] = new(MainMenuPanelType.EventRareduLandCampaignScreen),
        [TypeEventScene.OpenHeroBoostMapZezozirLand] = new(MainMenuPanelType.HeroBoostLandScreenZezozir),
        [TypeEventScene.OpenHeroBoostStageZezozirLand] = new(MainMenuPanelType.HeroBoostLandScreenZezozir),
        [TypeEventScene.OpenHeroBoostMapRuziroLand] = new(MainMenuPanelType.HeroBoostLandScreenRuziro),
        [TypeEventScene.OpenHeroBoostStageRuziroLand] = new(MainMenuPanelType.HeroBoostLandScreenRuziro),
        [TypeEventScene.OpenHeroBoostMapRareduLand] = new(MainMenuPanelType.HeroBoostLandScreenRaredu),
        [TypeEventScene.OpenHeroBoostStageRareduLand] = new(MainMenuPanelType.HeroBoostLandScreenRaredu),
        [TypeEventScene.OpenHeroBoostMapVidevuLand] = new(MainMenuPanelType.HeroBoostLandScreenVidevu),
        [TypeEventScene.OpenHeroBoostStageVidevuLand] = new(MainMenuPanelType.HeroBoostLandScreenVidevu),
        [TypeEventScene.OpenHeroBoostMapRudevavLand] = new(MainMenuPanelType.HeroBoostLandScreenRudevav),
        [TypeEventScene.OpenHeroBoostStageRudevavLand] = new(MainMenuPanelType.HeroBoostLandScreenRudevav),
        [TypeEventScene.OpenHeroBoostMapDeraZududedLand] = new(MainMenuPanelType.HeroBoostLandScreenDeraZududed),
        [TypeEventScene.OpenHeroBoostStageDeraZududedLand] = new(MainMenuPanelType.HeroBoostLandScreenDeraZududed),
    };

    /// <summary>Leads there, out of a battle too.</summary>
    /// <param name="data">For the screen that opens.</param>
    public static void Follow(TypeEventScene way, object? data = null)
    {
        if (ManagerModeBase.Instance is { } battle)
        {
            (SceneManager.Instance.EventChangeScene, SceneManager.Instance.DataChangeScene) = (way, data);
            battle.BackMenu();
        }
        else (MainMenuCanvas.Instance?.OpenScreenWithTopBar(Of(way)!.Panel) as IReturnedTo)?.ReturnTo(way, data);
    }

    /// <summary>Null when the home screen is what to see.</summary>
    public static HubReturn? Of(TypeEventScene request) => All.GetValueOrDefault(request);
}
