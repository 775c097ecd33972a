namespace Eightfold;

/// <summary>Screens and popups of the hub and of battles. Each is created from the template of the same name.</summary>
public enum PanelType
{
    // Used everywhere
    None = 0,

    /// <summary>Dialog with one or two buttons.</summary>
    Dialog = 102,

    /// <summary>Dialog with a title and one or two buttons.</summary>
    DialogWithTitle = 140,

    /// <summary>Question with a yes and a no button, and a list of possible rewards.</summary>
    QuestionWithRewards = 125,
    RewardScreen = 39,

    /// <summary>The same as <see cref="RewardScreen"/>, for a single reward.</summary>
    OneRewardScreen = 170,

    /// <summary>List of rewards to look at, to claim, or to buy for a price or an ad.</summary>
    RewardListPopup = 51,
    ChestRewardsTooltip = 70,
    ResourceDetail = 42,
    HelpPopup = 2,
    Reconnecting = 3,
    WaitingForServer = 111,

    /// <summary>Blocks all input until code closes it.</summary>
    InputBlocker = 110,

    /// <summary>Progress of the content download after the tutorial battle.</summary>
    ContentDownloadProgress = 61,

    // Hub, account and settings
    MainScreen = 6,
    WorldMapScreen = 65,
    ChallengeMapScreen = 166,
    HubSettings = 18,
    QualitySetting = 98,
    TouchControlLayout = 103,
    ChooseControlKey = 291,
    SelectLanguage = 14,
    SelectServer = 41,
    ContactUsPopup = 20,
    FeedbackPopup = 16,
    CreditsPopup = 23,
    GiftCodePopup = 15,
    ControlDemonstration = 77,
    RatingRequest = 54,

    /// <summary>Blocks ranked features until the account is bound to a sign-in provider.</summary>
    AccountBindingRequired = 247,

    /// <summary>Final confirmation for deleting the account.</summary>
    DeleteAccountPopup = 254,

    /// <summary>The player's profile, where the main hero is selected, too.</summary>
    PlayerProfile = 34,
    OtherPlayerHeroes = 55,
    SelectAvatar = 36,
    SelectName = 37,
    MailScreen = 31,
    QuestScreen = 24,
    DailyReward = 45,
    WelcomeBackPopUp = 71,
    AccountLevelUp = 100,
    FeatureUnlocked = 78,

    // Heroes
    /// <summary>The heroes, with their stats, skills and costumes.</summary>
    CharacterSelectScreen = 26,

    /// <summary>Selection of the heroes that fight.</summary>
    SwitchHero = 33,
    HeroStatsPopup = 17,
    HeroLevelUp = 99,
    SkillUnlocked = 101,

    /// <summary>Announces a new basic move of a hero, such as a dash.</summary>
    BasicActionUnlocked = 76,
    ReceiveHeroPopup = 284,
    RudevavUnlockHeroPopup = 282,
    DeraZududedUnlockHeroPopup = 273,

    // Equipment, runes and chests
    EquipmentScreen = 8,
    ItemDetailPanel = 44,

    /// <summary>Details of an item that the player doesn't own yet: its bonuses as ranges.</summary>
    UnownedItemDetail = 66,
    ItemRewardChoice = 67,
    ItemEnhancePanel = 29,
    AwakenItemPanel = 81,

    /// <summary>Forge page that fuses pairs of fully enhanced equipment.</summary>
    FuseItemPairs = 43,
    FuseThreeItems = 174,
    RerollBonusesScreen = 244,
    RuneEmbedPanel = 30,
    RuneFusionPanel = 35,
    FragmentCombinePopup = 73,

    /// <summary>Selection of chests to open.</summary>
    GachaPanel = 52,

    /// <summary>Cards with the contents of an opened chest. Chests are selected on <see cref="GachaPanel"/>.</summary>
    GachaScreen = 4,
    ChestChances = 56,

    /// <summary>Selection of the heroes whose weapons appear more often in chests.</summary>
    WishListScreen = 212,

    // Pets
    PetInventoryScreen = 159,
    PetDetailPanel = 157,
    PetSkillDetail = 158,
    PetEquipPopup = 160,
    PetEnhancePanel = 161,
    PetEggOpenPopup = 165,

    // Friends, chat and guilds
    FriendScreen = 38,
    ChatScreen = 64,

    /// <summary>The player's guild, or a list of guilds to join.</summary>
    GuildScreen = 126,
    CreateGuildPopup = 127,
    GuildMemberActions = 129,
    GuildWarStartTimeSelect = 133,
    GuildWarBattleResult = 132,

    // Battles and modes
    BattleSettings = 19,
    BattleResultPopup = 11,
    RevivePopup = 5,
    CampaignScreen = 7,
    StageInfoPopup = 22,

    /// <summary>Star rewards of a campaign map.</summary>
    RewardStarPopup = 10,
    TrainingPopup = 32,
    TryCostumeResult = 108,
    DailyDungeonScreen = 47,
    DungeonOrTowerResult = 48,

