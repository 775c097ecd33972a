/*
 * Builds test cases for requests that change an account, each made of an op code, a server-side
 * preparation and a client call. Prepare edits the server's Account directly, while Ask goes
 * through the client's handlers and may read the client's data in DataAccountPlayer, so Prepare
 * has to come first. Where a request belongs to a later step of a flow, Ask nests it in the
 * callback of the earlier request, so one Ask can send several requests and OpCode names the one
 * under test. Two further lists name the op codes that have no case in the main list.
 */
namespace Eightfold.Server.Tests;

/// <summary>A request that changes an account, with the state that the server needs for it, and the client's call that sends it.</summary>
internal sealed record RequestTestCase(OpCode OpCode, Action<GameServer, Account> Prepare, Action Ask)
{
    /// <summary>
    /// Stage that the campaign and land cases play. The star reward cases count up from it to get
    /// four consecutive stages, and divide it by 100 for the second argument of ClaimStarReward.
    /// </summary>
    private const int FirstStage = CampaignConfig.FirstStageId;
    /// <summary>
    /// First of two consecutive ids: PrepareForge creates the pieces 9001 and 9002, and the cases
    /// that use up a second piece refer to it as GearUid + 1.
    /// </summary>
    private const int GearUid = 9001;
    /// <summary>
    /// Id of a chest item in the bag. The shop chest 6 that OpenChest looks up has the same number
    /// but comes from another table.
    /// </summary>
    private const int ChestId = 6;
    /// <summary>
    /// Ids are unique only within a resource type: the same number also stands for equipment
    /// fragments and for the weapon in PrepareWeapon.
    /// </summary>
    private const int RuneId = 1001;
    private const int CostumeId = 101;
    /// <summary>
    /// First of three consecutive ids in PreparePets: 700 and 701 are unassigned pets, and 702 is
    /// with hero 0.
    /// </summary>
    private const int PetUid = 700;

    /// <summary>
    /// Looks into the client's friend box at each access, so it can be used only inside an Ask,
    /// once the client has its data. Throws if the player has no friends.
    /// </summary>
    private static long FriendId => DataAccountPlayer.PlayerFriendBox!.Friends.Keys.First();

    /// <summary>Id of a bot that isn't a friend yet.</summary>
    private static long StrangerId => -1_000_200;

    /// <summary>
    /// The cases for this land take their op codes and hero from the Land object, so another index
    /// here would move them all to another land.
    /// </summary>
    private static Land HeroLand => Land.HeroLands[0];

