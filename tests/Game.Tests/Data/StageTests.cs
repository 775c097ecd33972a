/*
 * Checks the campaign: the order of stages, their rewards, quests, enemies and maps. Most tests
 * walk through the stages of the game's own tables, by GetStages or by following GetNextStageId,
 * and compare neighbouring stages or related files. Others replace a table to show how it is read.
 * Each test creates its own GameWorld first, since the Campaign and Stars properties load their
 * data through it, and many end by checking that loading logged no problems.
 */
namespace Eightfold.Tests;

public class StageTests
{
    /// <summary>Within a difficulty, gold rewards grow with every stage. Each stage has three different star quests.</summary>
    [Fact]
    public void LaterStagesGiveMoreGold()
    {
        using var world = new GameWorld();
        for (var difficulty = 1; difficulty <= 3; difficulty++)
        {
            // The amount starts anew with each difficulty but not with each map, so the first
            // stage of a map must give more than the last stage of the previous map.
            var gold = 0L;
            for (var map = 1; map <= 3; map++)
                for (var number = 1; number <= 10; number++)
                {
                    // The digits of an id are world, difficulty, two for the map and two for the
                    // stage: difficulty 2, map 3, stage 4 gives 120304.
                    var stage = AssetPaths.StageDefinition.Get<StageDefinition>(100000 + difficulty * 10000 + map * 100 + number)!;
                    Assert.Equal(3, stage.Quests.DistinctBy(quest => quest.StageQuestType).Count());
                    Assert.True(stage.RepeatRewards[0].Value > gold && stage.FirstClearRewards[0].Value > stage.RepeatRewards[0].Value);
                    Assert.InRange(stage.StaminaCost, 1, 20);
                    gold = stage.RepeatRewards[0].Value;
                }
        }
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>A hero who wins each stage once must not exceed the level that the next stage expects. Otherwise gear would be unnecessary.</summary>
    [Fact]
    public void HeroLevelDoesNotExceedExpectedLevel()
    {
        using var world = new GameWorld();
        var (level, exp) = (1, 0L);
        // The last stage is followed by itself, so equal ids end the loop after that stage has
        // been checked once.
        for (var (previousId, id) = (0, Campaign.GetNextStageId(0)); id != previousId; (previousId, id) = (id, Campaign.GetNextStageId(id)))
        {
            var stage = AssetPaths.StageDefinition.Get(id)!;
            // The level is compared on arrival, before the experience of this stage is added. Only
            // the rewards for repeated victories count, with the level table of hero 0.
            Assert.True(level <= stage.ExpectedHeroLevel, $"{id} is meant for level {stage.ExpectedHeroLevel}, not {level}");
            (level, exp) = HeroLevelConfig.Of(0).AddExp(level, exp, stage.RepeatRewards.Find(reward => reward.Type == ResourceType.HeroExp)!.Value);
        }
    }

    /// <summary>Bosses give more account experience than the stages after them. Of several stages that give the same, the latest counts.</summary>
    [Theory]
    [InlineData(110201, 110110)]
    [InlineData(110210, 110210)]
    public void StageThatGivesMostIsFound(int lastStage, int expected)
    {
        using var world = new GameWorld();
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        // Marks the stages up to lastStage as won. It must not be the final stage of the campaign,
        // which is followed by itself, or the loop wouldn't end.
        for (var id = 110101; id <= lastStage; id = Campaign.GetNextStageId(id)) DataAccountPlayer.PlayerCampaign.QuestMasks[id] = 1;
        // Having reached 110201, the player is still sent back to 110110, which gives more. At
        // 110210 the later stage is at least as good and wins.
        Assert.Equal(expected,
            RewardSources.BestStageFor(DataAccountPlayer.Account, new Resource(new Money(MoneyType.AccountExp, 1)), DataAccountPlayer.Rules));
    }

    /// <summary>The next stage is in the same map, then in the next map, difficulty and world. The last stage is followed by itself.</summary>
    [Theory]
    [InlineData(110101, 110102)]
    [InlineData(110110, 110201)]
    [InlineData(110310, 120101)]
    [InlineData(110399, 120101)]
    [InlineData(130310, 210401)]
    [InlineData(230610, 230610)]
    public void NextStageContinuesCampaign(int stage, int next)
    {
        using var world = new GameWorld();
        // World 2 begins with map 4, so 130310 leads to 210401. The number 110399 is beyond the
        // end of its map and continues like the last stage there.
        Assert.Equal(next, Campaign.GetNextStageId(stage));
    }

    [Fact]
    public void CampaignStructureIsReadFromTable()
    {
        using var world = new GameWorld();
        // Blank cells repeat the value above: the last row belongs to world 1, and stage_max holds
        // for the whole table. The worlds are deliberately not in ascending order.
        World.Assets.TextOverride = file => file != "conf/campaign/common/campaign_config.csv" ? null : """
            stage_max,world_id,difficulty,map_id,number_stage
            210402,2,Normal,4,2
            ,1,Normal,1,3
            ,,Hard,1,1
            """;
        // A map that isn't in the table belongs to world 0.
        Assert.Equal((1, 2, 0), (Campaign.GetWorldOfMap(1), Campaign.GetWorldOfMap(4), Campaign.GetWorldOfMap(9)));
        // World 2 is unlocked by the last stage of world 1, here the single Hard stage 120101.
        // World 1 has none before it and gives its own first stage.
        Assert.Equal((110101, 120101, 210402), (Campaign.GetStageUnlockingWorld(1), Campaign.GetStageUnlockingWorld(2), Campaign.GetLastStageOfWorld(2)));
        Assert.Equal([110101, 110102, 110103], Campaign.GetStages(1, DifficultyLevel.Normal));
        Assert.Empty(Campaign.GetStages(4, DifficultyLevel.Hard));
        Assert.Equal(30, Stars.GetTiers(1101)[^1].RequiredStars);
    }

    /// <summary>
    /// Variants of an A/B test replace the rewards for first and repeated victories. Stages that a variant doesn't list
    /// keep their rewards.
    /// </summary>
    [Fact]
    public void AbTestVariantReplacesStageRewards()
    {
        using var world = new GameWorld();
        World.Assets.TextOverride = file => file != "conf/campaign/stage_reward/config_stage_reward_1.csv" ? null : """
            stage_id,res_type,res_id,res_value,fc_res_type,fc_res_id,fc_res_value
            110101,Money,0,7,Hero,0,1
            ,,,,Money,1,9
            """;
        var (rules, ownedHeroes) = (new RuleBook(World.Assets, Now: 0), new PlayerHeroes { Heroes = [new PlayerHero()] });
        // The player already owns the hero, so this reward is converted.
        Assert.Equal([7, 500, 9], GetRewardValues(110101, variant: 1, isFirst: true));
        Assert.Equal([7], GetRewardValues(110101, variant: 1, isFirst: false));
        // Variant 8 has no rewards of its own and falls back to those of variant 0.
        Assert.Equal(GetRewardValues(110101, variant: 0, isFirst: true), GetRewardValues(110101, variant: 8, isFirst: true));
        Assert.Equal(GetRewardValues(110102, variant: 0, isFirst: true), GetRewardValues(110102, variant: 1, isFirst: true));

        IEnumerable<long> GetRewardValues(int stage, int variant, bool isFirst) =>
            StageRewardVariants.Find(stage, variant, rules).GetRewards(isFirst, ownedHeroes).Select(reward => reward.Value);
    }

    [Fact]
    public void AdBuffIsOfferedThreeTimesADay()
    {
        using var world = new GameWorld();
        var changes = AssetPaths.CampaignBuffCards.Get()!.GetModifier().Stats;
        Assert.Equal([((int)StatType.PhysicalDamage, 0.25f), ((int)StatType.Health, 0.2f), ((int)StatType.MagicalDamage, 0.25f)],
            changes.Select(change => (change.StatId, change.Value)));
        var offer = AssetPaths.BuffCardConfigData.Get()!;
        var campaign = new PlayerCampaign { BuffAdsWatched = 2 };
        // Both conditions count: stage 110103 must be won, and fewer than three ads watched. Here
        // the stage is missing, and further below the third ad ends the offer.
        Assert.False(offer.IsOffered(campaign));
        campaign.QuestMasks[110103] = 1;
        Assert.True(offer.IsOffered(campaign));
        campaign.BuffAdsWatched = 3;
        Assert.False(offer.IsOffered(campaign));
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>Hidden rewards need a position on the map. Enemies need a rig and texts for the stage preview.</summary>
    [Fact]
    public void StagesHavePositionsForHiddenRewardsAndPreviewsOfEnemies()
    {
        using var world = new GameWorld();
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        foreach (var id in Enumerable.Range(1, 6)
            .SelectMany(map => Enumerable.Range(1, 3).SelectMany(difficulty => Campaign.GetStages(map, (DifficultyLevel)difficulty))))
        {
            var stage = AssetPaths.StageDefinition.Get(id)!;
            // An asterisk in the map file marks the place of a hidden reward. Without such
            // rewards, a quest to destroy a hidden box could not be fulfilled.
            if (stage.HiddenRewards.Count > 0) Assert.Contains('*', World.Assets.ReadText($"campaign/map/{stage.MapOverride}.xml")!);
            else Assert.DoesNotContain(stage.Quests, quest => quest.StageQuestType == StageQuestType.DestroyHiddenBox);
            foreach (var enemy in AssetPaths.StageSpawn.Get(id)!.EnemyIds)
            {
                // The exception names the missing enemy, which a failed null check would not.
                var info = AssetPaths.EnemyInfoConfig.Get()!.GetEnemyInfo(enemy) ?? throw new InvalidDataException($"enemy_info.csv has no enemy {enemy}");
                Assert.NotNull(World.Assets.Get<SkeletonData>(info.RigName));
                Assert.True(Localize.Has(info.NameKey) && Localize.Has(info.NameKey + "_does") && Localize.Has(info.NameKey + "_helps"), info.NameKey);
            }
        }
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>Quests about a kind of enemy lead to the first map on which it appears.</summary>
    [Fact]
    public void EnemiesBelongToFirstMapOnWhichTheyAppear()
    {
        using var world = new GameWorld();
        var firstMaps = new Dictionary<int, int>();
        // Maps are visited in ascending order and TryAdd keeps the first entry, so each enemy
        // retains its lowest map. Only stages of normal difficulty count.
        for (var map = 1; map <= 6; map++)
            foreach (var stage in Campaign.GetStages(map, DifficultyLevel.Normal))
                foreach (var enemy in AssetPaths.StageSpawn.Get(stage)!.EnemyIds) firstMaps.TryAdd(enemy, map);
        Assert.All(firstMaps, entry => Assert.Equal(entry.Value, AssetPaths.EnemyInfoConfig.Get()!.GetEnemyInfo(entry.Key)!.MapId));
    }

    /// <summary>The map warns of the boss, and has the sounds of the boss's arena.</summary>
    [Fact]
    public void MapsAnnounceBossesOfAllLands()
    {
        using var world = new GameWorld();
        // Whether an enemy is a boss is known only from its controller, so one of each is created.
        // Enemies without a template give null, which the comparison with true excludes.
        var bosses = Enum.GetValues<EnemyIdEnum>().Where(enemy => enemy.FindTemplate()?.Create().Get<EnemyController>()!.IsBoss == true).ToHashSet();
        var stages = from land in Land.All
                     from map in Enumerable.Range(1, 6)
                     from difficulty in Enum.GetValues<DifficultyLevel>()
                     from id in land.Config.GetStages(map, difficulty)
                     select new LandStage(land, id);
        foreach (var stage in stages)
        {
            // Only the last zone counts, and a boss that appears as an elite enemy doesn't make
            // the stage a boss stage.
            var hasBoss = stage.Waves!.Zones[^1].Waves.Exists(wave => wave.Exists(enemy => bosses.Contains((EnemyIdEnum)enemy.Id) && !enemy.IsElite));
            var map = World.Assets.ReadText($"campaign/map/{stage.Rules!.MapOverride}.xml")!;
            // The check works both ways: a stage without a boss must not have the lair either.
            // Land and id are equal on both sides and serve to name the stage in a failure.
            Assert.Equal((stage.Land.Name, stage.Id, hasBoss), (stage.Land.Name, stage.Id, map.Contains("campaign/common/lair", StringComparison.Ordinal)));
        }
    }

    /// <summary>
    /// Evaluated on each access and not stored, so that it reads from the world of the current
    /// test. A test must create its GameWorld before using it.
    /// </summary>
    private static CampaignConfig Campaign => AssetPaths.CampaignConfig.Get()!;

    private static MapStarRewards Stars => AssetPaths.MapStarRewards.Get()!;
}
