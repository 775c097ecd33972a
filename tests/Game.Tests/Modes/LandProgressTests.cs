/*
 * Checks which campaign stages and difficulties are open after given victories, and which stage is
 * suggested next. Each test builds its progress from a list of won stage ids. In an id such as
 * 130201, the second digit is the difficulty, followed by two digits each for map and stage: 3, 2,
 * 1.
 */
namespace Eightfold.Tests;

public class LandProgressTests
{
    /// <summary>The stage to check is written as difficulty, map and stage number.</summary>
    [Theory]
    [InlineData("", "1 1 1", true)]
    [InlineData("", "1 1 2", false)]
    [InlineData("110101", "1 1 2", true)]
    [InlineData("110109", "1 2 1", false)]
    [InlineData("110110", "1 2 1", true)]
    [InlineData("", "2 1 1", false)]
    [InlineData("110101", "2 1 1", true)]
    [InlineData("120101", "2 1 2", true)]
    [InlineData("130201", "3 2 1", true)]
    [InlineData("110310", "1 4 1", false)]
    [InlineData("110310 130310", "1 4 1", true)]
    public void EachStageUnlocksTheNext(string wonStages, string stageText, bool isUnlocked)
    {
        using var world = new GameWorld();
        var (difficulty, map, stage) = stageText.Split(' ').Select(int.Parse).ToArray() is [var a, var b, var c] ? (a, b, c) : default;
        Assert.Equal(isUnlocked, CreateProgress(0, wonStages).IsUnlocked(map, stage, (DifficultyLevel)difficulty));
    }

    /// <summary>
    /// Stricter than the check of a single stage: 110101 is enough to open stage "2 1 1" above, but
    /// here even the last stages of maps 1 and 2 aren't.
    /// </summary>
    [Fact]
    public void DifficultyIsUnlockedByPreviousOne()
    {
        using var world = new GameWorld();
        Assert.False(CreateProgress(0, "110110 110210").IsDifficultyUnlocked(1, DifficultyLevel.Hard));
        Assert.True(CreateProgress(0, "110310").IsDifficultyUnlocked(1, DifficultyLevel.Hard));
        Assert.False(CreateProgress(0, "110310").IsDifficultyUnlocked(1, DifficultyLevel.Nightmare));
    }

    /// <summary>
    /// A stage that was played but not won is suggested again. After 130310 there is no further
    /// stage, so it stays.
    /// </summary>
    [Theory]
    [InlineData(0, "", 110101)]
    [InlineData(110103, "110103", 110104)]
    [InlineData(110103, "", 110103)]
    [InlineData(130310, "130310", 130310)]
    public void NextStageFollowsLastVictory(int lastStage, string wonStages, int expectedStage)
    {
        using var world = new GameWorld();
        Assert.Equal(expectedStage, CreateProgress(lastStage, wonStages).NextStageId);
    }

    /// <summary>
    /// An empty text means no victories, as empty entries are dropped before parsing.
    /// </summary>
    private static LandProgress CreateProgress(int stage, string wonStages) => new(AssetPaths.CampaignConfig.Get()!, stage,
        wonStages.Split(' ', StringSplitOptions.RemoveEmptyEntries).ToDictionary(int.Parse, _ => 7));
}
