namespace Eightfold;

/// <summary>Tutorial step: enhance the weapon in the forge.</summary>
public sealed class EnhanceWeaponStep : SceneTutorialStep
{
    public override int Step => TutorialManagerNew.EnhanceStep;

    public override void CompleteStep() => TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.NextStageStep, tracking: 30);

    protected override void OnCreated()
    {
        base.OnCreated();
        BagSignals.GearEnhanced.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(Step));
    }
}
