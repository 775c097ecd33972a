using System.Numerics;

namespace Eightfold;

/// <summary>Gear of an <see cref="Elevator"/>. It turns while the elevator moves.</summary>
public sealed class ElevatorGear : SceneComponent
{
    private bool _isMoving;

    /// <summary>In degrees per second; below 0 clockwise.</summary>
    public float Speed { get; set; } = 90;

    [FromTemplate] private ParticleEmitter Sparks { get; set; } = null!;

    public void SetTurning(bool isTurning)
    {
        _isMoving = isTurning;
        if (isTurning) Sparks.Play();
        else Sparks.Stop();
    }

    protected override void OnEveryFrame()
    {
        if (_isMoving) Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(Speed * World.Time.Delta));
    }
}