    /// <summary>
    /// Builds a new list at each access. The shop cases read DataAccountPlayer.Rules and
    /// PlayerContext.Local while the list is built, not when a case runs, so the client must have
    /// loaded its data before. The order of the list matters where one case would spoil another, as
    /// with the first one.
    /// </summary>
    public static IEnumerable<RequestTestCase> All =>
    [
        // Bag
        // Before the purchases of this list, as they would claim this reward automatically.
        Case(OpCode.SHOP_CLAIM_ACCUMULATE, Give(MoneyType.VipPoint, 1000), () => ShopHandler.ClaimVipPointReward(1)),
        Case(OpCode.ITEM_COMBINE_FRAGMENT, Give(ResourceType.EquipmentFragment, 1001, 25),
            () => BagItemRequests.CombineFragments(new Resource(ResourceType.EquipmentFragment, 1001, 20), 2, _ => { }, FailOnRefusal)),
        Case(OpCode.OPEN_INVENTORY_CHEST_ITEM, Give(ResourceType.ChestItem, ChestId, 5),
            () => BagItemRequests.OpenChests(new Resource(ResourceType.ChestItem, ChestId, 3), _ => { }, FailOnRefusal)),
        Case(OpCode.SELECT_ITEM, Give(ResourceType.ItemSelect, 1, 2),
            () => BagItemRequests.ClaimChosenRewards(1, [ItemRecords.Find(ResourceType.ItemSelect, 1)!.Rewards[0]], FailOnRefusal)),
        Case(OpCode.ITEM_DISMANTLE, Give(ResourceType.Rune, RuneId, 5),
            () => BagItemRequests.SellItem(new ItemSellMessage { RuneCounts = { [RuneId] = 2 } })),
        Case(OpCode.COSTUME_SELL, Give(ResourceType.Costume, CostumeId, 1), () => BagItemRequests.SellCostume(CostumeId)),
        Case(OpCode.ITEM_LOCK, PrepareWeapon, () => BagItemRequests.LockItem(GearUid, isLocked: true, () => { })),
        Case(OpCode.HERO_ITEM_EQUIP, PrepareWeapon, () => HeroRequests.EquipHeroItem(heroId: 0, EquipmentType.Weapon, GearUid)),

        // Heroes
        Case(OpCode.HERO_UPGRADE_SKILL, PrepareHeroUpgrades, () =>
        {
            // Three single upgrades instead of one by three levels, so that several steps add up
            // on the same skill before RunDeferred is called. The client answers each step at once
            // with whether it accepts it.
            for (var i = 0; i < 3; i++) Assert.True(HeroRequests.UpgradeSkillHero(0, 1));
            Assert.True(HeroRequests.UpgradeSkillHero(0, 2));
            // A hero can learn only one of two passive skills.
            Assert.False(HeroRequests.UpgradeSkillHero(0, 3));
            // Runs what the upgrades above have deferred. Without this call, it would still be
            // pending when Ask returns.
            NetworkController.Instance.Requests.RunDeferred();
        }),
        Case(OpCode.HERO_UPGRADE_STAT, PrepareHeroUpgrades, () =>
        {
            // Raises each stat of hero 0 by two levels, and then one stat of hero 3, so that the
            // deferred upgrades span several stats and two heroes.
            foreach (var stat in PlayerHero.UpgradableStats) Assert.True(HeroRequests.UpgradeStatHero(0, stat, levels: 2));
            Assert.True(HeroRequests.UpgradeStatHero(3, StatType.Health));
            NetworkController.Instance.Requests.RunDeferred();
        }),
        Case(OpCode.HERO_RESET_SKILL, PrepareHeroUpgrades, () =>
        {
            // PrepareHeroUpgrades leaves the skills reset, so the hero needs upgrades first, or
            // the reset would have nothing to undo.
            HeroRequests.UpgradeSkillHero(0, 1, levels: 9);
            HeroRequests.ResetSkillHero(0, () => { });
        }),
        Case(OpCode.HERO_RESET_STAT, PrepareHeroUpgrades, () =>
        {
            // The preparation empties the stat upgrades, so nine levels are bought here for the
            // reset to take back.
            HeroRequests.UpgradeStatHero(0, StatType.Health, levels: 9);
            HeroRequests.ResetStatHero(0, () => { });
        }),
        Case(OpCode.HERO_SELL, PrepareHeroUpgrades, () => HeroRequests.SellHero(3)),
        Case(OpCode.HERO_BUY, (server, account) =>
        {
            Give(MoneyType.Gem, 5000)(server, account);
            // The account may own hero 4 already, and then there would be nothing to buy.
            account.RemoveHero(4);
            // The condition value of the hero's purchase pack is used as a stage id: a victory
            // there fulfils the condition. Taking it from the pack keeps this right when the
            // configured stage changes.
            account.Get<PlayerCampaign>().RecordVictory(AssetPaths.HeroPacks.Get()!.GetPurchasePack(4)!.Condition.ConditionValue, questMask: 1);
        }, () => HeroPurchaseHandler.BuyHero(4)),
        Case(OpCode.CAMPAIGN_TRAIN_BIND, PrepareTraining, () => TrainingHandler.StartTraining(heroId: 0, FirstStage)),
        Case(OpCode.CAMPAIGN_TRAIN_CLAIM, PrepareTraining, () => TrainingHandler.Claim(hasWatchedAd: true, isAdSkipped: false)),

        // Forge
        Case(OpCode.ITEM_UPGRADE, PrepareForge(level: 3),
            () => ForgeRequests.Enhance(new ItemUpgradeMessage { ItemUId = GearUid, CrystalCounts = { [3] = 5 }, ConsumedItemUIds = [GearUid + 1] },
                () => { })),
        Case(OpCode.ITEM_EQUIP_RUNE, PrepareForge(level: 3), () => ForgeRequests.InsertRune(GearUid, RuneId, () => { })),
        Case(OpCode.ITEM_REMOVE_RUNE, PrepareForge(level: 3), () => ForgeRequests.RemoveRunes(GearUid, [1], () => { })),
        Case(OpCode.ITEM_COMBINE_RUNE, PrepareForge(level: 3), () => ForgeRequests.CombineRunes(RuneId, () => { })),
        Case(OpCode.ITEM_UPGRADE_SLOT, PrepareForge(level: 3), () => ForgeRequests.EnlargeBag(() => { })),
        Case(OpCode.ITEM_FUSE, PrepareForge(level: 20), () => ForgeRequests.Fuse([GearUid, GearUid + 1], _ => { })),
        Case(OpCode.AWAKEN_ITEM, PrepareForge(level: 20), () => ForgeRequests.Awaken(new ItemAwakenMessage { ItemUId = GearUid }, () => { })),
        .. Enum.GetValues<RerollKind>().Select(kind =>
            Case(Rerolling.RerollOpCodeOf(kind), PrepareForge(level: 20), () => ForgeRequests.Reroll(GearUid, kind, () => { }))),
        .. Enum.GetValues<RerollKind>().Select(kind => Case(Rerolling.ChoiceOpCodeOf(kind), PrepareForge(level: 20),
            () => ForgeRequests.Reroll(GearUid, kind, () => ForgeRequests.AcceptOrReject(kind, isAccepted: true, () => { })))),

        // Pets
        Case(OpCode.EQUIP_PET, PreparePets, () => PetHandler.EquipPet(heroId: 0, PetUid)),
        Case(OpCode.UNEQUIP_PET, PreparePets, () => PetHandler.UnEquipPet(heroId: 0)),
        Case(OpCode.OPEN_PET_EGG, PreparePets, () => PetHandler.OpenPetEgg(eggId: 4, count: 3, _ => { })),
        Case(OpCode.PET_INVENTORY_UPGRADE_SLOT, PreparePets, PetHandler.UpgradePetInventorySlot),
        Case(OpCode.PET_UPGRADE, PreparePets,
            () => PetHandler.UpgradePet(new PetUpgradeMessage { PetUId = PetUid, FoodCounts = { [3] = 4 }, ConsumedPetUIds = [PetUid + 1] }, () => { })),
        Case(OpCode.PET_THINGS_SELL, PreparePets, () => PetHandler.SellPetThings(new PetSellMessage { PetUIds = [PetUid, PetUid + 1] })),

        // Account
        Case(OpCode.PLAYER_CHANGE_NAME, Give(MoneyType.Gem, 1000), () => AccountDataHandler.SetName("Somebody", _ => { })),
        Case(OpCode.PLAYER_CHANGE_AVATAR, (_, account) => account.Info.OwnedAvatarIds.Add(7), () => AccountDataHandler.SetAvatar(7, () => { })),
        Case(OpCode.PLAYER_CHANGE_LANGUAGE, PrepareNothing, () => AccountDataHandler.SetLanguage("vi")),
        Case(OpCode.PLAYER_CHANGE_HERO_SHOW, AddSecondHero, () => AccountDataHandler.SetMainHero(3)),
        Case(OpCode.PLAYER_CHANGE_TUTORIAL, PrepareNothing, () => AccountDataHandler.ReportTutorialStep(77, isSkip: false, 0)),
        Case(OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, PrepareNothing, () => AccountDataHandler.SetPendingPurchaseState(2)),
        Case(OpCode.HERO_CHANGE_FORMATION, AddSecondHero, () => AccountDataHandler.SetFormation(TypeMode.PVPMode, [3])),
        Case(OpCode.PLAYER_BIND_ACCOUNT, PrepareNothing, () => ConnectionHandler.LinkProvider(AuthProvider.APPLE, Guid.NewGuid().ToString(), () => { })),

        // Rewards
        Case(OpCode.DAILY_REWARD_CLAIM, (_, account) => account.Get<PlayerDailyLogin>().HasUnclaimedReward = true,
            () => DailyLoginHandler.ClaimDailyReward(withAdBonus: true)),
        Case(OpCode.WELCOME_BACK_CLAIM_REWARD, (_, account) => account.Info.CanClaimWelcomeBackReward = true,
            () => WelcomeBackHandler.ClaimReward(_ => { })),
        Case(OpCode.GIFT_CODE_CLAIM, PrepareNothing, () => GiftCodeHandler.ClaimGiftCode("eightfold", _ => { })),
        Case(OpCode.VIDEO_ADS_MAIN_COMPLETE, PrepareNothing,
            () => HomeAdsHandler.ClaimReward(DataAccountPlayer.PlayerAds!.ClaimedRewardCount, isAdSkipped: false)),
        Case(OpCode.QUEST_CLAIM, CompleteQuest(account => account.Get<PlayerQuest>().QuestProgress), () => QuestAchievementHandler.ClaimQuest(1)),
        Case(OpCode.QUEST_CLAIM_ALL, CompleteQuest(account => account.Get<PlayerQuest>().QuestProgress), () => QuestAchievementHandler.ClaimAllQuest()),
        Case(OpCode.QUEST_LANDMARK_CLAIM, Give(MoneyType.QuestPoint, 500), () => QuestAchievementHandler.ClaimMilestone(1)),
        Case(OpCode.ACHIEVEMENT_CLAIM, CompleteQuest(account => account.Get<PlayerAchievement>().AchievementProgress),
            () => QuestAchievementHandler.ClaimAchievement(1)),
        Case(OpCode.ACHIEVEMENT_CLAIM_ALL, CompleteQuest(account => account.Get<PlayerAchievement>().AchievementProgress),
            () => QuestAchievementHandler.ClaimAllAchievement()),
        Case(OpCode.ARENA_ACHIEVEMENT_CLAIM, CompleteQuest(account => account.Get<PlayerAchievement>().ArenaAchievementProgress),
            () => QuestAchievementHandler.ClaimArenaAchievement(1)),
        Case(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, CompleteQuest(account => account.Get<PlayerAchievement>().ArenaAchievementProgress),
            QuestAchievementHandler.ClaimAllArenaAchievement),
        Case(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, Give(MoneyType.VipPoint, 2500), () => VipHandler.ClaimPurchaseLevelReward(1)),
        Case(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, Give(MoneyType.VipPoint, 2500),
            () => VipHandler.ClaimDailyReward(DataAccountPlayer.PlayerBasicInfo!.VipLevel)),
        Case(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, Give(MoneyType.VipIaaPoint, 2500), () => VipHandler.ClaimAdLevelReward(1)),
        Case(OpCode.VIP_CHANGE_DISPLAY_STATUS, Give(MoneyType.VipPoint, 2500),
            () => VipHandler.SetPurchaseLevelVisible(isShown: !DataAccountPlayer.PlayerBasicInfo!.IsVipVisible)),
        Case(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, Give(MoneyType.VipIaaPoint, 2500),
            () => VipHandler.SetAdLevelVisible(isShown: !DataAccountPlayer.PlayerBasicInfo!.IsVipIaaVisible)),
        Case(OpCode.MAIL_READ, PrepareMail(gold: 0), () => MailRequests.Read(["mail"])),
        Case(OpCode.MAIL_REWARD_CLAIM, PrepareMail(gold: 70), () => MailRequests.Claim(["mail"])),
        Case(OpCode.MAIL_DELETE, (server, account) =>
        {
            // Without gold the mail gets no attachment, so no unclaimed reward stands in the way
            // of deleting it.
            PrepareMail(gold: 0)(server, account);
            // PrepareMail appends its mail to the list, so the last entry is the one that the case
            // deletes.
            account.Get<PlayerMailbox>().GeneralMails[^1].State = MailState.Read;
        }, () => MailRequests.Delete(["mail"])),

        // Live events
        .. from live in LiveEvents.All.Values
           from claim in live.Claims
           where !Array.Exists(live.BulkClaims, all => all.OpCode == claim.OpCode)
           select Case(claim.OpCode, PrepareEvent(live, claim.PaymentMethod, claim),
               () => RefreshEvent(live, context => LiveEventRequests.Claim(live, claim, claim.ReadySteps(live.Progress!, context).First()))),
        .. from live in LiveEvents.All.Values
           from all in live.BulkClaims
           select Case(all.OpCode, PrepareEvent(live), () => RefreshEvent(live, _ => LiveEventRequests.ClaimAll(live, all))),
        Case(OpCode.EVENT_TAVERN_REFRESH, PrepareEvent(LiveEvents.Tavern), () => RefreshEvent(LiveEvents.Tavern, _ => TavernHandler.ReplaceQuests())),
        .. from live in LiveEvents.All.Values
           where live.Leveling?.BuyRequest is not null
           select Case(live.Leveling!.BuyRequest!.Value, PrepareEvent(live), () => RefreshEvent(live, _ => LiveEventRequests.BuyLevels(live, 8))),
        .. from live in LiveEvents.All.Values
           where live.PrizeWheel is not null
           select Case(live.PrizeWheel!.OpCode, PrepareEvent(live), () => RefreshEvent(live, _ => LiveEventRequests.Spin(live, isMultiple: true, _ => { }))),
        .. from live in LiveEvents.All.Values
           from shop in live.Shops
           where shop is { StoreRequest: null, ShopRequest: not null }
           select Case(shop.ShopRequest!.Value, PrepareEvent(live), () => RefreshEvent(live, _ => Buy(shop, shop.Packs.OnSale(PlayerContext.Local).First()))),
        .. from live in LiveEvents.All.Values
           where live.Shop?.Selection is not null
           select Case(live.Shop!.Selection!.Request, PrepareEvent(live), () => RefreshEvent(live, _ => SelectPackItems(live.Shop))),

        // Event minigames
        Case(OpCode.EVENT_NEW_SERVER_DICE_ROLL, PrepareEvent(LiveEvents.DiceBoard),
            () => RefreshEvent(LiveEvents.DiceBoard, _ => EventMinigames.RollDice(_ => { }))),
        Case(OpCode.EVENT_VALENTINE_OPEN_CARD, PrepareEvent(LiveEvents.MazeOfLove),
            () => RefreshEvent(LiveEvents.MazeOfLove, _ => EventMinigames.OpenCard(7, _ => { }))),
        Case(OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, PrepareEvent(LiveEvents.MazeOfLove),
            () => RefreshEvent(LiveEvents.MazeOfLove, _ => EventMinigames.BuyKeys(3))),
        Case(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, PrepareEvent(LiveEvents.MazeOfLove),
            () => RefreshEvent(LiveEvents.MazeOfLove,
                context => EventMinigames.SelectMainReward(LiveEvents.MazeOfLove.TypedProgress!.AvailableMainRewards(context).First().Id))),
        Case(OpCode.EVENT_SECRET_BOX_OPEN, PrepareEvent(LiveEvents.SecretBox),
            () => RefreshEvent(LiveEvents.SecretBox, _ => EventMinigames.OpenSecretBox(_ => { }))),
        Case(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_OPEN, PrepareEvent(LiveEvents.LunarNewYearExchange),
            () => RefreshEvent(LiveEvents.LunarNewYearExchange, _ => OpenChest(chest: 10, isSingle: true))),
        Case(OpCode.EVENT_ENHANCE_SCRAP_CLAIM, (server, account) =>
        {
            // The event's own preparation gives gems and the event's currency. The gold and the
            // runes that the chest is fed with have to be added separately.
            PrepareEvent(LiveEvents.HungryChest)(server, account);
            Give(MoneyType.Gold, 90_000)(server, account);
            // The case feeds four runes of this id, so nine leave a remainder of five in the bag.
            Give(ResourceType.Rune, 3001, 9)(server, account);
        }, () =>
            RefreshEvent(LiveEvents.HungryChest,
                context => EventMinigames.FeedHungryChest(context.Get(AssetPaths.EventEnhanceScrapData)!.Content[3]!, [], [3001, 3001, 3001, 3001], _ => { }))),

        // Shop
        .. from family in PackFamily.All
           from pack in family.Packs.All(DataAccountPlayer.Rules).Reverse().DistinctBy(pack => pack.PaymentMethod)
           where pack.PaymentMethod == PaymentMethod.Store || family.Packs.OnSale(PlayerContext.Local).Contains(pack)
           let request = family.RequestFor(pack.PaymentMethod)
           where request is not null
           select Case(request.Value, pack.PaymentMethod == PaymentMethod.GameCurrency ? Give(pack.Cost.MoneyType, 10_000) : MakeAvailable(family, pack),
               () => Buy(family, pack)),
        Case(OpCode.STARTER_PACK_2_ITEM_SELECT, (server, account) => account.Get<PlayerStarterPack2>().StartTime = server.Now,
            () => SelectPackItems(PackFamily.SelectableStarterPacks)),
        Case(OpCode.STARTER_WEAPON_CHECK_IN_CLAIM, (server, account) => account.Get<PlayerStarterWeapon>().Buy(server.Now),
            ShopHandler.ClaimStarterWeaponReward),
        Case(OpCode.FLASH_SALE_3_POP_UP, PrepareNothing, () => MainMenuCanvas.Open(PanelType.FlashSale3)),
        Case(OpCode.SHOP_CLAIM_GROWTH, (_, account) => account.Info.Level = 10, () => ShopHandler.ClaimGrowthFundReward(isPremium: true, 10)),
        Case(OpCode.WISH_LIST_WEAPON_GACHA, PrepareNothing, () => ChestHandler.SaveWishList([1, 2, 5])),
        Case(OpCode.CHEST_GACHA_OPEN, PrepareNothing, () => OpenChest(chest: 1, isSingle: true)),
        Case(OpCode.CHEST_GACHA_OPEN, PrepareNothing, () => OpenChest(chest: 2, isSingle: true)),
        Case(OpCode.CHEST_GACHA_OPEN, Give(MoneyType.KeyPremium, 12), () => OpenChest(chest: 2, isSingle: false)),
        Case(OpCode.CHEST_GACHA_OPEN, Give(MoneyType.Gem, 10_000), () => OpenChest(chest: 6, isSingle: false)),
        Case(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, (_, account) => account.Info.VipLevel = 10, () => ChestHandler.ClaimDrawRewards(2)),

        // Campaign
        Case(OpCode.CAMPAIGN_STAGE_START, Give(MoneyType.Stamina, 500), () => CampaignHandler.StartStage(FirstStage, hasWatchedAd: false, _ => { })),
        Case(OpCode.CAMPAIGN_STAGE_START, PrepareSkip, () => CampaignHandler.StartStage(FirstStage, hasWatchedAd: true, _ => { })),
        Case(OpCode.CAMPAIGN_SKIP, PrepareSkip, () => CampaignHandler.SkipStage(FirstStage, [0], () => { })),
        Case(OpCode.CAMPAIGN_STAGE_COMPLETE, Give(MoneyType.Stamina, 500),
            () => StartStage(() => CampaignHandler.ReportVictory(CreateResult(stars: 7), _ => { }, FailOnRefusal))),
        Case(OpCode.CAMPAIGN_STAGE_LOSE, Give(MoneyType.Stamina, 500),
            () => StartStage(() => CampaignHandler.ReportDefeat(CreateResult(stars: 0), () => { }, FailOnRefusal))),
        Case(OpCode.CAMPAIGN_WATCH_ADS_REWARD, PrepareAdReward, () => StartStage(() => CampaignHandler.ReportVictory(
            CreateResult(stars: 7), _ => CampaignHandler.MultiplyGold(FirstStage, isAdSkipped: false, _ => { }), FailOnRefusal))),
        Case(OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, PrepareAdReward, () => StartStage(() => CampaignHandler.ReportVictory(
            CreateResult(stars: 7), _ => CampaignHandler.MultiplyExperience(FirstStage, [0], isAdSkipped: false, _ => { }), FailOnRefusal))),
        Case(OpCode.CAMPAIGN_REVIVE, (server, account) =>
        {
            // Two payments are needed: stamina to start the stage, and then gems to revive, as
            // hasWatchedAd is false.
            Give(MoneyType.Stamina, 500)(server, account);
            Give(MoneyType.Gem, 1000)(server, account);
        }, () => StartStage(() => CampaignHandler.PayForRevival(FirstStage, hasWatchedAd: false, isAdSkipped: false, () => { }, FailOnRefusal))),
        Case(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, (_, account) =>
        {
            var campaign = account.Get<PlayerCampaign>();
            // Mask 7 has its three lowest bits set, so four stages give 4 × 3 = 12 stars for the
            // first star reward.
            for (var stage = FirstStage; stage < FirstStage + 4; stage++) campaign.RecordVictory(stage, questMask: 7);
            // Forgets earlier claims, so that the reward is open even if this account has claimed
            // it before.
            campaign.ClaimedStarRewardMasks.Clear();
        }, () => CampaignHandler.ClaimStarReward(Land.Campaign, FirstStage / 100, 0)),
        .. Land.HeroLands.Select(land => Case(land.StarRewardRequest, (_, account) =>
        {
            // A hero's land keeps its victories in its own progress object, so recording them in
            // PlayerCampaign would not help here.
            var landProgress = SeasonFeature.LandOf(account, land);
            for (var stage = FirstStage; stage < FirstStage + 4; stage++) landProgress.RecordVictory(stage, questMask: 7);
            // As in the campaign case, an earlier claim on the same account must not block this
            // one.
            landProgress.ClaimedStarRewardMasks.Clear();
        }, () => CampaignHandler.ClaimStarReward(land, FirstStage / 100, 0))),
        Case(OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, (_, account) =>
        {
            var campaign = account.Get<PlayerCampaign>();
            // The loop ends at FirstStage + 3, which is the stage whose artifact the case claims,
            // so that stage counts as won.
            for (var stage = FirstStage; stage < FirstStage + 4; stage++) campaign.RecordVictory(stage, questMask: 1);
            // Cleared after the victories, so that the artifact of the last stage counts as not
            // yet found.
            campaign.ArtifactStageIds.Clear();
        }, () => CampaignHandler.ClaimHiddenArtifact(FirstStage + 3)),

        // One hero's land. The lands of the other heroes work the same way.
        Case(HeroLand.StartRequest, Give(MoneyType.Stamina, 500), () => StartLandStage(() => { })),
        Case(HeroLand.WinRequest, Give(MoneyType.Stamina, 500),
            () => StartLandStage(() => CampaignHandler.ReportVictory(CreateLandResult(stars: 5), _ => { }, FailOnRefusal))),
        Case(OpCode.CAMPAIGN_WATCH_ADS_REWARD, PrepareAdReward, () => StartLandStage(() => CampaignHandler.ReportVictory(
            CreateLandResult(stars: 7), _ => CampaignHandler.MultiplyGold(FirstStage, isAdSkipped: false, _ => { }), FailOnRefusal))),
        Case(HeroLand.LoseRequest!.Value, Give(MoneyType.Stamina, 500),
            () => StartLandStage(() => CampaignHandler.ReportDefeat(CreateLandResult(stars: 0), () => { }, FailOnRefusal))),
        Case(HeroLand.ReviveRequest!.Value, (server, account) =>
        {
            // Stamina pays for starting the stage in this land, and gems pay for the revival that
            // follows in the callback.
            Give(MoneyType.Stamina, 500)(server, account);
            Give(MoneyType.Gem, 1000)(server, account);
        }, () => StartLandStage(() =>
            CampaignHandler.PayForRevival(new(HeroLand, FirstStage), hasWatchedAd: false, isAdSkipped: false, () => { }, FailOnRefusal))),
        Case(HeroLand.HeroBonusRequest!.Value, (server, account) =>
        {
            // The bonus belongs to the hero of this land, so the account must own that hero. One
            // that is already unlocked isn't given again.
            if (!account.Heroes.IsUnlocked(HeroLand.HeroId)) Give(ResourceType.Hero, HeroLand.HeroId, 1)(server, account);
            // Two stages have earned the bonus and one of them is already claimed, so exactly one,
            // FirstStage + 2, is left. This also covers that a claim skips what was claimed
            // before.
            var landProgress = SeasonFeature.LandOf(account, HeroLand);
            (landProgress.EarnedHeroBonusStages, landProgress.ClaimedHeroBonusStages) = ([FirstStage, FirstStage + 2], [FirstStage]);
        }, () => CampaignHandler.ClaimBonusReward(HeroLand, () => { }, () => { })),

        // Arena
        Case(OpCode.ARENA_OPPONENT_FIND, PrepareArena, () => FindOpponent(_ => { })),
        Case(OpCode.ARENA_OPPONENT_CHANGE, PrepareArena,
            () => FindOpponent(_ => ArenaHandler.ChangeOpponent(hasWatchedAd: false, isAdSkipped: false, () => { }))),
        Case(OpCode.ARENA_PLAY, PrepareArena, () => FindOpponent(opponent => ArenaHandler.RequestDuel(opponent, () => { }, FailOnRefusal))),
        Case(OpCode.ARENA_COMPLETE, PrepareArena, () => FindOpponent(opponent => ArenaHandler.RequestDuel(
            opponent, () => ArenaHandler.ReportResult(opponent, isWin: true, new InGameStatisticsMessage(), _ => { }, FailOnRefusal), FailOnRefusal))),
        Case(OpCode.ARENA_BUY_TICKET, PrepareArena, ArenaHandler.BuyTicket),
        Case(OpCode.ARENA_WATCH_ADS_TICKET, PrepareArena, () => ArenaHandler.EarnTicketByAd(isAdSkipped: false)),
        Case(OpCode.ARENA_SHOP_BUY, PrepareArena,
            () => ShopHandler.RequestPack(PackFamily.ArenaShop,
                AssetPaths.ArenaShopData.Get()!.Packs.First(pack => pack.PaymentMethod == PaymentMethod.GameCurrency))),

        // Survival
        Case(OpCode.SURVIVAL_PLAY, PrepareSurvival, () => SurvivalHandler.StartRun(_ => { }, FailOnRefusal)),
        Case(OpCode.SURVIVAL_SAVE, PrepareSurvival,
            () => SurvivalHandler.StartRun(start => SurvivalHandler.SaveProgress(CreateSurvivalInfo(start)), FailOnRefusal)),
        Case(OpCode.SURVIVAL_COMPLETE, PrepareSurvival,
            () => SurvivalHandler.StartRun(start => SurvivalHandler.ReportResult(CreateSurvivalInfo(start), _ => { }, FailOnRefusal), FailOnRefusal)),
        Case(OpCode.SURVIVAL_UPGRADE_TALENT, PrepareSurvival, () => SurvivalHandler.LearnTalent(1)),
        Case(OpCode.SURVIVAL_RESET_TALENT, (server, account) =>
        {
            // Has to come first: it clears the talents, and would otherwise remove the level that
            // the next line sets.
            PrepareSurvival(server, account);
            // Gives the reset something to undo: two levels of talent 1.
            account.Get<PlayerSurvival>().TalentLevels[1] = 2;
        }, SurvivalHandler.ResetTalents),
        Case(OpCode.SURVIVAL_BUY_TICKET, PrepareSurvival, SurvivalHandler.BuyTicket),
        Case(OpCode.SURVIVAL_WATCH_ADS_TICKET, PrepareSurvival, SurvivalHandler.EarnTicketByAd),

        // Survival 2
        Case(OpCode.SURVIVAL_RANDOM_PLAY, PrepareSurvival, () => Survival2Handler.StartRun(1, () => { })),
        Case(OpCode.SURVIVAL_RANDOM_WIN, PrepareSurvival, () => WinWave(() => { })),
        Case(OpCode.SURVIVAL_RANDOM_LOSE, PrepareSurvival,
            () => Survival2Handler.StartRun(1, () => Survival2Handler.ReportDefeat(() => { }, FailOnRefusal))),
        Case(OpCode.SURVIVAL_RANDOM_CONTINUE, PrepareSurvival, () => WinWave(() => Survival2Handler.StartNextWave(2, () => { }, FailOnRefusal))),
        Case(OpCode.SURVIVAL_RANDOM_LEAVE, PrepareSurvival, () => WinWave(Survival2Handler.LeaveRun)),
        Case(OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, PrepareSurvival,
            () => WinWave(() => Survival2Handler.PickBuffCard(DataAccountPlayer.PlayerSurvival2!.OfferedCardIds[^1], 1, () => { }, FailOnRefusal))),
        Case(OpCode.SURVIVAL_RANDOM_WATCH_AD_REGEN_HEALTH, (server, account) =>
        {
            // Has to come before the run is filled in, as it restarts the run and sets the saved
            // wave to 0.
            PrepareSurvival(server, account);
            // Describes a run paused at wave 5 with 3000 health left and an ad healing still
            // unused, which is the state that HealByAd needs.
            var run = account.Get<PlayerSurvival2>();
            (run.SavedWave, run.SavedHealth, run.HasUnusedAdHealing) = (5, 3000, true);
        }, () => Survival2Handler.HealByAd(isAdSkipped: false)),

        // Dungeons and tower
        Case(OpCode.DAILY_DUNGEON_PLAY, PrepareDungeon, () => DailyDungeonHandler.StartDailyDungeon(1, DifficultyLevel.Hard, _ => { }, FailOnRefusal)),
        Case(OpCode.DAILY_DUNGEON_COMPLETE, PrepareDungeon,
            () => DailyDungeonHandler.StartDailyDungeon(1, DifficultyLevel.Hard, _ => DailyDungeonHandler.ReportResult(
                new DungeonResultMessage { DungeonId = 1, Difficulty = 2, IsWin = 1, HeroIds = [0] }, _ => { }, FailOnRefusal, FailOnRefusal),
                    FailOnRefusal)),
        Case(OpCode.DAILY_DUNGEON_COMPLETE, PrepareDungeon,
            () => DailyDungeonHandler.StartDailyDungeon(1, DifficultyLevel.Hard, _ => DailyDungeonHandler.ReportResult(
                new DungeonResultMessage { DungeonId = 1, Difficulty = 2, HeroIds = [0] }, _ => FailOnRefusal(), () => { }, FailOnRefusal),
                    FailOnRefusal)),
        Case(OpCode.SKIP_DUNGEON, PrepareDungeon, () => DailyDungeonHandler.SkipDailyDungeon(1, DifficultyLevel.Normal, [0], () => { })),
        Case(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, PrepareNothing, () => DailyDungeonHandler.EarnTicketByAd(1, isAdSkipped: false)),
        Case(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, PrepareBossTrial, () => BossTrialHandler.StartBossTrial(DifficultyLevel.Normal, _ => { }, FailOnRefusal)),
        Case(OpCode.EVENT_TRIAL_BOSS_BATTLE, PrepareBossTrial,
            () => BossTrialHandler.StartBossTrial(DifficultyLevel.Normal, _ => BossTrialHandler.ReportResult(
            new BossTrialResultMessage { Difficulty = 1, DurationSeconds = 70, BossDamageFraction = 1, CompletedQuests = [2, 4] }, _ => { }, FailOnRefusal),
                FailOnRefusal)),
        Case(OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, PrepareExpedition, () => StartExpedition(_ => { })),
        Case(OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE, PrepareExpedition,
            () => StartExpedition(end => ExpeditionHandler.ReportVictory(end, _ => { }, FailOnRefusal))),
        Case(OpCode.EVENT_EXPEDITION_CHALLENGE_LOSE, PrepareExpedition,
            () => StartExpedition(end => ExpeditionHandler.ReportDefeat(end, () => { }, FailOnRefusal))),
        Case(OpCode.RE_ROLL_ITEM_MAP, PrepareExpedition,
            () => ExpeditionHandler.RerollDestination(DataAccountPlayer.PlayerInventory!.ExpeditionMaps[^1].UId, () => { })),
        Case(OpCode.TOWER_PLAY, PrepareTower, () => StartTower(() => { })),
        Case(OpCode.TOWER_WIN, PrepareTower,
            () => StartTower(() =>
                TowerHandler.ReportVictory(5, DifficultyLevel.Hard, new TowerResultMessage { HighestCombo = 99 }, [0], _ => { }, FailOnRefusal))),
        Case(OpCode.TOWER_LOSE, PrepareTower, () => StartTower(() => TowerHandler.ReportDefeat(new TowerResultMessage(), [0], () => { }, FailOnRefusal))),
        Case(OpCode.TOWER_WIN_ADS, PrepareTower, () => StartTower(() => TowerHandler.ReportVictory(
            5, DifficultyLevel.Hard, new TowerResultMessage(), [0],
            _ => TowerHandler.DoubleReward(DifficultyLevel.Hard, 5, isAdSkipped: false, _ => { }, FailOnRefusal), FailOnRefusal))),

        // Friends and chat
        Case(OpCode.FRIEND_POINT_CLAIM, PrepareNothing, () => FriendInteractsHandler.ClaimPoints([FriendId], () => { })),
        Case(OpCode.FRIEND_POINT_SEND, PrepareNothing, () => FriendInteractsHandler.SendPoints([FriendId], () => { })),
        Case(OpCode.FRIEND_DELETE, PrepareNothing, () => FriendInteractsHandler.DeleteFriend(FriendId, () => { })),
        Case(OpCode.FRIEND_REQUEST_ADD, PrepareNothing, () => FriendInteractsHandler.SendRequest(StrangerId, () => { })),
        Case(OpCode.FRIEND_REQUEST_CANCEL, (_, account) => account.Get<PlayerFriendBox>().OutgoingRequests = [StrangerId],
            () => FriendInteractsHandler.CancelRequest(StrangerId, () => { })),
        Case(OpCode.FRIEND_REQUEST_MANAGE, PrepareNothing,
            () => FriendInteractsHandler.AnswerRequests(isAccepted: false, [DataAccountPlayer.PlayerFriendBox!.IncomingRequests.Keys.First()], () => { })),
        Case(OpCode.CHAT_PUBLIC_SEND, PrepareNothing, () => ChatHandler.SendPublicMessage("hello", () => { })),
        Case(OpCode.CHAT_PRIVATE_SEND, PrepareNothing, () => ChatHandler.SendPrivateMessage("hello", FriendId, () => { })),

        // Guild
        Case(OpCode.GUILD_CREATE, Give(MoneyType.Gem, 500), () => GuildHandler.Create("Somebody's", 1, isPublic: false, "We are few.", () => { })),
        Case(OpCode.GUILD_INFO_CHANGE, PrepareNothing, () => GuildHandler.ChangeInfo(2, "We are more.")),
        Case(OpCode.GUILD_LEAVE, PrepareNothing, GuildHandler.Leave),
        Case(OpCode.GUILD_AUTO_JOIN, (_, account) => account.Get<PlayerGuild>().LastLeaveTime = 0, GuildHandler.JoinAny),
    ];

