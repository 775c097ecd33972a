/*
 * Plays the animations of all units in the training scene's viewer and checks that nothing is
 * logged as a problem. Switch toggles between the viewer and the hero, so the order of the calls
 * matters: in, out, and in again.
 */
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
        // Each SVG file among the rigs counts as one unit, so a new rig is covered without a
        // change here.
        foreach (var unitIndex in Enumerable.Range(0, World.Assets.FindFiles("rigs", ".svg").Count()))
        {
            viewer.ShowUnit(unitIndex);
            Assert.True(viewer.Count > 0);
            for (var animationIndex = 0; animationIndex < viewer.Count; animationIndex++)
            {
                viewer.Choose(animationIndex);
                _world.Step(4);
            }
        }
        // The viewer keeps its speed while it is closed: leaving sets the time scale back to 1,
        // and entering again brings back 0.5.
        viewer.SetSpeed(0.5f);
        viewer.Switch();
        _world.StepUntil(() => training.Hero.State.IsControlled);
        Assert.Equal(1, World.Time.Scale.Value);
        viewer.Switch();
        Assert.Equal(0.5f, World.Time.Scale.Value);
        Assert.Empty(_world.LoggedProblems);
    }
}
