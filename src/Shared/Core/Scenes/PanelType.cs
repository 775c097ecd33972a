namespace Eightfold;

/// <summary>
/// Screens and popups of the hub and of battles. Each is created from the template of the same name. Members without a
/// template are unused.
/// </summary>
public enum PanelType
{
    None,
    TestingPanel,
    HelpPopup,
    Reconnecting,

    /// <summary>Cards with the contents of an opened chest. Chests are selected on <see cref="GachaPanel"/>.</summary>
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
    DefeatInfo,
    ConfirmSellPopup,
    SelectLanguage,
    GiftCodePopup,
    FeedbackPopup,
    HeroStatsPopup,
    HubSettings,
    BattleSettings,
    ContactUsPopup,
    QuestionsAndAnswersPopup,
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
    PlayerProfile,
    RuneFusionPanel,
    SelectAvatar,
    SelectName,
    FriendScreen,
    RewardScreen,
    RewardToast,
    SelectServer,
    ResourceDetail,

    /// <summary>Forge page that fuses pairs of fully enhanced equipment.</summary>
    FuseItemPairs,
    ItemDetailPanel,
    DailyReward,
    TestingPVEPanel,
    DailyDungeonScreen,
    DailyDungeonResult,
    SurvivalScreen,
    SurvivalBattleResult,

    /// <summary>Preview of rewards, or rewards to claim, also in exchange for a price or an ad.</summary>
    RewardListPopup,
    /// <summary>Selection of chests to open.</summary>
    GachaPanel,
    SpecialOffer,
    Rating,
    PlayerPreviewPopup,
    GachaRate,
    ArenaScreen,
    FindOpponentScreen,

    /// <summary>Unused.</summary>
    ArenaBigReward,
    ArenaBattleResult,

    /// <summary>Progress of the content download after the tutorial battle.</summary>
    ContentDownloadProgress,
    FlashSale,
    StarterPack,
    ChatScreen,
    WorldMapScreen,

    /// <summary>Details of an item that the player doesn't own yet: its bonuses as ranges.</summary>
    ItemRangeDetailPanel,
    ConsumableItemSelect,

    /// <summary>Series of ads with a better reward for each.</summary>
    AdRewardSeries,
    BeginnerQuestScreen,
    RewardDetail,
    WelcomeBackPopup,
    FirstPurchasePack,
    FragmentCombinePopup,

    /// <summary>Unused.</summary>
    SegmentScreen,
    CelestialHavenExchange,

    /// <summary>Announces a new basic move of a hero, such as a dash.</summary>
    BasicActionUnlocked,
    TutorialVideos,
    FeatureUnlocked,
    TowerScreen,
    EventFrozenLandCampaignScreen,
    AwakenItemPanel,
    QualitySetting = 98,
    HeroLevelUp,
    AccountLevelUp,
    SkillUnlocked,

    /// <summary>Dialog with one or two buttons.</summary>
    Notification,
    ControlConfiguration,
    WatchAdPopup,
    BlackFridayEvent,
    EventHalloweenScreen,
    HalloweenChestOpenPopup,
    TryCostumeResult,
    Survival2Result,

    /// <summary>Blocks all input until code closes it.</summary>
    InputBlocker,
    WaitingForServer,
    Survival2Screen,
    ChooseCardPopup,

    /// <summary>Unused.</summary>
    EventChristmasScreen,
    EventFrozenLandStageInfoPopup,
    RewardStarPopupEventFrozenLand,
    BattleResultPopupEventFrozenLand,
    EventFrozenSpin,
    FrozenLandBannerPopup,

    /// <summary>Sells the premium track of <see cref="FrozenLandPass"/>.</summary>
    FrozenLandPassPurchase,

    /// <summary>Battle pass of the frozen land event: levels, rewards and quests.</summary>
    FrozenLandPass,
    EventNewYearScreen,
    ChestItemOpenPopup,

    /// <summary>Screen of the lunar new year event.</summary>
    EventLunarNewYearScene,
    NotificationRewardPopup,

    /// <summary>The player's guild, or a list of guilds to join.</summary>
    GuildScreen,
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
    VipPointProgress,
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
    BulkSellPetItemsPopup,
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
    FuseThreeItems,
    VipSystem,
    VipLevelUp,
    HeroLandScreenZezozir,
    HeroLandStarRewardZezozir,
    HeroLandBonusRewardZezozir,
    HeroLandBundleZezozir,
    HeroLandStageInfoZezozir,
    HeroLandBattleResultZezozir,
    HeroLandScreenRuziro,
    HeroLandStarRewardRuziro,
    HeroLandBonusRewardRuziro,
    HeroLandBundleRuziro,
    HeroLandStageInfoRuziro,
    HeroLandBattleResultRuziro,
    HeroLandScreenRaredu,
    HeroLandStarRewardRaredu,
    HeroLandBonusRewardRaredu,
    HeroLandBundleRaredu,
    HeroLandStageInfoRaredu,
    HeroLandBattleResultRaredu,
    HeroLandScreenVidevu,
    HeroLandStarRewardVidevu,
    HeroLandBonusRewardVidevu,
    HeroLandBundleVidevu,
    HeroLandStageInfoVidevu,
    HeroLandBattleResultVidevu,