    /// <summary>
    /// Requests without a test case here: they don't change accounts, work like others, have tests of their own, or are
    /// only for developers.
    /// </summary>
    public static IEnumerable<OpCode> ExcludedRequests =>
    [
        OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET, OpCode.RANKING_GET_DATA, OpCode.HISTORY_LIST_GET, OpCode.EVENT_TRIAL_BOSS_QUEST,
        OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET,
        .. Land.EventLands.Select(land => land.StarRewardRequest), .. Land.All.Skip(1).Select(land => land.HeroBonusRequest).OfType<OpCode>(),
        .. Land.All.Skip(1).SelectMany(land => (OpCode[])[land.StartRequest, land.WinRequest, land.LoseRequest!.Value, land.ReviveRequest!.Value]),
        OpCode.DELETE_ACCOUNT, OpCode.FAKE_DATA, OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD,
        OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN, OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN, OpCode.FAKE_EVENT_EASTER_BOX_NUMBER,
        OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE, OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE,
        OpCode.FRIEND_SEARCH, OpCode.FRIEND_SEARCH_RECOMMENDATION, OpCode.CHAT_SUBSCRIBE, OpCode.CHAT_UNSUBSCRIBE, OpCode.CHAT_PRIVATE_READ,
        OpCode.GUILD_SEARCH, OpCode.GUILD_SEARCH_RECOMMENDATION, OpCode.GUILD_MEMBER_MAIN_MENU_HERO_GET, OpCode.GUILD_REQUEST_JOIN,
        OpCode.GUILD_MEMBER_KICK, OpCode.GUILD_MEMBER_PROMOTE, OpCode.GUILD_APPLICATION_MANAGE, OpCode.GUILD_ALL_APPLICATION_REJECT,
        OpCode.GUILD_WAR_STAGE_PLAY, OpCode.GUILD_WAR_STAGE_COMPLETE, OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, OpCode.GUILD_WAR_START_TIME_SELECT,
    ];

