/*
 * Pairs op codes that change an account with a server-side preparation and the client call that is
 * meant to send that request. Prepare works directly on the GameServer and its Account; Ask goes
 * through the client's handlers and reads the client's own copy of the data, so the client has to
 * see the prepared state before Ask runs. Many requests are valid only after an earlier one, so
 * helpers such as Fight, Climb, Challenge and Renew send that first and go on in its callback.
 * Preparations are delegates that can be combined by calling several in a row, and the later ones
 * build on or override the earlier ones. Op codes without a case are listed in Others and Unasked.
 */
namespace Eightfold.Server.Tests;

/// <summary>A request that changes an account, with the state that the server needs for it, and the client's call that sends it.</summary>
internal sealed record EveryRequest(OpCode OpCode, Action<GameServer, Account> Prepare, Action Ask)
{
    /// <summary>
    /// Stage that the campaign, training and hero land cases play. The preparations that need
    /// several victories record First to First + 3, and First / 100 is the number under which the
    /// star rewards of these stages are claimed.
    /// </summary>
    private const int First = CampaignConfig.FirstStage;
    /// <summary>
    /// Unique id of the prepared piece of equipment, not its item id. WithGear also uses Piece + 1
    /// for a second piece, so the two ids must stay free of other uses.
    /// </summary>
    private const int Piece = 9001;
    /// <summary>
    /// Id of a chest item in the bag. The chest numbers passed to Draw are ids of shop gacha packs,
    /// which is another set of numbers.
    /// </summary>
    private const int Chest = 6;
    /// <summary>
    /// Id of the rune that is sold, inserted and combined. WithGear also puts it into a socket of
    /// the prepared gear, so that there is a rune to remove.
    /// </summary>
    private const int Rune = 1001;
    private const int Costume = 101;
    /// <summary>
    /// Unique id of the first prepared pet. WithPets also takes the next two numbers: 701 for the
    /// second pet of the collection and 702 for the pet that a hero carries.
    /// </summary>
    private const int APet = 700;

    /// <summary>
    /// Id of the first friend in the client's friend box. It is read when a request is asked, not
    /// when the list is built, and throws if the box isn't loaded or holds no friend.
    /// </summary>
    private static long Friend => DataAccountPlayer.PlayerFriendBox!.Friends.Keys.First();

    /// <summary>Id of a bot that isn't a friend yet.</summary>
    private static long Stranger => -1_000_200;

    /// <summary>
    /// The hero land that stands for the others in the battle cases. Its op codes are read while
    /// the list is built, and those that are nullable must be set for this land.
    /// </summary>
    private static Land HeroLand => Land.HeroLands[0];

