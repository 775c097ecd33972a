/*
 * Plays the first stage's opening dialog with the HUD hidden and the hero's input blocked, and
 * moves the account on to the second-stage step when the stage is won, provided this step is still
 * the current one.
 */
namespace Eightfold;

/// <summary>Tutorial step: win the first stage. It begins with a dialog. The controls are explained by <see cref="BattleTutorial"/>.</summary>
public sealed class WinFirstStageStep : SceneTutorialStep
{
    public override int StepNumber => TutorialManagerNew.FirstStageStep;

    public override void CompleteStep() => TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.SecondStageStep);

    protected override void OnStepStarted()
    {
        Start(RunDialog());
        this.DetectQuality();
    }

    /// <summary>Closes the dialog, which belongs to this battle only.</summary>
    protected override void OnTeardown()
    {
        base.OnTeardown();
        TutorialManager.CloseDialogLine();
    }

    private IEnumerator<Wait> RunDialog()
    {
        var (battle, hero) = (ManagerModeBase.Instance!, ManagerModeBase.Instance!.PlayerTeam.CurrentHero);
        battle.ShowHud(false, this);
        yield return Wait.For(() => hero.Object.IsActive);
        yield return Wait.For(() => hero.State.IsControlled);
        // Requested only once the hero is active and controlled; the Release call after the loop
        // passes the same owner to lift it.
        hero.Statuses.Request(this, UnitStatus.InputBlocked);
        foreach (var line in GameAssetPaths.TutorialData.Get()!.GetDialog(StepNumber))
        {
            // Leaves the loop instead of the coroutine, so input and HUD are still restored when
            // the step changes between two lines.
            if (!IsCurrent) break;
            TutorialManager.Instance.ShowDialog(line.SpeakerHeroId, line.DialogTextKey);
            yield return Wait.For(() => !TutorialManager.Instance.IsSpeaking);
        }
        hero.Statuses.Release(this);
        battle.ShowHud(true, this);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.StageWon.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(StepNumber));
    }
}
