namespace Eightfold;

/// <summary>An entrance for the first time that the home screen is seen. Whoever comes back finds all in its place.</summary>
public sealed class TweenFirstOpen : SceneComponent
{
    [FromTemplate] private TweenAnimation TweenAnimation { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        var entrance = TweenAnimation.Play();
        if (!ModuleUIMain.IsFirstOpen) entrance.Complete();
    }
}
