namespace Eightfold;

/// <summary>Moves the attacker: a dash, a leap, a step back.</summary>
public sealed class Push : Cue
{
    /// <summary>Forward movement per fixed step over time.</summary>
    public Curve? X { get; set; }

    /// <summary>Upward movement per fixed step over time.</summary>
    public Curve? Y { get; set; }

    /// <summary>Whether the forward movement is scaled to end at the target's position.</summary>
    public bool IsAimed { get; set; }

    /// <summary>Whether the distance is multiplied by the unit's scale, which is larger for elites.</summary>
    public bool IsScaled { get; set; }

    /// <summary>Distance kept from the target if the movement is aimed at it.</summary>
    public float Before { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        var (movement, isLeft) = (strike.Unit.Movement, strike.Unit.State.FlipChar);
        if (X is { } ahead)
        {
            var share = IsAimed && strike.WayToAim is { } way ? Math.Max(0, way - Before) / StrikePlayer.Length(ahead)
                : IsScaled ? strike.Unit.Transform.LocalScale.X
                : 1;
            movement.AddForceOverTime(ahead, ForceType.X, isLeft, forceAmplifier: share);
        }
        if (Y is { } up) movement.AddForceOverTime(up, ForceType.Y);
    }

    /// <summary>An action with an end event of its own also stops the unit.</summary>
    protected internal override void End(StrikePlayer strike)
    {
        if (Until == "") return;
        strike.Unit.Movement.StopX();
        strike.Unit.Movement.ClearListForceOnCollide(ForceType.X);
    }
}
