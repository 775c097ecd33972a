using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// What one object did in the last fixed step. Steps and frames have different lengths, so it is drawn between
/// its last two steps; placing or turning it outside of a step ends that.
/// </summary>
internal sealed class FixedStepMotion(Transform owner)
{
    /// <summary>About 45 degrees: a wider turn is a change of facing and is shown at once.</summary>
    private const float SmallestShownTurn = 0.92f;

    private Vector3 _from;
    private Quaternion _fromRotation;
    private Vector3 _truePosition;
    private Quaternion _trueRotation;
    private bool _moves;
    private bool _turns;
    private bool _isListed;

    /// <summary>How far behind its true place it is drawn.</summary>
    public Vector3 Lag(Vector3 position) => _moves ? (_from - position) * (1 - World.Time.StepProgress) : Vector3.Zero;

    /// <summary>Called before the first move of a step, with the place that it leaves.</summary>
    public void Move(Vector3 from)
    {
        if (_moves) return;
        (_moves, _from) = (true, from);
        Enlist();
    }

    public void Turn(Quaternion from)
    {
        if (_turns) return;
        (_turns, _fromRotation) = (true, from);
        Enlist();
    }

    public void Place() => _moves = false;

    public void Face() => _turns = false;

    /// <summary>A new step begins, in which it hasn't moved yet.</summary>
    public void Rest() => _moves = _turns = _isListed = false;

    public void ShowDrawnPose()
    {
        (_truePosition, _trueRotation) = owner.OwnPose;
        if (!_moves && !_turns) return;
        var turns = _turns && MathF.Abs(Quaternion.Dot(_fromRotation, _trueRotation)) > SmallestShownTurn;
        owner.OwnPose = (
            _truePosition + Lag(_truePosition),
            turns ? Quaternion.Slerp(_fromRotation, _trueRotation, World.Time.StepProgress) : _trueRotation);
    }

    public void ShowTruePose() => owner.OwnPose = (_truePosition, _trueRotation);

    private void Enlist()
    {
        if (_isListed) return;
        _isListed = true;
        World.Scenes.Moving.Add(this);
    }
}