    /// <summary>Offers a dungeon ticket for watching an ad.</summary>
    DungeonTicketAd = 214,
    TowerScreen = 79,
    SurvivalScreen = 49,
    SurvivalBattleResult = 50,

    /// <summary>Second survival mode, in which the heroes collect buff cards.</summary>
    Survival2Screen = 112,
    Survival2Result = 109,
    Survival2FightPopup = 147,
    Survival2BuffCardList = 148,
    Survival2SeasonRankingPopup = 146,

    /// <summary>Selection of a buff card after a wave of the second survival mode.</summary>
    BuffCardSelect = 113,
    ArenaScreen = 57,
    FindOpponentScreen = 58,
    ArenaBattleResult = 60,

    /// <summary>Rewards for reaching each arena rank.</summary>
    ArenaRankRewards = 213,
    SeasonRewardPopup = 145,

    // Shop and offers
    ShopScreen = 25,
    WeeklyShop = 204,
    SpecialOffer = 53,
    FlashSale = 62,

    /// <summary>Flash sale with groups of packs. <see cref="FlashSale"/> has single packs.</summary>
    FlashSale3 = 240,
    StarterPack = 63,

    /// <summary>Starter pack whose items the player selects.</summary>
    StarterPack2 = 241,

    /// <summary>Packs with costumes, offered for a short time after a starter pack was bought.</summary>
    SkinPackAfterStarterPack = 275,
    FirstPurchasePack = 72,
    FullSetOffer = 253,
    StarterWeaponOffer = 276,
    HeroWeaponOffer = 289,
    DailyEnhanceOffer = 290,
    CustomPack = 216,
    CustomPackChoose = 217,

    /// <summary>Two tracks of purchase rewards for new players: one for any purchase, one for VIP points.</summary>
    StarterPurchaseRewards = 243,
    VipSystem = 175,
    VipLevelUp = 176,

    /// <summary>Announces a new level on the VIP track for watching ads.</summary>
    AdVipLevelUp = 215,

    /// <summary>Progress towards the VIP point rewards, shown after a purchase.</summary>
    VipPointProgress = 149,

    /// <summary>Series of ads with a better reward for each.</summary>
    AdRewardSeries = 68,
    WatchAdPopup = 104,
    SkipAdsOffer = 283,
    GemPiggyBank = 251,
    GoldPiggyBank = 252,

    // Battle passes
    BattlePassScreen = 169,
    BattlePassPurchasePopup = 171,
    BattlePassRewardPreview = 172,
    BattlePassBuyLevel = 173,
    BattlePassShop = 274,
    ProgressionPassScreen = 294,

    /// <summary>Battle pass of the frozen land event. It has no quests.</summary>
    FrozenLandPass = 121,

    /// <summary>Sells the premium track of <see cref="FrozenLandPass"/>.</summary>
    FrozenLandPassPurchase = 120,
    EventBattlePassMidAutumn = 249,
    MidAutumnPackShop = 250,
    EventDeraZududedPassScreen = 267,
    EventDeraZududedPassBuyLevel = 268,

    // Lands
    HeroLandScreenVidevu = 195,
    HeroLandScreenRuziro = 183,
    HeroLandScreenZezozir = 177,
    HeroLandScreenRaredu = 189,
    HeroLandScreenRudevav = 206,
    HeroLandScreenDeraZududed = 261,

    /// <summary>Rewards for playing a hero's land with that hero.</summary>
    HeroLandBonusRewards = 292,

    /// <summary>Packs on sale in a hero's land.</summary>
    HeroLandPacks = 293,
    RudevavLandBannerPopup = 205,
    DeraZududedLandBannerPopup = 260,
    EventFrozenLandCampaignScreen = 80,
    FrozenLandBannerPopup = 119,
    EventFrozenSpin = 118,
    EventFrozenCheckin = 223,
    EventFrozenBundle = 224,

    /// <summary>Map of Raredu's school, a land event. Her own land is <see cref="HeroLandScreenRaredu"/>.</summary>
    RareduSchoolScreen = 150,

    /// <summary>Invites to Raredu's own land while her school is open.</summary>
    RareduLandBannerPopup = 155,

    // Events
    EventScreen = 27,

    /// <summary>Packs for enhancing equipment, on sale during an event.</summary>
    EnhancementPacks = 218,

    /// <summary>Packs for opening chests, on sale during an event.</summary>
    ChestPacks = 219,

    /// <summary>Reward for completing the seven-day challenge.</summary>
    SevenDayChallengeReward = 221,
    CelestialHavenExchange = 75,
    BlackFridayEvent = 105,
    EventHalloweenScreen = 106,
    ChestOpenPopup = 107,
    EventNewYearScreen = 122,

