using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Throws small pictures that fly, fall and fade: sparks, smoke, leaves, dust. On an element of the user interface it
/// is sorted, clipped and faded with its canvas; give the object a scale of 100 there to use an effect of the world.
/// </summary>
public sealed partial class ParticleEmitter : Renderer, ITinted
{
    /// <summary>Of the ground's normal upwards: what is steeper is a wall.</summary>
    private const float LeastLevel = 0.5f;

    private readonly Swarm _swarm = new();
    private double _time;
    private float _owed;
    private float _owedWay;
    private Vector2 _lastPlace;
    private bool _isMoved;

    /// <summary>Another emitter's particles decide when it throws.</summary>
    private bool _isFed;

    /// <summary>Its own time runs and it may throw particles.</summary>
    public bool IsPlaying { get; private set; }

    public int Count => _swarm.Count;

    /// <summary>Told for each particle that meets the ground.</summary>
    public event Action<ParticleHit>? Landed;

    /// <summary>Begins from its first moment, unless it plays already.</summary>
    public void Play(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Play(false));
        if (IsPlaying || _isFed) return;
        IsPlaying = true;
        _time = -Delay;
        _owed = _owedWay = 0;
        _isMoved = false;
        if (IsFull && Loops) Fill();
    }

    /// <summary>Throws no more; what flies lives on.</summary>
    public void Stop(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Stop(false));
        IsPlaying = false;
    }

    /// <summary>Removes what flies.</summary>
    public void Clear(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Clear(false));
        _swarm.Clear();
    }

    /// <summary>Plays from the beginning, with nothing in the air.</summary>
    public void Restart(bool withChildren = true)
    {
        if (withChildren) ForChildren(static child => child.Restart(false));
        Clear(false);
        IsPlaying = false;
        Play(false);
    }

    /// <summary>Something still flies or is still to come.</summary>
    public bool IsAlive(bool withChildren = true)
    {
        if (_swarm.Count > 0 || IsPlaying) return true;
        if (!withChildren) return false;
        var lives = false;
        for (var i = 0; i < Transform.ChildCount && !lives; i++) lives = LivesBelow(Transform.Child(i));
        return lives;
    }

    protected internal override void OnCreated()
    {
        foreach (var sub in SubEmitters)
        {
            if (Object.Child(sub.Name)?.Get<ParticleEmitter>() is not { } emitter) continue;
            sub.Emitter = emitter;
            emitter._isFed = true;
        }
    }

    protected internal override void OnActivated()
    {
        if (PlaysAtOnce) Restart(withChildren: false);
    }

    protected internal override void OnDeactivated()
    {
        IsPlaying = false;
        _swarm.Clear();
    }

    protected internal override void OnLateFrame()
    {
        var delta = RealTime ? (float)Clock.FrameLength : World.Time.Delta;
        if (delta <= 0) return;
        Move(delta);
        if (IsPlaying) Emit(delta);
    }

    /// <summary>Throws what is due in this frame, each particle at its moment and on its place along the way.</summary>
    private void Emit(float delta)
    {
        var place = Transform.DrawnPosition.AsVector2();
        if (!_isMoved) _lastPlace = place;
        _isMoved = true;
        var way = _lastPlace - place;
        _lastPlace = place;

        var before = _time;
        _time += delta;
        if (_time <= 0) return;
        // A delay can end within the frame.
        var due = (float)(_time - Math.Max(0, before));
        var toSwarm = ToSwarm;
        ThrowBursts(toSwarm, before, _time);
        if (_time >= Duration)
        {
            IsPlaying = Loops && Duration > 0;
            if (IsPlaying) ThrowBursts(toSwarm, 0, _time %= Duration);
        }

        _owed += Rate * due;
        for (; _owed >= 1; _owed--) ThrowOnTheWay(toSwarm, way, Math.Min(1, _owed / Math.Max(1, Rate * delta)), delta);
        if (RateOverDistance <= 0) return;
        _owedWay += RateOverDistance * way.Length();
        var all = MathF.Max(1, _owedWay);
        for (; _owedWay >= 1; _owedWay--) ThrowOnTheWay(toSwarm, way, _owedWay / all, delta);
    }

    private void ThrowBursts(in Matrix3x2 toSwarm, double from, double to)
    {
        foreach (var burst in Bursts)
        {
            for (var i = 0; i < burst.Times; i++)
            {
                var due = burst.Time + i * burst.Every;
                if (due < from || due >= to) continue;
                for (var count = (int)MathF.Round(burst.Count.Draw()); count > 0; count--) Throw(toSwarm, 0);
            }
        }
    }

    /// <param name="back">0 is now and here, 1 the last frame.</param>
    private void ThrowOnTheWay(in Matrix3x2 toSwarm, Vector2 way, float back, float delta)
    {
        var from = toSwarm;
        if (InWorld) from.Translation += way * back;
        Throw(from, delta * back);
    }

    /// <summary>Begins a looping emitter as if it had run for long.</summary>
    private void Fill()
    {
        const float step = 0.05f;
        for (var passed = 0f; passed < Life.Most; passed += step)
        {
            Move(step);
            Emit(step);
        }
    }

    /// <param name="age">How long ago it was due.</param>
    /// <param name="push">What it takes over from another particle.</param>
    private void Throw(in Matrix3x2 toSwarm, float age, Vector2 push = default)
    {
        if (_swarm.Count >= Most) return;
        var (place, direction) = Begin();
        var i = _swarm.Add();
        _swarm.Velocity[i] = Vector2.TransformNormal(direction * Speed.Draw(), toSwarm) + push;
        _swarm.Place[i] = Vector2.Transform(place, toSwarm) + _swarm.Velocity[i] * age;
        _swarm.Age[i] = age;
        _swarm.Life[i] = MathF.Max(0.001f, Life.Draw());
        _swarm.Size[i] = Size.Draw() * ScaleOf(toSwarm);
        _swarm.Turn[i] = Turn.Draw() * MathF.PI / 180;
        _swarm.Spin[i] = Spin.Draw() * MathF.PI / 180;
        _swarm.Color[i] = (Colors is { } colors ? Color * colors.At(Random.Shared.NextSingle()) : Color).AsVector();
        _swarm.Sprite[i] = (byte)(Sprites.Length > 1 ? Random.Shared.Next(Math.Min(Sprites.Length, byte.MaxValue)) : 0);
        Tell(ParticleMoment.Birth, i);
    }

    /// <summary>Where a particle begins and which way it flies, in the space of the object.</summary>
    private (Vector2 Place, Vector2 Direction) Begin()
    {
        var random = Random.Shared;
        var lean = (random.NextSingle() - 0.5f) * Angle * MathF.PI / 180;
        if (Shape is EmitterShape.Circle or EmitterShape.Ring)
        {
            var angle = random.NextSingle() * MathF.Tau;
            var way = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var far = Shape == EmitterShape.Ring ? 1 : MathF.Sqrt(random.NextSingle());
            return (way * Extent * far, Leaning(way, lean));
        }
        var place = Shape switch
        {
            EmitterShape.Line => new Vector2(random.NextSingle() - 0.5f, 0) * Extent,
            EmitterShape.Box => new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * Extent,
            _ => Vector2.Zero,
        };
        return (place, Leaning(Vector2.UnitY, lean));
    }

    private void Move(float delta)
    {
        var pull = Gravity == 0 ? Vector2.Zero : World.Collisions.Gravity * Gravity * ScaleOf(Transform.ToPlane);
        var push = (pull + Force * ScaleOf(Transform.ToPlane)) * delta;
        if (!InWorld && push != Vector2.Zero && Matrix3x2.Invert(Transform.ToPlane, out var toOwn)) push = Vector2.TransformNormal(push, toOwn);
        var drag = Drag <= 0 ? 1 : MathF.Exp(-Drag * delta);
        var isOverDue = false;
        // What its sub-emitters and listeners throw into this very swarm waits for the next frame.
        var count = _swarm.Count;
        for (var i = 0; i < count && i < _swarm.Count; i++)
        {
            var age = _swarm.Age[i] += delta;
            if (age >= _swarm.Life[i])
            {
                isOverDue = true;
                Tell(ParticleMoment.Death, i);
                continue;
            }
            var velocity = _swarm.Velocity[i] = (_swarm.Velocity[i] + push) * drag;
            var step = velocity * delta;
            if (MeetsGround && Land(i, step)) continue;
            _swarm.Place[i] += step;
            _swarm.Turn[i] += _swarm.Spin[i] * delta;
        }
        if (isOverDue) _swarm.Bury();
    }

    /// <summary>Lets a particle bounce off, lie on or end at the ground that it reaches with this step.</summary>
    private bool Land(int i, Vector2 step)
    {
        var toWorld = InWorld ? Matrix3x2.Identity : Transform.ToPlane;
        var way = Vector2.TransformNormal(step, toWorld);
        var length = way.Length();
        var from = Vector2.Transform(_swarm.Place[i], toWorld);
        if (length < 1e-5f || !World.Collisions.Ray(from, way, length, out var hit, GroundLayers, triggers: false)) return false;

        var velocity = Vector2.TransformNormal(_swarm.Velocity[i], toWorld);
        Matrix3x2.Invert(toWorld, out var fromWorld);
        _swarm.Place[i] = Vector2.Transform(hit.Point + hit.Normal * 0.01f, fromWorld);
        var into = Vector2.Dot(velocity, hit.Normal);
        var along = velocity - hit.Normal * into;
        _swarm.Velocity[i] = Vector2.TransformNormal(along * (1 - Friction) - hit.Normal * (into * Bounce), fromWorld);
        _swarm.Spin[i] *= 1 - Friction;
        // Nothing lies on a wall or a ceiling.
        if (hit.Normal.Y > LeastLevel) Tell(ParticleMoment.Ground, i);
        Report(new ParticleHit(hit.Point, hit.Normal, velocity));
        if (EndsOnGround) _swarm.Life[i] = 0;
        return true;
    }

    private void Report(ParticleHit hit)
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

    private void Tell(ParticleMoment moment, int i)
    {
        foreach (var sub in SubEmitters)
        {
            if (sub.When != moment || sub.Emitter is not { } emitter || emitter == null) continue;
            var toWorld = InWorld ? Matrix3x2.Identity : Transform.ToPlane;
            var velocity = Vector2.TransformNormal(_swarm.Velocity[i], toWorld) * sub.Inherits;
            emitter.ThrowAt(Vector2.Transform(_swarm.Place[i], toWorld), velocity, (int)MathF.Round(sub.Count.Draw()));
        }
    }

    /// <summary>Throws from a point of the world instead of its own place.</summary>
    private void ThrowAt(Vector2 point, Vector2 velocity, int count)
    {
        var toWorld = Transform.ToPlane;
        toWorld.Translation = point;
        var fromWorld = Matrix3x2.Identity;
        if (!InWorld) Matrix3x2.Invert(Transform.ToPlane, out fromWorld);
        var toSwarm = toWorld * fromWorld;
        var push = Vector2.TransformNormal(velocity, fromWorld);
        for (; count > 0; count--) Throw(toSwarm, 0, push);
    }

    /// <summary>From the object's space to that in which its particles fly.</summary>
    private Matrix3x2 ToSwarm
    {
        get
        {
            if (!InWorld) return Matrix3x2.Identity;
            var toWorld = Transform.ToPlane;
            toWorld.Translation = Transform.DrawnPosition.AsVector2();
            return toWorld;
        }
    }

    private void ForChildren(Action<ParticleEmitter> call) => ForChildren(Transform, call);

    private static void ForChildren(Transform at, Action<ParticleEmitter> call)
    {
        for (var i = 0; i < at.ChildCount; i++)
        {
            var child = at.Child(i);
            if (child.Object.Get<ParticleEmitter>() is { IsActive: true } emitter) call(emitter);
            ForChildren(child, call);
        }
    }

    private static bool LivesBelow(Transform at)
    {
        if (at.Object.Get<ParticleEmitter>() is { } emitter && emitter.IsActive && emitter.IsAlive(false)) return true;
        for (var i = 0; i < at.ChildCount; i++)
            if (LivesBelow(at.Child(i)))
                return true;
        return false;
    }

    private static Vector2 Leaning(Vector2 way, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new Vector2(way.X * cos - way.Y * sin, way.X * sin + way.Y * cos);
    }

    private static float ScaleOf(in Matrix3x2 map) => MathF.Sqrt(MathF.Abs(map.M11 * map.M22 - map.M12 * map.M21));
}
