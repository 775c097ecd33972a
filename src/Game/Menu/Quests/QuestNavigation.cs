using static Eightfold.PanelType;
using static Eightfold.QuestType;

namespace Eightfold;

/// <summary>Screen on which the player can advance quests of certain types.</summary>
/// <param name="SelectTarget">Selects the right tab or map after the screen was opened; null if that isn't needed.</param>
internal sealed record QuestDestination(PanelType Panel, Action<BaseQuestData>? SelectTarget, params QuestType[] Types)
{
    /// <summary>Currency that a quest has to be about; None for any quest.</summary>
    public MoneyType Currency { get; init; } = MoneyType.None;

    public bool IsFor(BaseQuestData quest) => Types.Contains(quest.Type) && (Currency == MoneyType.None || (int)Currency == quest.TargetId);
}

/// <summary>Finds and opens the screen on which the player can advance a quest.</summary>
internal static class QuestNavigation
{
    /// <summary>Screens for quests. The first match is used. Quests that advance by themselves have none.</summary>
    private static readonly QuestDestination[] Destinations =
    [
        new(CampaignScreen, ShowNextMap, HERO_USE_CAMPAIGN, CAMPAIGN_FIND_HIDDEN_REWARD, CLAIM_TRAINING_COUNT, CLAIM_TRAINING_TIME,
            USE_ANY_SKILL, USE_DASH_ATTACK, KILL_ENEMY_WITH_DASH_ATTACK, KILL_ENEMY_WITH_SKILL, SWITCH_HERO, DERA_ZUDUDED_KILL_BOSS,
            DERA_ZUDUDED_MAKE_COMBO_CAMPAIGN),
        new(CampaignScreen, ShowStage, CAMPAIGN_PASS_STAGE, CAMPAIGN_WIN),
        new(CampaignScreen, ShowMapOfEnemy, ENEMY_KILLER, BOSS_KILLER, CAMPAIGN_KILL_ENEMY),
        new(CampaignScreen, ShowLastMapOfDifficulty, CAMPAIGN_REACH_STAR_DIFFICULT),
        new(WorldMapScreen, _ => GetCurrentPanel<ModuleUIWorldMap>()?.ShowHeroLands(), HERO_CAPAIGN_WIN, DERA_ZUDUDED_BOOST_LAND_TOTAL_STAR_REACH),

        new(CharacterSelectScreen, _ => GetCurrentPanel<ModuleUICharacterScreen>()?.ClickTab(0), HERO_ENHANCE_STAT),
        new(CharacterSelectScreen, _ => GetCurrentPanel<ModuleUICharacterScreen>()?.ClickTab(1), HERO_SKILL_LEVEL_REACH),
        new(CharacterSelectScreen, _ => ShowDeraZududed(HubRequest.None), DERA_ZUDUDED_ENHANCE_STAT),
        new(CharacterSelectScreen, _ => ShowDeraZududed(HubRequest.OpenSkills), DERA_ZUDUDED_SKILL_LEVEL_REACH),
        new(EquipmentScreen, SelectTarget: null, ITEM_LEVEL_REACH, ITEM_FUSE, ITEM_AWAKEN, ITEM_ENHANCE_COUNT, ITEM_RUNE_EQUIP,
            ITEM_ENHANCE_WEAPON_UNIQUE, ITEM_ENHANCE_WEAPON_LEGENDARY,
            ITEM_AWAKEN_WEAPON_LEGENDARY, ITEM_ENHANCE_UNIQUE, SELL_GEAR_QUEST),
        new(EquipmentScreen, _ => ShowDeraZududed(HubRequest.None), DERA_ZUDUDED_WEAPON_REACH_LEVEL),
        new(GachaPanel, SelectTarget: null, OPEN_GACHA, OPEN_GACHA_BASIC, OPEN_GACHA_PREMIUM, ITEM_OWN_RARITY),
        new(GachaPanel, _ => GetCurrentPanel<ModuleUIGacha>()?.ClickTab(GachaTab.GACHA_RUNE), COLLECT_RUNE_RARITY),
        new(ShopScreen, _ => GetCurrentPanel<ModuleUIShop>()?.ClickTab(ShopTab.CURRENCY_STAMINA), BUY_STAMINA_COUNT),

        // Stamina is spent in battles, and gold on upgrades for heroes.
        new(CampaignScreen, ShowNextMap, SPEND_MONEY) { Currency = MoneyType.Stamina },
        new(CharacterSelectScreen, SelectTarget: null, SPEND_MONEY) { Currency = MoneyType.Gold },
        new(ShopScreen, SelectTarget: null, SPEND_MONEY),
        new(AdRewardSeries, SelectTarget: null, EARN_MONEY) { Currency = MoneyType.HeroCoin },
        new(CampaignScreen, ShowNextMap, EARN_MONEY),
        new(AdRewardSeries, SelectTarget: null, WATCH_ADS),

        new(QuestScreen, SelectTarget: null, ACCOUNT_COMPLETE_DAILY_QUEST, COMPLETE_DAILY_QUEST),
        new(FriendScreen, SelectTarget: null, FRIEND_POINT_SEND),
        new(EventBossTrialMenuScreen, SelectTarget: null, TRIAL_BOSS_TOTAL_STAR_REACH, TRIAL_BOSS_DIFFICULT_CLEAR),
        new(DailyDungeonScreen, SelectTarget: null, DAILY_DUNGEON_WIN, DERA_ZUDUDED_WIN_DAILY_DUNGEON),
        new(SurvivalScreen, SelectTarget: null, PLAY_SURVIVAL, SURVIVAL_WAVE_REACH),
        new(Survival2Screen, SelectTarget: null, PLAY_SURVIVAL_RANDOM),
        new(ArenaScreen, SelectTarget: null, COMPLETE_PLAY_ARENA, ARENA_WIN, DERA_ZUDUDED_WIN_ARENA, KILL_HERO, ARENA_WIN_BELOW_TIME, ARENA_WIN_GREATER_HP),
        new(TowerScreen, SelectTarget: null, PLAY_HELL_TOWER),
    ];

