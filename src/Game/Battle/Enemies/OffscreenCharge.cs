using System.Numerics;

namespace Eightfold;

/// <summary>
/// The unit charges out of the camera's view, through the arena's barriers, turns around outside and charges back.
/// Finally it stops in front of its target. This ends the attack step, as <see cref="StepInterrupt.Ground"/> does. The
/// unit can only be hit while it is visible.
/// </summary>
public sealed class OffscreenCharge : AttackAction
{
    /// <summary>Event that is raised at the start of each pass. It activates the hitbox.</summary>
    public const string PassStartEvent = "passes";

    /// <summary>Distance outside the view at which the unit turns around, and the seconds that this takes.</summary>
    private const float TurnDistance = 4.35f, TurnSeconds = 1;

    /// <summary>Half the width of the unit: it stays visible until its centre is this far outside the view.</summary>
    private const float HalfWidth = 1.5f;

    /// <summary>Minimum distance from the wall ahead when the unit stops, and from the wall through which it came.</summary>
    private const float WallMargin = 1.8f, MinRunUp = 6;

    private (float Left, float Right) _walls;
    private double _turnsUntil;
    private int _remainingTurns;
    private bool _isActive, _isVisible;

    /// <summary>In world units per second.</summary>
    public float Speed { get; set; } = 10;

    /// <summary>Number of turns outside the view: one value, or one for each difficulty.</summary>
    public List<int> TurnCounts { get; } = [1];

    /// <summary>Distance from the target at which the unit stops.</summary>
    public float StopDistance { get; set; } = 3;

    /// <summary>Whether the unit makes a single pass through the arena, from outside the view on one side to the other.</summary>
    public bool IsSinglePass { get; set; }

    /// <summary>Template of a warning, shown at the edge of the view where the unit is about to appear.</summary>
    public string WarningEffect { get; set; } = "";

    protected internal override void Execute(AttackRunner attack)
    {
        var unit = attack.Unit;
        (_walls, _isActive, _isVisible, _turnsUntil) = (Terrain.FindWalls(unit), true, true, 0);
        _remainingTurns = IsSinglePass ? 0 : TurnCounts.ForCurrentDifficulty();
        // The unit passes through walls and isn't affected by gravity.
        unit.Links.GroundCollider.IsTrigger = true;
        unit.Statuses.Request(this, UnitStatus.Weightless);
        if (!IsSinglePass) attack.RaiseEvent(PassStartEvent);
        else
        {
            var (left, right) = ViewEdges();
            var isLeft = unit.Position2D.X < (left + right) / 2;
            unit.SetPosition(unit.Transform.Position with { X = isLeft ? left - TurnDistance : right + TurnDistance });
            unit.SetFacingLeft(isLeft);
            TurnAround(attack);
        }
        OnEveryFrame(attack);
    }

    protected internal override void OnEveryFrame(AttackRunner attack)
    {
        if (!_isActive) return;
        var (unit, (left, right)) = (attack.Unit, ViewEdges());
        var x = unit.Position2D.X;
        SetVisible(unit, x > left - HalfWidth && x < right + HalfWidth);
        if (_turnsUntil > World.Time.Now) return;
        if (_turnsUntil > 0)
        {
            _turnsUntil = 0;
            attack.RaiseEvent(PassStartEvent);
        }
        var isPastTurningPoint = unit.State.IsFacingLeft ? x < left - TurnDistance : x > right + TurnDistance;
        if (isPastTurningPoint && _remainingTurns-- > 0) TurnAround(attack);
        else if (isPastTurningPoint || _remainingTurns == 0 && !IsSinglePass && ShouldStop(attack, x)) attack.HandleInterrupt(StepInterrupt.Ground);
        else unit.Movement.Velocity = new Vector2(unit.Movement.FacingDirection * Speed * (float)Clock.StepLength, 0);
    }

    /// <summary>Ends the charge. If it was interrupted, puts the unit back between the walls.</summary>
    protected internal override void End(AttackRunner attack)
    {
        if (!_isActive) return;
        var unit = attack.Unit;
        _isActive = false;
        unit.Movement.Stop();
        unit.Statuses.Release(this);
        unit.Links.GroundCollider.IsTrigger = false;
        if (!IsSinglePass) unit.SetPosition(unit.Transform.Position with { X = Math.Clamp(unit.Position2D.X, _walls.Left + WallMargin,
            _walls.Right - WallMargin) });
    }

    /// <summary>Returns the edges of the view without the close-up of the pause menu, in which the unit would turn around too early.</summary>
    private (float Left, float Right) ViewEdges() =>
        World.Painter.MainCamera.OrNull() is { } camera && camera.Object.Get<CameraRig>().OrNull() is { } rig
            ? (rig.Center.X - camera.FullSize.X / 2, rig.Center.X + camera.FullSize.X / 2) : _walls;

    /// <summary>
    /// Whether the unit should stop. If the target is too close to the wall through which the unit came, the unit runs
    /// past it first.
    /// </summary>
    private bool ShouldStop(AttackRunner attack, float x)
    {
        var (behind, ahead) = attack.Unit.State.IsFacingLeft ? (_walls.Right - x, x - _walls.Left) : (x - _walls.Left, _walls.Right - x);
        if (behind < MinRunUp) return false;
        if (ahead < WallMargin) return true;
        var targetX = attack.Target.OrNull() is { State.IsDead: false } target ? target.Position2D.X : (_walls.Left + _walls.Right) / 2;
        return (targetX - x) * attack.Unit.Movement.FacingDirection <= StopDistance;
    }

    private void TurnAround(AttackRunner attack)
    {
        var unit = attack.Unit;
        unit.Movement.Stop();
        unit.TurnRound();
        _turnsUntil = World.Time.Now + TurnSeconds;
        var (left, right) = ViewEdges();
        if (WarningEffect != "") attack.SpawnEffect(WarningEffect, unit.Position2D with { X = unit.State.IsFacingLeft ? right : left },
            unit.State.IsFacingLeft);
    }

    private void SetVisible(BaseCharacterController unit, bool isVisible)
    {
        if (_isVisible == isVisible) return;
        _isVisible = isVisible;
        unit.Statuses.Request(this, isVisible ? UnitStatus.Weightless : UnitStatus.Weightless | UnitStatus.Invulnerable);
    }
}
