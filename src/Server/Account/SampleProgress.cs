/*
 * Builds a played-looking account by calling the same treasury, reward and quest code as real play
 * where it can, and by writing records directly elsewhere. Fill is the entry point and runs the
 * steps in a fixed order, since later ones use the heroes, stages and account level that earlier
 * ones produce. Hero levels and the number of campaign stages scale with the days played, while
 * currencies, items and most other figures are fixed. Amounts are added to what the account holds,
 * so a second run would grant them again.
 */
namespace Eightfold.Server;

/// <summary>Fills an account with sample progress of some weeks, so that developers see every screen with data.</summary>
internal sealed class SampleProgress(GameServer server, Account account, int days = 30)
{
    private const int MapsPerWorld = 3;

    /// <summary>Levels by hero id, after thirty days.</summary>
    private static readonly int[] HeroLevels = [38, 34, 29, 25, 20, 16, 11, 6];

    private static readonly (MoneyType Type, long Amount)[] Currencies =
    [
        (MoneyType.Gold, 268_400), (MoneyType.Gem, 1_340), (MoneyType.AccountExp, 14_000), (MoneyType.VipPoint, 300), (MoneyType.KeyBasic, 7),
        (MoneyType.KeyPremium, 3), (MoneyType.SoulUpgrade, 4_200), (MoneyType.AwakenStone, 36), (MoneyType.BasicMaterial, 850),
        (MoneyType.PVPCoin, 460), (MoneyType.SurvivalCoin, 310), (MoneyType.FriendPoint, 85), (MoneyType.HeroCoin, 24),
        (MoneyType.SurvivalExp, 90_000), (MoneyType.PuriStone, 30), (MoneyType.ReAwakenStone, 12), (MoneyType.DygitStone, 18),
    ];

    private static readonly Resource[] Items =
    [
        new(ResourceType.RandomItem, 1, 4), new(ResourceType.RandomItem, 3, 5), new(ResourceType.RandomItem, 5, 2), new(ResourceType.Rune, 1001, 3),
        new(ResourceType.Rune, 2001, 2), new(ResourceType.EnhanceCrystal, 1, 24), new(ResourceType.EnhanceCrystal, 3, 9), new(ResourceType.ChestItem, 2, 2),
        new(ResourceType.ItemSelect, 1, 1), new(ResourceType.Costume, 100, 1), new(ResourceType.Avatar, 1, 1),
        new(ResourceType.EquipmentFragment, 3004, 70), new(ResourceType.RandomFragment, 3, 22),
        new(ResourceType.PetEgg, 1, 12), new(ResourceType.PetEgg, 4, 7), new(ResourceType.PetEgg, 6, 1),
        new(ResourceType.FoodPet, 1, 120), new(ResourceType.FoodPet, 2, 38), new(ResourceType.FoodPet, 3, 14), new(ResourceType.FoodPet, 5, 2),
    ];

    /// <summary>Factor for all levels, which depends on the number of days played. Levels grow quickly at first, then more and more slowly.</summary>
    private readonly double _levelFactor = Math.Pow(days / 30d, 0.3);

    /// <summary>
    /// Currencies come first, because the payments need a balance and the account experience sets
    /// the level used in FillOthers. Heroes come before pets, training and formations, which refer
    /// to them by id.
    /// </summary>
    public void Fill()
    {
        account.Info.TutorialStep = PlayerBasicInfo.CompletedTutorialStep;
        // Going through the treasury also reports the money as earned, which feeds quests and
        // statistics.
        foreach (var (type, amount) in Currencies) server.Treasury.Give(account, new Resource(ResourceType.Money, (int)type, amount));
        // Spending a part gives the spending statistics data too. Of the amounts given, 225,200
        // gold and 1,080 gems remain.
        foreach (var cost in (Money[])[new(MoneyType.Gold, 43_200), new(MoneyType.Gem, 260)]) server.Treasury.TryPay(account, cost);
        // The level is set on the pieces that Grant returns, so this relies on them being the
        // objects that the account holds.
        foreach (var piece in server.Rewards.Grant(account, Items).Equipment) piece.Level = 1;
        // The maximum level makes this piece ready to awaken.
        foreach (var piece in server.Rewards.Grant(account, [new Resource(ResourceType.Equipment, 2003, 1)]).Equipment)
            piece.Level = UtilityGame.MAX_EQUIPMENT_LEVEL;
        // The index in HeroLevels is the hero id, so the order of that array matters.
        for (var hero = 0; hero < HeroLevels.Length; hero++) AddHero(hero, ScaleLevel(HeroLevels[hero]));
        AddPets();
        FillCampaign();
        FillLands();
        FillQuests();
        FillGameModes();
        FillShop();
        FillOthers();
    }

