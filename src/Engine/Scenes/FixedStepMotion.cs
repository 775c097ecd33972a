using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// What one object did in the last fixed step. Steps and frames have different lengths, so it is drawn between
/// its last two steps; placing it outside of a step ends that.
/// </summary>
internal sealed class FixedStepMotion(Transform owner)
{
    /// <summary>About 45 degrees: a wider turn is a change of facing and is shown at once.</summary>
    private const float SmallestShownTurn = 0.92f;

    private Vector3 _from;
    private Quaternion _fromRotation;
    private Vector3 _truePosition;
    private Quaternion _trueRotation;

    public bool IsMoving { get; private set; }

    /// <summary>Called before a change of pose.</summary>
    public static void Note(Transform transform, Vector3 position, Quaternion rotation, ref FixedStepMotion? motion)
    {
        if (!World.Time.InFixedStep)
        {
            motion?.Forget();
            return;
        }
        motion ??= new FixedStepMotion(transform);
        if (motion.IsMoving) return;
        motion.IsMoving = true;
        motion._from = position;
        motion._fromRotation = rotation;
        World.Scenes.Moving.Add(motion);
    }

    public void Forget() => IsMoving = false;

    /// <summary>The position at which to draw it now.</summary>
    public Vector3 DrawnPosition(Vector3 position) => Vector3.Lerp(_from, position, World.Time.StepProgress);

    public void ShowDrawnPose()
    {
        if (!IsMoving) return;
        (_truePosition, _trueRotation) = (owner.LocalPosition, owner.LocalRotation);
        var turns = MathF.Abs(Quaternion.Dot(_fromRotation, _trueRotation)) > SmallestShownTurn;
        owner.SetDrawnPose(
            DrawnPosition(_truePosition),
            turns ? Quaternion.Slerp(_fromRotation, _trueRotation, World.Time.StepProgress) : _trueRotation);
    }

    public void ShowTruePose()
    {
        if (IsMoving) owner.SetDrawnPose(_truePosition, _trueRotation);
    }
}