    /// <summary>Requests that the client doesn't send yet. They need a test case as soon as it does.</summary>
    public static IEnumerable<OpCode> UnusedRequests =>
    [
        OpCode.SHOP_PURCHASE_SKIN_PACK,
    ];

    /// <summary>
    /// Replaces the text that a record generates, which would also print the two delegates. Several
    /// cases can share an op code, as those of CHEST_GACHA_OPEN do, so the text doesn't identify a
    /// case.
    /// </summary>
    public override string ToString() => OpCode.ToString();

    /// <summary>
    /// Only stores the two delegates. Calls such as Give(...) or PrepareForge(level: 3) do run
    /// while the list is built, but they just return a closure, so no account changes before
    /// Prepare is invoked.
    /// </summary>
    private static RequestTestCase Case(OpCode opCode, Action<GameServer, Account> prepare, Action ask) => new(opCode, prepare, ask);

    /// <summary>
    /// An empty method instead of null, so that Prepare can be invoked for all cases without a
    /// check.
    /// </summary>
    private static void PrepareNothing(GameServer server, Account account) { }

    /// <summary>
    /// Assert.Fail throws, so a refusal shows up at the callback instead of leaving the flow
    /// silently unfinished. The case of a lost dungeon uses it the other way round: there the
    /// victory callback fails the test, and the defeat callback is the expected one.
    /// </summary>
    private static void FailOnRefusal() => Assert.Fail("refused");