    /// <summary>Unused. Bonuses are rerolled on <see cref="RerollBonusesScreen"/>.</summary>
    ResetSubOptionPanel,

    /// <summary>Unused.</summary>
    ResetSubOptionChoosePanel,
    HeroCoinShopPopup,
    WeeklyShop,
    RudevavLandBannerPopup,
    HeroLandScreenRudevav,
    HeroLandStageInfoRudevav,
    HeroLandBundleRudevav,
    HeroLandBattleResultRudevav,
    HeroLandStarRewardRudevav,
    HeroLandBonusRewardRudevav,

    /// <summary>Selection of the heroes whose weapons appear more often in chests.</summary>
    WishListScreen,

    /// <summary>Rewards for reaching each arena rank.</summary>
    ArenaRankRewards,

    /// <summary>Offers a dungeon ticket for watching an ad.</summary>
    DungeonTicketAd,

    /// <summary>Announces a new level on the VIP track for watching ads (IAA: in-app advertising).</summary>
    VipIaaLevelUp,
    CustomPack,
    CustomPackChoose,

    /// <summary>Packs for enhancing equipment, on sale during the event of this name.</summary>
    EnhanceSupport,

    /// <summary>Packs for opening chests, on sale during the event of this name.</summary>
    GachaWeek,

    /// <summary>Unused.</summary>
    SevenDayChallenge,

    /// <summary>Reward for completing the seven-day challenge.</summary>
    SevenDayChallengeReward,
    CustomBundleHalloweenChoose,
    EventFrozenCheckin,
    EventFrozenBundle,
    CustomBundleLunarNewYearChoose,
    LunarNewYearBundleSelect,

    /// <summary>Selection of the main reward of the Valentine's maze.</summary>
    MazeOfLoveSelectMainReward,

    /// <summary>Sells keys for the Valentine's maze.</summary>
    BuyKeysOfLovePopup,

    /// <summary>Unused.</summary>
    ResetAwakenOptionPanel,

    /// <summary>Unused.</summary>
    ResetAwakenOptionChoosePanel,
    EventEasterScreen = 232,
    EventEasterCheckInReward,
    EventBossTrialBannerPopup,
    EventBossTrialStageInfo,
    EventBossTrialBattleResult,
    EventSecretBoxScreen,
    EventBossTrialLeaderboardRewards,
    EventBossTrialMenuScreen,

    /// <summary>Third kind of flash sale, with groups of packs. <see cref="FlashSale"/> is the first kind.</summary>
    FlashSale3,

    /// <summary>Second kind of starter pack, whose items the player selects.</summary>
    StarterPack2,

    /// <summary>Unused.</summary>
    StarterPack2ItemChoose,

    /// <summary>Two tracks of purchase rewards for new players: one for any purchase, one for VIP points.</summary>
    StarterPurchaseRewards,
    RerollBonusesScreen,

    /// <summary>Unused.</summary>
    ResetValueItemPanel,

    /// <summary>Unused.</summary>
    ResetValueItemChoosePanel,

    /// <summary>Blocks ranked features until the account is bound to a sign-in provider.</summary>
    AccountBindingRequired,
    CostumeDetail,
    EventBattlePassMidAutumn,
    MidAutumnPackShop,
    EventPiggyBank,
    EventPiggyBankGold,
    FullSetOffer,

    /// <summary>Final confirmation for deleting the account.</summary>
    DeleteAccountPopup,
    DeraZududedLandBannerPopup = 260,
    HeroLandScreenDeraZududed,
    HeroLandStageInfoDeraZududed,
    HeroLandBundleDeraZududed,
    HeroLandBattleResultDeraZududed,
    HeroLandStarRewardDeraZududed,
    HeroLandBonusRewardDeraZududed,
    EventDeraZududedPassScreen,
    EventDeraZududedPassBuyLevel,

    /// <summary>Unused.</summary>
    LunarNewYearBundleSelect1,
    LunarNewYearGachaSelect,

    /// <summary>Selection of runes to feed to the hungry chest, an event that exchanges items for rewards.</summary>
    HungryChestRuneSelect,

    /// <summary>Selection of equipment to feed to the hungry chest.</summary>
    HungryChestItemSelect,
    DeraZududedUnlockHeroPopup,
    ShopBattlePassScreen,

    /// <summary>Packs with costumes, offered for a short time after a starter pack was bought.</summary>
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
    ChooseControlKey,
    /// <summary>Rewards for playing a hero's land with that hero.</summary>
    HeroLandBonusRewards,
    /// <summary>Packs on sale in a hero's land.</summary>
    HeroLandPacks,
    ProgressionPassScreen,
}
