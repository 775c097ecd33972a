/*
 * Reports its step number to the tutorial manager when the hero's equipment changes; CompleteStep
 * first moves on to the enhance step, then lets the manager skip steps that are impossible.
 */
namespace Eightfold;

/// <summary>Tutorial step: equip the first weapon from the bag.</summary>
public sealed class EquipWeaponStep : SceneTutorialStep
{
    public override int StepNumber => TutorialManagerNew.EquipStep;

    public override void CompleteStep()
    {
        TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.EnhanceStep, trackingId: 20);
        TutorialManagerNew.Instance.SkipImpossibleSteps();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.HeroEquipmentChanged.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(StepNumber));
    }
}
