/*
 * Reports this step's number to the manager when gear is enhanced; completion leads to
 * STEP_CAMPAIGN_FOCUS_LAST_STEP, whose own completion sets STEP_COMPLETE.
 */
namespace Eightfold;

/// <summary>Tutorial step: enhance the weapon in the forge.</summary>
public sealed class Step103 : TutorialStepNew
{
    public override int Step => TutorialManagerNew.STEP_UPGRADE;

    public override void CompleteStep() => TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP, tracking: 30);

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.GearEnhanced.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(Step));
    }
}