    /// <summary>
    /// Builds a new list on every read. The lambdas run later, but the queries run at once: the
    /// shop part reads DataAccountPlayer.Rules and PlayerContext.Local, so the client's data has to
    /// be loaded before this property is used. An op code can occur several times, as
    /// CHEST_GACHA_OPEN does with different chests and costs, so it can't serve as a unique key for
    /// a case.
    /// </summary>
    public static IEnumerable<EveryRequest> All =>
    [
        // Bag
        // Before the purchases of this list, as they would claim this reward automatically.
        On(OpCode.SHOP_CLAIM_ACCUMULATE, With(MoneyType.VipPoint, 1000), () => ShopHandler.ClaimAccumulation(1)),
        On(OpCode.ITEM_COMBINE_FRAGMENT, With(TypeResources.EquipmentFragment, 1001, 25),
            () => ItemInteractsHandler.CombineFragmentItem(new Resource(TypeResources.EquipmentFragment, 1001, 20), 2, _ => { }, Refused)),
        On(OpCode.OPEN_INVENTORY_CHEST_ITEM, With(TypeResources.ChestItem, Chest, 5),
            () => ItemInteractsHandler.OpenChestItem(new Resource(TypeResources.ChestItem, Chest, 3), _ => { }, Refused)),
        On(OpCode.SELECT_ITEM, With(TypeResources.ItemSelect, 1, 2),
            () => ItemInteractsHandler.ItemSelectReward(1, [ItemRecords.Find(TypeResources.ItemSelect, 1)!.Rewards[0]], Refused)),
        On(OpCode.ITEM_DISMANTLE, With(TypeResources.Rune, Rune, 5),
            () => ItemInteractsHandler.SellItem(new ItemSellMessage { ListRunesIds = { [Rune] = 2 } })),
        On(OpCode.COSTUME_SELL, With(TypeResources.Costume, Costume, 1), () => ItemInteractsHandler.SellCostume(Costume)),
        On(OpCode.ITEM_LOCK, WithPiece, () => ItemInteractsHandler.LockItem(Piece, isLock: true, () => { })),
        On(OpCode.HERO_ITEM_EQUIP, WithPiece, () => HeroInteractsHandler.EquipHeroItem(heroId: 0, EquipmentType.Weapon, Piece)),

        // Heroes
        On(OpCode.HERO_UPGRADE_SKILL, WithGrown, () =>
        {
            // Three separate upgrades of the same skill, so that the deferred work has to cover
            // repeated upgrades and not just a single one.
            for (var i = 0; i < 3; i++) Assert.True(HeroInteractsHandler.UpgradeSkillHero(0, 1));
            // Has to come before the refusal below: skill 3 is refused because skill 2 has been
            // learned.
            Assert.True(HeroInteractsHandler.UpgradeSkillHero(0, 2));
            // A hero can learn only one of two passive skills.
            Assert.False(HeroInteractsHandler.UpgradeSkillHero(0, 3));
            // The upgrades leave work behind that is run later. Running it here makes the request
            // part of this case instead of leaving it to a later moment.
            NetworkController.Instance.Requests.RunDeferred();
        }),
        On(OpCode.HERO_UPGRADE_STAT, WithGrown, () =>
        {
            // Goes through all upgradable stats, so a stat that is added to that list is covered
            // without a change here. WithGrown has emptied the upgrades, so each stat rises from
            // nothing by two levels.
            foreach (var stat in PlayerHero.UpgradableStats) Assert.True(HeroInteractsHandler.UpgradeStatHero(0, stat, levels: 2));
            // Upgrades a second hero as well, so that the deferred work concerns more than one
            // hero. WithGrown makes sure that hero 3 is there.
            Assert.True(HeroInteractsHandler.UpgradeStatHero(3, StatType.Health));
            NetworkController.Instance.Requests.RunDeferred();
        }),
        On(OpCode.HERO_RESET_SKILL, WithGrown, () =>
        {
            // WithGrown has reset the skills, so without this upgrade there would be nothing to
            // take back.
            HeroInteractsHandler.UpgradeSkillHero(0, 1, levels: 9);
            HeroInteractsHandler.ResetSkillHero(0, () => { });
        }),
        On(OpCode.HERO_RESET_STAT, WithGrown, () =>
        {
            // Gives the reset something to undo, as WithGrown leaves the heroes without stat
            // upgrades.
            HeroInteractsHandler.UpgradeStatHero(0, StatType.Health, levels: 9);
            HeroInteractsHandler.ResetStatHero(0, () => { });
        }),
        On(OpCode.HERO_SELL, WithGrown, () => HeroInteractsHandler.SellHero(3)),
        On(OpCode.HERO_BUY, (server, account) =>
        {
            // With only returns a delegate, so a preparation of several steps has to call it with
            // the server and the account.
            With(MoneyType.Gem, 5000)(server, account);
            // The account may own this hero already, and the case has to buy a hero that is
            // missing.
            account.RemoveHero(4);
            // The pack's condition value is used as the campaign stage that must be won before the
            // hero is for sale. Reading it from the table keeps the case valid when the data
            // changes.
            account.Get<PlayerCampaign>().RecordVictory(Loaders.InAppPurchaseHero.Get()!.GetPurchasePack(4)!.Condition.ConditionValue, questMask: 1);
        }, () => HeroPurchaseHandler.BuyHero(4)),
        On(OpCode.CAMPAIGN_TRAIN_BIND, WithTraining, () => TrainingHandler.StartTraining(heroId: 0, First)),
        On(OpCode.CAMPAIGN_TRAIN_CLAIM, WithTraining, () => TrainingHandler.Claim(isWatchAds: true, isSkipAds: false)),

        // Forge
        On(OpCode.ITEM_UPGRADE, WithGear(level: 3),
            () => ForgeRequests.Enhance(new ItemUpgradeMessage { ItemUId = Piece, ListCrystalsIds = { [3] = 5 }, ListItemsUIds = [Piece + 1] }, () => { })),
        On(OpCode.ITEM_EQUIP_RUNE, WithGear(level: 3), () => ForgeRequests.InsertRune(Piece, Rune, () => { })),
        On(OpCode.ITEM_REMOVE_RUNE, WithGear(level: 3), () => ForgeRequests.RemoveRunes(Piece, [1], () => { })),
        On(OpCode.ITEM_COMBINE_RUNE, WithGear(level: 3), () => ForgeRequests.CombineRunes(Rune, () => { })),
        On(OpCode.ITEM_UPGRADE_SLOT, WithGear(level: 3), () => ForgeRequests.EnlargeBag(() => { })),
        On(OpCode.ITEM_FUSE, WithGear(level: 20), () => ForgeRequests.Fuse([Piece, Piece + 1], _ => { })),
        On(OpCode.AWAKEN_ITEM, WithGear(level: 20), () => ForgeRequests.Awaken(new ItemAwakenMessage { ItemUId = Piece }, () => { })),
        .. Enum.GetValues<RollKind>().Select(kind =>
            On(Rerolling.RerollRequestOf(kind), WithGear(level: 20), () => ForgeRequests.Reroll(Piece, kind, () => { }))),
        .. Enum.GetValues<RollKind>().Select(kind => On(Rerolling.ChoiceRequestOf(kind), WithGear(level: 20),
            () => ForgeRequests.Reroll(Piece, kind, () => ForgeRequests.AcceptOrReject(kind, isAccepted: true, () => { })))),

        // Pets
        On(OpCode.EQUIP_PET, WithPets, () => PetHandler.EquipPet(heroId: 0, APet)),
        On(OpCode.UNEQUIP_PET, WithPets, () => PetHandler.UnEquipPet(heroId: 0)),
        On(OpCode.OPEN_PET_EGG, WithPets, () => PetHandler.OpenPetEgg(egg: 4, count: 3, _ => { })),
        On(OpCode.PET_INVENTORY_UPGRADE_SLOT, WithPets, PetHandler.UpgradePetInventorySlot),
        On(OpCode.PET_UPGRADE, WithPets,
            () => PetHandler.UpgradePet(new PetUpgradeMessage { PetUId = APet, ListFoodPetIds = { [3] = 4 }, ListPetUIds = [APet + 1] }, () => { })),
        On(OpCode.PET_THINGS_SELL, WithPets, () => PetHandler.SellPetThings(new PetThingSellMessage { ListPetUIds = [APet, APet + 1] })),

        // Account
        On(OpCode.PLAYER_CHANGE_NAME, With(MoneyType.Gem, 1000), () => AccountDataHandler.SetName("Somebody", _ => { })),
        On(OpCode.PLAYER_CHANGE_AVATAR, (_, account) => account.Info.OwnedAvatars.Add(7), () => AccountDataHandler.SetAvatar(7, () => { })),
        On(OpCode.PLAYER_CHANGE_LANGUAGE, Nothing, () => AccountDataHandler.SetLanguage("vi")),
        On(OpCode.PLAYER_CHANGE_HERO_SHOW, WithHero, () => AccountDataHandler.SetMainHero(3)),
        On(OpCode.PLAYER_CHANGE_TUTORIAL, Nothing, () => AccountDataHandler.ChangeTutorialStep(77, isSkip: false, 0)),
        On(OpCode.PLAYER_CHANGE_PENDING_PURCHASE_STATE, Nothing, () => AccountDataHandler.ChangePendingPurchaseState(2)),
        On(OpCode.HERO_CHANGE_FORMATION, WithHero, () => AccountDataHandler.ChangeListHeroInformation(TypeMode.PVPMode, [3])),
        On(OpCode.PLAYER_BIND_ACCOUNT, Nothing, () => ConnectionHandler.PlayBindAccount(AuthProvider.APPLE, Guid.NewGuid().ToString(), () => { })),

        // Rewards
        On(OpCode.DAILY_REWARD_CLAIM, (_, account) => account.Get<PlayerDailyLogin>().HasUnclaimedReward = true,
            () => DailyLoginHandler.ClaimDailyReward(isWatchAd: true)),
        On(OpCode.WELCOME_BACK_CLAIM_REWARD, (_, account) => account.Info.CanClaimWelcomeBackReward = true,
            () => WelcomeBackHandler.SendWelcomeBackRequest(_ => { })),
        On(OpCode.GIFT_CODE_CLAIM, Nothing, () => GiftCodeHandler.ClaimGiftCode("eightfold", _ => { })),
        On(OpCode.VIDEO_ADS_MAIN_COMPLETE, Nothing, () => AdsHandler.SendHomeAdsRequest(DataAccountPlayer.PlayerAds!.ClaimedAds, isSkipAds: false)),
        On(OpCode.QUEST_CLAIM, Done(account => account.Get<PlayerQuest>().QuestProgress), () => QuestAchievementHandler.ClaimQuest(1)),
        On(OpCode.QUEST_CLAIM_ALL, Done(account => account.Get<PlayerQuest>().QuestProgress), () => QuestAchievementHandler.ClaimAllQuest()),
        On(OpCode.QUEST_LANDMARK_CLAIM, With(MoneyType.QuestPoint, 500), () => QuestAchievementHandler.ClaimLandmark(1)),
        On(OpCode.ACHIEVEMENT_CLAIM, Done(account => account.Get<PlayerAchievement>().AchievementProgress), () => QuestAchievementHandler.ClaimAchievement(1)),
        On(OpCode.ACHIEVEMENT_CLAIM_ALL, Done(account => account.Get<PlayerAchievement>().AchievementProgress),
            () => QuestAchievementHandler.ClaimAllAchievement()),
        On(OpCode.ARENA_ACHIEVEMENT_CLAIM, Done(account => account.Get<PlayerAchievement>().AchievementArenaProgress),
            () => QuestAchievementHandler.ClaimArenaAchievement(1)),
        On(OpCode.ARENA_ACHIEVEMENT_CLAIM_ALL, Done(account => account.Get<PlayerAchievement>().AchievementArenaProgress),
            QuestAchievementHandler.ClaimAllArenaAchievement),
        On(OpCode.VIP_CLAIM_FIRST_TIME_REWARD, With(MoneyType.VipPoint, 2500), () => VipHandler.VipClaimFirstReward(1)),
        On(OpCode.VIP_IAP_CLAIM_DAILY_REWARD, With(MoneyType.VipPoint, 2500),
            () => VipHandler.VipIAPClaimDailyReward(DataAccountPlayer.PlayerBasicInfo!.VipLevel)),
        On(OpCode.VIP_IAA_CLAIM_FIRST_TIME_REWARD, With(MoneyType.VipIaaPoint, 2500), () => VipHandler.VipIAAClaimFirstReward(1)),
        On(OpCode.VIP_CHANGE_DISPLAY_STATUS, With(MoneyType.VipPoint, 2500),
            () => VipHandler.VipChangeDisplayStatus(isShow: !DataAccountPlayer.PlayerBasicInfo!.IsShowVip)),
        On(OpCode.VIP_IAA_CHANGE_DISPLAY_STATUS, With(MoneyType.VipIaaPoint, 2500),
            () => VipHandler.VipIaaChangeDisplayStatus(isShow: !DataAccountPlayer.PlayerBasicInfo!.IsShowVipIaa)),
        On(OpCode.MAIL_READ, WithMail(gold: 0), () => MailInteractsHandler.Read(["mail"])),
        On(OpCode.MAIL_REWARD_CLAIM, WithMail(gold: 70), () => MailInteractsHandler.Claim(["mail"])),
        On(OpCode.MAIL_DELETE, (server, account) =>
        {
            // Adds a mail without rewards, so that no unclaimed reward is involved when it is
            // deleted.
            WithMail(gold: 0)(server, account);
            // WithMail appends its mail at the end of the list, so the last entry is the one to
            // mark as read. This must therefore follow the line above.
            account.Get<PlayerMailbox>().PlayerMails[^1].State = MailState.Read;
        }, () => MailInteractsHandler.Delete(["mail"])),

        // Live events
        .. from live in LiveEvents.All.Values
           from claim in live.Claims
           where !Array.Exists(live.BulkClaims, all => all.OpCode == claim.OpCode)
           select On(claim.OpCode, Staged(live, claim.PaymentMethod, claim),
               () => Renew(live, now => GameEventHandler.Claim(live, claim, claim.ReadySteps(live.Progress!, now).First()))),
        .. from live in LiveEvents.All.Values
           from all in live.BulkClaims
           select On(all.OpCode, Staged(live), () => Renew(live, _ => GameEventHandler.ClaimAll(live, all))),
        On(OpCode.EVENT_TAVERN_REFRESH, Staged(LiveEvents.Tavern), () => Renew(LiveEvents.Tavern, _ => TavernHandler.Refresh())),
        .. from live in LiveEvents.All.Values
           where live.Leveling?.BuyRequest is not null
           select On(live.Leveling!.BuyRequest!.Value, Staged(live), () => Renew(live, _ => GameEventHandler.BuyLevels(live, 8))),
        .. from live in LiveEvents.All.Values
           where live.PrizeWheel is not null
           select On(live.PrizeWheel!.OpCode, Staged(live), () => Renew(live, _ => GameEventHandler.Spin(live, isMultiple: true, _ => { }))),
        .. from live in LiveEvents.All.Values
           from shop in live.Shops
           where shop is { StoreRequest: null, ShopRequest: not null }
           select On(shop.ShopRequest!.Value, Staged(live), () => Renew(live, _ => Buy(shop, shop.Packs.OnSale(PlayerContext.Local).First()))),
        .. from live in LiveEvents.All.Values
           where live.Shop?.Selection is not null
           select On(live.Shop!.Selection!.Request, Staged(live), () => Renew(live, _ => Fill(live.Shop))),

        // Event minigames
        On(OpCode.EVENT_NEW_SERVER_DICE_ROLL, Staged(LiveEvents.Dice), () => Renew(LiveEvents.Dice, _ => EventMinigames.RollDice(_ => { }))),
        On(OpCode.EVENT_VALENTINE_OPEN_CARD, Staged(LiveEvents.MazeOfLove), () => Renew(LiveEvents.MazeOfLove, _ => EventMinigames.OpenCard(7, _ => { }))),
        On(OpCode.EVENT_VALENTINE_MAZE_BUY_KEY, Staged(LiveEvents.MazeOfLove), () => Renew(LiveEvents.MazeOfLove, _ => EventMinigames.BuyKeys(3))),
        On(OpCode.EVENT_VALENTINE_SELECT_WISH_ITEM, Staged(LiveEvents.MazeOfLove),
            () => Renew(LiveEvents.MazeOfLove, now => EventMinigames.SelectBigReward(LiveEvents.MazeOfLove.Player!.Wishes(now).First().Id))),
        On(OpCode.EVENT_SECRET_BOX_OPEN, Staged(LiveEvents.SecretBox), () => Renew(LiveEvents.SecretBox, _ => EventMinigames.OpenSecretBox(_ => { }))),
        On(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_OPEN, Staged(LiveEvents.LunarNewYearGacha),
            () => Renew(LiveEvents.LunarNewYearGacha, _ => Draw(chest: 10, isSingle: true))),
        On(OpCode.EVENT_ENHANCE_SCRAP_CLAIM, (server, account) =>
        {
            // Starts the event and gives gems and the event's currency. The gold and the runes
            // that the chest is fed with aren't part of that and are added below.
            Staged(LiveEvents.HungryChest)(server, account);
            With(MoneyType.Gold, 90_000)(server, account);
            // Nine runes are enough for the request, which feeds four of them and leaves five.
            With(TypeResources.Rune, 3001, 9)(server, account);
        }, () =>
            Renew(LiveEvents.HungryChest,
                now => EventMinigames.Feed(now.Get(Loaders.EventEnhanceScrapData)!.Content[3]!, [], [3001, 3001, 3001, 3001], _ => { }))),

        // Shop
        .. from family in PurchaseFamily.All
           from pack in family.Packs.All(DataAccountPlayer.Rules).Reverse().DistinctBy(pack => pack.PaymentMethod)
           where pack.PaymentMethod == PaymentMethod.Store || family.Packs.OnSale(PlayerContext.Local).Contains(pack)
           let request = family.RequestFor(pack.PaymentMethod)
           where request is not null
           select On(request.Value, pack.PaymentMethod == PaymentMethod.Money ? With(pack.Cost.MoneyType, 10_000) : Without(family, pack),
               () => Buy(family, pack)),
        On(OpCode.STARTER_PACK_2_ITEM_SELECT, (server, account) => account.Get<PlayerStarterPack2>().TimeStart = server.Now,
            () => Fill(PurchaseFamily.StarterPacks2)),
        On(OpCode.STARTER_WEAPON_CHECK_IN_CLAIM, (server, account) => account.Get<PlayerStarterWeapon>().Buy(server.Now), ShopHandler.ClaimStarterWeapon),
        On(OpCode.FLASH_SALE_3_POP_UP, Nothing, () => MainMenuCanvas.Open(MainMenuPanelType.FlashSale3)),
        On(OpCode.SHOP_CLAIM_GROWTH, (_, account) => account.Info.Level = 10, () => ShopHandler.ClaimGrowth(isPremium: true, 10)),
        On(OpCode.WISH_LIST_WEAPON_GACHA, Nothing, () => ChestHandler.Wish([1, 2, 5])),
        On(OpCode.CHEST_GACHA_OPEN, Nothing, () => Draw(chest: 1, isSingle: true)),
        On(OpCode.CHEST_GACHA_OPEN, Nothing, () => Draw(chest: 2, isSingle: true)),
        On(OpCode.CHEST_GACHA_OPEN, With(MoneyType.KeyPremium, 12), () => Draw(chest: 2, isSingle: false)),
        On(OpCode.CHEST_GACHA_OPEN, With(MoneyType.Gem, 10_000), () => Draw(chest: 6, isSingle: false)),
        On(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, (_, account) => account.Info.VipLevel = 10, () => ChestHandler.ClaimProgress(2)),

        // Campaign
        On(OpCode.CAMPAIGN_STAGE_START, With(MoneyType.Stamina, 500), () => CampaignHandler.StartCampaign(First, isWatchAds: false, _ => { })),
        On(OpCode.CAMPAIGN_STAGE_START, WithStars, () => CampaignHandler.StartCampaign(First, isWatchAds: true, _ => { })),
        On(OpCode.CAMPAIGN_SKIP, WithStars, () => CampaignHandler.SkipCampaign(First, [0], () => { })),
        On(OpCode.CAMPAIGN_STAGE_COMPLETE, With(MoneyType.Stamina, 500),
            () => Fight(() => CampaignHandler.CompleteCampaign(Result(stars: 7), _ => { }, Refused))),
        On(OpCode.CAMPAIGN_STAGE_LOSE, With(MoneyType.Stamina, 500), () => Fight(() => CampaignHandler.LoseCampaign(Result(stars: 0), () => { }, Refused))),
        On(OpCode.CAMPAIGN_WATCH_ADS_REWARD, ForAdverts, () => Fight(() => CampaignHandler.CompleteCampaign(
            Result(stars: 7), _ => CampaignHandler.WatchAdsReward(First, isSkipAds: false, _ => { }), Refused))),
        On(OpCode.CAMPAIGN_WATCH_ADS_EXP_REWARD, ForAdverts, () => Fight(() => CampaignHandler.CompleteCampaign(
            Result(stars: 7), _ => CampaignHandler.WatchAdsExp(First, [0], isSkipAds: false, _ => { }), Refused))),
        On(OpCode.CAMPAIGN_REVIVE, (server, account) =>
        {
            // Pays for the start of the battle, which has to succeed before a revive can be asked
            // for.
            With(MoneyType.Stamina, 500)(server, account);
            // Pays for the revive itself, as the case asks for one without watching an advert.
            With(MoneyType.Gem, 1000)(server, account);
        }, () => Fight(() => CampaignHandler.ReviveCampaign(First, isWatchAds: false, isSkipAds: false, () => { }, Refused))),
        On(OpCode.CAMPAIGN_CLAIM_STAR_REWARD, (_, account) =>
        {
            var campaign = account.Get<PlayerCampaign>();
            // A quest mask of 7 is 111 in binary, which marks three quests of a stage as
            // fulfilled. Over four stages that makes 12, to cover the first star reward.
            for (var stage = First; stage < First + 4; stage++) campaign.RecordVictory(stage, questMask: 7);
            // Forgets the rewards that the account has claimed before; otherwise the reward at
            // index 0 could be taken already.
            campaign.ClaimedStarRewards.Clear();
        }, () => CampaignHandler.ClaimStarReward(Land.Campaign, First / 100, 0)),
        .. Land.HeroLands.Select(land => On(land.ClaimStars, (_, account) =>
        {
            // Progress in a hero's land is kept apart from the campaign, so the victories must be
            // recorded in the land's own progress and not in PlayerCampaign.
            var own = SeasonFeature.LandOf(account, land);
            for (var stage = First; stage < First + 4; stage++) own.RecordVictory(stage, questMask: 7);
            // Makes the first star reward claimable again if the account has taken it before.
            own.MapStarsReward.Clear();
        }, () => CampaignHandler.ClaimStarReward(land, First / 100, 0))),
        On(OpCode.CAMPAIGN_CLAIM_HIDDEN_ARTIFACT, (_, account) =>
        {
            var campaign = account.Get<PlayerCampaign>();
            // Wins four stages, the last of which is First + 3, the stage whose artifact the case
            // claims. One fulfilled quest per stage is enough here, as stars don't matter.
            for (var stage = First; stage < First + 4; stage++) campaign.RecordVictory(stage, questMask: 1);
            // Removes the artifacts found so far, so that the one of First + 3 isn't counted as
            // found already.
            campaign.FoundArtifacts.Clear();
        }, () => CampaignHandler.ClaimHiddenArtifact(First + 3)),

        // One hero's land. The lands of the other heroes work the same way.
        On(HeroLand.Start, With(MoneyType.Stamina, 500), () => FightInLand(() => { })),
        On(HeroLand.Win, With(MoneyType.Stamina, 500), () => FightInLand(() => CampaignHandler.CompleteCampaign(ResultInLand(stars: 5), _ => { }, Refused))),
        On(OpCode.CAMPAIGN_WATCH_ADS_REWARD, ForAdverts, () => FightInLand(() => CampaignHandler.CompleteCampaign(
            ResultInLand(stars: 7), _ => CampaignHandler.WatchAdsReward(First, isSkipAds: false, _ => { }), Refused))),
        On(HeroLand.Lose!.Value, With(MoneyType.Stamina, 500),
            () => FightInLand(() => CampaignHandler.LoseCampaign(ResultInLand(stars: 0), () => { }, Refused))),
        On(HeroLand.Revive!.Value, (server, account) =>
        {
            // Pays for entering the land. The revive is asked only in the callback of a successful
            // start.
            With(MoneyType.Stamina, 500)(server, account);
            With(MoneyType.Gem, 1000)(server, account);
        }, () => FightInLand(() => CampaignHandler.ReviveCampaign(new(HeroLand, First), isWatchAds: false, isSkipAds: false, () => { }, Refused))),
        On(HeroLand.ClaimBonus!.Value, (server, account) =>
        {
            // The land belongs to a hero, so the account needs that hero. It is given only when
            // missing, so that an owned hero isn't given twice.
            if (!account.Heroes.IsUnlock(HeroLand.HeroId)) With(TypeResources.Hero, HeroLand.HeroId, 1)(server, account);
            // The next line offers the bonuses of First and First + 2 but marks First as claimed,
            // so just one of the two remains to be claimed. This shows that the request handles a
            // partly claimed list.
            var own = SeasonFeature.LandOf(account, HeroLand);
            (own.BonusRewardClaimable, own.BonusRewardClaimed) = ([First, First + 2], [First]);
        }, () => CampaignHandler.ClaimBonusReward(HeroLand, () => { }, () => { })),

        // Arena
        On(OpCode.ARENA_OPPONENT_FIND, ForArena, () => Challenge(_ => { })),
        On(OpCode.ARENA_OPPONENT_CHANGE, ForArena, () => Challenge(_ => ArenaHandler.ChangeOpponent(isViewAds: false, isSkipAds: false, () => { }))),
        On(OpCode.ARENA_PLAY, ForArena, () => Challenge(opponent => ArenaHandler.PlayArena(opponent, () => { }, Refused))),
        On(OpCode.ARENA_COMPLETE, ForArena, () => Challenge(opponent => ArenaHandler.PlayArena(
            opponent, () => ArenaHandler.CompleteArena(opponent, isWin: true, new InGameStatisticsMessage(), _ => { }, Refused), Refused))),
        On(OpCode.ARENA_BUY_TICKET, ForArena, ArenaHandler.BuyTicketByMoney),
        On(OpCode.ARENA_WATCH_ADS_TICKET, ForArena, () => ArenaHandler.BuyTicketByWatchAds(isSkipAds: false)),
        On(OpCode.ARENA_SHOP_BUY, ForArena,
            () => ShopHandler.RequestPack(PurchaseFamily.Arena, Loaders.ArenaShopData.Get()!.Packs.First(pack => pack.PaymentMethod == PaymentMethod.Money))),

        // Survival
        On(OpCode.SURVIVAL_PLAY, ForSurvival, () => SurvivalHandler.PlaySurvival(_ => { }, Refused)),
        On(OpCode.SURVIVAL_SAVE, ForSurvival, () => SurvivalHandler.PlaySurvival(start => SurvivalHandler.SaveSurvival(SurvivalRun(start)), Refused)),
        On(OpCode.SURVIVAL_COMPLETE, ForSurvival,
            () => SurvivalHandler.PlaySurvival(start => SurvivalHandler.CompleteSurvival(SurvivalRun(start), _ => { }, Refused), Refused)),
        On(OpCode.SURVIVAL_UPGRADE_TALENT, ForSurvival, () => SurvivalHandler.UpgradeTalent(1)),
        On(OpCode.SURVIVAL_RESET_TALENT, (server, account) =>
        {
            // Must run before the talent is set, as ForSurvival clears all talents.
            ForSurvival(server, account);
            // Two levels of talent 1 give the reset something to take back.
            account.Get<PlayerSurvival>().Talent[1] = 2;
        }, SurvivalHandler.ResetTalent),
        On(OpCode.SURVIVAL_BUY_TICKET, ForSurvival, SurvivalHandler.BuyTicketByMoney),
        On(OpCode.SURVIVAL_WATCH_ADS_TICKET, ForSurvival, SurvivalHandler.BuyTicketByWatchAds),

        // Survival 2
        On(OpCode.SURVIVAL_RANDOM_PLAY, ForSurvival, () => Survival2Handler.PlaySurvival2(1, () => { })),
        On(OpCode.SURVIVAL_RANDOM_WIN, ForSurvival, () => WinWave(() => { })),
        On(OpCode.SURVIVAL_RANDOM_LOSE, ForSurvival, () => Survival2Handler.PlaySurvival2(1, () => Survival2Handler.LoseSurvival2(() => { }, Refused))),
        On(OpCode.SURVIVAL_RANDOM_CONTINUE, ForSurvival, () => WinWave(() => Survival2Handler.ContinueSurvival2(2, () => { }, Refused))),
        On(OpCode.SURVIVAL_RANDOM_LEAVE, ForSurvival, () => WinWave(Survival2Handler.LeaveSurvival2)),
        On(OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, ForSurvival,
            () => WinWave(() => Survival2Handler.PickBuffCard(DataAccountPlayer.PlayerSurvival2!.OfferedCards[^1], 1, () => { }, Refused))),
        On(OpCode.SURVIVAL_RANDOM_WATCH_AD_REGEN_HEALTH, (server, account) =>
        {
            // Comes first because it restarts the run and sets the saved wave to 0, which would
            // wipe the values below.
            ForSurvival(server, account);
            // The next line describes a run that stopped at wave 5 with 3000 health left and may
            // still be healed by an advert, which is the state that the request needs.
            var run = account.Get<PlayerSurvival2>();
            (run.SavedWave, run.SavedHealth, run.CanRegenByAd) = (5, 3000, true);
        }, () => Survival2Handler.WatchAdToRegenHealth(isSkipAds: false)),

        // Dungeons and tower
        On(OpCode.DAILY_DUNGEON_PLAY, BeforeTheMine, () => DailyDungeonHandler.StartDailyDungeon(1, DifficultLevel.Hard, _ => { }, Refused)),
        On(OpCode.DAILY_DUNGEON_COMPLETE, BeforeTheMine,
            () => DailyDungeonHandler.StartDailyDungeon(1, DifficultLevel.Hard, _ => DailyDungeonHandler.CompleteDungeon(
                new CompleteDungeonMessage { DungeonId = 1, Difficulty = 2, IsWin = 1, ListHeroUse = [0] }, _ => { }, Refused, Refused), Refused)),
        On(OpCode.DAILY_DUNGEON_COMPLETE, BeforeTheMine,
            () => DailyDungeonHandler.StartDailyDungeon(1, DifficultLevel.Hard, _ => DailyDungeonHandler.CompleteDungeon(
                new CompleteDungeonMessage { DungeonId = 1, Difficulty = 2, ListHeroUse = [0] }, _ => Refused(), () => { }, Refused), Refused)),
        On(OpCode.SKIP_DUNGEON, BeforeTheMine, () => DailyDungeonHandler.SkipDailyDungeon(1, DifficultLevel.Normal, [0], () => { })),
        On(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, Nothing, () => DailyDungeonHandler.WatchAdsTicket(1, isSkipAds: false)),
        On(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, BeforeTheBoss, () => BossTrialHandler.StartBossTrial(DifficultLevel.Normal, _ => { }, Refused)),
        On(OpCode.EVENT_TRIAL_BOSS_BATTLE, BeforeTheBoss, () => BossTrialHandler.StartBossTrial(DifficultLevel.Normal, _ => BossTrialHandler.CompleteTrialBoss(
            new CompleteTrialBoss { Difficulty = 1, BattleTime = 70, BossDamageFraction = 1, CompletedTasks = [2, 4] }, _ => { }, Refused), Refused)),
        On(OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, WithMap, () => SetOut(_ => { })),
        On(OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE, WithMap, () => SetOut(end => ExpeditionHandler.CompletePlayEventExpedition(end, _ => { }, Refused))),
        On(OpCode.EVENT_EXPEDITION_CHALLENGE_LOSE, WithMap, () => SetOut(end => ExpeditionHandler.LosePlayEventExpedition(end, () => { }, Refused))),
        On(OpCode.RE_ROLL_ITEM_MAP, WithMap,
            () => ExpeditionHandler.RerollMapEventExpedition(DataAccountPlayer.PlayerInventory!.ItemMapExpeditions[^1].UId, () => { })),
        On(OpCode.TOWER_PLAY, OnFifthFloor, () => Climb(() => { })),
        On(OpCode.TOWER_WIN, OnFifthFloor,
            () => Climb(() => TowerHandler.CompleteTower(5, DifficultLevel.Hard, new TowerEndMessage { HighestCombo = 99 }, [0], _ => { }, Refused))),
        On(OpCode.TOWER_LOSE, OnFifthFloor, () => Climb(() => TowerHandler.LoseTower(new TowerEndMessage(), [0], () => { }, Refused))),
        On(OpCode.TOWER_WIN_ADS, OnFifthFloor, () => Climb(() => TowerHandler.CompleteTower(
            5, DifficultLevel.Hard, new TowerEndMessage(), [0],
            _ => TowerHandler.WatchAdsTower(DifficultLevel.Hard, 5, isSkipAds: false, _ => { }, Refused), Refused))),

        // Friends and chat
        On(OpCode.FRIEND_POINT_CLAIM, Nothing, () => FriendInteractsHandler.FriendPointClaim([Friend], () => { })),
        On(OpCode.FRIEND_POINT_SEND, Nothing, () => FriendInteractsHandler.FriendPointSent([Friend], () => { })),
        On(OpCode.FRIEND_DELETE, Nothing, () => FriendInteractsHandler.DeleteFriend(Friend, () => { })),
        On(OpCode.FRIEND_REQUEST_ADD, Nothing, () => FriendInteractsHandler.FriendRequestAdd(Stranger, () => { })),
        On(OpCode.FRIEND_REQUEST_CANCEL, (_, account) => account.Get<PlayerFriendBox>().OutgoingRequests = [Stranger],
            () => FriendInteractsHandler.FriendRequestCancel(Stranger, () => { })),
        On(OpCode.FRIEND_REQUEST_MANAGE, Nothing,
            () => FriendInteractsHandler.FriendRequestManager(isAccept: false, [DataAccountPlayer.PlayerFriendBox!.IncomingRequests.Keys.First()], () => { })),
        On(OpCode.CHAT_PUBLIC_SEND, Nothing, () => ChatHandler.SendPublicMessage("hello", () => { })),
        On(OpCode.CHAT_PRIVATE_SEND, Nothing, () => ChatHandler.SendPrivateMessage("hello", Friend, () => { })),

        // Guild
        On(OpCode.GUILD_CREATE, With(MoneyType.Gem, 500), () => GuildHandler.Create("Somebody's", 1, isPublic: false, "We are few.", () => { })),
        On(OpCode.GUILD_INFO_CHANGE, Nothing, () => GuildHandler.ChangeInfo(2, "We are more.")),
        On(OpCode.GUILD_LEAVE, Nothing, GuildHandler.Leave),
        On(OpCode.GUILD_AUTO_JOIN, (_, account) => account.Get<PlayerGuild>().LastLeaveTime = 0, GuildHandler.JoinAny),
    ];

