namespace Eightfold;

/// <summary>Entrance animation for the first time that the home screen is shown. Later it is skipped.</summary>
public sealed class FirstOpenAnimation : SceneComponent
{
    [FromTemplate] private TweenAnimation TweenAnimation { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        var entrance = TweenAnimation.Play();
        if (!ModuleUIMain.IsFirstOpen) entrance.Complete();
    }
}
