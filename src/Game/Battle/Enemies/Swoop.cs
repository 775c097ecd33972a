using System.Numerics;

namespace Eightfold;

/// <summary>Makes a flying unit dive to the ground next to its target. It stays on the ground afterwards. Landing ends the attack step.</summary>
public sealed class Swoop : AttackAction
{
    /// <summary>In world units per second.</summary>
    public float Speed { get; set; } = 7;

    /// <summary>Horizontal distance from the target at which the dive ends. Below 0 the unit drops straight down.</summary>
    public float StopDistance { get; set; } = 1.6f;

    /// <summary>Whether the dive aims at the target's position at the start of the attack step, instead of following the target.</summary>
    public bool IsAimFixed { get; set; }

    protected internal override void Execute(AttackRunner attack) => OnEveryFrame(attack);

    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        var unit = attack.Unit;
        if (attack.Target.OrNull() is { State.IsDead: false } opponent && Holes.IsBelow(unit.Position2D))
        {
            // The unit flies on until there is ground below.
            unit.SetFacingLeft(opponent.Position2D.X < unit.Position2D.X);
            unit.Movement.Velocity = new Vector2(unit.Movement.FacingDirection * Speed * (float)Clock.StepLength, 0);
            return;
        }
        var offset = attack.Target.OrNull() is { State.IsDead: false } target && StopDistance >= 0
            ? (IsAimFixed ? attack.TargetStartPosition : target.Position2D) - unit.Position2D
            : -Vector2.UnitY;
        var distance = Math.Max(0, MathF.Abs(offset.X) - Math.Max(0, StopDistance));
        if (unit.State.IsGrounded && (StopDistance < 0 || distance < 0.1f)) attack.HandleInterrupt(StepInterrupt.Ground);
        else
        {
            if (offset.X != 0) unit.SetFacingLeft(offset.X < 0);
            // A unit that is already on the ground runs to the target.
            var descent = unit.State.IsGrounded ? 0 : Math.Min(offset.Y, -1);
            unit.Movement.Velocity = Vector2.Normalize(new Vector2(distance * unit.Movement.FacingDirection, descent)) * Speed * (float)Clock.StepLength;
        }
    }

    protected internal override void End(AttackRunner attack)
    {
        attack.Unit.IsFlyingCharacter = false;
        attack.Unit.Movement.StopX();
    }
}
