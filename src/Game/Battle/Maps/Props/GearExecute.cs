/*
 * Rotates its object around the Z axis, frame by frame, from Turn(true) until Turn(false), which
 * also start and stop the sparks.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Gear of a lift.</summary>
public sealed class GearExecute : SceneComponent
{
    private bool _isMoving;

    /// <summary>In degrees per second; below 0 clockwise.</summary>
    public float Speed { get; set; } = 90;

    [FromTemplate] private ParticleEmitter Sparks { get; set; } = null!;

    public void Turn(bool on)
    {
        _isMoving = on;
        if (on) Sparks.Play();
        else Sparks.Stop();
    }

    protected override void OnEveryFrame()
    {
        // Frame time makes the speed independent of the frame rate: at 90, a frame of 0.1 seconds
        // adds 9 degrees, converted to radians.
        if (_isMoving) Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Speed * World.Time.Delta * MathF.PI / 180);
    }
}