    /// <summary>Screens that have no button on the home screen, with the actions that open them.</summary>
    private static readonly Dictionary<PanelType, Action> OtherScreens = new()
    {
        [WorldMapScreen] = static () => MainMenuCanvas.Open(WorldMapScreen),
        [FriendScreen] = FriendHelper.OpenFriends,
    };

    private static LandProgress Campaign => MapLevelManager.Campaign;

    /// <summary>Returns the screen for a quest. None if there isn't any, or if it has no template yet.</summary>
    public static PanelType GetScreen(BaseQuestData quest) =>
        FindDestination(quest) is { } destination && PanelManager.HasTemplate(destination.Panel) ? destination.Panel : None;

    /// <summary>Opens a screen from the home screen. If the feature is locked, shows the reason instead, and the current screen stays open.</summary>
    /// <param name="quest">Quest that the player wants to advance; null for none.</param>
    public static void Open(PanelType panel, BaseQuestData? quest = null)
    {
        var panels = MainMenuCanvas.Instance!.Panels;
        var button = panels.GetOrCreatePanelAs<ModuleUIMain>(MainScreen)?.FindButton(panel).OrNull();
        var (open, isUnlocked) = button == null ? (OtherScreens.GetValueOrDefault(panel), true) : (button.OpenFeature, button.IsOpen);
        if (open is null) return;
        if (isUnlocked) panels.CloseCurrent();
        open();
        if (isUnlocked && quest is not null) FindDestination(quest)?.SelectTarget?.Invoke(quest);
    }

    private static QuestDestination? FindDestination(BaseQuestData quest) => Array.Find(Destinations, destination => destination.IsFor(quest));

    [return: AliveOrNull]
    private static T? GetCurrentPanel<T>() where T : MenuPanel => (MainMenuCanvas.Instance!.Panels.GetCurrentPanel() as T).OrNull();

    /// <summary>Shows Dera Zududed on the hero or equipment screen.</summary>
    /// <param name="request">OpenSkills for her skills, None for her stats or equipment.</param>
    private static void ShowDeraZududed(HubRequest request) =>
        (MainMenuCanvas.Instance!.Panels.GetCurrentPanel() as IHubDestination)?.OnOpened(request, PlayerHeroes.DeraZududedId);

    private static void ShowNextMap(BaseQuestData quest) => ShowMap(map: 0, DifficultyLevel.Normal);

    private static void ShowStage(BaseQuestData quest)
    {
        var (_, difficulty, map, _) = CampaignHelper.ExpandFullStageId(Math.Max(0, quest.TargetId));
        ShowMap(map, difficulty);
    }

    private static void ShowMapOfEnemy(BaseQuestData quest) =>
        ShowMap(AssetPaths.EnemyInfoConfig.Get()!.GetEnemyInfo(quest.TargetId)?.MapId ?? 0, DifficultyLevel.Normal);

    private static void ShowLastMapOfDifficulty(BaseQuestData quest)
    {
        var difficulty = (DifficultyLevel)quest.TargetId;
        ShowMap(Land.Campaign.Config.GetMaps(worldId: 1, difficulty).FindLast(map => Campaign.IsUnlocked(map, stageId: 1, difficulty)), difficulty);
    }

    /// <summary>
    /// Shows a map of the campaign, also if the world selection has opened in its place. For a locked map, the campaign
    /// screen stays at the next stage.
    /// </summary>
    private static void ShowMap(int map, DifficultyLevel difficulty)
    {
        var campaign = GetCurrentPanel<ModuleUICampaign>() ?? MainMenuCanvas.Open<ModuleUICampaign>(CampaignScreen);
        if (map > 0 && Campaign.IsUnlocked(map, stageId: 1, difficulty)) campaign.OrNull()?.ShowMap(map, difficulty);
    }
}
