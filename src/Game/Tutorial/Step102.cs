/*
 * Waits for a change of the hero's equipment, reports it to the manager under this step's number,
 * and on completion moves the tutorial on to STEP_UPGRADE.
 */
namespace Eightfold;

/// <summary>Tutorial step: equip the first weapon from the bag.</summary>
public sealed class Step102 : TutorialStepNew
{
    public override int Step => TutorialManagerNew.STEP_EQUIP;

    public override void CompleteStep()
    {
        TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_UPGRADE, tracking: 20);
        TutorialManagerNew.Instance.Validate();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.HeroEquipmentChanged.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(Step));
    }
}
