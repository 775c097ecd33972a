namespace Eightfold;

/// <summary>Where the assets lie that only the game itself needs: <c>GameLoaders.HeroColors.Get()</c>. What the server reads, too, stands in <see cref="Loaders"/>.</summary>
public static class GameLoaders
{
    // Heroes, skills, items, enemies
    public static readonly Loader<DataStatusPlayer> HeroStatus = new("conf/player/hero/Char_{0}/status");
    public static readonly Loader<ColorMapAsset> HeroColors = new("conf/player/hero/colors");
    public static readonly Loader<WeaponSkins> WeaponSkins = new("conf/player/hero/weapons");
    public static readonly Loader<PassiveMarks> PassiveMarks = new("conf/player/skill/common/passive_marks");
    public static readonly Loader<CharacterSkills> CharacterSkills = new("conf/player/skill/Char_{0}/config");
    public static readonly Loader<SkillData> Skill = new("conf/player/skill/Char_{0}/{1}");
    public static readonly Loader<SkillData> Dash = new("conf/player/skill/common/dash");
    public static readonly Loader<DefaultStat> DefaultStat = new("conf/item/default_stat");
    public static readonly Loader<TalentSkillData> SurvivalTalentSkill = new("conf/survival/talent_tree/skills/talent_skill_{0}");
    public static readonly Loader<StatEnemyData> StatEnemyConfig = new("conf/enemy_stat/{0}_{1}") { Trial = RemoteConfigParam.TestingHeroMagicInfo };
    public static readonly Loader<HeroBannerInfo> HeroBanner = new("conf/player/hero/Char_{0}/banner_info");
    public static readonly Loader<HeroConfig> HeroConfig = new("conf/player/hero/Char_{0}/config");
    public static readonly Loader<SkillChildData> SkillPart = new("conf/player/skill/Char_{0}/part_{1}");
    public static readonly Loader<SwitchHeroData> SwitchHero = new("conf/player/skill/common/switch_hero");
    public static readonly Loader<HeroCostumeElementData> HeroCostumeElementData = new("conf/player/costumes/{0}");
    public static readonly Loader<HeroMagicData> HeroIdMagicData = new("conf/item/hero_id_magic_damage");
    public static readonly Loader<ItemSets> ItemSets = new("conf/item/item_set");
    public static readonly Loader<OptionTable> RuneOpts = new(Loaders.Runes.Path);
    public static readonly Loader<OptionTable> CostumeOpts = new(Loaders.Costumes.Path);
    public static readonly Loader<OptionTable> SpecialOpts = new("conf/item/special_opt");
    public static readonly Loader<OptionTable> AwakenOpts = new("conf/item/awaken_opt");
    public static readonly Loader<SkillEnemiesData> SkillEnemies = new("conf/enemy_skill/skill_enemy_data");
    public static readonly Loader<TrapTable> Traps = new("conf/campaign/common/traps");
    public static readonly Loader<BattleLessonData> BattleLessons = new("conf/tutorial/boards");
    public static readonly Loader<LessonClipData> LessonClips = new("conf/tutorial/clips");
    public static readonly Loader<SerializePlayerHero> TryCostumeData = new("conf/try_costume/try_costume");
    public static readonly Loader<EffectEnvironmentData> EffectEnvironmentTowerData = new("conf/tower/effect_environment/effect_environment_data");
    public static readonly Loader<PetActiveSkillData> PetActiveSkillData = new("conf/pet/pet_{0}/pet_active_skill_{1}");
    public static readonly Loader<PetActiveSkillDescription> PetActiveSkillDescription = new("conf/pet/pet_{0}/pet_active_skill_description");
    public static readonly Loader<NotificationsData> NotificationsData = new("conf/notification/notification");
    public static readonly Loader<GraphicDeviceSuggestData> GraphicDeviceSuggestData = new("conf/setting/graphic_device_suggest");
    public static readonly Loader<ControlConfigurationDefaultData> ControlConfigurationDefaultData = new("conf/setting/control_configuration");
    public static readonly Loader<VersionConfig> VersionConfig = new("version/version");
    public static readonly Loader<EventTabs> EventTabs = new("conf/event/event_tabs");

    // Quests, daily rewards, guilds, settings
    public static readonly Loader AdNetworksConfig = new("sk_ad_networks/ad_networks");

