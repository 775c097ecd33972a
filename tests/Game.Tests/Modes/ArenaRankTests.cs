/*
 * Checks how an arena score becomes a rank category: the reward table turns the score into a rank
 * type, and the definition table maps that type to the category.
 */
namespace Eightfold.Tests;

public sealed class ArenaRankTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Nobody falls between two ranks, and the first of a rank has it.</summary>
    [Theory]
    [InlineData(-5, RankCategory.Bronze)]
    [InlineData(1039, RankCategory.Bronze)]
    [InlineData(1040, RankCategory.Silver)]
    [InlineData(1299, RankCategory.Silver)]
    [InlineData(1300, RankCategory.Gold)]
    [InlineData(1600, RankCategory.Platinum)]
    [InlineData(1900, RankCategory.Diamond)]
    [InlineData(2200, RankCategory.Elite)]
    [InlineData(2600, RankCategory.Master)]
    [InlineData(3299, RankCategory.Master)]
    [InlineData(3300, RankCategory.Champion)]
    [InlineData(200_000, RankCategory.Champion)]
    public void PointsMakeTheRank(long elo, RankCategory category)
    {
        Assert.Equal(category, Loaders.ArenaRankDefinitionData.Get()!.GetRankCategory(Loaders.RewardArenaData.Get()!.GetArenaRank(elo)!.RankType));
        // The second argument of Range is a count, so this covers scores 0 to 3399, past the start
        // of Champion at 3300. A gap between ranks would come back as null.
        Assert.All(Enumerable.Range(0, 3400), points => Assert.NotNull(Loaders.RewardArenaData.Get()!.GetArenaRank(points)));
    }
}