    /// <summary>
    /// Returns a preparation step and gives nothing by itself. Inside another preparation the
    /// result must be invoked, as in Give(...)(server, account); without the second pair of
    /// parentheses the code still compiles but has no effect.
    /// </summary>
    private static Action<GameServer, Account> Give(ResourceType type, int id, int count) =>
        (server, account) => server.Treasury.Give(account, new Resource(type, id, count));

    /// <summary>
    /// Money is a resource whose id is the number of its MoneyType: Give(MoneyType.Gem, 5000)
    /// becomes a Resource of type Money with the id (int)MoneyType.Gem and the count 5000.
    /// </summary>
    private static Action<GameServer, Account> Give(MoneyType money, int amount) => Give(ResourceType.Money, (int)money, amount);

    /// <summary>Makes sure that a pack is for sale: removes its unique rewards from the account, and opens its offer for the player.</summary>
    private static Action<GameServer, Account> MakeAvailable(PackFamily family, PurchasePack pack) => (server, account) =>
    {
        // Set in both directions, as a pack for another segment needs false. It comes before the
        // check below, which looks at the account's context.
        account.Info.IsFreeUser = pack.Segment == CustomerSegment.FreeUser;
        // Any number other than 0 means that the pack can be bought already, and then the account
        // keeps its rewards and offers as they are.
        if (family.RemainingPurchasesOf(pack, server.ContextOf(account)) != 0) return;
        // Ignores as many purchases as the account has made, for example 3 of 3, so that none is
        // left to count against the first offer.
        account.Get<PlayerShop>().PurchasesIgnoredByFirstOffer = account.Get<PlayerStatistics>().PurchaseCount;
        // Enters the same start time for both kinds of timed offers without asking which of them
        // sells this pack.
        account.Get<PlayerFlashSale>().StartTimes[pack.Id] = account.Get<PlayerSpecialOffer>().OpeningTimes[pack.Id] = server.Now;
        // A shop that belongs to a live event sells only while that event runs, so the event is
        // looked up by its shops. For the other families there is no match and this step is
        // skipped.
        if (LiveEvents.All.Values.FirstOrDefault(liveEvent => liveEvent.Shops.Contains(family)) is { } liveEvent)
        {
            server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            // Makes this another run of the event, although no time has passed.
            server.DeveloperEvents[liveEvent.Type].Season--;
        }
        // A costume or hero can be owned only once, and owning it would keep the pack from being
        // sold. Rewards of other types stay in the account.
        foreach (var reward in pack.Rewards)
            if (reward.Type == ResourceType.Costume) account.Bag.Costumes.Remove(reward.Id);
            else if (reward.Type == ResourceType.Hero) account.Heroes.Heroes.RemoveAll(hero => hero.HeroId == reward.Id);
    };

