namespace Eightfold;

/// <summary>Moves the attacker: a dash, a leap, a step back.</summary>
public sealed class AttackMovement : AttackAction
{
    /// <summary>Forward movement per fixed step over time.</summary>
    public Curve? Forward { get; set; }

    /// <summary>Upward movement per fixed step over time.</summary>
    public Curve? Upward { get; set; }

    /// <summary>
    /// Whether the forward movement is scaled to end at the target's position. A hero then also falls through platforms
    /// above the target.
    /// </summary>
    public bool EndsAtTarget { get; set; }

    /// <summary>Whether the distance is multiplied by the unit's scale, which is larger for elites.</summary>
    public bool ScalesWithUnit { get; set; }

    /// <summary>Distance kept from the target if <see cref="EndsAtTarget"/> is set.</summary>
    public float TargetDistance { get; set; }

    protected internal override void Execute(AttackRunner attack)
    {
        var (movement, isLeft) = (attack.Unit.Movement, attack.Unit.State.IsFacingLeft);
        if (Forward is { } forward)
        {
            var factor = EndsAtTarget && attack.LeapDistance is { } distance ? Math.Max(0, distance - TargetDistance) / AttackRunner.TotalDistance(forward)
                : ScalesWithUnit ? attack.Unit.Transform.LocalScale.X
                : 1;
            movement.AddForceOverTime(forward, ForceAxis.X, isLeft, amplifier: factor);
        }
        if (Upward is { } up) movement.AddForceOverTime(up, ForceAxis.Y);
        if (EndsAtTarget && attack.Unit.OrNull() is PlayerController && attack.Target.OrNull() is { } target) movement.LandingY = target.Position2D.Y;
    }

    /// <summary>Stops the unit, but only if the action has an end event.</summary>
    protected internal override void End(AttackRunner attack)
    {
        if (EndEvent == "") return;
        attack.Unit.Movement.StopX();
        attack.Unit.Movement.RemoveForces(ForceAxis.X);
    }
}
