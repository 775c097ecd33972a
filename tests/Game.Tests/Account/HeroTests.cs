/*
 * Checks the rules for heroes, their gear and formations, and for the stars and rewards of
 * campaign and lands. Some tests call pure functions with small tables. Others create a GameWorld
 * first, because the code under test reads configuration, the server time or the static account in
 * DataAccountPlayer. Expected numbers therefore partly come from the game's configuration and
 * change with it.
 */
namespace Eightfold.Tests;

public class HeroTests
{
    /// <summary>
    /// Entry level - 1 of the table is the cost of the next level. In the first row 90 + 250 = 340
    /// pays 100 for level 6 and 120 for level 7, which leaves 120, less than the next 150. At the
    /// last level, experience is capped at the last entry, 250.
    /// </summary>
    [Theory]
    [InlineData(5, 90, 250, 7, 120)]
    [InlineData(5, 0, 99, 5, 99)]
    [InlineData(9, 0, 1_000_000, 10, 250)]
    [InlineData(10, 240, 50, 10, 250)]
    public void ExperienceRaisesLevelUpToMaximum(int level, long exp, long gained, int expectedLevel, long expectedExp) =>
        Assert.Equal((expectedLevel, expectedExp), LevelProgression.AddExp(level, exp, gained, [10, 20, 30, 40, 100, 120, 150, 200, 220, 250]));

    [Fact]
    public void HeroLearnsUnlockedSkillsOnce()
    {
        using var world = new GameWorld();
        // Skill 4 is already known at level 3, so learning must neither reset it nor list it as
        // new.
        var hero = new PlayerHero(0) { Level = 10, LevelsBySkill = { [4] = 3 } };
        hero.LearnUnlockedSkills(SkillConfig.Instance);
        Assert.Equal([1, 7], hero.NewSkillIds);
        Assert.Equal([3, 1, 1], new[] { 4, 1, 7 }.Select(hero.GetSkillLevel));
        // The list of new skills describes the latest call only: a second call finds nothing and
        // empties it.
        hero.LearnUnlockedSkills(SkillConfig.Instance);
        Assert.Empty(hero.NewSkillIds);
        hero.ResetSkills(SkillConfig.Instance);
        // A reset puts a raised skill back to level 1, not to unlearned.
        Assert.Equal((1, 0), (hero.GetSkillLevel(4), hero.NewSkillIds.Count));
    }

    [Fact]
    public void TenfoldSkillUpgradeCostsOnlyRemainingLevels()
    {
        using var world = new GameWorld();
        var costs = AssetPaths.SkillUpgradeCosts.Get<SkillUpgradeCosts>(nameof(SkillCostType.PassiveSkill))!;
        // With a maximum of 10, a hero at level 8 pays for the steps from 8 and from 9 and no
        // more.
        Assert.Equal(costs.GetStepCost(8).Value + costs.GetStepCost(9).Value, costs.GetTotalCost(8, 10, maxLevel: 10).Value);
        var hero = new PlayerHero(0) { Level = 30, LevelsBySkill = { [2] = 8 } };
        Assert.Equal(costs.GetTotalCost(8, 10, maxLevel: 30), HeroHelper.GetSkillUpgradePrice(hero, 2, isBulk: true, maxLevel: 30));
        // An unknown skill has no price, which is null and not zero.
        Assert.Null(HeroHelper.GetSkillUpgradePrice(hero, 99, isBulk: false, maxLevel: 30));
        // The last skill is the most expensive one.
        Assert.True(HeroHelper.GetSkillUpgradePrice(hero, 10, isBulk: false, 30)!.Value.Value
            > HeroHelper.GetSkillUpgradePrice(hero, 1, isBulk: false, 30)!.Value.Value);
    }

    /// <summary>Items 1001 to 1006 are one weapon per rarity. They fill all slots here, as the effects don't depend on the item type.</summary>
    [Theory]
    [InlineData(1006, 36, 8, "FX_Equipment_lv9", "FX_Weapon_lv6")]
    [InlineData(1006, 35, 8, "FX_Equipment_lv7", "FX_Weapon_lv5")]
    [InlineData(1005, 32, 6, "FX_Equipment_lv8", "FX_Weapon_lv3")]
    [InlineData(1006, 0, 1, "FX_Equipment_lv6", "FX_Weapon_lv5")]
    [InlineData(1005, 0, 1, "FX_Equipment_lv5", "")]
    [InlineData(1006, 20, 0, "FX_Equipment_lv3", "FX_Weapon_lv4")]
    [InlineData(1005, 20, 0, "FX_Equipment_lv2", "FX_Weapon_lv2")]
    [InlineData(1001, 20, 0, "FX_Equipment_lv1", "FX_Weapon_lv1")]
    [InlineData(1001, 19, 0, "", "")]
    public void HighGradeGearHasVisualEffects(int id, int level, int awakeningStars, string setEffect, string weaponEffect)
    {
        using var world = new GameWorld();
        var hero = new PlayerHero(0);
        // Filling all seven slots with equal pieces makes the set complete. The rows test both
        // sides of a limit: item 1001 has both effects at level 20 and none at 19.
        for (var slot = 1; slot <= 7; slot++) hero.SetEquipment(slot, new EquipmentPiece { Id = id, Level = level, AwakeningStars = awakeningStars });
        Assert.Equal((setEffect, weaponEffect), (hero.GetArmourEffectName(isUI: false), hero.GetWeaponEffectName(isUI: false)));
        if (setEffect.Length > 0) Assert.Equal(setEffect + "_ui", hero.GetArmourEffectName(isUI: true));
        // Wherever there is a name, an effect has to load as well, so a name without its asset
        // fails here.
        Assert.Equal((setEffect.Length > 0, weaponEffect.Length > 0),
            (hero.GetArmourEffect(isUI: true) is not null, hero.GetWeaponEffect(5, isUI: true) is not null));
        // One empty slot is enough to lose the effect of the set.
        hero.RemoveEquipment((int)EquipmentType.Helm);
        Assert.Empty(hero.GetArmourEffectName(isUI: false));
    }

