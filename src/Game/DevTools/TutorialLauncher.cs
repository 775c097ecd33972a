/*
 * Waits for the account data of a signal before it loads the tutorial step stored in that account.
 */
namespace Eightfold;

/// <summary>Starts or resumes the tutorial with the account of this device: <c>./play --scene lessons</c></summary>
public sealed class TutorialLauncher : SceneComponent
{
    private bool _hasBegun;

    protected override void OnFirstFrame()
    {
        LanguageManager.Instance.InitLanguage();
        // Set before the signal is listened to, so it already holds when Begin runs.
        TutorialManager.KeepsNumberedTutorial = true;
        AccountSignals.PartsRequestAnswered.Listen(this, Begin);
    }

    private void Begin()
    {
        // The signal may come again or before the account is there; only the first call with an
        // account goes on.
        if (_hasBegun || DataAccountPlayer.PlayerBasicInfo is not { } account) return;
        _hasBegun = true;
        if (!TutorialManager.HasNumberedTutorial)
        {
            AccountDataHandler.ReportTutorialStep(0, isSkip: false, trackingStepId: 0);
            account.TutorialStep = 0;
        }
        TutorialManager.Instance.LoadLastStep(account.TutorialStep);
        TutorialManager.Instance.LoadStepScene();
    }
}
