/*
 * Checks how BattleParameters turns a difficulty, map and stage number into a map template and a
 * full stage id. Both tests create a GameWorld first, call PrepareCampaign on the shared instance
 * and then read the result from its properties.
 */
namespace Eightfold.Tests;

public sealed class BattleParametersTests
{
    /// <summary>If the stage's own map or the requested one is missing, the next lower difficulty that has a map is used.</summary>
    [Theory]
    [InlineData(DifficultyLevel.Nightmare, "", "Map_91_1_Hard")]
    [InlineData(DifficultyLevel.Normal, "", "Map_91_1_Normal")]
    [InlineData(DifficultyLevel.Hard, "Map_91_2_Normal", "Map_91_2_Normal")]
    [InlineData(DifficultyLevel.Hard, "missing", "Map_91_1_Normal")]
    [InlineData(DifficultyLevel.Normal, "missing", null)]
    public void MissingMapIsReplacedByLowerDifficulty(DifficultyLevel difficulty, string mapOverride, string? expected)
    {
        using var world = new GameWorld();
        // Only these three maps exist, so Nightmare falls back to Hard. With the override
        // "missing", Hard finds nothing and continues with the stage's own Normal map, while
        // Normal has no lower difficulty left and gives null.
        foreach (var name in new[] { "Map_91_1_Normal", "Map_91_1_Hard", "Map_91_2_Normal" })
            Template.FromText($"<object name='{name}' />", "campaign/map/" + name);
        var sceneData = BattleParameters.Instance;
        sceneData.PrepareCampaign(difficulty, 91, 1, 7, mapOverride);
        Assert.Equal(expected, sceneData.Map?.Create().Name);
    }

    [Theory]
    [InlineData(110101)]
    [InlineData(210403)]
    [InlineData(230610)]
    public void StageIdIsPreserved(int stage)
    {
        using var world = new GameWorld();
        var (_, difficulty, map, stageNumber) = CampaignHelper.ExpandFullStageId(stage);
        BattleParameters.Instance.PrepareCampaign(difficulty, map, stageNumber, battleId: 7);
        Assert.Equal(stage, BattleParameters.Instance.FullStageId);
    }
}
