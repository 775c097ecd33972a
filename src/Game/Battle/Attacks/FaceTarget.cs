namespace Eightfold;

/// <summary>Turns the attacker towards its target.</summary>
public sealed class FaceTarget : AttackAction
{
    protected internal override void Execute(AttackRunner attack)
    {
        if (attack.Target.OrNull() is { State.IsDead: false } target) attack.Unit.SetFacingLeft(target.Position2D.X < attack.Unit.Position2D.X);
    }
}
