/*
 * Covers the statistics that are exported as CSV, the damage counter, image and network helpers,
 * and the heroes and maps made for testing. The CSV tests compare exact text or cells, so a change
 * of layout shows up here. Tests that need game data or time create their own GameWorld and step
 * it by frames, 60 to the second.
 */
using System.Globalization;

namespace Eightfold.Tests;

/// <summary>Statistics that developers use for balancing, and other developer tools.</summary>
public class DevToolTests
{
    [Fact]
    public void BagStatisticsCountItemsSocketsAndBonuses()
    {
        var sword = new EquipmentPiece { Id = 1001, MainStatValue = 3, Sockets = [-1, -1],
            Bonuses = [RolledBonus.Create(4, 7.4f), RolledBonus.Create(4, 0.25f)] };
        // The same sword goes in twice, so whatever it has counts double: its two sockets give
        // "2,2", and its two bonuses with id 4 give "4,4".
        var text = BagStatistics.CreateCsv([sword, sword, new EquipmentPiece { Id = 2001, MainStatValue = 7 }]);
        Assert.StartsWith(
            "\nNUMBER ITEM \n id, number \n \n1001,2 \n2001,1\n\nNUMBER SOCKET \n socket number, number item \n \n2,2 \n0,1\n\nNUMBER SUB OPT", text);
        // Values are rounded by size before they are counted: 7.4 appears as 7, while 0.25 keeps
        // its decimals. The last table reads: id 4 occurs twice in an item, and two items are like
        // that.
        Assert.Contains(
            "SUB OPT ID \n id, number \n \n4,4\n\nSUB OPT VALUE \n optId, value, number \n \n4,7,2 \n4,0.25,2\n\n"
            + "NUMBER OPT IN ITEM \n id,number_in_item, number_item \n \n4,2,2\n",
            text);
        Assert.EndsWith("\nMAIN STAT \n value, number \n \n3.00,2 \n7,1\n", text);
    }

    [Fact]
    public void StatisticsAreValidCsv()
    {
        using var world = new GameWorld();
        // A comma or a quote puts the cell in quotes, inner quotes are doubled, and null leaves
        // the cell empty, hence the comma at the end.
        Assert.Equal("1.5,\"a, b\",\"say \"\"x\"\"\",", StatisticsFile.JoinCells(1.5, "a, b", "say \"x\"", null));
        var rerolls = new List<RolledBonusList>
        {
            new() { Bonuses = [RolledBonus.Create(3, 60)] }, new() { Bonuses = [RolledBonus.Create(3, 70), RolledBonus.Create(1, 9)] }
        };
        // Line endings are unified first, so that the line numbers below hold on every platform.
        var lines = RerollStatistics.CreateCsv(rerolls, RarityType.Epic).ReplaceLineEndings("\n").Split('\n');
        Assert.Equal(["NUMBER OF RESET", "2", "", "id,name,number"], lines[..4]);
        // Bonuses are sorted by id, not by appearance: 1 comes before 3, although 3 was rolled
        // first.
        Assert.Equal(("1", "3"), (lines[4].Split(',')[0], lines[5].Split(',')[0]));
        // The second table has a column for each bonus id. The first roll has no bonus 1, so its
        // row starts with "1,,," and its value for bonus 3 follows.
        Assert.Equal("roll,,1,3", lines[9]);
        Assert.StartsWith("1,,,", lines[10]);
        var growthLines = GrowthStatistics.CreateCsv().ReplaceLineEndings("\n").TrimEnd().Split('\n');
        // One header line, then one line for each level of each playable hero.
        Assert.Equal(1 + Enumerable.Range(0, PlayerHeroes.PlayableCount).Sum(hero => HeroLevelConfig.Of(hero).Levels.Count), growthLines.Length);
    }

    /// <summary>Each stage is named once, in the order in which one comes there; what is wrapped is found too.</summary>
    [Fact]
    public void ItemSourcesIncludeContainersAndListStagesInOrder()
    {
        using var world = new GameWorld();
        var rows = ItemSourceStatistics.CreateCsv(DataAccountPlayer.Rules).ReplaceLineEndings("\n").TrimEnd().Split('\n')
            .Select(line => line.Split(',')).ToList();
        // Single also proves that the item has just one row, however many sources it has.
        var weaponRow = Assert.Single(rows, row => row is ["Equipment", "1002", ..]);
        Assert.Contains("110102", weaponRow[3]);
        Assert.Equal("1", weaponRow[4]);
        // The first row is the header. The fourth cell holds the stage ids, separated by spaces;
        // an empty cell gives an empty list and passes.
        Assert.All(rows.Skip(1), row =>
        {
            var stages = row[3].Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(stage => CampaignHelper.ExpandFullStageId(int.Parse(stage, CultureInfo.InvariantCulture))).ToList();
            // Difficulty comes last in the order, so the same stage on two difficulties stands
            // side by side.
            Assert.Equal(stages.Distinct().OrderBy(stage => (stage.World, stage.MapId, stage.StageId, stage.Difficulty)), stages);
        });
    }