    /// <summary>Screen of the lunar new year event.</summary>
    EventLunarNewYearScene = 124,
    EventEasterScreen = 232,
    EventEasterCheckInReward = 233,

    /// <summary>Selection of the main reward of the Valentine's maze.</summary>
    MazeOfLoveSelectMainReward = 227,

    /// <summary>Sells keys for the Valentine's maze.</summary>
    BuyKeysOfLovePopup = 228,

    /// <summary>Selection of runes to feed to the hungry chest, an event that exchanges items for rewards.</summary>
    HungryChestRuneSelect = 271,

    /// <summary>Selection of equipment to feed to the hungry chest.</summary>
    HungryChestItemSelect = 272,
    EventPetScreen = 163,
    EventSecretBoxScreen = 237,
    EventBossTrialMenuScreen = 239,
    EventBossTrialBattleResult = 236,
    EventBossTrialLeaderboardRewards = 238,
    EventTrialBossBannerPopup = 234,
    EventExpeditionScreen = 277,
    EventExpeditionMapReward = 279,
    ExpeditionBattleResult = 281,
    EventNewServerScreen = 285,
    EventNewServerDiceRoll = 286,

    /// <summary>Event for the release of the hero Rudevav.</summary>
    RudevavReleaseScreen = 287,
    EventSummerSale = 288,

    // Without a screen. The numbers stay reserved, because saved files refer to panels by number.
    TestingPanel = 1,
    SkillScreen = 9,
    DefeatInfo = 12,
    ConfirmSellPopup = 13,
    QuestionsAndAnswersPopup = 21,
    BulkItemsSelectPopup = 28,
    RewardToast = 40,
    TestingPVEPanel = 46,
    ArenaBigReward = 59,
    BeginnerQuestScreen = 69,
    SegmentScreen = 74,
    EventChristmasScreen = 114,
    EventFrozenLandStageInfoPopup = 115,
    RewardStarPopupEventFrozenLand = 116,
    BattleResultPopupEventFrozenLand = 117,
    ChestItemOpenPopup = 123,
    GuildSelectAvatar = 128,
    GuildChangeDescription = 130,
    GuildWarFightPopup = 131,
    EventValentineScreen = 134,
    OneDollarBundle = 141,
    EventRareduLandStageInfoPopup = 151,
    BattleResultPopupEventRareduLand = 152,
    RewardStarPopupEventRareduLand = 153,
    EventRareduBonusRewardPopup = 154,
    EventRareduBundle = 156,
    BulkSellPetItemsPopup = 162,
    EventPetBundle = 164,
    AwakeningCopySelect = 167,
    SellItemWarning = 168,
    HeroLandStarRewardZezozir = 178,
    HeroLandBonusRewardZezozir = 179,
    HeroLandBundleZezozir = 180,
    HeroLandStageInfoZezozir = 181,
    HeroLandBattleResultZezozir = 182,
    HeroLandStarRewardRuziro = 184,
    HeroLandBonusRewardRuziro = 185,
    HeroLandBundleRuziro = 186,
    HeroLandStageInfoRuziro = 187,
    HeroLandBattleResultRuziro = 188,
    HeroLandStarRewardRaredu = 190,
    HeroLandBonusRewardRaredu = 191,
    HeroLandBundleRaredu = 192,
    HeroLandStageInfoRaredu = 193,
    HeroLandBattleResultRaredu = 194,
    HeroLandStarRewardVidevu = 196,
    HeroLandBonusRewardVidevu = 197,
    HeroLandBundleVidevu = 198,
    HeroLandStageInfoVidevu = 199,
    HeroLandBattleResultVidevu = 200,
    RerollBonusPanel = 201,
    RerollBonusSelect = 202,
    HeroCoinShopPopup = 203,
    HeroLandStageInfoRudevav = 207,
    HeroLandBundleRudevav = 208,
    HeroLandBattleResultRudevav = 209,
    HeroLandStarRewardRudevav = 210,
    HeroLandBonusRewardRudevav = 211,
    SevenDayChallenge = 220,
    CustomBundleHalloweenChoose = 222,
    CustomBundleLunarNewYearChoose = 225,
    LunarNewYearBundleSelect = 226,
    RerollAwakeningBonusPanel = 229,
    RerollAwakeningBonusSelect = 230,
    EventBossTrialStageInfo = 235,
    StarterPack2ItemChoose = 242,
    RerollBonusValuesPanel = 245,
    RerollBonusValuesSelect = 246,
    CostumeDetail = 248,
    HeroLandStageInfoDeraZududed = 262,
    HeroLandBundleDeraZududed = 263,
    HeroLandBattleResultDeraZududed = 264,
    HeroLandStarRewardDeraZududed = 265,
    HeroLandBonusRewardDeraZududed = 266,
    LunarNewYearSecondBundleSelect = 269,
    LunarNewYearChestSelect = 270,
    ExpeditionMapSelect = 278,
    EventExpeditionStageInfoPopup = 280,
}