    /// <summary>
    /// Rounds down, but never below 1. For 15 days the factor is about 0.81, so level 38 becomes 30
    /// and level 6 becomes 4. More than thirty days raise levels above the listed ones, without an
    /// upper limit here.
    /// </summary>
    private int ScaleLevel(int level) => Math.Max(1, (int)(level * _levelFactor));

    /// <summary>
    /// The hero has to be given first, since the lookup after it is expected to find one.
    /// </summary>
    private void AddHero(int heroId, int level)
    {
        server.Treasury.Give(account, new Resource(ResourceType.Hero, heroId, 1));
        var hero = account.Heroes.GetPlayerHero(heroId)!;
        hero.Level = level;
        // Spreads the progress bars: hero 0 has a tenth of the experience for the next level, hero
        // 7 eight tenths. From id 9 on, it would be the full amount.
        hero.Exp = server.GetTable(AssetPaths.HeroLevels, account.Info.ServerId, heroId).GetLevelStats(level).ExpToNextLevel * (heroId + 1) / 10;
        hero.LearnUnlockedSkills(server.RuleBook.Skills);
        // Touches only skills that have a key, so they must be learned before. At level 38, skills
        // 0, 1 and 2 get levels 19, 18 and 17; low heroes stop at 1.
        foreach (var skill in hero.LevelsBySkill.Keys) hero.LevelsBySkill[skill] = Math.Max(1, level / 2 - skill);
        hero.AddMissingStatUpgrades();
        // A third of the hero's level, rounded down: 12 at level 38. The missing upgrades are
        // added first, so that they have keys to set.
        foreach (var stat in hero.StatUpgradeLevels.Keys) hero.StatUpgradeLevels[stat] = level / 3;
        // Rarity rises by one every eight levels: level 6 gives 1, level 20 gives 3, level 38
        // gives 5, and from level 40 on it stays at 6.
        for (var slot = EquipmentType.Weapon; slot <= EquipmentType.Rings; slot++) Equip(hero, slot, (RarityType)Math.Clamp(1 + level / 8, 1, 6));
        // Reported once, with the final level, after the hero is complete.
        server.CountAction(account, QuestType.HERO_REACH_LEVEL, level, heroId);
    }

    private void Equip(PlayerHero hero, EquipmentType slot, RarityType rarity)
    {
        // Takes the first match in table order. Without one, the slot stays empty.
        var kind = server.GetTable(AssetPaths.Equipment).All.FirstOrDefault(item => item.Rarity == rarity && item.CanBeWornBy(hero.HeroId, slot));
        if (kind is null) return;
        // The counter is raised before its value is used, so the new piece doesn't share the last
        // id handed out.
        var piece = server.Rewards.CreateGear(kind.Id, ++account.Bag.LastUniqueId, server.Random);
        piece.Level = hero.Level / 2;
        hero.SetEquipment((int)slot, piece);
    }

