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
}