    /// <summary>
    /// Requests without a test case here: they don't change accounts, work like others, have tests of their own, or are
    /// only for developers.
    /// </summary>
    public static IEnumerable<OpCode> Others =>
    [
        OpCode.PLAYER_GET_DATA, OpCode.EVENT_DATA_GET, OpCode.RANKING_GET_DATA, OpCode.HISTORY_LIST_GET, OpCode.EVENT_TRIAL_BOSS_QUEST,
        OpCode.EVENT_BOSS_TRIAL_SERVER_SHOP_GET,
        .. Land.EventLands.Select(land => land.ClaimStars), .. Land.All.Skip(1).Select(land => land.ClaimBonus).OfType<OpCode>(),
        .. Land.All.Skip(1).SelectMany(land => (OpCode[])[land.Start, land.Win, land.Lose!.Value, land.Revive!.Value]),
        OpCode.DELLETE_ACCOUNT, OpCode.FAKE_DATA, OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD,
        OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN, OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN, OpCode.FAKE_EVENT_EASTER_BOX_NUMBER,
        OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE, OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE,
        OpCode.FRIEND_SEARCH, OpCode.FRIEND_SEARCH_RECOMMENDATION, OpCode.CHAT_SUBSCRIBE, OpCode.CHAT_UNSUBSCRIBE, OpCode.CHAT_PRIVATE_READ,
        OpCode.GUILD_SEARCH, OpCode.GUILD_SEARCH_RECOMMENDATION, OpCode.GUILD_MEMBER_MAIN_MENU_HERO_GET, OpCode.GUILD_REQUEST_JOIN,
        OpCode.GUILD_MEMBER_KICK, OpCode.GUILD_MEMBER_PROMOTE, OpCode.GUILD_APPLICATION_MANAGE, OpCode.GUILD_ALL_APPLICATION_REJECT,
        OpCode.GUILD_WAR_STAGE_PLAY, OpCode.GUILD_WAR_STAGE_COMPLETE, OpCode.GUILD_WAR_STAGE_REWARD_CLAIM, OpCode.GUILD_WAR_START_TIME_SELECT,
    ];

