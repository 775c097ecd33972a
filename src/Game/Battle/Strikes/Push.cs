namespace Eightfold;

/// <summary>Carries the unit along: a dash, a leap, a step back.</summary>
public sealed class Push : Cue
{
    /// <summary>The way ahead of each fixed step.</summary>
    public Curve? X { get; set; }

    /// <summary>The way up.</summary>
    public Curve? Y { get; set; }

    /// <summary>Stretched or shortened, it ends at whom the strike is for, wherever he is and runs to.</summary>
    public bool IsAimed { get; set; }

    /// <summary>It goes as much further as the unit is larger than others of its kind: elites are.</summary>
    public bool IsScaled { get; set; }

    /// <summary>So far before him it ends then.</summary>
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

    /// <summary>Whoever ends it himself stands still then.</summary>
    protected internal override void End(StrikePlayer strike)
    {
        if (Until == "") return;
        strike.Unit.Movement.StopX();
        strike.Unit.Movement.ClearListForceOnCollide(ForceType.X);
    }
}
