using System.Numerics;

namespace Eightfold;

/// <summary>Hazard that falls at an angle towards the position where it was spawned. It bursts on the ground or on a hero.</summary>
public sealed class FallingHazard : SceneComponent
{
    private Vector2 _velocity;
    private float _groundY;
    private bool _hasBurst;

    /// <summary>Maximum horizontal speed, in world units per second. The actual speed is random.</summary>
    public float MaxDrift { get; set; }

    /// <summary>In world units per second squared.</summary>
    public float Gravity { get; set; } = 26;

    /// <summary>Height above the ground at which the fall starts, in world units.</summary>
    public float Height { get; set; } = 13;

    /// <summary>Marks the point of impact during the fall.</summary>
    [FromTemplate] private Template ImpactMarker { get; set; } = null!;

    [FromTemplate] private SceneObject Drop { get; set; } = null!;

    /// <summary>Effect of the burst.</summary>
    [FromTemplate] private SceneObject Splash { get; set; } = null!;

    /// <summary>Remains of the hazard, which stick in the ground unless it has hit a hero.</summary>
    [FromTemplate] private SceneObject Remains { get; set; } = null!;

    protected override void OnActivated()
    {
        var position = Transform.Position;
        SmartPool.Instance.Spawn(ImpactMarker, position, Quaternion.Identity);
        var drift = RandNumber.Random(-MaxDrift, MaxDrift);
        (_velocity, _groundY, _hasBurst) = (new Vector2(drift, 0), position.Y, false);
        (Drop.ActiveSelf, Splash.ActiveSelf, Remains.ActiveSelf) = (true, false, false);
        Transform.Position = position + new Vector3(-drift * MathF.Sqrt(2 * Height / Gravity), Height, 0);
        Object.Get<Collider>()!.Enabled = true;
    }

    protected override void OnEveryFrame()
    {
        if (_hasBurst) return;
        _velocity.Y -= Gravity * World.Time.Delta;
        Transform.Position += new Vector3(_velocity * World.Time.Delta, 0);
        Drop.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(_velocity.Y, _velocity.X));
        if (Transform.Position.Y > _groundY) return;
        Transform.Position = Transform.Position with { Y = _groundY };
        Remains.Transform.LocalRotation = Drop.Transform.LocalRotation;
        Remains.ActiveSelf = true;
        Burst();
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!_hasBurst && other.Unit() is PlayerController) Burst();
    }

    private void Burst()
    {
        (_hasBurst, Drop.ActiveSelf, Splash.ActiveSelf) = (true, false, true);
        Object.Get<Collider>()!.Enabled = false;
    }
}