    /// <summary>Requests that the client doesn't send yet. They need a test case as soon as it does.</summary>
    public static IEnumerable<OpCode> Unasked =>
    [
        OpCode.SHOP_PURCHASE_SKIN_PACK,
    ];

    /// <summary>
    /// Replaces the text that a record generates from all its properties, which would include the
    /// two delegates, by the op code alone. That gives a short name for a case.
    /// </summary>
    public override string ToString() => OpCode.ToString();

    private static EveryRequest On(OpCode opCode, Action<GameServer, Account> prepare, Action ask) => new(opCode, prepare, ask);

    /// <summary>
    /// Preparation for requests that need nothing beyond what the test account already has. The
    /// friend cases, for instance, count on an account with at least one friend.
    /// </summary>
    private static void Nothing(GameServer server, Account account) { }

    /// <summary>
    /// Passed wherever a handler takes a callback for refusal, so that a refused request fails the
    /// case with a clear message instead of just ending the chain. The lost dungeon passes it as
    /// the callback for a victory too, as that must not be called there.
    /// </summary>
    private static void Refused() => Assert.Fail("refused");

    /// <summary>
    /// Returns a preparation and does nothing by itself: inside another preparation the result has
    /// to be called with the server and the account. The resources are added to what the account
    /// has, so the count is a minimum and not the final amount.
    /// </summary>
    private static Action<GameServer, Account> With(TypeResources type, int id, int count) =>
        (server, account) => server.Treasury.Give(account, new Resource(type, id, count));

