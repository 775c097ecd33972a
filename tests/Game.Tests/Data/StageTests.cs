namespace Eightfold.Tests;

public class StageTests
{
    /// <summary>No stage is a worse deal than the one before it, and each has its three stars.</summary>
    [Fact]
    public void LaterStagesGiveMore()
    {
        using var world = new GameWorld();
        for (var difficulty = 1; difficulty <= 3; difficulty++)
        {
            var gold = 0L;
            for (var map = 1; map <= 3; map++)
                for (var number = 1; number <= 10; number++)
                {
                    var stage = Loaders.StageReward.Get<StageReward>(100000 + difficulty * 10000 + map * 100 + number)!;
                    Assert.Equal(3, stage.QuestData.DistinctBy(quest => quest.StageQuestType).Count());
                    Assert.True(stage.RepeatReward[0].Value > gold && stage.FirstClearReward[0].Value > stage.RepeatReward[0].Value);
                    Assert.InRange(stage.StaminaCost, 1, 20);
                    gold = stage.RepeatReward[0].Value;
                }
        }
        Assert.Empty(world.Complaints);
    }
}
