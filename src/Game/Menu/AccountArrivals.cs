/*
 * Reacts to each takeover of account data by looking at which parts the answer contains, so a
 * partial answer triggers only the matching steps.
 */
namespace Eightfold;

/// <summary>Resumes the tutorial, refreshes the live events and updates the pet bingo after account data has arrived.</summary>
public sealed class AccountArrivals : SceneComponent
{
    private const int TutorialTracking = 200;

    protected override void OnCreated() => AccountSignals.TakenOver.ListenAlways(this, static answer =>
    {
        if (answer.Data.GetValueOrDefault(PlayerDataType.BASIC_INFO) is PlayerBasicInfo account) GoOnWithLesson(account);
        if (answer.Data.ContainsKey(PlayerDataType.EVENT_TIME)) GameEventHandler.RefreshAllActiveDataEvent();
        if (answer.Data.ContainsKey(PlayerDataType.PET_BINGO)) LiveEventSignals.SyncEventPetBingoCompleted.Post();
    });

    private static void GoOnWithLesson(PlayerBasicInfo account)
    {
        // Lifts an account below the first campaign step up to it, unless the numbered tutorial is
        // kept.
        if (account.TutorialStep < TutorialManagerNew.STEP_CAMPAIGN11 && !TutorialManager.IsNumberedKept)
        {
            AccountDataHandler.ChangeTutorialStep(TutorialManagerNew.STEP_CAMPAIGN11, isSkip: false, TutorialTracking);
            // The local step must be raised before LoadLastStep reads it, or the tutorial would
            // resume at the old one.
            account.TutorialStep = TutorialManagerNew.STEP_CAMPAIGN11;
        }
        TutorialManager.Instance.LoadLastStep(account.TutorialStep);
    }
}
