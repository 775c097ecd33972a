using System.Numerics;

namespace Eightfold;

/// <summary>
/// The unit runs out of the picture, through whatever closes the arena, turns round out there, and runs through it again.
/// In the end it pulls up before whom the strike is for, which counts as coming to the ground. It can be hurt only while it
/// is seen.
/// </summary>
public sealed class Gallop : Cue
{
    /// <summary>The moment at which each of its ways begins: what hurts on it waits for this.</summary>
    public const string Passes = "passes";

    /// <summary>So far beyond the edge of the picture it turns, and the seconds that it takes for that.</summary>
    private const float Beyond = 4.35f, TurnSeconds = 1;

    /// <summary>So much of it is still seen when its middle has left the picture.</summary>
    private const float HalfOfIt = 1.5f;

    /// <summary>What it keeps from the wall ahead of it where it pulls up, and from the one over which it has come.</summary>
    private const float Room = 1.8f, RunUp = 6;

    private (float Left, float Right) _walls;
    private double _turnsUntil;
    private int _turnsLeft;
    private bool _isOn, _isSeen;

    /// <summary>World units a second.</summary>
    public float Speed { get; set; } = 10;

    /// <summary>How often it leaves the picture: one number, or one for each difficulty.</summary>
    public List<int> Times { get; } = [1];

    /// <summary>How far from him it pulls up.</summary>
    public float Beside { get; set; } = 3;

    /// <summary>It comes from outside, and ends there on the other side.</summary>
    public bool IsPassing { get; set; }

    /// <summary>Seen at the edge over which it is about to come.</summary>
    public string Herald { get; set; } = "";

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        (_walls, _isOn, _isSeen, _turnsUntil) = (Terrain.Walls(unit), true, true, 0);
        _turnsLeft = IsPassing ? 0 : Times.ForThisDifficulty();
        // Nothing holds it up, or down.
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

    /// <summary>However it ends, it stands between the walls.</summary>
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

    /// <summary>Who stands too near to where it comes from is passed first.</summary>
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
