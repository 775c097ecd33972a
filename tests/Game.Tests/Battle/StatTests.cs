/*
 * Checks the numbers behind battle units: how modifiers combine into a stat, how health, endurance
 * and levels behave at their limits, and whether the game's enemy and hero tables hold plausible
 * values. Several tests build a stat or collection by hand, change it in a fixed order and compare
 * the resulting values or reported events. Others read tables, either from inline CSV text or from
 * the game's assets, where problems are collected in the world's log. xUnit creates the class anew
 * for each test case, so no case sees the world of another.
 */
namespace Eightfold.Tests;

public sealed class StatTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Percentages apply to the base value first and raw amounts are added afterwards: 100 * 1.5 *
    /// 1.1 + 20 = 185. PercentMultiplier values multiply each other (100 * 1.5 * 1.5 = 225),
    /// PercentAdd values are summed first (100 * (1 + 0.5 + 0.5) = 200), and a None modifier
    /// changes nothing.
    /// </summary>
    [Theory]
    [InlineData(185, CalculationType.Raw, 20, CalculationType.PercentAdd, 0.5, CalculationType.PercentMultiplier, 0.1)]
    [InlineData(225, CalculationType.PercentMultiplier, 0.5, CalculationType.PercentMultiplier, 0.5, CalculationType.None, 9)]
    [InlineData(200, CalculationType.PercentAdd, 0.5, CalculationType.PercentAdd, 0.5, CalculationType.None, 9)]
    public void StatModifiersAreCombined(
        float expected, CalculationType first, float a, CalculationType second, float b, CalculationType third, float c)
    {
        var stat = new BaseStat(StatType.PhysicalDamage);
        stat.SetBaseValue(100);
        // The list is needed because a lazy query would create new modifiers on each pass, so
        // neither the second adding nor the removal would meet the same instances.
        var modifiers = new[] { (first, a), (second, b), (third, c) }
            .Select(each => new ModifierStat(StatType.PhysicalDamage, each.Item1, each.Item2)).ToList();
        // Each instance is added twice but counts once, so a single removal restores the base
        // value. Separate modifiers with equal values both count.
        foreach (var modifier in modifiers.Concat(modifiers)) stat.AddModifier(modifier);
        Assert.Equal(expected, stat.Value, 0.001f);
        foreach (var modifier in modifiers) stat.RemoveModifier(modifier);
        Assert.Equal(100, stat.Value);
    }

    [Fact]
    public void HealthKeepsItsFractionAndDeadUnitsStayDead()
    {
        var health = new HealthStat();
        var reportedChanges = new List<(float, float)>();
        // The event passes fractions of the maximum, not points. Changing the base value or the
        // modifiers raises nothing here, while healing a dead unit still reports (0, 0).
        health.Changed += (current, previous) => reportedChanges.Add((current, previous));
        health.SetBaseValue(100);
        health.Reduce(50);
        var doublingModifier = new ModifierStat(StatType.Health, CalculationType.PercentAdd, 1);
        // Half of 100 becomes half of 200, and removing the modifier turns it back into 50 of 100.
        health.AddModifier(doublingModifier);
        Assert.Equal((100, 200), (health.Value, health.Max));
        health.RemoveModifier(doublingModifier);
        health.Heal(30);
        health.Heal(50);
        // This leaves 0.5 points, a fraction of 0.005, yet the unit already counts as dead.
        health.Reduce(99.5f);
        Assert.True(health.IsDead);
        health.Reduce(10);
        health.Heal(50);
        Assert.Equal(0, health.Value);
        Assert.Equal([(0.5f, 1f), (0.8f, 0.5f), (1f, 0.8f), (0.005f, 1f), (0f, 0.005f), (0f, 0f)],
            reportedChanges.Select(each => (MathF.Round(each.Item1, 3), MathF.Round(each.Item2, 3))));
        // The fraction is capped at 1. Unlike Heal, this also refills the health of a dead unit.
        health.SetFraction(1.5f);
        Assert.Equal(100, health.Value);
        Assert.Equal((1, 0), (new HealthStat().Fraction, new HealthStat().PreviousFraction));
        // The replaced maximum lasts until the next modifier arrives: 100 * 2 = 200 is computed
        // from the base value, not from 500.
        health.ReplaceMax(500);
        health.AddModifier(doublingModifier);
        Assert.Equal((200, 200), (health.Value, health.Max));
    }

    /// <summary>Endurance counts as full with up to 1 % missing. Units without endurance count as depleted.</summary>
    [Theory]
    [InlineData(100, 1, true, false)]
    [InlineData(100, 1.1f, false, false)]
    [InlineData(100, 250, false, true)]
    [InlineData(0, 0, false, true)]
    public void EnduranceIsFullOrDepleted(float max, float lost, bool isFull, bool isDepleted)
    {
        var endurance = new EnduranceStat();
        endurance.SetBaseValue(max);
        // The loss may exceed the maximum. With 1.1 of 100 lost, endurance is neither full nor
        // depleted.
        endurance.Reduce(lost);
        Assert.Equal((isFull, isDepleted, max > 0), (endurance.IsFull, endurance.IsDepleted, endurance.HasEndurance));
    }

    /// <summary>The growth rate doesn't affect the stats of level 1.</summary>
    [Fact]
    public void EnemyStatsGrowByLevelAndRate()
    {
        // Each state has two rows: the values at level 1, then the growth per further level. At
        // level 5 and rate 0.5, health is 100 + 20 * 4 * 0.5 = 140.
        var data = new EnemyStatConfig(Sheet.Read("""
            special,state,health,attack,endurance,endurance_default,time_endurance_rg
            false,0,100,10,50,true,7
            false,0,20,2,5,true,0
            false,1,300,30,0,true,0
            false,1,0,0,0,true,0
            """, "enemy.csv"));
        Assert.Equal([100, 10], Values(1, 0, 3));
        Assert.Equal([140, 14], Values(5, 0, 0.5f));
        Assert.Equal([300, 30], Values(5, 1, 1));
        Assert.Empty(Values(1, 2, 1));
        // Endurance grows without a rate: 50 + 5 * 4 = 70.
        Assert.Equal(70, data.Endurance.GetValue(5));

        IEnumerable<float> Values(int level, int state, float rate) => data.GetStats(level, state, rate).Select(stat => stat.Value);
    }

    [Fact]
    public void EveryUnitHasValidStats()
    {
        for (var enemy = 0; enemy < 42; enemy++)
            foreach (var variant in (string[])["_0", "_1"])
            {
                var data = World.Assets.Get<EnemyStatTable>($"conf/enemy_stat/{enemy}{variant}")!;
                var (normal, elite) = (Health(data, false), Health(data, true));
                Assert.True(normal > 0 && elite > normal, $"enemy {enemy}{variant}");
            }
        for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++)
        {
            var levels = HeroLevelConfig.Of(hero).Levels;
            Assert.Equal(60, levels.Count);
            // Index 0 holds level 1, hence the level + 1 in the message. Experience and health
            // must both rise strictly.
            for (var level = 1; level < 60; level++)
                Assert.True(levels[level].ExpToNextLevel > levels[level - 1].ExpToNextLevel
                    && levels[level].GetStat(StatType.Health) > levels[level - 1].GetStat(StatType.Health), $"hero {hero}, level {level + 1}");
        }
        Assert.Empty(_world.LoggedProblems);

        static float Health(EnemyStatTable data, bool isSpecial) =>
            data.GetConfig(isSpecial).GetStats(10, 0, 1).First(stat => stat.Stat == StatType.Health).Value;
    }

    /// <summary>Modifiers for a missing stat are added to its default value.</summary>
    [Fact]
    public void MissingStatHasDefaultValue()
    {
        var stats = new StatCollection();
        Assert.Equal(1.5f, stats.GetValue(StatType.CriticalDamage));
        var modifier = new ModifierStat(StatType.CriticalDamage, CalculationType.Raw, 0.5f);
        // Removing a modifier that was never added must have no effect.
        stats.RemoveModifier(modifier);
        stats.AddModifier(modifier);
        var copy = new StatCollection();
        // The copy keeps its own modifiers: it stays at 1.5 + 0.5 = 2 after the original has
        // dropped back to 1.5.
        copy.CopyFrom(stats);
        stats.RemoveModifier(modifier);
        Assert.Equal((1.5f, 2f), (stats.GetValue(StatType.CriticalDamage), copy.GetValue(StatType.CriticalDamage)));
    }

    /// <summary>Listeners are called for every attempted change, even if the level is at its limit.</summary>
    [Fact]
    public void LevelStopsAtItsBounds()
    {
        var (level, reportedChanges) = (new LevelBase { MaxLevel = 10, Level = 9 }, new List<(int, int)>());
        level.LevelChanged += (_, change) => reportedChanges.Add((change.OldLevel, change.NewLevel));
        level.IncreaseLevel();
        level.IncreaseLevel();
        // A level below the lower bound ends at -1.
        level.SetLevel(-7);
        Assert.Equal([(9, 10), (10, 10), (10, -1)], reportedChanges);
        var (resources, resourceChanges) = (new ResourceCollection(), 0);
        resources.ResourceChanged += (_, _) => resourceChanges++;
        // The calls run from left to right, and their order matters: setting fails while the
        // resource is missing, adding fails once it exists.
        Assert.Equal((false, true, false, true),
            (resources.SetResource(1, 5), resources.AddResource(1, 5), resources.AddResource(1, 6), resources.SetResource(1, 7)));
        Assert.Equal((7, 0, 1), (resources.GetResource(1), resources.GetResource(2), resourceChanges));
    }
}
