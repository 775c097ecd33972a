using System.Numerics;

namespace Eightfold;

/// <summary>Makes a flying unit dive to the ground next to its target. It stays on the ground afterwards. Landing ends the attack step.</summary>
public sealed class Swoop : Cue
{
    /// <summary>In world units per second.</summary>
    public float Speed { get; set; } = 7;

    /// <summary>Horizontal distance from the target at which the dive ends. Below 0 the unit drops straight down.</summary>
    public float Beside { get; set; } = 1.6f;

    /// <summary>Whether the dive aims at the target's position at the start of the attack step, instead of following the target.</summary>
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
            // A unit that is already on the ground runs to the target.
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
