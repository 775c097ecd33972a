using System.Numerics;

namespace Eightfold;

/// <summary>
/// The unit charges out of the camera's view, through the arena's barriers, turns around outside and charges back.
/// Finally it stops in front of its target, which ends the attack step like a landing. It can only be hit while it is
/// visible.
/// </summary>
public sealed class Gallop : Cue
{
    /// <summary>Event that is raised at the start of each pass. It activates the hitbox.</summary>
    public const string Passes = "passes";

    /// <summary>Distance outside the view at which the unit turns around, and the seconds that this takes.</summary>
    private const float Beyond = 4.35f, TurnSeconds = 1;

    /// <summary>Half the width of the unit: it stays visible until its centre is this far outside the view.</summary>
    private const float HalfOfIt = 1.5f;

    /// <summary>Minimum distance from the wall ahead when the unit stops, and from the wall through which it came.</summary>
    private const float Room = 1.8f, RunUp = 6;

    private (float Left, float Right) _walls;
    private double _turnsUntil;
    private int _turnsLeft;
    private bool _isOn, _isSeen;

    /// <summary>In world units per second.</summary>
    public float Speed { get; set; } = 10;

    /// <summary>Number of turns outside the view: one value, or one for each difficulty.</summary>
    public List<int> Times { get; } = [1];

    /// <summary>Distance from the target at which the unit stops.</summary>
    public float Beside { get; set; } = 3;

    /// <summary>Whether the unit makes a single pass through the arena, from outside the view on one side to the other.</summary>
    public bool IsPassing { get; set; }

    /// <summary>Template of a warning, shown at the edge of the view where the unit is about to appear.</summary>
    public string Herald { get; set; } = "";

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        (_walls, _isOn, _isSeen, _turnsUntil) = (Terrain.Walls(unit), true, true, 0);
        _turnsLeft = IsPassing ? 0 : Times.ForThisDifficulty();
        // The unit passes through walls and isn't affected by gravity.
        unit.LinksHelper.MyCollider2D.IsTrigger = true;
        unit.Holds.Request(this, Hold.Weightless);
        if (!IsPassing) strike.Do(Passes);
        else
        {
            var (left, right) = Picture();
            var isLeft = unit.Position2D.X < (left + right) / 2;
            unit.SetPosition(unit.Transform.Position with { X = isLeft ? left - Beyond : right + Beyond });
            unit.SetPlayerFlip(isLeft);
            Turn(strike);
        }
        Stay(strike);
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (!_isOn) return;
        var (unit, (left, right)) = (strike.Unit, Picture());
        var place = unit.Position2D.X;
        Show(unit, place > left - HalfOfIt && place < right + HalfOfIt);
        if (_turnsUntil > World.Time.Now) return;
        if (_turnsUntil > 0)
        {
            _turnsUntil = 0;
            strike.Do(Passes);
        }
        var isOut = unit.State.FlipChar ? place < left - Beyond : place > right + Beyond;
        if (isOut && _turnsLeft-- > 0) Turn(strike);
        else if (isOut || _turnsLeft == 0 && !IsPassing && HasArrived(strike, place)) strike.Meet(StepEnd.Ground);
        else unit.Movement.MoveVelocity = new Vector2(unit.Movement.DirX * Speed * (float)Clock.StepLength, 0);
    }

    /// <summary>Also puts the unit back between the walls if the charge was interrupted.</summary>
    protected internal override void End(StrikePlayer strike)
    {
        if (!_isOn) return;
        var unit = strike.Unit;
        _isOn = false;
        unit.Movement.Stop();
        unit.Holds.Release(this);
        unit.LinksHelper.MyCollider2D.IsTrigger = false;
        if (!IsPassing) unit.SetPosition(unit.Transform.Position with { X = Math.Clamp(unit.Position2D.X, _walls.Left + Room, _walls.Right - Room) });
    }

    private (float Left, float Right) Picture() => World.Painter.MainCamera.OrNull()?.View is { } view ? (view.Min.X, view.Max.X) : _walls;

    /// <summary>
    /// Whether the unit should stop. If the target is too close to the wall through which the unit came, the unit runs
    /// past it first.
    /// </summary>
    private bool HasArrived(StrikePlayer strike, float place)
    {
        var (behind, ahead) = strike.Unit.State.FlipChar ? (_walls.Right - place, place - _walls.Left) : (place - _walls.Left, _walls.Right - place);
        if (behind < RunUp) return false;
        if (ahead < Room) return true;
        var goal = strike.Aim.OrNull() is { State.IsDead: false } aim ? aim.Position2D.X : (_walls.Left + _walls.Right) / 2;
        return (goal - place) * strike.Unit.Movement.DirX <= Beside;
    }

    private void Turn(StrikePlayer strike)
    {
        var unit = strike.Unit;
        unit.Movement.Stop();
        unit.ReversePlayerFlip();
        _turnsUntil = World.Time.Now + TurnSeconds;
        var (left, right) = Picture();
        if (Herald != "") strike.Show(Herald, unit.Position2D with { X = unit.State.FlipChar ? right : left }, unit.State.FlipChar);
    }

    private void Show(BaseCharacterController unit, bool isSeen)
    {
        if (_isSeen == isSeen) return;
        _isSeen = isSeen;
        unit.Holds.Request(this, isSeen ? Hold.Weightless : Hold.Weightless | Hold.Unhurtable);
    }
}
