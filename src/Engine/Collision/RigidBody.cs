using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;

namespace Eightfold.Engine;

/// <summary>
/// Rigid body: makes its object fall, bounce and roll. Used for debris, drops and eggs. Its shape consists of the solid
/// colliders on the same object. The transform may also be changed directly at any time.
/// </summary>
public sealed class RigidBody : SceneComponent
{
    private const float DegreesPerRadian = 180 / MathF.PI;

    private Matrix3x2 _lastTransform;
    private Matrix3x2 _scaleMatrix;
    private int _shapeHash;
    private float _angle;
    private float _mass = 1;

    /// <summary>The body in the physics solver.</summary>
    internal Body SolverBody { get; } = new() { BodyType = BodyType.Dynamic };

    public BodyKind Kind
    {
        get => (BodyKind)SolverBody.BodyType;
        set
        {
            if (Kind == value) return;
            SolverBody.BodyType = (BodyType)value;
            SetMass();
        }
    }

    /// <summary>In units per second; exactly zero while the body sleeps.</summary>
    public Vector2 Velocity
    {
        get => SolverBody.LinearVelocity.FromAether();
        set => SolverBody.LinearVelocity = value.ToAether();
    }

    /// <summary>In degrees per second, counter-clockwise.</summary>
    public float AngularVelocity
    {
        get => SolverBody.AngularVelocity * DegreesPerRadian;
        set => SolverBody.AngularVelocity = value / DegreesPerRadian;
    }

    public float Mass
    {
        get => _mass;
        set
        {
            _mass = value;
            SetMass();
        }
    }

    public float GravityScale { get; set; } = 1;

    public bool IsRotationFrozen
    {
        get => SolverBody.FixedRotation;
        set
        {
            SolverBody.FixedRotation = value;
            SetMass();
        }
    }

    public float Friction { get; set; } = 0.4f;

    /// <summary>Restitution: fraction of the speed that is kept in a bounce, 0 to 1.</summary>
    public float Bounce { get; set; }

    public bool IsAsleep => !SolverBody.Awake;

    /// <summary>Applies an impulse: changes the velocity at once by impulse ÷ mass.</summary>
    public void ApplyImpulse(Vector2 impulse) => SolverBody.ApplyLinearImpulse(impulse.ToAether());

    protected internal override void OnActivated() => World.Collisions.RigidBodies.Add(this);

    protected internal override void OnDeactivated() => World.Collisions.RigidBodies.Remove(this);

    protected internal override void OnTeardown() => World.Collisions.RigidBodies.RemoveFromSolver(SolverBody);

    /// <summary>Copies the game's own changes of the transform to the solver.</summary>
    internal void CopyToSolver()
    {
        var transform = Transform.ToWorld2D;
        if (transform != _lastTransform)
        {
            _lastTransform = transform;
            _angle = MathF.Atan2(-transform.M21, transform.M22);
            var position = transform.Translation.ToAether();
            SolverBody.SetTransformIgnoreContacts(ref position, _angle);
            SolverBody.Awake = true;
        }
        UpdateShapes();
    }

    /// <summary>Copies the simulated position and rotation from the solver to the object.</summary>
    internal void CopyFromSolver()
    {
        var position = SolverBody.Position.FromAether();
        if (position == _lastTransform.Translation && SolverBody.Rotation == _angle) return;
        Transform.Position = new Vector3(position, Transform.Position.Z);
        if (SolverBody.Rotation != _angle) Rotate((SolverBody.Rotation - _angle) * DegreesPerRadian);
        _angle = SolverBody.Rotation;
        _lastTransform = Transform.ToWorld2D;
    }

    /// <summary>Moves a body that isn't dynamic by its velocities, without the solver.</summary>
    internal void MoveByVelocity(float seconds)
    {
        if (Velocity != Vector2.Zero) Transform.Position += new Vector3(Velocity * seconds, 0);
        if (AngularVelocity != 0) Rotate(AngularVelocity * seconds);
    }

    private void Rotate(float degrees) =>
        Transform.Rotation = Quaternion.Normalize(Rotations.AboutAxis(Vector3.UnitZ, degrees) * Transform.Rotation);

    /// <summary>Updates the shapes in the solver if a collider, the scale, the friction or the bounce has changed.</summary>
    private void UpdateShapes()
    {
        var scale = (_lastTransform with { Translation = Vector2.Zero }) * Matrix3x2.CreateRotation(-_angle);
        var hash = HashCode.Combine(Friction, Bounce);
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is Collider { ActivationNumber: > 0, IsTrigger: false } collider)
                hash = HashCode.Combine(hash, collider.GetHashCode(), collider.ShapeVersion);
        if (hash == _shapeHash && IsClose(scale, _scaleMatrix)) return;
        (_shapeHash, _scaleMatrix) = (hash, scale);

        while (SolverBody.FixtureList.Count > 0) SolverBody.Remove(SolverBody.FixtureList[0]);
        for (var i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is not Collider { ActivationNumber: > 0, IsTrigger: false } collider) continue;
            collider.Body = this;
            SolverShapes.Add(SolverBody, collider, _angle, Friction, Bounce);
        }
        SetMass();
    }

    private void SetMass()
    {
        if (Kind != BodyKind.Dynamic) return;
        SolverBody.ResetMassData();
        var (inertia, massRatio) = (SolverBody.Inertia, _mass / SolverBody.Mass);
        SolverBody.Mass = _mass;
        SolverBody.Inertia = inertia * massRatio;
    }

    private static bool IsClose(in Matrix3x2 a, in Matrix3x2 b)
    {
        var difference = a - b;
        return MathF.Abs(difference.M11) + MathF.Abs(difference.M12) + MathF.Abs(difference.M21) + MathF.Abs(difference.M22) < 1e-3f;
    }
}

/// <summary>
/// Type of a <see cref="RigidBody"/>. Static bodies don't move, kinematic ones move only by their own velocity, and
/// dynamic ones also react to gravity, impulses and collisions.
/// </summary>
public enum BodyKind : byte { Static, Kinematic, Dynamic }
