using System.Numerics;

namespace Eightfold;

/// <summary>Turns the attacker towards its target.</summary>
public sealed class FaceTarget : AttackAction
{
    /// <summary>
    /// Size of an area ahead, as for <see cref="TargetFinder.FindAhead"/>. The attacker doesn't turn while an opponent is
    /// there. Zero for no such area.
    /// </summary>
    public Vector2 TargetArea { get; set; }

    protected internal override void Execute(AttackRunner attack)
    {
        if (TargetArea != Vector2.Zero && TargetFinder.FindAhead(attack.Unit, TargetArea).Count > 0) return;
        if (attack.Target.OrNull() is { State.IsDead: false } target) attack.Unit.SetFacingLeft(target.Position2D.X < attack.Unit.Position2D.X);
    }
}
