using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Interpolates the motion of an object between its last two fixed steps, because steps and frames have different
/// lengths. Moving or rotating the object outside of a step ends the interpolation.
/// </summary>
internal sealed class FixedStepInterpolation(Transform owner)
{
    /// <summary>
    /// Cosine of half the maximum angle that is interpolated, about 45 degrees. A larger rotation is a change of
    /// direction, which is shown immediately.
    /// </summary>
    private const float MinRotationCosine = 0.92f;

    private Vector3 _from;
    private Quaternion _fromRotation;
    private Vector3 _truePosition;
    private Quaternion _trueRotation;
    private bool _moves;
    private bool _turns;
    private bool _isRegistered;

    /// <summary>Returns the offset from the true position to the interpolated one.</summary>
    public Vector3 Offset(Vector3 position) => _moves ? (_from - position) * (1 - World.Time.StepProgress) : Vector3.Zero;

    /// <summary>Called before each move in a step, with the previous position. Only the first one counts.</summary>
    public void Move(Vector3 from)
    {
        if (_moves) return;
        (_moves, _from) = (true, from);
        Register();
    }

    public void Turn(Quaternion from)
    {
        if (_turns) return;
        (_turns, _fromRotation) = (true, from);
        Register();
    }

    public void ResetPosition() => _moves = false;

    public void ResetRotation() => _turns = false;

    /// <summary>Called at the start of the next step, before the object moves in it.</summary>
    public void BeginStep() => _moves = _turns = _isRegistered = false;

    public void ApplyInterpolatedPose()
    {
        (_truePosition, _trueRotation) = owner.OwnPose;
        if (!_moves && !_turns) return;
        var turns = _turns && MathF.Abs(Quaternion.Dot(_fromRotation, _trueRotation)) > MinRotationCosine;
        owner.OwnPose = (
            _truePosition + Offset(_truePosition),
            turns ? Quaternion.Slerp(_fromRotation, _trueRotation, World.Time.StepProgress) : _trueRotation);
    }

    public void RestoreTruePose() => owner.OwnPose = (_truePosition, _trueRotation);

    private void Register()
    {
        if (_isRegistered) return;
        _isRegistered = true;
        World.Scenes.Moving.Add(this);
    }
}