    /// <summary>
    /// Money is a resource whose id is the number of its MoneyType, so this can share the method
    /// above.
    /// </summary>
    private static Action<GameServer, Account> With(MoneyType money, int amount) => With(TypeResources.Money, (int)money, amount);

    /// <summary>Makes sure that a pack is for sale: removes its unique rewards from the account, and opens its offer for the player.</summary>
    private static Action<GameServer, Account> Without(PurchaseFamily family, PurchasePack pack) => (server, account) =>
    {
        // Set before the check below, because the context of that check is made from the account.
        // It is set in both directions, so a pack for other customers turns the flag off.
        account.Info.IsFreeUser = pack.Segment == CustomerSegment.FreeUser;
        // Anything other than zero means that the pack can still be bought, and then the account
        // stays as it is. The resets below are only for a pack that is used up or not on offer.
        if (family.RemainingOf(pack, server.ContextOf(account)) != 0) return;
        // Declares all purchases so far as uncounted, so that they no longer use up the limit of
        // the pack.
        account.Get<PlayerShop>().UncountedPurchases = account.Get<PlayerStatistics>().PurchaseCount;
        // Records the present time under the pack's id in both places that track the start of an
        // offer. So it doesn't matter here which of the two kinds of offer the pack belongs to.
        account.Get<PlayerFlashSale>().StartTimes[pack.Id] = account.Get<PlayerSpecialOffer>().OpeningTimes[pack.Id] = server.Now;
        // A pack from the shop of a live event also needs that event to be running. Families that
        // belong to no event skip this block.
        if (LiveEvents.All.Values.FirstOrDefault(live => live.Shops.Contains(family)) is { } live)
        {
            server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day: 0);
            // Makes this another run of the event, although no time has passed.
            server.DeveloperEvents[live.Type].Season--;
        }
        // Takes away only the costumes and heroes among the rewards, since an account that owns
        // them already couldn't buy the pack. Rewards of other types stay in the account.
        foreach (var reward in pack.Rewards)
            if (reward.Type == TypeResources.Costume) account.Bag.ListCostume.Remove(reward.Id);
            else if (reward.Type == TypeResources.Hero) account.Heroes.Heroes.RemoveAll(hero => hero.HeroId == reward.Id);
    };

    /// <summary>
    /// Staged covers the event and its currencies but gives no stamina, which the battle costs, so
    /// it is added here.
    /// </summary>
    private static void BeforeTheBoss(GameServer server, Account account)
    {
        Staged(LiveEvents.BossTrial)(server, account);
        With(MoneyType.Stamina, 100)(server, account);
    }

    private static void WithMap(GameServer server, Account account)
    {
        Staged(LiveEvents.ExpeditionChallenge)(server, account);
        With(MoneyType.Stamina, 100)(server, account);
        // Adds a map with id 3 for SetOut and the reroll case, which both take the last map in the
        // inventory. It is granted by the server's rewards, unlike the currencies, which come from
        // its treasury.
        server.Rewards.Grant(account, [new Resource(TypeResources.EventExpeditionMap, 3, 1)]);
    }

    /// <summary>
    /// Starts an expedition and hands over the message that ends it, so that the cases for winning
    /// and losing differ only in the request they send with it.
    /// </summary>
    private static void SetOut(Action<CompletePlayEventExpeditionMessage> there)
    {
        // The last map is the one that WithMap has just granted. An inventory without maps throws
        // here.
        var map = DataAccountPlayer.PlayerInventory!.ItemMapExpeditions[^1];
        // The message must name the same map that was started. The map's id serves as its rarity,
        // so the map with id 3 is reported with rarity 3.
        ExpeditionHandler.StartPlayEventExpedition(map,
            _ => there(new CompletePlayEventExpeditionMessage { ItemMapUid = map.UId, Rarity = map.Id, ListHero = [0] }), Refused);
    }

    private static void BeforeTheMine(GameServer server, Account account)
    {
        // Two of each ticket: one kind pays for entering a dungeon and the other for skipping it,
        // so the same preparation serves both cases.
        foreach (var ticket in (MoneyType[])[MoneyType.DungeonCrystalTicket, MoneyType.SkipTicket]) With(ticket, 2)(server, account);
        // Opens dungeon 1 up to difficulty 2, the number that the completion messages send for
        // Hard. Without it a start on Hard could be refused.
        account.Get<PlayerDailyDungeon>().UnlockedDifficulty[1] = 2;
    }

    private static void WithHero(GameServer server, Account account)
    {
        // Gives hero 3 only if the account lacks it, as a second copy would be a different
        // situation from owning the hero.
        if (!account.Heroes.IsUnlock(3)) With(TypeResources.Hero, 3, 1)(server, account);
    }

    /// <summary>Prepares two heroes without upgrades, and the currency to upgrade them.</summary>
    private static void WithGrown(GameServer server, Account account)
    {
        WithHero(server, account);
        // Covers every currency that the upgrades, resets and the sale may ask for, with enough
        // for nine levels at once.
        foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.SoulUpgrade, MoneyType.Gem]) With(money, 100_000)(server, account);
        // Resets all heroes of the account, not just 0 and 3. Level 20 leaves room for upgrades,
        // while empty stats and skills make each case start from the same point, whatever the
        // account had before.
        foreach (var hero in account.Heroes.Heroes)
        {
            (hero.Level, hero.StatsUpgrade) = (20, []);
            // Uses the server's own skill rules, so the reset hero has the skills that the server
            // expects of one without upgrades.
            hero.ResetSkill(server.RuleBook.Skills);
        }
    }

    private static void WithTraining(GameServer server, Account account)
    {
        WithHero(server, account);
        var campaign = account.Get<PlayerCampaign>();
        // Training takes place on a stage that has been won, so First needs a victory before a
        // hero can be sent there.
        campaign.RecordVictory(First, questMask: 1);
        (campaign.PlayerTraining.HeroId, campaign.PlayerTraining.StageId, campaign.PlayerTraining.StartTime) = (3, First, server.Now - 3600);
    }

    private static void WithPiece(GameServer server, Account account)
    {
        // Frees the slots of hero 0, so that the prepared weapon is the only one involved when it
        // is equipped.
        account.Heroes.GetPlayerHero(0)!.Equipment.Clear();
        // Removes a piece left by an earlier preparation, as two pieces with the same unique id
        // couldn't be told apart. The rest of the bag stays, unlike in WithGear.
        account.Bag.Equipments.RemoveAll(piece => piece.UId == Piece);
        account.Bag.Equipments.Add(new PlayerEquipment { UId = Piece, Id = 1001 });
    }

    /// <summary>Prepares two equal pieces of gear, and all resources that the forge can use on them.</summary>
    private static Action<GameServer, Account> WithGear(int level) => (server, account) =>
    {
        // Gives 9000 of each currency that some forge request may cost, so one preparation serves
        // all of them. The level is the only difference between cases: 3 for enhancing and runes,
        // 20 for fusing, awakening and rerolling.
        foreach (var money in (MoneyType[])[MoneyType.Gold, MoneyType.Gem, MoneyType.AwakenStone, MoneyType.PuriStone, MoneyType.ReAwakenStone,
            MoneyType.DygitStone]) With(money, 9000)(server, account);
        // Nine crystals with id 3 cover the five that the enhancement uses.
        With(TypeResources.EnhanceCrystal, 3, 9)(server, account);
        // Enough runes to insert one or to combine several. They are separate from the ones in the
        // sockets below.
        With(TypeResources.Rune, Rune, 9)(server, account);
        // Empties the whole bag, so that the two pieces below are the only ones and their ids
        // can't clash with older ones.
        account.Bag.Equipments.Clear();
        // Makes Piece and Piece + 1, equal apart from their ids, since fusing needs two alike and
        // enhancing uses up the second. The first socket is empty for the rune to be inserted, and
        // the one at index 1 holds a rune to be removed. The option and the awakened option give
        // the rerolls something to change.
        for (var i = 0; i < 2; i++)
            account.Bag.Equipments.Add(new PlayerEquipment
            {
                UId = Piece + i, Id = 2003, Level = level, ListSocket = [Runes.EmptySocket, Rune], ListOpt = [PlayerItemOpt.Create(3, 50)],
                AwakenOpt = PlayerItemOpt.Create(1, 0.02f),
            });
    };

    /// <summary>Prepares two pets in the collection and one with a hero, and all resources that pets can use.</summary>
    private static void WithPets(GameServer server, Account account)
    {
        With(MoneyType.Gold, 90_000)(server, account);
        With(MoneyType.Gem, 9000)(server, account);
        // Five eggs of id 4, of which the case opens three.
        With(TypeResources.PetEgg, 4, 5)(server, account);
        // Nine portions of food with id 3, of which the upgrade uses four, together with the
        // second pet.
        With(TypeResources.FoodPet, 3, 9)(server, account);
        // Replaces the collection instead of adding to it, so the pets with ids 700 and 701 are
        // the only ones there.
        account.Pets.AllPets = [new Pet { UId = APet, PetId = 3, Level = 1 }, new Pet { UId = APet + 1, PetId = 0, Level = 1 }];
        // A pet that hero 0 carries is needed for unequipping, and it makes equipping another pet
        // an exchange. The account must own hero 0, or this throws.
        account.Heroes.GetPlayerHero(0)!.Pets = [new Pet { UId = APet + 2, PetId = 1, Level = 1 }];
    }

    /// <summary>
    /// An amount of zero makes a mail without rewards, for reading and deleting; 70 makes one with
    /// a single money reward, for claiming.
    /// </summary>
    private static Action<GameServer, Account> WithMail(int gold) => (_, account) =>
    {
        var mails = account.Get<PlayerMailbox>().PlayerMails;
        // Drops an earlier mail with this id, so that the request finds exactly the one added
        // below.
        mails.RemoveAll(mail => mail.Id == "mail");
        mails.Add(new PlayerMail { Id = "mail", ResourcesRewards = gold == 0 ? [] : [new Reward { Type = TypeResources.Money, Value = gold }] });
    };

    /// <summary>
    /// The function picks the quests only when the preparation runs, since it needs the account.
    /// Quest 1 is the one that the single claims ask for; it must exist, as the indexer throws
    /// otherwise. The claims of all quests need at least this one done.
    /// </summary>
    private static Action<GameServer, Account> Done(Func<Account, Dictionary<int, QuestProgress>> quests) =>
        (_, account) => quests(account)[1].State = QuestState.Done;

    /// <summary>
    /// Chooses the way of payment: packs sold for real money go through a store purchase, all
    /// others are requested directly. The store purchase gets a new guid each time, so that no two
    /// share an identifier, and its result code has to be SUCCESS.
    /// </summary>
    private static void Buy(PurchaseFamily family, PurchasePack pack)
    {
        if (pack.PaymentMethod != PaymentMethod.Store) ShopHandler.RequestPack(family, pack);
        else ShopHandler.Purchase(
            family, pack, new PurchaseParams(0, pack.Id, pack.StoreProductId, Guid.NewGuid().ToString(), 0, "", IsTest: false),
            code => Assert.Equal(LogicCode.SUCCESS, code));
    }

    /// <summary>
    /// Opens a chest once or in bulk. The pack is looked up in the client's table, so the chest
    /// number must exist there; event chests, such as number 10, are found the same way.
    /// </summary>
    private static void Draw(int chest, bool isSingle) => ChestHandler.Open(Loaders.ShopGacha.Get()!.GetShopGachaPack(chest)!, isSingle, (_, _) => { });

    /// <summary>Starts the event, completes its quests and gives the player its currency.</summary>
    private static Action<GameServer, Account> Staged(LiveEvent live, PaymentMethod road = PaymentMethod.Free, EventClaim? claim = null) => (server, account) =>
    {
        // The steps below depend on their order: the event is started, its progress looked up,
        // scores and quests completed, and only then are special conditions set, as these may
        // override the general ones.
        var events = server.Feature<LiveEventFeature>();
        // Only events that have run for some days have missed rewards, which cost something.
        events.StartForDeveloper(account, live, day: road == PaymentMethod.Free ? 0 : 2);
        // Looked up after the start, so that the changes below go to the progress of the run that
        // has just begun.
        var standing = events.Find(account, live).Progress;
        // A million of each scored action is meant to exceed any target. The cast is reached only
        // for events with scored actions, so the progress of other events needn't be an
        // IEventCounter.
        foreach (var deed in live.ScoredActions) ((IEventCounter)standing!).Count(deed, 1_000_000);
        // Sets the state directly instead of relying on the counts above, so quests that count
        // other things are done as well, and ones that had been claimed can be claimed again.
        foreach (var quest in live.Claims.OfType<QuestClaim>().SelectMany(claim =>
            claim.SelectQuests(standing!).QuestProgress.Values)) quest.State = QuestState.Done;
        // Has to follow the loop above, because for premium quest claims it changes the quests
        // from done to claimed.
        Complete(standing, claim);
        // Marks all cells of the board, which completes every line whatever its direction.
        if (standing is IBingoBoard board)
            for (var cell = 0; cell < BingoLines.CellCount; cell++) board[cell]!.State = 1;
        // Chooses a wish and opens cells 8 to 15. Cell 7 isn't among them, so the case that opens
        // card 7 still finds it closed.
        if (standing is PlayerEventValentineMazeOfLove maze)
        {
            maze.ValentineCardOpenData.SelectedWish = 1001;
            for (var cell = 8; cell < 16; cell++) maze.ValentineCardOpenData.OpenedRewards[cell] = 1;
        }
        // Unlocks the paid rewards and reaches level 5, so that both the free and the premium
        // rewards of the first levels can be claimed.
        if (standing is IPass pass)
        {
            pass.UnlockPremium(pack: 1);
            pass.Level = 5;
        }
        // Pays for claims, spins and shop packs of the event. An event without a currency of its
        // own has None here, which is skipped, as it can't be given.
        foreach (var money in (MoneyType[])[MoneyType.Gem, live.Money])
            if (money != MoneyType.None) With(money, 10_000)(server, account);
    };

    /// <summary>Fulfils the requirements of rewards that need more than completed quests.</summary>
    private static void Complete(object? standing, EventClaim? claim)
    {
        // Runs at most one branch, chosen by the type of the progress. Branches with a condition
        // apply only to that kind of claim, so a case without a claim, such as a bulk claim,
        // leaves these progresses as they are. A null progress matches nothing.
        switch (standing)
        {
            // Online rewards depend on the time played and not on quests, so the total is set
            // beyond what they should need.
            case PlayerEventOnline online: online.TotalTimeOnline = 10_000; break;
            case PlayerEventArenaCard card: card.IsBought = true; break;
            case PlayerEventStarterAccumulation trees: trees.PurchaseTreeDays = 1; break;
            // The gift comes after the daily check-ins, so seven days are recorded as claimed.
            // Claims of single days must not get this, as it would leave them nothing to claim.
            case PlayerEventFestivalCheckIn days when claim is GiftClaim: days.TotalDayClaimed = 7; break;
            case PlayerEventEasterCheckIn days
                when claim is GiftClaim: (days.IsBought, days.PremiumReward) = (true, [new Resource(TypeResources.Money, (int)MoneyType.Gem, 5)]); break;
            // Premium quest rewards are claimed after the ordinary ones. So the quests must be in
            // the state Claimed, not Done as Staged has left them, and the card that opens the
            // premium rewards is needed too.
            case PlayerEventArenaQuest quests when claim is PremiumQuestClaim:
                quests.HasCard = true;
                foreach (var quest in quests.QuestProgress.Values) quest.State = QuestState.Claimed;
                break;
            // Fills the places 0 to 8 of the Epic shelf, each with its own number as the item, and
            // gives the Rare shelf the same entries, so that complete collections of both rarities
            // can be claimed.
            case PlayerEventGachaCollection shelves:
                shelves.ItemCollection[(int)RarityType.Epic] = Enumerable.Range(0, 9).ToDictionary(place => place);
                shelves.ItemCollection[(int)RarityType.Rare] = shelves.ItemCollection[(int)RarityType.Epic];
                break;
        }
    }

    /// <summary>
    /// Finds the first pack on sale whose content the player chooses, and selects as many items as
    /// it asks for. With a selection count of 3 the choice is 1, 2 and 3. It throws if no such pack
    /// is on sale.
    /// </summary>
    private static void Fill(PurchaseFamily family)
    {
        var pack = family.Packs.OnSale(PlayerContext.Local).First(pack => pack.SelectionCount > 0);
        ShopHandler.SelectItems(family, pack, [.. Enumerable.Range(1, pack.SelectionCount)], () => { }, Refused);
    }

    /// <summary>
    /// Fetches the player's data of the event before going on, because the client has to learn of
    /// the run that the server has started. Only then do ActiveContext, the progress and the
    /// event's packs describe that run, so callers should read them inside the callback and not
    /// before.
    /// </summary>
    private static void Renew(LiveEvent live, Action<EventContext> then) => GameEventHandler.GetPlayerEventData(live, _ => then(live.ActiveContext!.Value));

    /// <summary>
    /// Starts the campaign stage and goes on only in the callback of the start, as a result, a loss
    /// or a revive needs a battle that has begun.
    /// </summary>
    private static void Fight(Action end) => CampaignHandler.StartCampaign(First, isWatchAds: false, _ => end());

    /// <summary>
    /// The same for the hero's land. The stage is given together with its land, since the number
    /// First alone means the stage of the campaign.
    /// </summary>
    private static void FightInLand(Action begun) => CampaignHandler.StartCampaign(new(HeroLand, First), isWatchAds: false, _ => begun(), Refused);

    /// <summary>
    /// Starts floor 5 on Hard with hero 0. The requests that end the climb must name the same floor
    /// and difficulty, and OnFifthFloor must have opened it.
    /// </summary>
    private static void Climb(Action begun) => TowerHandler.StartTower(5, DifficultLevel.Hard, [0], _ => begun(), Refused);

    private static void OnFifthFloor(GameServer server, Account account)
    {
        With(MoneyType.Stamina, 500)(server, account);
        // Floors are climbed in order, so completing floor 4 on Hard makes floor 5 the next one,
        // which is the one that Climb starts.
        account.Get<PlayerTower>().SetCompletedFloor(4, (int)DifficultLevel.Hard);
    }

    /// <summary>
    /// Serves both survival modes: it gives their tickets and currencies and clears what an earlier
    /// run may have left. Cases that need a talent or a saved wave must set it after this call.
    /// </summary>
    private static void ForSurvival(GameServer server, Account account)
    {
        foreach (var money in (MoneyType[])[MoneyType.SurvivalTicket, MoneyType.Survival2Ticket, MoneyType.Gem, MoneyType.SurvivalExp])
            With(money, 5000)(server, account);
        // The next line resets the day's advert and bought tickets, so that both can be obtained
        // again, and drops an unfinished run, so that the next one starts from the beginning.
        var (survival, run) = (account.Get<PlayerSurvival>(), account.Get<PlayerSurvival2>());
        (survival.AdsTicketClaimed, survival.BoughtTicket, survival.UnfinishedRun) = (0, 0, null);
        survival.Talent.Clear();
        // Restarts the second mode's run. The cards and the saved wave are cleared separately
        // below, so that no run is left to be continued.
        run.Restart();
        run.BuffCardMap.Clear();
        run.SavedWave = 0;
    }

    /// <summary>
    /// Builds a result that fits the run the server has started: the wave is unchanged and the
    /// score is counted from the starting score, so a start at 100 would be reported as 124. Two
    /// kills, 500 damage by hero 0 and a time of 4 make a small but not empty result.
    /// </summary>
    private static SurvivalInfoMessage SurvivalRun(PlaySurvivalResultInfo start) =>
        new()
        {
            CurrentWave = start.StartWave, Score = start.StartScore + 24, EnemyKilled = { [0] = 2 }, HeroesDamage = { [0] = 500 }, TotalTimePlay = 4
        };

    /// <summary>
    /// Plays and wins the first wave, then goes on in the callback of the victory. Continuing with
    /// wave 2, leaving and picking a card all need this state; the offered cards are read only
    /// after the victory.
    /// </summary>
    private static void WinWave(Action won) =>
        Survival2Handler.PlaySurvival2(1, () => Survival2Handler.WinSurvival2(0.6f, clearTime: 9, wave: 1, _ => won(), Refused));

    private static void ForArena(GameServer server, Account account)
    {
        // Covers the ticket for a battle, the coins for the arena shop and the gems for buying a
        // ticket.
        foreach (var money in (MoneyType[])[MoneyType.PVPTicket, MoneyType.PVPCoin, MoneyType.Gem]) With(money, 500)(server, account);
    }

    private static void WithStars(GameServer server, Account account)
    {
        // Brings the stamina and the victory that adverts require, so this preparation serves both
        // the start with an advert and the skip.
        ForAdverts(server, account);
        With(MoneyType.SkipTicket, 2)(server, account);
        // A mask of 7 sets all three quest bits. First has to be won this way for skipping, which
        // is for stages that have been completed fully.
        for (var stage = First; stage < First + 4; stage++) account.Get<PlayerCampaign>().RecordVictory(stage, questMask: 7);
    }

    private static void ForAdverts(GameServer server, Account account)
    {
        With(MoneyType.Stamina, 500)(server, account);
        // Rewards for adverts become available after a certain stage. Taking it from the server's
        // table keeps the cases valid when the data moves that stage.
        account.Get<PlayerCampaign>().RecordVictory(server.GetTable(Loaders.StageResultAds).RequiredStage, questMask: 1);
    }

    /// <summary>
    /// Searches for opponents and goes on with the first one, since the later requests must name an
    /// opponent that the server has offered. An empty list throws here.
    /// </summary>
    private static void Challenge(Action<ArenaOpponentInfo> found) =>
        ArenaHandler.FindOpponent(isChange: false, isViewAds: false, opponents => found(opponents[0]), Refused);

    /// <summary>
    /// The stars are a bit mask and not a count: 7 is 111 and means all three, 5 is 101 and means
    /// the first and the third, and 0 is used for a loss. Stage and land must match those that
    /// FightInLand starts.
    /// </summary>
    private static BattleResultMessage ResultInLand(int stars) => new() { Land = HeroLand, StageId = First, StarBitMask = stars, ListHero = [0] };

    /// <summary>
    /// The same for the campaign. The land is left unset, and the stage is the one that Fight
    /// starts.
    /// </summary>
    private static BattleResultMessage Result(int stars) => new() { StageId = First, StarBitMask = stars, ListHero = [0] };
}