    [Fact]
    public void SellingTheMainHeroRepairsAllFormations()
    {
        // The hero to be removed is the selected one, stands in the middle of one formation and is
        // the only member of another.
        var heroes = new PlayerHeroes
        {
            Heroes = [new(0), new(2), new(5)], SelectedHeroId = 2,
            Formations = { [TypeMode.PVPMode] = [5, 2, 0], [TypeMode.SurvivalMode] = [2] },
        };
        heroes.RemoveHero(2);
        Assert.Equal(0, heroes.SelectedHeroId);
        Assert.Equal([5, 0], heroes.GetFormation(TypeMode.PVPMode).Select(hero => hero.HeroId));
        // A formation must not become empty, so the remaining hero 0 takes the place of the sold
        // one.
        Assert.Equal([0], heroes.GetFormation(TypeMode.SurvivalMode).Select(hero => hero.HeroId));
        // The repair is stored in the record itself, not just made up when the formation is read.
        Assert.Equal([0], heroes.Formations[TypeMode.SurvivalMode]);
    }

    [Fact]
    public void SomeModesLendTheirOwnHero()
    {
        using var world = new GameWorld();
        var heroes = new PlayerHeroes { Heroes = [new(0) { Level = 3 }, new(1)], Formations = { [TypeMode.Survival2Mode] = [1, 0] } };
        // The tutorial ignores the player's own heroes, of which the best has level 3.
        Assert.Equal(10, Assert.Single(heroes.GetFormation(TypeMode.TutorialMode)).Level);
        // No event is running yet, so the player's own formation is used in its own order.
        Assert.Equal([1, 0], heroes.GetFormation(TypeMode.Survival2Mode).Select(hero => hero.HeroId));

        var now = GameManager.GetCurrentTime();
        DataAccountPlayer.PlayerSurvival2 = new PlayerSurvival2 { HeroId = 6, CostumeId = 3 };
        // The event runs from now on, which makes the mode use the hero and costume chosen in
        // PlayerSurvival2. Level 16 and the health upgrade are not set here; they belong to the
        // preset.
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.SURVIVAL2] = new EventRun { StartTime = now, EndTime = now + 10, DataId = 1 };
        var presetHero = Assert.Single(heroes.GetFormation(TypeMode.Survival2Mode));
        Assert.Equal((6, 3, 16, 5), (presetHero.HeroId, presetHero.CostumeId, presetHero.Level, presetHero.GetStatUpgradeLevel(StatType.Health)));
    }

    [Fact]
    public void GearIsSortedFromWorstToBest()
    {
        using var world = new GameWorld();
        // The order shows what weighs more: a poorer item stays last even at level 20, and among
        // equal items a main stat counts less than three levels, and those less than one awakening
        // star.
        EquipmentPiece[] sorted =
        [
            new() { Id = 1001, Level = 20 }, new() { Id = 1006 }, new() { Id = 1006, MainStatValue = 0.5f }, new() { Id = 1006, Level = 3 },
            new() { Id = 1006, AwakeningStars = 1 },
        ];
        EquipmentPiece[] unsorted = [sorted[3], sorted[0], sorted[4], sorted[2], sorted[1]];
        Assert.Equal(sorted, unsorted.WorstFirst());
    }

    /// <summary>Alone, the other amulet makes the hero stronger. This one completes a set with the ring.</summary>
    [Fact]
    public void BestGearConsidersSetBonuses()
    {
        using var world = new GameWorld();
        var bag = new PlayerInventory { Equipments = [new() { UId = 1, Id = 6006 }, new() { UId = 2, Id = 6004 }, new() { UId = 3, Id = 7004 }] };
        // The pairs are slot and UId. Amulet 2 has the Id 6004, which goes with ring 7004, and is
        // preferred to 6006.
        Assert.Equal([(EquipmentType.Amulet, 2), (EquipmentType.Rings, 3)], BestGear.FindUpgrades(new PlayerHero(0) { Level = 10 }, bag));
    }

    /// <summary>
    /// Rank 0 gets badge 0, rank 9 still gets badge 1 and rank 10 gets badge 2, like rank -1. With
    /// 3299 points even rank 5 doesn't lift the badge above 0.
    /// </summary>
    [Theory]
    [InlineData(5000, 0, 0)]
    [InlineData(5000, 9, 1)]
    [InlineData(5000, 10, 2)]
    [InlineData(5000, -1, 2)]
    [InlineData(3299, 5, 0)]
    public void ArenaBadgeDependsOnEloAndRank(long elo, int rank, int badge) => Assert.Equal(badge, ArenaBadges.GetBadge(elo, rank));

    [Fact]
    public void StageIdsAreEncodedAndStarsCounted()
    {
        // The digits are world, difficulty, two for the map and two for the stage. Map 12, stage
        // 34 on Nightmare in world 2 thus gives 231234, and a map id such as 2305 lacks the last
        // two digits.
        Assert.Equal(110101, CampaignHelper.GetFullStageId(1, 1, DifficultyLevel.Normal));
        Assert.Equal((2, DifficultyLevel.Nightmare, 12, 34),
            CampaignHelper.ExpandFullStageId(CampaignHelper.GetFullStageId(12, 34, DifficultyLevel.Nightmare, 2)));
        Assert.Equal((2, DifficultyLevel.Nightmare, 5), CampaignHelper.ExpandFullMapId(2305));
        var campaign = new PlayerCampaign();
        // Victories in the same stage add up: 1001 and 0100 make 1101. Only the lower three bits
        // are stars, so this stage has two and the next one three. Stage 120101 is of another
        // difficulty and doesn't count.
        campaign.RecordVictory(110101, 0b1001);
        campaign.RecordVictory(110101, 0b0100);
        campaign.RecordVictory(110102, 0b0111);
        campaign.RecordVictory(120101, 0b0111);
        Assert.Equal(5, CampaignHelper.GetTotalStars(campaign.QuestMasks, CampaignHelper.GetFullMapId(1, DifficultyLevel.Normal)));
        // Seven stars reach the rewards at 3 and 6. Bit 0 marks the first as claimed, so the
        // second is open. With both claimed, the one at 9 is still out of reach.
        Assert.True(CampaignHelper.HasUnclaimedReward([3, 6, 9], stars: 7, claimedBits: 0b01));
        Assert.False(CampaignHelper.HasUnclaimedReward([3, 6, 9], stars: 7, claimedBits: 0b11));
    }

    /// <summary>The first star reward of a map requires ten stars.</summary>
    [Fact]
    public void CampaignStarsEarnMapRewards()
    {
        using var world = new GameWorld();
        var campaign = DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        // Three stages with three stars each make nine, one short of the first reward.
        for (var stage = 110101; stage <= 110103; stage++) campaign.RecordVictory(stage, 0b111);
        Assert.False(CampaignExtensions.HasAnyUnclaimedStarReward());
        campaign.RecordVictory(110104, 0b001);
        Assert.True(CampaignExtensions.HasAnyUnclaimedStarReward());
        campaign.ClaimStarReward(1101, 0);
        Assert.False(CampaignExtensions.HasAnyUnclaimedStarReward());
        // Map 1102 isn't open yet, so a request for 1103 falls back to 1101. Hard has no progress
        // at all and also gives the Normal map 1101.
        Assert.Equal([1101, 1101], [CampaignExtensions.ClampToReachedMap(1103), CampaignExtensions.GetFurthestMap(DifficultyLevel.Hard, world: 1)]);
        // One star per stage is enough to finish the ten stages of the map, which opens 1102.
        for (var stage = 110105; stage <= 110110; stage++) campaign.RecordVictory(stage, 0b001);
        Assert.Equal([1102, 1102], [CampaignExtensions.ClampToReachedMap(1103), CampaignExtensions.GetFurthestMap(DifficultyLevel.Normal, world: 1)]);
        Assert.False(CampaignExtensions.IsWorldCompleted(1));
    }

    [Fact]
    public void StarsOfEveryLandEarnRewards()
    {
        using var world = new GameWorld();
        var player = new PlayerLand();
        // Twelve stars, enough for the first reward. All lands below share this one record, so a
        // single claim has to show up in each of them.
        for (var stage = 110101; stage <= 110104; stage++) player.RecordVictory(stage, 0b111);
        foreach (var type in (PlayerDataType[])[PlayerDataType.VIDEVU_BOOST, PlayerDataType.RUZIRO_BOOST, PlayerDataType.RAREDU_BOOST,
            PlayerDataType.ZEZOZIR_BOOST, PlayerDataType.RUDEVAV_BOOST, PlayerDataType.DERA_ZUDUDED_BOOST])
            DataAccountPlayer.HeroLands[type] = player;
        LiveEvents.FrozenLand.TypedProgress = LiveEvents.RareduLand.TypedProgress = player;
        Assert.All(Land.All, land => Assert.True(land.HasUnclaimedStarReward(1101)));
        player.ClaimStarReward(1101, 0);
        Assert.All(Land.All, land => Assert.False(land.HasUnclaimedStarReward(1101)));
    }
}
