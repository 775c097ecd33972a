namespace Eightfold;

/// <summary>
/// Screens and popups of the hub and of battles. Each is created from the template of the same name. Members without a
/// template are unused.
/// </summary>
public enum MainMenuPanelType
{
    None,
    TestingPanel,

    /// <summary>Help text in a large popup.</summary>
    BigDetail,
    Reconnecting,

    /// <summary>Result of opening a chest.</summary>
    GachaScreen,
    RevivePopup,
    MainScreen,
    CampaignScreen,
    EquipmentScreen,
    SkillScreen,

    /// <summary>Star rewards of a campaign map.</summary>
    RewardStarPopup,
    BattleResultPopup,

    /// <summary>Unused.</summary>
    LostInfoWhenLose,
    ConfirmSellPopup,
    SelectLanguage,

    /// <summary>Input field for a gift code.</summary>
    SelectCoupon,

    /// <summary>Form for feedback to the developers.</summary>
    LogPanel,
    CharInfoDetailPopup,
    SettingOnMain,
    SettingOnPlay,
    ContactUsPopup,
    Q_And_A_Popup,
    StageInfoPopup,
    CreditPopup,
    QuestScreen,
    ShopScreen,
    CharacterSelectScreen,
    EventScreen,
    BulkItemsSelectPopup,
    ItemEnhancePanel,
    RuneEmbedPanel,
    MailScreen,
    TrainingPopup,
    SwitchHero,

    /// <summary>The player's profile, where the main hero is selected, too.</summary>
    SelectMainHero,
    RuneFusionPanel,
    SelectAvatar,
    SelectName,
    FriendScreen,
    RewardScreen,
    RewardToast,
    SelectServer,
    ResourceDetail,

    /// <summary>Forge page that fuses pairs of fully enhanced equipment.</summary>
    FuseItem,
    ItemDetailPanel,
    DailyReward,
    TestingPVEPanel,
    DailyDungeonScreen,
    DailyDungeonResult,
    SurvivalScreen,
    SurvivalBattleResult,

    /// <summary>List of rewards: a preview, rewards to claim, or rewards in exchange for a price or an ad.</summary>
    BigReward,
    GachaPanel,
    SpecialOffer,
    Rating,
    PreviewUserInfo,
    GachaRate,
    ArenaScreen,
    FindOpponentScreen,

    /// <summary>Unused.</summary>
    ArenaBigReward,
    ArenaBattleResult,

    /// <summary>Progress of the content download after the tutorial battle.</summary>
    TutorialDownloadBoard,
    FlashSale,
    StarterPack,
    ChatScreen,
    WorldMapScreen,

    /// <summary>Details of an item that the player doesn't own yet: its bonuses as ranges.</summary>
    ItemRangeDetailPanel,
    ConsumableItemSelect,

    /// <summary>Series of ads in the hub, with a better reward for each.</summary>
    HomeAds,
    BeginnerQuestScreen,
    RewardDetail,
    WelcomeBackPopUp,
    FirstPurchasePack,
    FragmentCombinePopup,

    /// <summary>Unused.</summary>
    SegmentScreen,

    /// <summary>Exchange of the celestial haven event.</summary>
    CelestialHeavenExchange,

    /// <summary>Announces a new basic move of a hero.</summary>
    AutoUnlockBasicAction,
    VideosTutorial,

    /// <summary>Announces an unlocked feature.</summary>
    AutoUnlockFeature,
    TowerScreen,
    EventFrozenLandCampaignScreen,
    AwakenItemPanel,
    QualitySetting = 98,
    LevelUpHero,
    LevelUpUser,

    /// <summary>Announces a new skill of a hero.</summary>
    AutoUnlockSkill,

    /// <summary>Dialog with one or two buttons.</summary>
    Notification,
    ControlConfiguration,
    WatchAdsPopUp,
    BlackFridayEvent,

    /// <summary>Screen of the Halloween event.</summary>
    EventHalloweenScene,
    HalloweenChestOpenPopup,
    TryCostumeResult,
    Survival2Result,

    /// <summary>Blocks all input until code closes it.</summary>
    BlockPanel,
    Waiting,
    Survival2Screen,
    ChooseCardPopup,