    /// <summary>
    /// Starting the fight costs stamina, which the event's preparation doesn't include.
    /// </summary>
    private static void PrepareBossTrial(GameServer server, Account account)
    {
        PrepareEvent(LiveEvents.BossTrial)(server, account);
        Give(MoneyType.Stamina, 100)(server, account);
    }

    private static void PrepareExpedition(GameServer server, Account account)
    {
        PrepareEvent(LiveEvents.ExpeditionChallenge)(server, account);
        Give(MoneyType.Stamina, 100)(server, account);
        // Map 3 is granted after the event has started. The client's code doesn't know its unique
        // id, so the cases pick the last map of the inventory.
        server.Rewards.Grant(account, [new Resource(ResourceType.EventExpeditionMap, 3, 1)]);
    }

    /// <summary>
    /// Starts an expedition and passes on a result message that already names the map and the hero,
    /// so that the victory and defeat cases only have to report it.
    /// </summary>
    private static void StartExpedition(Action<ExpeditionResultMessage> onStarted)
    {
        // The last map is the one that PrepareExpedition has granted. Holding it in a local makes
        // the result name the same map, even if the inventory changes once the expedition has
        // started. Throws if there is no map.
        var map = DataAccountPlayer.PlayerInventory!.ExpeditionMaps[^1];
        ExpeditionHandler.StartExpedition(map,
            _ => onStarted(new ExpeditionResultMessage { MapUid = map.UId, MapRarity = map.Id, HeroIds = [0] }), FailOnRefusal);
    }

    private static void PrepareDungeon(GameServer server, Account account)
    {
        // Crystal tickets pay for playing dungeon 1, and skip tickets for skipping it. Two of each
        // are more than a case uses.
        foreach (var ticket in (MoneyType[])[MoneyType.DungeonCrystalTicket, MoneyType.SkipTicket]) Give(ticket, 2)(server, account);
        // Opens dungeon 1 up to difficulty 2, which is what the results report for
        // DifficultyLevel.Hard. Otherwise the cases that play on Hard would be refused.
        account.Get<PlayerDailyDungeon>().UnlockedDifficulties[1] = 2;
    }

    /// <summary>
    /// Hero 3 is the second hero throughout the cases. An account that already has this hero stays
    /// unchanged.
    /// </summary>
    private static void AddSecondHero(GameServer server, Account account)
    {
        if (!account.Heroes.IsUnlocked(3)) Give(ResourceType.Hero, 3, 1)(server, account);
    }

