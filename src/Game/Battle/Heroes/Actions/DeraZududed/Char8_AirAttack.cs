namespace Eightfold;

/// <summary>DeraZududed's air combo with rings of light. After its last step, she can't attack in the air again until she has landed.</summary>
public sealed class Char8_AirAttack : BaseAirAttack
{
    public override bool Execute()
    {
        var isLast = NextStepIndex == Steps.Count - 1;
        if (!Hero.CanAttackInAir || !base.Execute()) return false;
        Hero.CanAttackInAir = !isLast;
        return true;
    }
}
