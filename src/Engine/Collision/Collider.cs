using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shape that can be met. It follows the transform of its object, mirrored and scaled with it, and may be
/// resized as often as you like.
/// </summary>
public abstract class Collider : SceneComponent
{
    private readonly ColliderShape _shape = new();
    private Vector2 _offset;
    private Matrix3x2 _turn;
    private bool _moved = true;
    private bool _reformed = true;

    /// <summary>Felt but not solid: sweeps pass through it.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>Loose bodies rise through it and land on it.</summary>
    public bool IsOneWay { get; set; }

    /// <summary>Where its middle lies, in the space of its object.</summary>
    public Vector2 Offset
    {
        get => _offset;
        set => Set(ref _offset, value);
    }

    /// <summary>The upright rectangle around it in the world, as it stands now.</summary>
    public Area Bounds => Shape.Bounds;

    /// <summary>What it covers now.</summary>
    internal ColliderShape Shape
    {
        get
        {
            if (_moved) Follow();
            return _shape;
        }
    }

    /// <summary>Counts up over all colliders that are switched on; 0 while it is off.</summary>
    internal int Number;

    /// <summary>How often its object was switched off.</summary>
    internal int Life;

    /// <summary>Where <see cref="ColliderTree"/> keeps it.</summary>
    internal int Place;
    internal int[] Leaves = [];
    internal int LeafCount;
    internal bool IsWaiting;

    /// <summary>The body that it belongs to, and what stands for it where other bodies fall.</summary>
    internal LooseBody? Loose;
    internal Obstacle? Obstacle;

    /// <summary>The solver moves it, and finds what it hits.</summary>
    internal bool IsLoose => Loose is { Kind: BodyKind.Dynamic, Stage: ComponentStage.Active };

    /// <summary>Counts its changes of form, not those of its object.</summary>
    internal int Forms { get; private set; }

    /// <summary>
    /// Its surface as lines in the space of its object, the first point repeated to close one; null where the parts are
    /// all there is.
    /// </summary>
    internal virtual IReadOnlyList<Vector2[]>? Lines => null;

    /// <summary>Puts the parts into an empty shape, each point taken through the matrix.</summary>
    private protected abstract void Form(ColliderShape shape, in Matrix3x2 turn);

    /// <summary>To be called when <see cref="Form"/> would answer something new.</summary>
    private protected void Reform()
    {
        _reformed = true;
        Forms++;
        Move();
    }

    private protected void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Reform();
    }

    internal override void OnAttached() => Transform.Moved += Move;

    protected internal sealed override void OnActivated() => World.Collisions.Tree.Add(this);

    protected internal sealed override void OnDeactivated()
    {
        World.Collisions.Tree.Remove(this);
        if (!Object.IsActive) Life++;
    }

    protected internal sealed override void OnTeardown()
    {
        Transform.Moved -= Move;
        if (Obstacle is { } obstacle) World.Collisions.Loose.Forget(obstacle.Solid);
    }

    private void Move()
    {
        _moved = true;
        if (Number != 0 && !IsWaiting) World.Collisions.Tree.Await(this);
    }

    private void Follow()
    {
        _moved = false;
        var turn = Transform.ToPlane;
        _shape.Origin = turn.Translation;
        turn.Translation = Vector2.Zero;
        if (!_reformed && turn == _turn) return;
        _reformed = false;
        _turn = turn;
        _shape.Clear();
        Form(_shape, turn);
    }
}