    /// <summary>Prepares two heroes without upgrades, and the currency to upgrade them.</summary>
    private static void PrepareHeroUpgrades(GameServer server, Account account)
    {
        // Comes before the loop, so that a newly given hero 3 is brought to the same state as the
        // others.
        AddSecondHero(server, account);
        foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.SoulUpgrade, MoneyType.Gem]) Give(money, 100_000)(server, account);
        // Resets all heroes of the account, not only the two that the cases use, so upgrades from
        // earlier cases don't carry over. Level 20 leaves room for the nine upgrades that the
        // reset cases buy.
        foreach (var hero in account.Heroes.Heroes)
        {
            (hero.Level, hero.StatUpgradeLevels) = (20, []);
            // Must forget the learned skills too: a hero who already had skill 3 could not learn
            // skill 2, and the upgrade case would fail at its assertion.
            hero.ResetSkills(server.RuleBook.Skills);
        }
    }

    private static void PrepareTraining(GameServer server, Account account)
    {
        // The running training belongs to hero 3, so that the case that starts a training with
        // hero 0 has to replace another hero.
        AddSecondHero(server, account);
        var campaign = account.Get<PlayerCampaign>();
        // A stage can serve for training once it is won. The training then starts 3600 seconds
        // before the server's present time, so an hour of rewards is ready to be claimed.
        campaign.RecordVictory(FirstStage, questMask: 1);
        (campaign.PlayerTraining.HeroId, campaign.PlayerTraining.StageId, campaign.PlayerTraining.StartTime) = (3, FirstStage, server.Now - 3600);
    }

    private static void PrepareWeapon(GameServer server, Account account)
    {
        // Empties the equipment of hero 0, so that the weapon slot is free and no piece with the
        // same id from an earlier case is still worn.
        account.Heroes.GetPlayerHero(0)!.Equipment.Clear();
        // Keeps the id unique when several cases prepare the weapon on one account. Other gear in
        // the bag stays, unlike in PrepareForge.
        account.Bag.Equipments.RemoveAll(piece => piece.UId == GearUid);
        account.Bag.Equipments.Add(new EquipmentPiece { UId = GearUid, Id = 1001 });
    }

    /// <summary>Prepares two equal pieces of gear, and all resources that the forge can use on them.</summary>
    private static Action<GameServer, Account> PrepareForge(int level) => (server, account) =>
    {
        // Covers what the forge cases spend, from enhancing to rerolling, so that they differ only
        // in the level of the gear.
        foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.Gem, MoneyType.AwakenStone, MoneyType.PuriStone, MoneyType.ReAwakenStone,
            MoneyType.DygitStone]) Give(money, 9000)(server, account);
        // The upgrade case uses five crystals of id 3 and has nine to take them from.
        Give(ResourceType.EnhanceCrystal, 3, 9)(server, account);
        Give(ResourceType.Rune, RuneId, 9)(server, account);
        // Removes all gear from the bag, so that it holds exactly the two pieces added below and
        // their ids can't clash with older ones.
        account.Bag.Equipments.Clear();
        // The pieces share id and level, so that they can be fused. Their first socket is empty
        // for inserting a rune, and the second, at index 1, holds the rune that the removal case
        // takes out. The bonuses give the rerolls something to replace. The cases pass level 3 for
        // enhancing and runes, and level 20 for fusing, awakening and rerolling.
        for (var i = 0; i < 2; i++)
            account.Bag.Equipments.Add(new EquipmentPiece
            {
                UId = GearUid + i, Id = 2003, Level = level, Sockets = [Runes.EmptySocket, RuneId], Bonuses = [RolledBonus.Create(3, 50)],
                AwakeningBonus = RolledBonus.Create(1, 0.02f),
            });
    };

    /// <summary>Prepares two pets in the collection and one with a hero, and all resources that pets can use.</summary>
    private static void PreparePets(GameServer server, Account account)
    {
        Give(MoneyType.Gold, 90_000)(server, account);
        Give(MoneyType.Gem, 9000)(server, account);
        // Five eggs of id 4, of which the case opens three.
        Give(ResourceType.PetEgg, 4, 5)(server, account);
        // Nine pieces of food of id 3, of which the upgrade case feeds four.
        Give(ResourceType.FoodPet, 3, 9)(server, account);
        // Replaces the whole list instead of adding to it, so the pets of earlier cases vanish and
        // the ids stay unique. Upgrading the first pet uses up the second one, and the selling
        // case sells both.
        account.Pets.UnassignedPets = [new Pet { UId = PetUid, PetId = 3, Level = 1 }, new Pet { UId = PetUid + 1, PetId = 0, Level = 1 }];
        // Gives the unequip case a pet to take off. Its id differs from the two in the collection,
        // so that equipping pet 700 is a real change.
        account.Heroes.GetPlayerHero(0)!.Pets = [new Pet { UId = PetUid + 2, PetId = 1, Level = 1 }];
    }

    /// <summary>
    /// With gold 0 the mail has no attachments, for reading and deleting. Any other amount becomes
    /// one money attachment, for example 70 for the claim case.
    /// </summary>
    private static Action<GameServer, Account> PrepareMail(int gold) => (_, account) =>
    {
        var mails = account.Get<PlayerMailbox>().GeneralMails;
        // Earlier cases may have left a mail with this id in another state, and requests name
        // mails by id.
        mails.RemoveAll(mail => mail.Id == "mail");
        mails.Add(new PlayerMail { Id = "mail", ResourceRewards = gold == 0 ? [] : [new MailAttachment { Type = ResourceType.Money, Amount = gold }] });
    };

    /// <summary>
    /// The function selects which set of quests is meant, so that quests, achievements and arena
    /// achievements share this preparation. Quest 1 must exist there, or the lookup throws. The
    /// single claims also name quest 1.
    /// </summary>
    private static Action<GameServer, Account> CompleteQuest(Func<Account, Dictionary<int, QuestProgress>> quests) =>
        (_, account) => quests(account)[1].State = QuestState.Done;

    /// <summary>
    /// Buys a pack in the way its payment method asks for. A pack from the store goes to
    /// RequestDelivery with purchase data made up here. Each purchase gets a new GUID, so that none
    /// looks like a repeat of an earlier one, and the callback checks that the delivery succeeds.
    /// </summary>
    private static void Buy(PackFamily family, PurchasePack pack)
    {
        if (pack.PaymentMethod != PaymentMethod.Store) ShopHandler.RequestPack(family, pack);
        else ShopHandler.RequestDelivery(
            family, pack, new PurchaseParams(0, pack.Id, pack.StoreProductId, Guid.NewGuid().ToString(), 0, "", IsTest: false),
            code => Assert.Equal(LogicCode.SUCCESS, code));
    }

    /// <summary>
    /// Looks the chest up in the client's table of shop chests, which also has chest 10 of the
    /// lunar new year event. The drawn rewards are ignored.
    /// </summary>
    private static void OpenChest(int chest, bool isSingle) => ChestHandler.Open(AssetPaths.ShopChests.Get()!.GetChest(chest)!, isSingle, (_, _) => { });

    /// <summary>Starts the event, completes its quests and gives the player its currency.</summary>
    private static Action<GameServer, Account> PrepareEvent(LiveEvent liveEvent, PaymentMethod paymentMethod = PaymentMethod.Free, EventClaim? claim = null) =>
        (server, account) =>
    {
        // The event has to be started before its progress is fetched below, since all further
        // steps edit that progress.
        var events = server.Feature<LiveEventFeature>();
        // Only events that have run for some days have missed rewards, which cost something.
        events.StartForDeveloper(account, liveEvent, day: paymentMethod == PaymentMethod.Free ? 0 : 2);
        var progress = events.FindProgress(account, liveEvent).Progress;
        // One million is meant to be more than any threshold of the event. The cast stands inside
        // the loop, so the progress of an event without scored actions needn't be a counter.
        foreach (var action in liveEvent.ScoredActions) ((IEventCounter)progress!).CountAction(action, 1_000_000);
        // Marks the quests of all quest claims as done, not just those of the claim under test, so
        // that bulk claims find them too.
        foreach (var quest in liveEvent.Claims.OfType<QuestClaim>().SelectMany(claim =>
            claim.SelectQuests(progress!).QuestProgress.Values)) quest.State = QuestState.Done;
        // Must follow the loop above: for the premium claim of the arena quests it changes the
        // state from done to claimed, which the loop would overwrite.
        FulfilRequirements(progress, claim);
        // Puts all cells into state 1, so that each line of the board is complete, whichever one a
        // case claims.
        if (progress is IBingoBoard board)
            for (var cell = 0; cell < BingoLines.CellCount; cell++) board[cell]!.State = 1;
        if (progress is PlayerEventValentineMazeOfLove maze)
        {
            maze.MazeProgress.SelectedMainRewardId = 1001;
            // Opens the cells 8 to 15. Cell 7, just before them, stays closed for the case that
            // opens a card there.
            for (var cell = 8; cell < 16; cell++) maze.MazeProgress.OpenedRewardIds[cell] = 1;
        }
        // With premium unlocked and level 5 reached, claims of the premium track find a ready step
        // as well as those of the free track.
        if (progress is IPass pass)
        {
            pass.UnlockPremium(packId: 1);
            pass.Level = 5;
        }
        // Gems are given for all events. The check skips the second entry for events without a
        // currency of their own.
        foreach (var money in (MoneyType[])[MoneyType.Gem, liveEvent.EventCurrency])
            if (money != MoneyType.None) Give(money, 10_000)(server, account);
    };

    /// <summary>Fulfils the requirements of rewards that need more than completed quests.</summary>
    private static void FulfilRequirements(object? progress, EventClaim? claim)
    {
        // The type of the progress selects the event, and some cases apply only to a certain kind
        // of claim, since their changes would get in the way of the other claims. Without a claim,
        // as for shops and bulk claims, those cases are skipped. Events that aren't listed need
        // nothing more.
        switch (progress)
        {
            case PlayerEventOnlineTime online: online.SecondsOnlineToday = 10_000; break;
            case PlayerEventArenaCard card: card.IsBought = true; break;
            case PlayerEventStarterAccumulation trees: trees.PurchaseTreeDays = 1; break;
            // The gift comes after the daily rewards, so seven days count as claimed. For the
            // daily claims themselves, this would leave nothing to claim.
            case PlayerEventFestivalCheckIn days when claim is GiftClaim: days.ClaimedDayCount = 7; break;
            case PlayerEventEasterCheckIn days
                when claim is GiftClaim: (days.IsBought, days.PremiumRewards) = (true, [new Resource(ResourceType.Money, (int)MoneyType.Gem, 5)]); break;
            // The premium reward of a quest follows its normal one, so the quests must be claimed
            // already and the card must be bought.
            case PlayerEventArenaQuest quests when claim is PremiumQuestClaim:
                quests.HasCard = true;
                foreach (var quest in quests.QuestProgress.Values) quest.State = QuestState.Claimed;
                break;
            case PlayerEventArmoury collection:
                // Nine pieces with the keys 0 to 8, each with its own key as the value.
                collection.FoundPieces[(int)RarityType.Epic] = Enumerable.Range(0, 9).ToDictionary(index => index);
                // Both rarities refer to the same dictionary, so a change made through one is seen
                // through the other.
                collection.FoundPieces[(int)RarityType.Rare] = collection.FoundPieces[(int)RarityType.Epic];
                break;
        }
    }

    /// <summary>
    /// Needs a pack on sale that lets the player choose items, and throws if there is none. So the
    /// preparation must have opened the offer.
    /// </summary>
    private static void SelectPackItems(PackFamily family)
    {
        var pack = family.Packs.OnSale(PlayerContext.Local).First(pack => pack.SelectionCount > 0);
        // Chooses the first items by number: a selection count of 3 gives 1, 2 and 3.
        ShopHandler.SelectItems(family, pack, [.. Enumerable.Range(1, pack.SelectionCount)], () => { }, FailOnRefusal);
    }

    /// <summary>
    /// The preparation changes the event on the server only, so the client asks for the progress
    /// first and acts in the callback. Without this, ReadySteps and the like would work on outdated
    /// progress. The event must be active by then, or reading its context throws.
    /// </summary>
    private static void RefreshEvent(LiveEvent liveEvent, Action<EventContext> onRefreshed) =>
        LiveEventRequests.RequestProgress(liveEvent, _ => onRefreshed(liveEvent.ActiveContext!.Value));

    /// <summary>
    /// Requests about the end of a stage only make sense after its start, so they are sent from the
    /// callback of the start request.
    /// </summary>
    private static void StartStage(Action end) => CampaignHandler.StartStage(FirstStage, hasWatchedAd: false, _ => end());

    /// <summary>
    /// Does the same as StartStage for the chosen hero's land, and fails the test if the server
    /// refuses the start.
    /// </summary>
    private static void StartLandStage(Action onStarted) =>
        CampaignHandler.StartStage(new(HeroLand, FirstStage), hasWatchedAd: false, _ => onStarted(), FailOnRefusal);

    /// <summary>
    /// Floor 5 on Hard is the next one after the floor that PrepareTower completes, and the results
    /// have to name the same floor and difficulty.
    /// </summary>
    private static void StartTower(Action onStarted) => TowerHandler.StartTower(5, DifficultyLevel.Hard, [0], _ => onStarted(), FailOnRefusal);

    private static void PrepareTower(GameServer server, Account account)
    {
        Give(MoneyType.Stamina, 500)(server, account);
        // Floor 4 counts as completed on Hard, which makes floor 5 available to StartTower.
        account.Get<PlayerTower>().SetCompletedFloor(4, (int)DifficultyLevel.Hard);
    }

    /// <summary>
    /// Serves both survival modes. Besides giving currency it removes what earlier cases have left
    /// behind, so that each case starts without an unfinished run.
    /// </summary>
    private static void PrepareSurvival(GameServer server, Account account)
    {
        foreach (var money in (MoneyType[])[MoneyType.SurvivalTicket, MoneyType.Survival2Ticket, MoneyType.Gem, MoneyType.SurvivalExp])
            Give(money, 5000)(server, account);
        // The reset below sets today's ticket counts to 0, so that buying a ticket or watching an
        // ad for one isn't stopped by a daily limit. It also drops the unfinished run, so that
        // StartRun begins a new one.
        var (survival, run) = (account.Get<PlayerSurvival>(), account.Get<PlayerSurvival2>());
        (survival.AdTicketsToday, survival.BoughtTicketsToday, survival.UnfinishedRun) = (0, 0, null);
        // Lets the case that learns talent 1 start from no talents.
        survival.TalentLevels.Clear();
        run.Restart();
        // The cards and the saved wave are cleared after the restart, so that they are empty
        // whatever the restart itself leaves in them.
        run.ChosenCardIds.Clear();
        run.SavedWave = 0;
    }

    /// <summary>
    /// Continues from the values that the start response gave: the same wave, and a score higher by
    /// 24, so a start score of 100 is reported as 124. The kills, damage and duration are small
    /// amounts that fit such a short run.
    /// </summary>
    private static SurvivalRunMessage CreateSurvivalInfo(SurvivalStartInfo start) =>
        new()
        {
            CurrentWave = start.StartWave, Score = start.StartScore + 24, KillsByEnemy = { [0] = 2 }, DamageByHero = { [0] = 500 }, DurationSeconds = 4
        };

    /// <summary>
    /// Starts a run and wins its first wave. The next wave, leaving and the choice of a card are
    /// possible only between waves, so their cases continue from here. The card case takes the last
    /// of the cards offered after this victory.
    /// </summary>
    private static void WinWave(Action onWon) =>
        Survival2Handler.StartRun(1, () => Survival2Handler.ReportVictory(0.6f, clearSeconds: 9, wave: 1, _ => onWon(), FailOnRefusal));

    private static void PrepareArena(GameServer server, Account account)
    {
        // The same 500 of each currency serve all arena cases, whether they spend tickets, coins
        // or gems.
        foreach (var money in (MoneyType[])[MoneyType.PVPTicket, MoneyType.PVPCoin, MoneyType.Gem]) Give(money, 500)(server, account);
    }

    private static void PrepareSkip(GameServer server, Account account)
    {
        // Gives the stamina and the victory that rewards for watching an ad depend on. One case
        // starts a stage with hasWatchedAd set.
        PrepareAdReward(server, account);
        Give(MoneyType.SkipTicket, 2)(server, account);
        // Mask 7 records all three stars. Skipping replays a stage without a fight, so it must
        // have been won before.
        for (var stage = FirstStage; stage < FirstStage + 4; stage++) account.Get<PlayerCampaign>().RecordVictory(stage, questMask: 7);
    }

    private static void PrepareAdReward(GameServer server, Account account)
    {
        Give(MoneyType.Stamina, 500)(server, account);
        // The server's table says which stage must be won before ads multiply the results. Reading
        // it there keeps the preparation right when the configuration changes.
        account.Get<PlayerCampaign>().RecordVictory(server.GetTable(AssetPaths.StageResultAdMultipliers).RequiredStageId, questMask: 1);
    }

    /// <summary>
    /// Passes on the first opponent found, and throws if the list is empty. Changing an opponent,
    /// starting a duel and reporting its result all need a search before them, so their cases are
    /// nested in this callback.
    /// </summary>
    private static void FindOpponent(Action<ArenaOpponentInfo> onFound) =>
        ArenaHandler.FindOpponents(replacesOpponent: false, hasWatchedAd: false, opponents => onFound(opponents[0]), FailOnRefusal);

    /// <summary>
    /// The stars are bits: 7 is all three, 5 is binary 101, that is the first and the third, and 0
    /// goes with a defeat. Land and stage must match what StartLandStage has started.
    /// </summary>
    private static BattleResultMessage CreateLandResult(int stars) => new() { Land = HeroLand, StageId = FirstStage, StarMask = stars, HeroIds = [0] };

    /// <summary>
    /// Leaves the land at its default, for the results of stages started by StartStage.
    /// </summary>
    private static BattleResultMessage CreateResult(int stars) => new() { StageId = FirstStage, StarMask = stars, HeroIds = [0] };
}
