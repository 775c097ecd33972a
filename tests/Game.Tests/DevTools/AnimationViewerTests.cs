namespace Eightfold.Tests;

public sealed class AnimationViewerTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Includes the effects and sounds of the animations. Afterwards the hero returns.</summary>
    [Fact]
    public void EveryAnimationOfEveryUnitPlays()
    {
        World.Scenes.Load("TrainingScene");
        _world.StepUntil(() => World.Scenes.Current.Name == "TrainingScene");
        var viewer = World.Scenes.Find<AnimationViewer>()!;
        var training = World.Scenes.Find<TrainingScene>()!;
        viewer.Switch();
        Assert.False(training.Hero.Object.IsActive);
        foreach (var unit in Enumerable.Range(0, World.Assets.FindFiles("rigs", ".svg").Count()))
        {
            viewer.ShowUnit(unit);
            Assert.True(viewer.Count > 0);
            for (var animation = 0; animation < viewer.Count; animation++)
            {
                viewer.Choose(animation);
                _world.Step(4);
            }
        }
        viewer.Switch();
        _world.StepUntil(() => training.Hero.State.IsControlled);
        Assert.Empty(_world.Complaints);
    }
}
