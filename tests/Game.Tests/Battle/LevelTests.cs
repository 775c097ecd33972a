/*
 * Checks that a unit's level is cut to the range from -1 to 100, and that a resource can be set
 * only after it has been added. Both tests collect the raised events in a list and compare it at
 * the end.
 */
namespace Eightfold.Tests;

/// <summary>Levels with bounds, and amounts of resources.</summary>
public sealed class LevelTests
{
    [Theory]
    [InlineData(150, 100, 100, 101)]
    [InlineData(-7, -1, 0, 0)]
    [InlineData(41, 41, 42, 42)]
    public void LevelIsClampedToItsBounds(int requestedLevel, int level, int nextLevel, int displayedLevel)
    {
        var unit = new LevelBase { UnitId = 3, Level = 5 };
        var changes = new List<LevelChangeEventArgs>();
        unit.LevelChanged += (_, change) => changes.Add(change);
        unit.SetLevel(requestedLevel);
        // The repeated call changes nothing, yet still raises an event, whose old and new level
        // are then equal.
        unit.SetLevel(requestedLevel);
        Assert.Equal((level, nextLevel, displayedLevel), (unit.Level, unit.NextLevel, unit.DisplayedLevel));
        Assert.Equal([new LevelChangeEventArgs(level, 5, 3), new LevelChangeEventArgs(level, level, 3)], changes);
    }

    [Fact]
    public void OnlyExistingResourcesCanBeUpdated()
    {
        var (resources, changes) = (new ResourceCollection(), new List<ResourceChangeEventArgs>());
        resources.ResourceChanged += (_, change) => changes.Add(change);
        // Evaluated from left to right: setting fails before resource 1 exists, as does adding it
        // twice. Only the last call raises an event.
        Assert.Equal((false, true, false, true),
            (resources.SetResource(1, 5), resources.AddResource(1, 7), resources.AddResource(1, 9), resources.SetResource(1, 4)));
        Assert.Equal((4, 0), (resources.GetResource(1), resources.GetResource(2)));
        Assert.Equal([new ResourceChangeEventArgs(1, 4)], changes);
    }
}
