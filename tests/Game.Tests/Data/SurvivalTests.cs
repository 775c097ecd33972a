/*
 * Checks the survival tables at their edges: just below and on a threshold, past the last row, and
 * with input that matches nothing. xUnit creates the class anew for each case, so each one gets
 * its own GameWorld and disposes it afterwards. English is set before a test body runs because
 * rank names and captions are compared as text.
 */
namespace Eightfold.Tests;

/// <summary>Tables of the survival mode: levels, rewards, ranks and waves.</summary>
public sealed class SurvivalTests : IDisposable
{
    private readonly GameWorld _world = new();

    public SurvivalTests() => LanguageManager.Instance.SetLanguage(LanguageType.English);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// A threshold belongs to the level that it opens: 999 is still level 1, 1000 is level 2. Huge
    /// scores stop at 70, and a negative score gives 0.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(999, 1)]
    [InlineData(1000, 2)]
    [InlineData(3_999, 2)]
    [InlineData(1e9f, 70)]
    [InlineData(-1, 0)]
    public void TotalScoreDeterminesLevel(float exp, int level) => Assert.Equal(level, AssetPaths.SurvivalLevel.Get()!.GetLevel(exp));

    /// <summary>
    /// Too high falls back to the first row just as too low does: 71 gives level 1, not 70.
    /// </summary>
    [Theory]
    [InlineData(-3, 1)]
    [InlineData(0, 1)]
    [InlineData(70, 70)]
    [InlineData(71, 1)]
    public void MissingLevelFallsBackToFirst(int level, int expectedLevel) =>
        Assert.Equal(expectedLevel, AssetPaths.SurvivalLevel.Get()!.GetLevelData(level).Level);

    /// <summary>
    /// The index is that of the last threshold reached, or -1 before the first. The indexer finds a
    /// reward only at the exact score, so 2000 has one while 5999, still at index 0, has none.
    /// </summary>
    [Theory]
    [InlineData(1999, -1, false)]
    [InlineData(2000, 0, true)]
    [InlineData(5999, 0, false)]
    [InlineData(99_999, 7, false)]
    public void ScoreReachesRewardIndex(int score, int index, bool isRequired)
    {
        var track = AssetPaths.SurvivalScoreRewards.Get()!;
        Assert.Equal((index, isRequired), (track.GetReachedIndex(score), track[score] is not null));
    }

    /// <summary>
    /// Ranges by absolute rank win over those by percentage: rank 50 is in the first fifty even at
    /// 60 percent. The badge depends on the rank alone.
    /// </summary>
    [Theory]
    [InlineData(1, 1, "The first", "Rank 1", "ranking_1")]
    [InlineData(10, 3, "The first ten", "Rank 4 - 10", "ranking_3")]
    [InlineData(50, 60, "The first fifty", "Rank 11 - 50", "ranking_4")]
    [InlineData(500, 7, "The top tenth", "Rank 51 to 10%", "ranking_5")]
    [InlineData(500, 50, "The top half", "11% - 50%", "ranking_5")]
    [InlineData(0, 0, null, null, "ranking_5")]
    public void FirstMatchingRankRangeIsUsed(int rank, int percent, string? name, string? caption, string badge)
    {
        var rankTable = AssetPaths.SurvivalRankRewards.Get()!;
        var range = rankTable.Find(rank, percent);
        Assert.Equal((name, caption), (range?.RangeTextKey.Localize(), range is null ? null : rankTable.GetCaption(range)));
        Assert.Equal(badge, rankTable.GetBadge(rank));
    }

    /// <summary>
    /// Each enemy has a score factor, and the waves that repeat are part of the map. Each fifth wave has an elite
    /// enemy, also in later rounds.
    /// </summary>
    [Fact]
    public void WaveTablesAreConsistent()
    {
        var (map, spawnConfig, factors) = (AssetPaths.SurvivalSpawn.Get(1)!, AssetPaths.SurvivalWaveRules.Get(1)!, AssetPaths.SurvivalScoreFactors.Get(1)!);
        // An unknown enemy has the factor 0, as 9999 shows below, so a positive factor proves that
        // the enemy is listed.
        Assert.DoesNotContain(map.EnemyIds, enemy => factors.GetEnemyFactor(enemy) <= 0);
        Assert.Equal(0, factors.GetEnemyFactor(9999));
        Assert.InRange(spawnConfig.FirstRepeatedWaveIndex, 0, spawnConfig.LastRepeatedWaveIndex);
        Assert.InRange(spawnConfig.LastRepeatedWaveIndex, 0, Assert.Single(map.Zones).Waves.Count - 1);
        Assert.True(spawnConfig is { LevelUpInterval: > 0, LevelUpAmount: > 0 });
        // NextWave advances the sequence, and the query calls it once per number in order, so
        // number 5 stands for the fifth wave.
        var waves = new SurvivalWaveSequence(map, spawnConfig);
        Assert.Equal([5, 10, 15, 20, 25, 30, 35, 40], Enumerable.Range(1, 40).Where(_ => waves.NextWave().Exists(enemy => enemy.IsElite)));
    }
}