    [Fact]
    public void DamageCounterResetsAfterInactivity()
    {
        using var world = new GameWorld();
        var counter = new DamageCounter();
        counter.Add(new FinalDamage { PhysicalDamage = 10, PureDamage = 1 });
        // A pause of three seconds is short enough to go on counting: both hits are summed, and
        // the time between them is measured.
        world.Step(3 * 60);
        counter.Add(new FinalDamage { MagicalDamage = 5 });
        counter.Update();
        Assert.Equal((10, 5, 1, 3), (counter.Physical, counter.Magical, counter.Pure, (int)Math.Round(counter.Seconds)));
        // Two frames more than five seconds without damage. The reset happens in Update, so it has
        // to be called before the values are read.
        world.Step(5 * 60 + 2);
        counter.Update();
        Assert.Equal((0, 0, 0, 0), (counter.Physical, counter.Magical, counter.Pure, counter.Seconds));
    }

    /// <summary>Derives the transparency of an image from its renderings over black and over white.</summary>
    [Fact]
    public void AlphaIsDerivedFromTwoBackgrounds()
    {
        // Three pixels of four bytes, with alpha last. Opacity is 255 minus the difference between
        // the renderings: 255 - (227 - 100) = 128 for the third. Its colour is then scaled up from
        // black: 100 * 255 / 128 is about 199. The first pixel differs by 255 and is fully
        // transparent, the second not at all and stays as it is.
        byte[] black = [0, 0, 0, 255, 90, 40, 10, 255, 100, 50, 0, 255], white = [255, 255, 255, 255, 90, 40, 10, 255, 227, 177, 127, 255];
        var result = Painter.DeriveAlpha(black, white);
        Assert.Equal([0, 0, 0, 0, 90, 40, 10, 255], result[..8]);
        // Half transparent.
        Assert.Equal((199, 128), (result[8], result[11]));
    }

    [Fact]
    public void ByteBufferAndConnectionChecksPass()
    {
        // The fixed seed makes a failure repeatable.
        Assert.Empty(ByteBufferTest.Run(10_000, new Random(1)));
        using var world = new GameWorld();
        IReadOnlyList<AccountLine>? log = null;
        // The check runs as a component over several frames and hands over its log at the end, so
        // the world has to be stepped until the log arrives.
        new SceneObject("connection").Add<ConnectionTest>(connector => connector.OnFinished = lines => log = lines);
        world.StepUntil(() => log is not null);
        Assert.Contains(log!, line => line is { Label: "Correct messages", Value: "12 of 12" });
        Assert.Contains(log!, line => line is { Label: "Bound as", Value: "peer 1" });
    }

    [Fact]
    public void TestHeroesHaveRecommendedPower()
    {
        using var world = new GameWorld();
        // A test hero may be slightly stronger than recommended but hardly weaker: for a power of
        // 1000, from 990 to 1100.
        foreach (var stage in new[] { 110101, 110110, 130110 }.Select(id => AssetPaths.StageDefinition.Get(id)!))
            for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++)
                Assert.InRange(HeroStatCalculator.GetCombatPower(TestHeroes.CreateHero(hero, stage)) / stage.RecommendedPower, 0.99f, 1.1f);
    }

    /// <summary>The revival of a dead hero doesn't affect the next one.</summary>
    [Fact]
    public void SwitchingHeroesInTrainingCancelsRevival()
    {
        using var world = new GameWorld();
        World.Scenes.Load(nameof(SceneName.TrainingScene));
        world.StepUntil(() => World.Scenes.Find<TrainingScene>().OrNull()?.Hero.State.IsControlled == true);
        var training = World.Scenes.Find<TrainingScene>()!;
        // The death starts a revival that is still pending when the hero is switched two frames
        // later. If it went on, it would raise the new hero's health well above the half that is
        // set here.
        training.Hero.OnDead(default);
        world.Step(2);
        training.SwitchHero();
        training.Hero.Stats.Health.SetFraction(0.5f);
        world.Step(3 * 60);
        Assert.InRange(training.Hero.Stats.Health.Fraction, 0, 0.6f);
    }

    [Fact]
    public void HeroesReviveOnTestMap()
    {
        using var world = new GameWorld();
        BattleParameters.Instance.PrepareTestMap("Forest_1");
        World.Scenes.Load(nameof(SceneName.MapTesting));
        world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        var battle = ManagerModeBase.Instance!;
        foreach (var hero in battle.PlayerTeam.Heroes) hero.OnDead(default);
        // The fight must first be seen to stop. Otherwise the next wait would end at once, before
        // anyone has been revived.
        world.StepUntil(() => battle.IsFightInactive);
        world.StepUntil(() => !battle.IsFightInactive);
        Assert.Equal(1, battle.PlayerTeam.CurrentHero.Stats.Health.Fraction);
    }
}