    /// <summary>Adds two pets of each kind. The first one is an adult and, for some kinds, assigned to a hero.</summary>
    private void AddPets()
    {
        foreach (var kind in server.GetTable(AssetPaths.PetRecords).All)
        {
            // Both pets are addressed by index below, so Grant must return at least two.
            var pets = server.Rewards.Grant(account, [new Resource(ResourceType.Pet, kind.Id, 2)]).Pets;
            pets[0].Level = kind.AdultLevel + 2;
            pets[1].Level = kind.AdultLevel / 2;
            // Ten points above what the pet's level requires, so that experience and level agree.
            foreach (var pet in pets) pet.Exp = server.GetTable(AssetPaths.PetLevels, kind.Id).GetLevelStats(pet.Level).RequiredExp + 10;
            // Kinds 0 to 3 go to the hero with the same id. Apply is called directly rather than
            // through Treasury.Execute, so no cost is charged.
            if (kind.Id < HeroLevels.Length / 2) PetCare.AssignToHero(account, kind.Id, pets[0].UId).Apply();
        }
    }

    private void FillCampaign()
    {
        var campaign = account.Get<PlayerCampaign>();
        // After thirty days, the first world is complete, and a good part of its next difficulty. The last stages of
        // the first world unlock the last game modes.
        for (var stage = 1; stage <= ScaleLevel(46); stage++)
        {
            // Splits the running stage number into a map counted from 0 and a stage counted from
            // 1. Every three maps, the map number starts again at 1 and the difficulty goes up by
            // one: map 4 becomes map 2 of the difficulty after Normal.
            var (map, number) = ((stage - 1) / UtilityGame.STAGES_PER_MAP, (stage - 1) % UtilityGame.STAGES_PER_MAP + 1);
            var id = CampaignHelper.GetFullStageId(map % MapsPerWorld + 1, number, DifficultyLevel.Normal + map / MapsPerWorld);
            // Every fourth stage lacks the third flag, so that incomplete results appear among the
            // full ones.
            campaign.RecordVictory(id, stage % 4 == 0 ? 0b011 : 0b111);
            server.CountAction(account, QuestType.CAMPAIGN_PASS_STAGE, target: id);
        }
        // Read after the loop, when the newest cleared stage is final.
        campaign.LastPlayedStageId = campaign.NewestClearedStage;
        campaign.ClaimStarReward(CampaignHelper.GetFullMapId(1, DifficultyLevel.Normal), 0);
        campaign.AddArtifactStage(CampaignHelper.GetFullStageId(1, 5, DifficultyLevel.Normal));
        campaign.PlayerTraining.HeroId = 2;
        campaign.PlayerTraining.StageId = campaign.NewestClearedStage;
        // Training began two and a half hours ago, so it has already run for a while.
        campaign.PlayerTraining.StartTime = server.Now - 9_000;
    }

    private void FillLands()
    {
        var land = SeasonFeature.LandOf(account, Land.HeroLands[0]);
        for (var stage = 1; stage <= 6; stage++) land.RecordVictory(CampaignHelper.GetFullStageId(1, stage, DifficultyLevel.Normal), 0b111);
    }

    private void FillQuests()
    {
        // These totals are reported as actions instead of being written into records, so whatever
        // listens to them is updated as in play.
        server.CountAction(account, QuestType.CAMPAIGN_WIN, 3);
        server.CountAction(account, QuestType.CAMPAIGN_KILL_ENEMY, 64);
        foreach (var (enemy, number) in ((int, int)[])[(0, 1_204), (1, 310), (7, 326)]) server.CountAction(account, QuestType.ENEMY_KILLER, number, enemy);
        server.CountAction(account, QuestType.ITEM_ENHANCE_COUNT, 31);
    }

    private void FillGameModes()
    {
        var arena = account.Get<PlayerArena>();
        (arena.Elo, arena.BattleCount, arena.LoseStreak) = (1_486, 57, 1);
        arena.PurchaseCounts[1] = 2;
        // Heroes 0 and 1 were added earlier in Fill.
        account.Heroes.SetFormation(TypeMode.PVPMode, [0, 1]);
        server.CountAction(account, QuestType.COMPLETE_PLAY_ARENA);
        var tower = account.Get<PlayerTower>();
        (tower.CompletedFloors[1], tower.CompletedFloors[2]) = (23, 8);
        var survival = account.Get<PlayerSurvival>();
        survival.UpdateHighScores(lastScore: 48_250, lastWave: 31);
        (survival.TalentLevels[1], survival.TalentLevels[2]) = (5, 3);
        var run = account.Get<PlayerSurvival2>();
        (run.SavedHealth, run.TotalClearTime, run.Rank) = (6_400, 1_116, 18);
        run.SaveWave(10);
        (run.ChosenCardIds[1], run.ChosenCardIds[5], run.ChosenCardIds[10]) = (3, 8, 1);
        var dungeons = account.Get<PlayerDailyDungeon>();
        // Dungeons 0, 1 and 2 get 4, 3 and 2, so that each shows a different value.
        for (var dungeon = 0; dungeon < 3; dungeon++) dungeons.CompleteDungeon(dungeon, 4 - dungeon);
    }

