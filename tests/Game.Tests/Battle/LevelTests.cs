namespace Eightfold.Tests;

/// <summary>Levels with bounds, and amounts of resources.</summary>
public sealed class LevelTests
{
    [Theory]
    [InlineData(150, 100, 100, 101)]
    [InlineData(-7, -1, 0, 0)]
    [InlineData(41, 41, 42, 42)]
    public void ALevelKeepsWithinItsEnds(int wanted, int level, int next, int shown)
    {
        var unit = new LevelBase { UnitId = 3, Lv = 5 };
        var told = new List<LevelChangeEventArgs>();
        unit.OnLevelChange += (_, change) => told.Add(change);
        unit.SetLevel(wanted);
        unit.SetLevel(wanted);
        Assert.Equal((level, next, shown), (unit.Lv, unit.LevelNext, unit.UILevel));
        Assert.Equal([new LevelChangeEventArgs(level, 5, 3), new LevelChangeEventArgs(level, level, 3)], told);
    }

    [Fact]
    public void OnlyWhatIsThereCanBeChanged()
    {
        var (amounts, told) = (new ResourceCollection(), new List<ResourceChangeEventArgs>());
        amounts.OnResourceChange += (_, change) => told.Add(change);
        Assert.Equal((false, true, false, true),
            (amounts.UpdateResource(1, 5), amounts.AddResource(1, 7), amounts.AddResource(1, 9), amounts.UpdateResource(1, 4)));
        Assert.Equal((4, 0), (amounts.GetResource(1), amounts.GetResource(2)));
        Assert.Equal([new ResourceChangeEventArgs(1, 4)], told);
    }
}
