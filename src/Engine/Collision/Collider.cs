using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Base class of all collision shapes. A collider follows the transform of its object, including scale and mirroring,
/// and may be resized at any time.
/// </summary>
public abstract class Collider : SceneComponent
{
    private readonly ColliderShape _shape = new();
    private Vector2 _offset;
    private Matrix3x2 _shapeTransform;
    private bool _isWorldShapeOutdated = true;
    private bool _isLocalShapeOutdated = true;

    /// <summary>Whether the collider only detects contacts. Sweeps and bodies pass through it.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>
    /// Whether the collider is a one-way platform: rigid bodies pass through it from below and land on it. Casts hit it
    /// from any side.
    /// </summary>
    public bool IsOneWay { get; set; }

    /// <summary>Centre of a box, circle or capsule, in the space of the object. Other shapes add it to each of their points.</summary>
    public Vector2 Offset
    {
        get => _offset;
        set => Set(ref _offset, value);
    }

    /// <summary>Current axis-aligned bounding box, in world space.</summary>
    public Area Bounds => Shape.Bounds;

    /// <summary>Current shape in world space.</summary>
    internal ColliderShape Shape
    {
        get
        {
            if (_isWorldShapeOutdated) UpdateShape();
            return _shape;
        }
    }

    /// <summary>Order of activation among all colliders; 0 while inactive.</summary>
    internal int ActivationNumber;

    /// <summary>Number of times that the object was deactivated. A contact that began before the last deactivation isn't reported as ended.</summary>
    internal int DeactivationCount;

    /// <summary>Index in <see cref="ColliderTree.Active"/>.</summary>
    internal int ActiveIndex;

    /// <summary>Ids of the collider's leaves in the tree, one per convex part.</summary>
    internal int[] LeafIds = [];
    internal int LeafCount;
    internal bool IsInUpdateQueue;

    /// <summary>Rigid body that the collider belongs to, or null.</summary>
    internal RigidBody? Body;

    /// <summary>Counterpart in the physics solver, if the collider has been an obstacle for rigid bodies.</summary>
    internal Obstacle? Obstacle;

    /// <summary>Whether the physics solver moves the collider. The solver then also detects its hits.</summary>
    internal bool IsDynamic => Body is { Kind: BodyKind.Dynamic, Stage: ComponentStage.Active };

    /// <summary>Number of changes of the shape itself, not counting those of the transform.</summary>
    internal int ShapeVersion { get; private set; }

    /// <summary>
    /// Surface as polylines in the space of the object. A polyline whose last point repeats the first is closed. Null
    /// if the solver should use the convex parts.
    /// </summary>
    internal virtual IReadOnlyList<Vector2[]>? Outlines => null;

    /// <summary>Adds the convex parts to an empty shape, with each point transformed by the matrix.</summary>
    private protected abstract void BuildShape(ColliderShape shape, in Matrix3x2 transform);

    /// <summary>Must be called when <see cref="BuildShape"/> would give another result.</summary>
    private protected void InvalidateLocalShape()
    {
        _isLocalShapeOutdated = true;
        ShapeVersion++;
        InvalidateWorldShape();
    }

    private protected void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        InvalidateLocalShape();
    }

    internal override void OnAttached() => Transform.OnWorldTransformChanged += InvalidateWorldShape;

    protected internal sealed override void OnActivated() => World.Collisions.Tree.Add(this);

    protected internal sealed override void OnDeactivated()
    {
        World.Collisions.Tree.Remove(this);
        if (!Object.IsActive) DeactivationCount++;
    }

    protected internal sealed override void OnTeardown()
    {
        Transform.OnWorldTransformChanged -= InvalidateWorldShape;
        if (Obstacle is { } obstacle) World.Collisions.RigidBodies.RemoveFromSolver(obstacle.SolverBody);
    }

    private void InvalidateWorldShape()
    {
        _isWorldShapeOutdated = true;
        if (ActivationNumber != 0 && !IsInUpdateQueue) World.Collisions.Tree.Enqueue(this);
    }

    private void UpdateShape()
    {
        _isWorldShapeOutdated = false;
        var transform = Transform.ToWorld2D;
        _shape.Origin = transform.Translation;
        transform.Translation = Vector2.Zero;
        if (!_isLocalShapeOutdated && transform == _shapeTransform) return;
        _isLocalShapeOutdated = false;
        _shapeTransform = transform;
        _shape.Clear();
        BuildShape(_shape, transform);
    }
}
