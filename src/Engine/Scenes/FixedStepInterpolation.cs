using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Interpolates the motion of an object between its last two fixed steps, because steps and frames have different
/// lengths. Moving or rotating the object outside of a step ends the interpolation.
/// </summary>
internal sealed class FixedStepInterpolation(Transform transform)
{
    /// <summary>
    /// Cosine of half the maximum angle that is interpolated, about 45 degrees. A larger rotation is a change of
    /// direction, which is shown immediately.
    /// </summary>
    private const float MinRotationCosine = 0.92f;

    private Vector3 _previousPosition;
    private Quaternion _previousRotation;
    private Vector3 _truePosition;
    private Quaternion _trueRotation;
    private bool _hasMoved;
    private bool _hasRotated;
    private bool _isRegistered;

    /// <summary>Returns the offset from the true position to the interpolated one.</summary>
    public Vector3 Offset(Vector3 position) => _hasMoved ? (_previousPosition - position) * (1 - World.Time.StepProgress) : Vector3.Zero;

    /// <summary>Called before each move in a step, with the previous position. Only the first one counts.</summary>
    public void BeginMove(Vector3 from)
    {
        if (_hasMoved) return;
        (_hasMoved, _previousPosition) = (true, from);
        Register();
    }

    public void BeginRotation(Quaternion from)
    {
        if (_hasRotated) return;
        (_hasRotated, _previousRotation) = (true, from);
        Register();
    }

    public void ResetPosition() => _hasMoved = false;

    public void ResetRotation() => _hasRotated = false;

    /// <summary>Called at the start of the next step, before the object moves in it.</summary>
    public void BeginStep() => _hasMoved = _hasRotated = _isRegistered = false;

    public void ApplyInterpolatedPose()
    {
        (_truePosition, _trueRotation) = transform.LocalPose;
        if (!_hasMoved && !_hasRotated) return;
        var isRotating = _hasRotated && MathF.Abs(Quaternion.Dot(_previousRotation, _trueRotation)) > MinRotationCosine;
        transform.LocalPose = (
            _truePosition + Offset(_truePosition),
            isRotating ? Quaternion.Slerp(_previousRotation, _trueRotation, World.Time.StepProgress) : _trueRotation);
    }

    public void RestoreTruePose() => transform.LocalPose = (_truePosition, _trueRotation);

    private void Register()
    {
        if (_isRegistered) return;
        _isRegistered = true;
        World.Scenes.MovedInStep.Add(this);
    }
}
