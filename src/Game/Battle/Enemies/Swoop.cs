using System.Numerics;

namespace Eightfold;

/// <summary>
/// Whoever flies comes down with it, beside the one whom the strike is for, and stays down. The step goes on until it is
/// there, which counts as coming to the ground.
/// </summary>
public sealed class Swoop : Cue
{
    /// <summary>World units a second.</summary>
    public float Speed { get; set; } = 7;

    /// <summary>How far from him it ends; below 0 it falls where it is.</summary>
    public float Beside { get; set; } = 1.6f;

    /// <summary>It is for where he was when the step began, whatever he does then.</summary>
    public bool IsMarked { get; set; }

    protected internal override void Do(StrikePlayer strike) => Stay(strike);

    protected internal override void Stay(StrikePlayer strike)
    {
        var unit = strike.Unit;
        var way = strike.Aim.OrNull() is { State.IsDead: false } aim && Beside >= 0
            ? (IsMarked ? strike.Mark : aim.Position2D) - unit.Position2D
            : -Vector2.UnitY;
        var ahead = Math.Max(0, MathF.Abs(way.X) - Math.Max(0, Beside));
        if (unit.State.IsGrounded && (Beside < 0 || ahead < 0.1f)) strike.Meet(StepEnd.Ground);
        else
        {
            if (way.X != 0) unit.SetPlayerFlip(way.X < 0);
            // Whoever stands on the ground only runs.
            var fall = unit.State.IsGrounded ? 0 : Math.Min(way.Y, -1);
            unit.Movement.MoveVelocity = Vector2.Normalize(new Vector2(ahead * unit.Movement.DirX, fall)) * Speed * (float)Clock.StepLength;
        }
    }

    protected internal override void End(StrikePlayer strike)
    {
        strike.Unit.IsFlyingCharacter = false;
        strike.Unit.Movement.StopX();
    }
}