    /// <summary>Unused.</summary>
    EventChristmasScene,
    EventFrozenLandStageInfoPopup,
    RewardStarPopupEventFrozenLand,
    BattleResultPopupEventFrozenLand,
    EventFrozenSpin,
    FrozenLandBannerPopup,

    /// <summary>Sells the premium track of the frozen land's pass.</summary>
    EventFrozenGloryPack,

    /// <summary>Pass of the frozen land: levels, rewards and quests.</summary>
    EventFrozenGloryReward,
    EventNewYearScreen,
    ChestItemOpenPopup,

    /// <summary>Screen of the lunar new year event.</summary>
    EventLunarNewYearScene,
    NotificationRewardPopup,

    /// <summary>The player's guild, or a list of guilds to join.</summary>
    GuildScene,
    CreateGuildPopup,
    GuildSelectAvatar,
    GuildViewDetail,
    GuildChangeDescription,
    GuildWarFightPopup,
    GuildWarBattleResult,
    GuildWarSetupTime,
    EventValentineScreen,

    /// <summary>Dialog with a title and one or two buttons.</summary>
    NotificationWithTitle = 140,
    OneDollarBundle,
    SeasonRewardPopup = 145,
    Survival2SeasonRankingPopup,
    Survival2FightPopup,
    Survival2BuffCardList,

    /// <summary>Progress towards the VIP point rewards, shown after a purchase.</summary>
    AccumulationPurchase,
    EventRareduLandCampaignScreen,
    EventRareduLandStageInfoPopup,
    BattleResultPopupEventRareduLand,
    RewardStarPopupEventRareduLand,
    EventRareduBonusRewardPopup,
    RareduLandBannerPopup,
    EventRareduBundle,
    PetDetailPanel,
    PetSkillDetail,
    PetInventoryScreen,
    PetEquipPopup,
    PetEnhancePanel,

    /// <summary>Unused.</summary>
    BulkSellPetThingPopup,
    EventPetScreen,
    EventPetBundle,
    PetEggOpenPopup,
    ChallengeMapScreen,

    /// <summary>Unused.</summary>
    AwakenSelectDuplicate,
    SellItemWarning,
    BattlePassScreen,

    /// <summary>The same as <see cref="RewardScreen"/>, for a single reward.</summary>
    OneRewardScreen,
    BattlePassPurchasePopup,
    BattlePassRewardReview,
    BattlePassBuyLevel,

    /// <summary>Forge page that fuses three pieces of equipment.</summary>
    FuseItemNew,
    VipSystem,
    VipLevelUp,
    HeroBoostLandScreenZezozir,
    HeroBoostStarRewardZezozir,
    HeroBoostBonusRewardZezozir,
    HeroBoostBundleZezozir,
    HeroBoostStageInfoZezozir,
    HeroBoostBattleResultZezozir,
    HeroBoostLandScreenRuziro,
    HeroBoostStarRewardRuziro,
    HeroBoostBonusRewardRuziro,
    HeroBoostBundleRuziro,
    HeroBoostStageInfoRuziro,
    HeroBoostBattleResultRuziro,
    HeroBoostLandScreenRaredu,
    HeroBoostStarRewardRaredu,
    HeroBoostBonusRewardRaredu,
    HeroBoostBundleRaredu,
    HeroBoostStageInfoRaredu,
    HeroBoostBattleResultRaredu,
    HeroBoostLandScreenVidevu,
    HeroBoostStarRewardVidevu,
    HeroBoostBonusRewardVidevu,
    HeroBoostBundleVidevu,
    HeroBoostStageInfoVidevu,
    HeroBoostBattleResultVidevu,

    /// <summary>Unused. Bonuses are rerolled on <see cref="StatRefreshScreen"/>.</summary>
    ResetSubOptionPanel,

    /// <summary>Unused.</summary>
    ResetSubOptionChoosePanel,
    PopUpHeroCoinShop,
    WeeklyShop,
    RudevavLandBannerPopup,
    HeroBoostLandScreenRudevav,
    HeroBoostStageInfoRudevav,
    HeroBoostBundleRudevav,
    HeroBoostBattleResultRudevav,
    HeroBoostStarRewardRudevav,
    HeroBoostBonusRewardRudevav,

    /// <summary>Selection of the heroes whose weapons appear more often in chests.</summary>
    WishListScreen,

    /// <summary>Rewards for reaching each arena rank.</summary>
    AchievementArena,

