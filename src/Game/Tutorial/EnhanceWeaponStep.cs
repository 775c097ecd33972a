/*
 * Listens for the signal that gear was enhanced and reports its own step number to the tutorial
 * manager; CompleteStep holds the move to the next-stage step.
 */
namespace Eightfold;

/// <summary>Tutorial step: enhance the weapon in the forge.</summary>
public sealed class EnhanceWeaponStep : SceneTutorialStep
{
    public override int StepNumber => TutorialManagerNew.EnhanceStep;

    public override void CompleteStep() => TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.NextStageStep, trackingId: 30);

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.GearEnhanced.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(StepNumber));
    }
}
