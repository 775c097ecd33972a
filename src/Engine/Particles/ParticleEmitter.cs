using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Emits particles: sparks, smoke, leaves, dust. On a UI element, they are sorted, clipped and faded with its canvas;
/// an effect made for the world needs an object scale of 100 there.
/// </summary>
public sealed partial class ParticleEmitter : Renderer, ITinted
{
    /// <summary>Minimum y component of a ground normal. Steeper surfaces are walls.</summary>
    private const float MinGroundNormalY = 0.5f;

    private readonly ParticleBuffer _particles = new();
    private double _time;
    private float _pendingFromRate;
    private float _pendingFromDistance;
    private Vector2 _lastPosition;
    private bool _hasLastPosition;

    /// <summary>Whether this is a sub-emitter, which is only triggered by the particles of another emitter.</summary>
    private bool _isSubEmitter;

    /// <summary>Whether the emitter is running. It may still be in its initial delay.</summary>
    public bool IsPlaying { get; private set; }

    public int ParticleCount => _particles.Count;

    /// <summary>Raised for each particle that hits the ground, a wall or a ceiling.</summary>
    public event Action<ParticleHit>? Landed;

    /// <summary>Starts the emitter from the beginning, unless it's playing already.</summary>
    public void Play(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Play(false));
        if (IsPlaying || _isSubEmitter) return;
        IsPlaying = true;
        _time = -Delay;
        _pendingFromRate = _pendingFromDistance = 0;
        _hasLastPosition = false;
        if (IsPrewarmed && Loops) Prewarm();
    }

    /// <summary>Stops emitting. Existing particles live on.</summary>
    public void Stop(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Stop(false));
        IsPlaying = false;
    }

    /// <summary>Removes all particles.</summary>
    public void Clear(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Clear(false));
        _particles.Clear();
    }

    /// <summary>Removes all particles and starts from the beginning.</summary>
    public void Restart(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Restart(false));
        Clear(false);
        IsPlaying = false;
        Play(false);
    }

    /// <summary>Whether any particles exist, or more may follow.</summary>
    public bool IsAlive(bool withChildren = true)
    {
        if (_particles.Count > 0 || IsPlaying) return true;
        if (!withChildren) return false;
        var isAlive = false;
        for (var i = 0; i < Transform.ChildCount && !isAlive; i++) isAlive = IsAliveBelow(Transform.Child(i));
        return isAlive;
    }

    protected internal override void OnCreated()
    {
        foreach (var subEmitter in SubEmitters)
        {
            if (Object.Child(subEmitter.Name)?.Get<ParticleEmitter>() is not { } emitter) continue;
            subEmitter.Emitter = emitter;
            emitter._isSubEmitter = true;
        }
    }

    protected internal override void OnActivated()
    {
        if (PlaysOnActivation) Restart(withChildren: false);
    }

    protected internal override void OnDeactivated()
    {
        IsPlaying = false;
        _particles.Clear();
    }

    protected internal override void OnLateFrame()
    {
        var delta = UsesRealTime ? (float)Clock.FrameLength : World.Time.Delta;
        if (delta <= 0) return;
        Simulate(delta);
        if (IsPlaying) Emit(delta);
    }

    /// <summary>
    /// Emits the particles that are due in this frame. Their start times and positions are distributed over the frame
    /// and the object's movement.
    /// </summary>
    private void Emit(float delta)
    {
        var position = Transform.DrawnPosition.AsVector2();
        if (!_hasLastPosition) _lastPosition = position;
        _hasLastPosition = true;
        var offset = _lastPosition - position;
        _lastPosition = position;

        var previousTime = _time;
        _time += delta;
        if (_time <= 0) return;
        // A delay can end within the frame.
        var activeSeconds = (float)(_time - Math.Max(0, previousTime));
        var toSimulationSpace = ToSimulationSpace;
        EmitBursts(toSimulationSpace, previousTime, _time);
        if (_time >= Duration)
        {
            IsPlaying = Loops && Duration > 0;
            if (IsPlaying) EmitBursts(toSimulationSpace, 0, _time %= Duration);
        }

        _pendingFromRate += Rate * activeSeconds;
        for (; _pendingFromRate >= 1; _pendingFromRate--)
            EmitOnPath(toSimulationSpace, offset, Math.Min(1, _pendingFromRate / Math.Max(1, Rate * delta)), delta);
        if (RateOverDistance <= 0) return;
        _pendingFromDistance += RateOverDistance * offset.Length();
        var total = MathF.Max(1, _pendingFromDistance);
        for (; _pendingFromDistance >= 1; _pendingFromDistance--) EmitOnPath(toSimulationSpace, offset, _pendingFromDistance / total, delta);
    }

    private void EmitBursts(in Matrix3x2 toSimulationSpace, double from, double to)
    {
        foreach (var burst in Bursts)
        {
            for (var i = 0; i < burst.BurstsPerCycle; i++)
            {
                var due = burst.Time + i * burst.Interval;
                if (due < from || due >= to) continue;
                for (var count = (int)MathF.Round(burst.ParticleCount.GetRandom()); count > 0; count--) EmitParticle(toSimulationSpace, 0);
            }
        }
    }

    /// <param name="fractionBack">Fraction of the frame to go back: 0 is the current time and position, 1 those of the last frame.</param>
    private void EmitOnPath(in Matrix3x2 toSimulationSpace, Vector2 offset, float fractionBack, float delta)
    {
        var from = toSimulationSpace;
        if (InWorldSpace) from.Translation += offset * fractionBack;
        EmitParticle(from, delta * fractionBack);
    }

    /// <summary>Prewarms a looping emitter, as if it had been running for a while.</summary>
    private void Prewarm()
    {
        const float step = 0.05f;
        for (var time = 0f; time < ParticleLifetime.Max; time += step)
        {
            Simulate(step);
            Emit(step);
        }
    }

    /// <param name="age">Initial age of the particle in seconds. It isn't 0 if the particle was due earlier within the frame.</param>
    /// <param name="addedVelocity">Velocity inherited from another particle.</param>
    private void EmitParticle(in Matrix3x2 toSimulationSpace, float age, Vector2 addedVelocity = default)
    {
        if (_particles.Count >= MaxParticles) return;
        var (position, direction) = ChooseStart();
        var i = _particles.Add();
        _particles.Velocity[i] = Vector2.TransformNormal(direction * Speed.GetRandom(), toSimulationSpace) + addedVelocity;
        _particles.Position[i] = Vector2.Transform(position, toSimulationSpace) + _particles.Velocity[i] * age;
        _particles.Age[i] = age;
        _particles.Lifetime[i] = MathF.Max(0.001f, ParticleLifetime.GetRandom());
        _particles.Size[i] = Size.GetRandom() * ScaleOf(toSimulationSpace);
        _particles.Rotation[i] = float.DegreesToRadians(Rotation.GetRandom());
        _particles.Spin[i] = float.DegreesToRadians(Spin.GetRandom());
        _particles.Color[i] = (RandomColors is { } colors ? Color * colors.At(Random.Shared.NextSingle()) : Color).AsVector();
        _particles.SpriteIndex[i] = (byte)(Sprites.Length > 1 ? Random.Shared.Next(Math.Min(Sprites.Length, byte.MaxValue)) : 0);
        TriggerSubEmitters(ParticleEvent.Birth, i);
    }

    /// <summary>Chooses a random start position and direction, in the object's space.</summary>
    private (Vector2 Position, Vector2 Direction) ChooseStart()
    {
        var random = Random.Shared;
        var deviation = float.DegreesToRadians((random.NextSingle() - 0.5f) * SpreadAngle);
        if (Shape is EmitterShape.Circle or EmitterShape.Ring)
        {
            var angle = random.NextSingle() * MathF.Tau;
            var offset = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var radius = Shape == EmitterShape.Ring ? 1 : MathF.Sqrt(random.NextSingle());
            return (offset * Extent * radius, Rotate(offset, deviation));
        }
        var position = Shape switch
        {
            EmitterShape.Line => new Vector2(random.NextSingle() - 0.5f, 0) * Extent,
            EmitterShape.Box => new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * Extent,
            _ => Vector2.Zero,
        };
        return (position, Rotate(Vector2.UnitY, deviation));
    }

    private void Simulate(float delta)
    {
        var gravity = GravityScale == 0 ? Vector2.Zero : World.Collisions.Gravity * GravityScale * ScaleOf(Transform.ToWorld2D);
        var addedVelocity = (gravity + Acceleration * ScaleOf(Transform.ToWorld2D)) * delta;
        if (!InWorldSpace && addedVelocity != Vector2.Zero && Matrix3x2.Invert(Transform.ToWorld2D, out var toLocal))
            addedVelocity = Vector2.TransformNormal(addedVelocity, toLocal);
        var drag = Drag <= 0 ? 1 : MathF.Exp(-Drag * delta);
        var hasExpired = false;
        // Particles that sub-emitters and listeners add to this emitter meanwhile aren't moved before the next frame.
        var count = _particles.Count;
        for (var i = 0; i < count && i < _particles.Count; i++)
        {
            var age = _particles.Age[i] += delta;
            if (age >= _particles.Lifetime[i])
            {
                hasExpired = true;
                TriggerSubEmitters(ParticleEvent.Death, i);
                continue;
            }
            var velocity = _particles.Velocity[i] = (_particles.Velocity[i] + addedVelocity) * drag;
            var step = velocity * delta;
            if (CollidesWithGround && CollideWithGround(i, step)) continue;
            _particles.Position[i] += step;
            _particles.Rotation[i] += _particles.Spin[i] * delta;
        }
        if (hasExpired) _particles.RemoveExpired();
    }

    /// <summary>If a particle hits the ground in this step, lets it bounce off, come to rest or die. Returns whether it hits the ground.</summary>
    private bool CollideWithGround(int i, Vector2 step)
    {
        var toWorld = InWorldSpace ? Matrix3x2.Identity : Transform.ToWorld2D;
        var offset = Vector2.TransformNormal(step, toWorld);
        var length = offset.Length();
        var from = Vector2.Transform(_particles.Position[i], toWorld);
        if (length < 1e-5f || !World.Collisions.Raycast(from, offset, length, out var hit, GroundLayerMask, includeTriggers: false)) return false;

        var velocity = Vector2.TransformNormal(_particles.Velocity[i], toWorld);
        Matrix3x2.Invert(toWorld, out var fromWorld);
        _particles.Position[i] = Vector2.Transform(hit.Point + hit.Normal * 0.01f, fromWorld);
        var normalSpeed = Vector2.Dot(velocity, hit.Normal);
        var tangentialVelocity = velocity - hit.Normal * normalSpeed;
        _particles.Velocity[i] = Vector2.TransformNormal(tangentialVelocity * (1 - Friction) - hit.Normal * (normalSpeed * Bounce), fromWorld);
        _particles.Spin[i] *= 1 - Friction;
        // Walls and ceilings don't count as ground.
        if (hit.Normal.Y > MinGroundNormalY) TriggerSubEmitters(ParticleEvent.Ground, i);
        RaiseLanded(new ParticleHit(hit.Point, hit.Normal, velocity));
        if (DiesOnGround) _particles.Lifetime[i] = 0;
        return true;
    }

    private void RaiseLanded(ParticleHit hit)
    {
        try
        {
            Landed?.Invoke(hit);
        }
        catch (Exception error)
        {
            Log.Error($"a listener of the particles of {Object.Path}: {error}");
        }
    }

    private void TriggerSubEmitters(ParticleEvent particleEvent, int i)
    {
        foreach (var subEmitter in SubEmitters)
        {
            if (subEmitter.Trigger != particleEvent || subEmitter.Emitter is not { } emitter || emitter == null) continue;
            var toWorld = InWorldSpace ? Matrix3x2.Identity : Transform.ToWorld2D;
            var velocity = Vector2.TransformNormal(_particles.Velocity[i], toWorld) * subEmitter.InheritedVelocity;
            emitter.EmitAt(Vector2.Transform(_particles.Position[i], toWorld), velocity, (int)MathF.Round(subEmitter.ParticleCount.GetRandom()));
        }
    }

    /// <summary>Emits particles at a point of the world instead of the object's position.</summary>
    private void EmitAt(Vector2 point, Vector2 velocity, int count)
    {
        var toWorld = Transform.ToWorld2D;
        toWorld.Translation = point;
        var fromWorld = Matrix3x2.Identity;
        if (!InWorldSpace) Matrix3x2.Invert(Transform.ToWorld2D, out fromWorld);
        var toSimulationSpace = toWorld * fromWorld;
        var addedVelocity = Vector2.TransformNormal(velocity, fromWorld);
        for (; count > 0; count--) EmitParticle(toSimulationSpace, 0, addedVelocity);
    }

    /// <summary>Transform from the object's space to that in which its particles are simulated.</summary>
    private Matrix3x2 ToSimulationSpace
    {
        get
        {
            if (!InWorldSpace) return Matrix3x2.Identity;
            var toWorld = Transform.ToWorld2D;
            toWorld.Translation = Transform.DrawnPosition.AsVector2();
            return toWorld;
        }
    }

    private void ForChildren(Action<ParticleEmitter> call) => ForChildren(Transform, call);

    private static void ForChildren(Transform root, Action<ParticleEmitter> call)
    {
        for (var i = 0; i < root.ChildCount; i++)
        {
            var child = root.Child(i);
            if (child.Object.Get<ParticleEmitter>() is { IsActive: true } emitter) call(emitter);
            ForChildren(child, call);
        }
    }

    private static bool IsAliveBelow(Transform root)
    {
        if (root.Object.Get<ParticleEmitter>() is { } emitter && emitter.IsActive && emitter.IsAlive(false)) return true;
        for (var i = 0; i < root.ChildCount; i++)
            if (IsAliveBelow(root.Child(i)))
                return true;
        return false;
    }

    private static Vector2 Rotate(Vector2 offset, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(offset.X * cos - offset.Y * sin, offset.X * sin + offset.Y * cos);
    }

    private static float ScaleOf(in Matrix3x2 matrix) => MathF.Sqrt(MathF.Abs(matrix.M11 * matrix.M22 - matrix.M12 * matrix.M21));
}