    private void FillShop()
    {
        var shop = account.Get<PlayerShop>();
        shop.TotalCurrencyPackPurchases[1] = 2;
        shop.CurrencyPackPurchasesToday[1] = shop.BundlePurchasesToday[200] = shop.WeeklyBundlePurchases[300] = 1;
        (shop.DrawPoints[2], shop.NextFreeDrawTimes[2], shop.ChestAdsWatchedToday[2]) = (24, server.Now + TimeHelper.SecondsInDay / 3, 1);
        (shop.PetPackPurchasesThisWeek[2], shop.WishListHeroes) = (1, [0, 4, 2]);
        shop.AddSubscriptionDays(1, 30);
        // Both purchases were costumes, which leave the first-purchase offer open.
        shop.PurchasesIgnoredByFirstOffer = 2;
        shop.MarkGrowthRewardClaimed(isPremium: false, level: 5);
        account.Get<PlayerDailyLogin>().ClaimedCount = 16;
        account.Get<PlayerAds>().ClaimReward();
        (account.Get<PlayerStarterPack>().StartTime, account.Get<PlayerFlashSale>().StartTimes[1], account.Get<PlayerFlashSale>().StartTimes[3]) =
            (server.Now, server.Now, server.Now);
        // Offers start at the current time, so that they are still open when the account is first
        // viewed.
        account.Get<PlayerHeroWeaponOffer>().Begin(4, server.Now);
        account.Get<PlayerStarterPackSkin>().Begin(4, server.Now);
        account.Get<PlayerDailyEnhanceOffer>().StartTime =
            account.Get<PlayerStarterPack2>().StartTime = account.Get<PlayerStarterWeapon>().OfferStartTime = server.Now;
        // Opens each special offer without testing its condition, unlike in play.
        foreach (var pack in server.GetTable(AssetPaths.SpecialOfferData).Packs) account.Get<PlayerSpecialOffer>().OpeningTimes[pack.Id] = server.Now;
        // Packs with the same group id start together, with one call for the group.
        foreach (var group in server.GetTable(AssetPaths.FlashSale3Data).Packs.GroupBy(pack => pack.GroupId))
            account.Get<PlayerFlashSale3>().Begin(group.Key, group, server.Now);
        account.Get<PlayerSkipAdOffer>().Add(1, 7);
        (PiggyBank.Gem.RecordOf(server.ContextOf(account)).Savings, PiggyBank.Gold.RecordOf(server.ContextOf(account)).Savings) = (146, 40_000);
    }

    private void FillOthers()
    {
        // Assigns totals over anything counted by the actions above, so this has to run after
        // them. The online time is 31 hours in seconds.
        var statistics = account.Get<PlayerStatistics>();
        (statistics.HighestCombo, statistics.CompletedQuestCount, statistics.TotalTimeOnline) = (187, 132, 31 * 3_600);
        (statistics.LoginCount, statistics.RewardAdsWatched, statistics.PurchaseCount, statistics.Revenue) = (24, 46, 2, 5.98);
        var friends = account.Get<PlayerFriendBox>();
        // Raises existing friends by the player's level, which keeps the differences between them.
        // It adds no friends.
        foreach (var friend in friends.Friends.Values) friend.Level += account.Info.Level;
        // Takes fewer than two if the list is shorter.
        friends.PointRecipientsToday.AddRange(friends.Friends.Keys.Take(2));
    }
}
