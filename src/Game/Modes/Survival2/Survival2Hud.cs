namespace Eightfold;

/// <summary>HUD of a Survival 2 battle: the wave's number, first as a banner, then below the clock.</summary>
public sealed class Survival2Hud : SceneComponent
{
    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private Text BannerText { get; set; } = null!;
    [FromTemplate] private SceneObject Banner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        WaveTxt.Content = BannerText.Content = ManagerSurvival2Mode.WaveName;
        Banner.ActiveSelf = true;
    }
}
