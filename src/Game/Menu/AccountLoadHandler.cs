namespace Eightfold;

/// <summary>Resumes the tutorial, refreshes the live events and updates the pet bingo after account data has arrived.</summary>
public sealed class AccountLoadHandler : SceneComponent
{
    /// <summary>Analytics id of the tutorial step that is reported here.</summary>
    private const int TrackingStepId = 200;

    protected override void OnCreated() => AccountSignals.AccountPartsInstalled.ListenDespiteErrors(this, static answer =>
    {
        if (answer.Data.GetValueOrDefault(PlayerDataType.BASIC_INFO) is PlayerBasicInfo account) ResumeTutorial(account);
        if (answer.Data.ContainsKey(PlayerDataType.EVENT_TIME)) LiveEventRequests.RequestProgressOfRunningEvents();
        if (answer.Data.ContainsKey(PlayerDataType.PET_BINGO)) LiveEventSignals.PetBingoReceived.Post();
    });

    private static void ResumeTutorial(PlayerBasicInfo account)
    {
        if (account.TutorialStep < TutorialManagerNew.FirstStageStep && !TutorialManager.KeepsNumberedTutorial)
        {
            AccountDataHandler.ReportTutorialStep(TutorialManagerNew.FirstStageStep, isSkip: false, TrackingStepId);
            account.TutorialStep = TutorialManagerNew.FirstStageStep;
        }
        TutorialManager.Instance.LoadLastStep(account.TutorialStep);
    }
}
