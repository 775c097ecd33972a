using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;

namespace Eightfold.Engine;

/// <summary>
/// Lets its object fall, bounce and roll in fixed steps: debris, drops, eggs. Its form is the solid colliders on
/// the same object. Moving the transform by hand is fine at any time.
/// </summary>
public sealed class LooseBody : SceneComponent
{
    private const float Degrees = 180 / MathF.PI;

    private Matrix3x2 _place;
    private Matrix3x2 _stretch;
    private int _form;
    private float _angle;
    private float _mass = 1;

    /// <summary>What the solver knows of it.</summary>
    internal Body Solid { get; } = new() { BodyType = BodyType.Dynamic };

    public BodyKind Kind
    {
        get => (BodyKind)Solid.BodyType;
        set
        {
            if (Kind == value) return;
            Solid.BodyType = (BodyType)value;
            SetMass();
        }
    }

    /// <summary>Units a second; exactly zero while the body sleeps.</summary>
    public Vector2 Velocity
    {
        get => Solid.LinearVelocity.FromAether();
        set => Solid.LinearVelocity = value.ToAether();
    }

    /// <summary>Degrees a second, counter-clockwise.</summary>
    public float Spin
    {
        get => Solid.AngularVelocity * Degrees;
        set => Solid.AngularVelocity = value / Degrees;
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

    public bool FreezeRotation
    {
        get => Solid.FixedRotation;
        set
        {
            Solid.FixedRotation = value;
            SetMass();
        }
    }

    public float Friction { get; set; } = 0.4f;

    /// <summary>How much speed a bounce keeps, 0 to 1.</summary>
    public float Bounce { get; set; }

    public bool IsAsleep => !Solid.Awake;

    /// <summary>Changes its speed at once by impulse ÷ mass.</summary>
    public void Push(Vector2 impulse) => Solid.ApplyLinearImpulse(impulse.ToAether());

    protected internal override void OnActivated() => World.Collisions.Loose.Add(this);

    protected internal override void OnDeactivated() => World.Collisions.Loose.Remove(this);

    protected internal override void OnTeardown() => World.Collisions.Loose.Forget(Solid);

    /// <summary>Tells the solver what the game did to the object.</summary>
    internal void Follow()
    {
        var place = Transform.ToPlane;
        if (place != _place)
        {
            _place = place;
            _angle = MathF.Atan2(-place.M21, place.M22);
            var position = place.Translation.ToAether();
            Solid.SetTransformIgnoreContacts(ref position, _angle);
            Solid.Awake = true;
        }
        Reform();
    }

    /// <summary>Moves the object where the solver wants it.</summary>
    internal void Move()
    {
        var position = Solid.Position.FromAether();
        if (position == _place.Translation && Solid.Rotation == _angle) return;
        Transform.Position = new Vector3(position, Transform.Position.Z);
        if (Solid.Rotation != _angle) Turn((Solid.Rotation - _angle) * Degrees);
        _angle = Solid.Rotation;
        _place = Transform.ToPlane;
    }

    /// <summary>Moves the object by its speed alone.</summary>
    internal void Drift(float seconds)
    {
        if (Velocity != Vector2.Zero) Transform.Position += new Vector3(Velocity * seconds, 0);
        if (Spin != 0) Turn(Spin * seconds);
    }

    private void Turn(float degrees) =>
        Transform.Rotation = Quaternion.Normalize(Rotations.About(Vector3.UnitZ, degrees) * Transform.Rotation);

    /// <summary>Gives the solver new shapes if a collider or the scale changed.</summary>
    private void Reform()
    {
        var stretch = (_place with { Translation = Vector2.Zero }) * Matrix3x2.CreateRotation(-_angle);
        var form = 0;
        for (var i = 0; i < Object.Components.Count; i++)
            if (Object.Components[i] is Collider { Number: > 0, IsTrigger: false } collider)
                form = HashCode.Combine(form, collider.GetHashCode(), collider.Forms);
        if (form == _form && IsClose(stretch, _stretch)) return;
        (_form, _stretch) = (form, stretch);

        while (Solid.FixtureList.Count > 0) Solid.Remove(Solid.FixtureList[0]);
        for (var i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is not Collider { Number: > 0, IsTrigger: false } collider) continue;
            collider.Loose = this;
            SolverShapes.Add(Solid, collider, _angle, Friction, Bounce);
        }
        SetMass();
    }

    private void SetMass()
    {
        if (Kind != BodyKind.Dynamic) return;
        Solid.ResetMassData();
        var (inertia, share) = (Solid.Inertia, _mass / Solid.Mass);
        Solid.Mass = _mass;
        Solid.Inertia = inertia * share;
    }

    private static bool IsClose(in Matrix3x2 a, in Matrix3x2 b)
    {
        var apart = a - b;
        return MathF.Abs(apart.M11) + MathF.Abs(apart.M12) + MathF.Abs(apart.M21) + MathF.Abs(apart.M22) < 1e-3f;
    }
}

/// <summary>How a <see cref="LooseBody"/> moves: not at all, by its own speed alone, or by all that happens to it.</summary>
public enum BodyKind : byte { Static, Kinematic, Dynamic }
