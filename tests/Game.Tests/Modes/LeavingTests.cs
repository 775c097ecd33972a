namespace Eightfold.Tests;

public sealed class LeavingTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>After a defeat one may want to become stronger first.</summary>
    [Theory]
    [InlineData(TypeEventScene.None, TypeEventScene.OpenSurvival2)]
    [InlineData(TypeEventScene.OpenUpdateEquipment, TypeEventScene.OpenUpdateEquipment)]
    public void ABattleLeadsBackToItsBeginningUnlessSomethingElseIsAskedFor(TypeEventScene asked, TypeEventScene expected)
    {
        World.Scenes.Load(nameof(NameScene.gameplaySurvival2Mode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        SceneManager.Instance.EventChangeScene = asked;
        ManagerModeBase.Instance!.BackMenu();
        Assert.Equal(expected, SceneManager.Instance.EventChangeScene);
    }

    [Theory]
    [InlineData(NameScene.gameplayTowerMode, true)]
    [InlineData(NameScene.gameplayHeroBoostRuziroLand, true)]
    [InlineData(NameScene.gameplaySurvivalMode, true)]
    [InlineData(NameScene.gameplayDailyDungeonMode, false)]
    public void WhoWouldLoseWhatAFightTookIsAskedBeforeHeLeaves(NameScene scene, bool isAsked)
    {
        World.Scenes.Load($"{scene}");
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        Assert.Equal(isAsked, ManagerModeBase.Instance!.Farewell is not null);
    }
}
