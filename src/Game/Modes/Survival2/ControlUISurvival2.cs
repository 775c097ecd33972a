namespace Eightfold;

/// <summary>Which wave of the ladder it is: for a moment across the picture, then below the clock.</summary>
public sealed class ControlUISurvival2 : SceneComponent
{
    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private Text StartingWaveTxt { get; set; } = null!;
    [FromTemplate] private SceneObject Banner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        WaveTxt.Content = StartingWaveTxt.Content = ManagerSurvival2Mode.WaveName;
        Banner.ActiveSelf = true;
    }
}
