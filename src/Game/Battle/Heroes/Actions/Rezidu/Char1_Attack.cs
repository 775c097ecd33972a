namespace Eightfold;

/// <summary>Rezidu's ground attack. She has two combos, one of which is chosen at random each time.</summary>
public sealed class Char1_Attack : BaseAttack
{
    private bool _usesOtherCombo;

    /// <summary>Steps of the second combo.</summary>
    public List<AttackStep> OtherSteps { get; } = [];

    protected override List<AttackStep> ComboSteps => _usesOtherCombo ? OtherSteps : Steps;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        foreach (var step in OtherSteps) PrepareStep(step);
    }

    protected override void PlayNextStep()
    {
        if (NextStepIndex == 0) _usesOtherCombo = RandNumber.Random(0, 2) == 1;
        base.PlayNextStep();
    }
}