    /// <summary>Offers a dungeon ticket for watching an ad.</summary>
    Dungeon_Ads,

    /// <summary>Announces a new VIP level earned by watching ads (IAA: in-app advertising).</summary>
    VipLevelIaaUp,
    CustomPack,
    CustomPackChoose,

    /// <summary>Packs of an event for enhancing equipment.</summary>
    EnhanceSupport,

    /// <summary>Packs of an event for opening chests.</summary>
    GachaWeek,

    /// <summary>Unused.</summary>
    event_7_days_challenge,

    /// <summary>Reward for completing the seven-day challenge.</summary>
    Big_Reward_7Day_Challenge,
    CustomBundleHalloweenChoose,
    EventFrozenCheckin,
    EventFrozenBundle,
    CustomBundleLunarNewYearChoose,
    LunarNewYearBundleSelect,

    /// <summary>Selection of the main reward in the Valentine's maze.</summary>
    MazeOfLoveSelectBigReward,

    /// <summary>Sells keys for the Valentine's maze.</summary>
    PopupInputKeyOfLove,

    /// <summary>Unused.</summary>
    ResetAwakenOptionPanel,

    /// <summary>Unused.</summary>
    ResetAwakenOptionChoosePanel,
    EventEasterScreen = 232,
    EventCheckinEasterBigReward,
    EventTrialBossBannerPopup,
    EventTrialBossStageInfo,
    EventTrialBossBattleResult,
    EventSecretBoxScreen,
    EventBossTrialLeaderBoardReward,
    EventBossTrialMenuScreen,

    /// <summary>Third kind of flash sale. The kinds have different packs.</summary>
    FlashSale3,

    /// <summary>Second kind of starter pack, whose items the player selects.</summary>
    StarterPack2,

    /// <summary>Unused.</summary>
    StarterPack2ItemChoose,

    /// <summary>Two tracks of purchase rewards for new players: one for any purchase, one for VIP points.</summary>
    StarterAccumulation,

    /// <summary>Forge page that rerolls the bonuses of equipment.</summary>
    StatRefreshScreen,

    /// <summary>Unused.</summary>
    ResetValueItemPanel,

    /// <summary>Unused.</summary>
    ResetValueItemChoosePanel,

    /// <summary>Blocks ranked features until the account is bound to a sign-in provider.</summary>
    BindingBlock,
    ResourceSkinDetail,
    EventBattlePassMidAutumn,
    MidAutumnPackShop,
    EventPiggyBank,
    EventPiggyBankGold,
    FullSetOffer,

    /// <summary>Final confirmation for deleting the account.</summary>
    DeletePopup,
    DeraZududedLandBannerPopup = 260,
    HeroBoostLandScreenDeraZududed,
    HeroBoostStageInfoDeraZududed,
    HeroBoostBundleDeraZududed,
    HeroBoostBattleResultDeraZududed,
    HeroBoostStarRewardDeraZududed,
    HeroBoostBonusRewardDeraZududed,
    EventDeraZududedPassScreen,

    /// <summary>Sells levels of Dera Zududed's pass.</summary>
    EventDeraZududedPassPassBuyLevel,

    /// <summary>Unused.</summary>
    LunarNewYearBundleSelectID1,
    LunarNewYearGachaSelect,

    /// <summary>Selection of runes from the bag for the hungry chest.</summary>
    RuneSelectPanel,

    /// <summary>Selection of equipment from the bag for the hungry chest.</summary>
    ItemSelectPanel,
    DeraZududedUnlockHeroPopup,
    ShopBattlePassScreen,

    /// <summary>Packs with costumes, offered for a short time.</summary>
    SkinPackAfterStarterPack,
    StarterWeapon,
    EventExpeditionScreen,

    /// <summary>Unused.</summary>
    ItemMapRandomSelectPanel,
    EventExpeditionMapReward,
    EventExpeditionStageInfoPopup,
    BattleResultPopupEventExpedition,
    RudevavUnlockHeroPopup,
    SkipAds,
    ReceiveHeroPopup,
    EventNewServerScreen,
    EventNewServerDiceRoll,
    EventRudevavScreen,
    EventSummerSale,
    HeroWeaponOffer,
    DailyEnhanceOffer,
    ChooseKey,
    HeroLandBonus,
    HeroLandPacks,
    ProgressionPassScreen,
}
