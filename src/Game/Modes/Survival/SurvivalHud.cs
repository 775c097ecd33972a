/*
 * Mirrors the battle's wave and score in texts through subscriptions that end with this component.
 */
using R3;

namespace Eightfold;

/// <summary>HUD of a survival run: wave and score. A banner announces each new wave.</summary>
public sealed class SurvivalHud : SceneComponent
{
    [FromTemplate] private Text WaveTxt { get; set; } = null!;
    [FromTemplate] private Text ScoreTxt { get; set; } = null!;
    [FromTemplate] private Text BannerText { get; set; } = null!;
    [FromTemplate] private SceneObject Banner { get; set; } = null!;

    protected override void OnFirstFrame()
    {
        // Needs a running survival battle: the cast fails for another mode.
        var battle = (ManagerSurvivalMode)ManagerModeBase.Instance!;
        battle.CurrentWave.Subscribe(ShowWave).AddTo(this);
        battle.CurrentScore.Subscribe(score => ScoreTxt.Write($"{(long)score:N0}")).AddTo(this);
    }

    private void ShowWave(int wave)
    {
        // Wave 0 is written as 1.
        WaveTxt.Content = $"{"wave".Localize()} {Math.Max(1, wave)}";
        // Lower waves update the text but raise no banner; with a start wave of 5, the first
        // banner comes at 5.
        if (wave < SurvivalRuns.StartWave) return;
        BannerText.Content = WaveTxt.Content;
        Banner.ActiveSelf = true;
        Banner.Restart();
    }
}