    // Battle maps and backgrounds
    public static readonly Loader MapTesting = new("campaign/map/{0}");
    public static readonly Loader MapCampaign = new("campaign/map/Map_{0}_{1}_{2}");
    public static readonly Loader BackgroundMapCampaign = new("campaign/background/Map_{0}_{1}_{2}_Bg");
    public static readonly Loader BackgroundMapCampaignByName = new("campaign/background/{0}");
    public static readonly Loader EffectContainerMap = new("campaign/common/EffectCommonContainer");
    public static readonly Loader MapGuild = new("guild/map/map");
    public static readonly Loader EffectEnvironmentTower = new("tower/effect_environment/{0}");
    public static readonly Loader MapDailyDungeon = new("daily_dungeon/map/Map_{0}");
    public static readonly Loader BackgroundMapDungeon = new("daily_dungeon/background/{0}");
    public static readonly Loader MapSurvival = new("survival/map/map_{0}");
    public static readonly Loader BackgroundSurvival = new("survival/background/{0}");
    public static readonly Loader MapSurvival2 = new("survival2/map/map");
    public static readonly Loader BackGroundSurvival2 = new("survival2/background/{0}");
    public static readonly Loader MapPVP = new("pvp_mode/map/Map_PVP");
    public static readonly Loader BackgroundPVP = new("pvp_mode/background/{0}");
    public static readonly Loader MapTutorial = new("tutorial/templates/MapTutorial");
    public static readonly Loader<TutorialData> TutorialData = new("conf/tutorial/" + TutorialConstants.TutorialName);
    public static readonly Loader<HeroAIData> HeroAIData = new("conf/pvp/heroes_ai_{0}/{1}") { Instead = 0 };
    public static readonly Loader MapTraining = new("training/templates/MapTraining");
    public static readonly Loader MapEventFrozenLand = new("event/frozen_land/map/Map_{0}_{1}_{2}");
    public static readonly Loader BackgroundEventFrozenLand = new("event/frozen_land/background/Map_{0}_{1}_{2}_Bg");
    public static readonly Loader BackgroundEventFrozenLandByName = new("event/frozen_land/background/{0}");
    public static readonly Loader MapEventRareduLand = new("event/event_raredu/map/Map_{0}_{1}_{2}");
    public static readonly Loader BackgroundEventRareduLand = new("event/event_raredu/background/Map_{0}_{1}_{2}_Bg");
    public static readonly Loader BackgroundEventRareduLandByName = new("event/event_raredu/background/{0}");
    public static readonly Loader MapEventExpedition = new("event/event_expedition/map/Expedition_{0}");
    public static readonly Loader HeroBoostLandMap = new("hero_boost/land/map/Map_{0}_{1}_{2}");
    public static readonly Loader HeroBoostLandBackground = new("hero_boost/land/background/Map_{0}_{1}_{2}_Bg");

    // Heroes, pets, enemies and effects
    public static readonly Loader PlayerController = new("Player/controller/{0}");
    public static readonly Loader PlayerVip = new("Player/vip/{0}");
    public static readonly Loader PlayerVipIaa = new("Player/vipIAA/{0}");
    public static readonly Loader EffectChar = new("Player/Char_{0}/Effect/{1}");
    public static readonly Loader Action = new("Player/skill/Char_{0}/{1}") { Magicians = MagicalHeroes.Listed };
    public static readonly Loader SkillActive = new("Player/skill/Char_{0}/SkillActive_{1}") { Magicians = MagicalHeroes.Listed };
    public static readonly Loader HeroCostumeSound = new("heroes_costumes/costume_{0}/{1}");
    public static readonly Loader HeroCostumeVfx = new("heroes_costumes/costume_{0}/{1}");
    public static readonly Loader NewSoundHeroController = new("heroes_costumes/costume_{0}/NewSoundHeroController");
    public static readonly Loader NewVfxHeroAnimation = new("heroes_costumes/costume_{0}/NewVfxHeroAnimation");
    public static readonly Loader SetEquipmentsVfx = new("others/set_equipments/{0}");
    public static readonly Loader EnemyController = new("enemy/{0}");
    public static readonly Loader PetController = new("pet/controller/pet_{0}");
    public static readonly Loader EffectGfx = new("effectgfx/{0}");

    // Screens and their parts
    public static readonly Loader PanelUI = new("ui/main_panel/{0}");
    public static readonly Loader IgnoreSystemPanel = new("ui/ignore_panel/{0}");
    public static readonly Loader ItemInventory = new("ui/ui_item/ItemInventory");
    public static readonly Loader UIArena = new("ui/ui_arena/{0}");
    public static readonly Loader UIChat = new("ui/ui_chat/{0}");
    public static readonly Loader UIShop = new("ui/ui_shop/{0}");
    public static readonly Loader UIGacha = new("ui/ui_gacha/{0}");
    public static readonly Loader UISurvival = new("ui/ui_survival/{0}");
    public static readonly Loader UISurvival2 = new("ui/ui_survival2/{0}");
    public static readonly Loader UIGuild = new("ui/ui_guild/{0}");
    public static readonly Loader TabEvent = new("ui/ui_event/{0}");
    public static readonly Loader ChapterEventFrozenLandElement = new("ui/ui_event/ChapterFrozenLandElement");
    public static readonly Loader ChapterEventRareduLandElement = new("ui/ui_event/ChapterRareduLandElement");
    public static readonly Loader GroupStarterPack = new("ui/starter_pack/group_{0}");
    public static readonly Loader GroupFlashSale3Pack = new("ui/flash_sale_3/group_{0}");
    public static readonly Loader SpecialOfferPackUI = new("ui/ui_special_offer/SpecialOfferPackUI");
    public static readonly Loader FirstPurchaseUI = new("ui/ui_special_offer/FirstPurchasePackUI");

    // Live events
    public static readonly Loader EventTrialQuestData = new("conf/event/event_trial_boss_quest_percent");
    public static readonly Loader<EventTrialBossUnlockData> EventTrialBossUnlockData = new("conf/event/event_trial_boss_unlock");
    public static readonly Loader<WeeklyShopUnlockData> WeeklyShopUnlockData = new("conf/event/event_weekly_shop_unlock");
    public static readonly Loader EventPetBingoConfig = new("conf/event/pet_bingo_config");
    public static readonly Loader EventPetBingoQuest = new("conf/event/pet_bingo_quest");
    public static readonly Loader ShopGachaCoolDownData = new("conf/event/shop_cooldown");
}
