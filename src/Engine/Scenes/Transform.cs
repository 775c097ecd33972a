using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Position, rotation and scale in three dimensions, projected onto x and y when drawn. Left-handed, with y up. A half
/// turn about the y axis makes a unit and its children face left.
/// </summary>
public class Transform : EngineObject
{
    private readonly List<Transform> _children = [];
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private bool _isOutdated = true;
    private FixedStepInterpolation? _interpolation;

    /// <summary>
    /// Number of the fixed step in which the object was activated, or which preceded the activation. Nothing is
    /// interpolated in this step: the object wasn't visible at its previous position.
    /// </summary>
    private long _activationStep = -1;

    /// <summary>Called when the world transform changes. Not called again until the new transform has been read.</summary>
    internal Action? OnWorldTransformChanged;

    /// <summary>Object that the transform belongs to.</summary>
    public SceneObject Object { get; internal set; } = null!;

    [AliveOrNull]
    public Transform? Parent { get; private set; }

    public int ChildCount => _children.Count;

    /// <summary>
    /// Changes if the world transform has changed since it was last read, to detect outdated caches. A cache must read
    /// the transform each time that it stores the version.
    /// </summary>
    public int Version { get; private set; }

    public Transform Child(int index) => _children[index];

    public virtual Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            if (IsInterpolated) Interpolation.BeginMove(from: _position);
            else _interpolation?.ResetPosition();
            _position = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value) return;
            if (IsInterpolated) Interpolation.BeginRotation(from: _rotation);
            else _interpolation?.ResetRotation();
            _rotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            Invalidate();
        }
    }

    /// <summary>Euler angles in degrees, applied in the order z, x, y. Returned from 0 up to 360.</summary>
    public Vector3 LocalEuler
    {
        get => Rotations.ToEuler(_rotation);
        set => LocalRotation = Rotations.FromEuler(value);
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.InverseTransformPoint(value);
    }

    /// <summary>Rotation in world space, as it appears: below a mirrored parent, the direction of a rotation is reversed.</summary>
    public Quaternion Rotation
    {
        get => Parent is null ? _rotation : Parent.Rotation * Rotations.Mirror(_rotation, Parent.WorldScale);
        set => LocalRotation = Parent is null
            ? value
            : Rotations.Mirror(Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value), Parent.WorldScale);
    }

    public Vector3 EulerAngles
    {
        get => Rotations.ToEuler(Rotation);
        set => Rotation = Rotations.FromEuler(value);
    }

    /// <summary>Product of this scale and those of all parents. Only exact if no parent is skewed.</summary>
    public Vector3 WorldScale => ParentScale * EffectiveScale;

    /// <summary>Local scale, including additional scales such as <see cref="UiTransform.ExtraScale"/>.</summary>
    private protected virtual Vector3 EffectiveScale => _scale;

    private Vector3 ParentScale => Parent is null ? Vector3.One : Parent.WorldScale;

    /// <summary>Direction of the object's x axis in the world. Setting it rotates the object.</summary>
    public Vector3 Right
    {
        get => Vector3.Transform(Vector3.UnitX, Rotation);
        set => Rotation = Rotations.FromDirection(value);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Transform from the object's own space to the world.</summary>
    public Matrix4x4 ToWorld
    {
        get
        {
            if (_isOutdated) UpdateToWorld();
            return _toWorld;
        }
    }

    /// <summary><see cref="ToWorld"/> in two dimensions, for drawing.</summary>
    public Matrix3x2 ToWorld2D
    {
        get
        {
            if (_isOutdated) UpdateToWorld();
            return new Matrix3x2(_toWorld.M11, _toWorld.M12, _toWorld.M21, _toWorld.M22, _toWorld.M41, _toWorld.M42);
        }
    }

    /// <summary>The object's z position in the world.</summary>
    internal float Depth
    {
        get
        {
            if (_isOutdated) UpdateToWorld();
            return _toWorld.M43;
        }
    }

    /// <summary>
    /// Position at which the object is drawn: interpolated between the last two fixed steps if the object or a parent
    /// moved in them. Setting it moves the object so that it's drawn there, even while a parent moves.
    /// </summary>
    public Vector3 DrawnPosition
    {
        get
        {
            var position = Position;
            for (var transform = this; transform is not null; transform = transform.Parent)
            {
                if (transform._interpolation is null) continue;
                var offset = transform._interpolation.Offset(transform._position);
                position += transform.Parent is null ? offset : transform.Parent.TransformVector(offset);
            }
            return position;
        }
        set
        {
            Position = value;
            Position += value - DrawnPosition;
        }
    }

    public Vector3 TransformPoint(Vector3 point) => Vector3.Transform(point, ToWorld);

    /// <summary>Transforms a direction and length: rotated and scaled, but not moved.</summary>
    public Vector3 TransformVector(Vector3 vector) => Vector3.TransformNormal(vector, ToWorld);

    public Vector3 InverseTransformPoint(Vector3 point) =>
        Matrix4x4.Invert(ToWorld, out var inverse) ? Vector3.Transform(point, inverse) : point - Position;

    /// <summary>Moves the object to a position without interpolation, as for a teleport.</summary>
    public void Teleport(Vector3 position)
    {
        Position = position;
        ResetInterpolation();
    }

    public void Teleport(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Teleport(position);
    }

    /// <summary>Whether this is the given transform or one of its descendants.</summary>
    public bool IsWithin(Transform ancestor)
    {
        for (var transform = this; transform is not null; transform = transform.Parent)
            if (ReferenceEquals(transform, ancestor))
                return true;
        return false;
    }

    /// <summary>Changes the parent; null is the root of the current scene. The object becomes the last child.</summary>
    public void SetParent(Transform? parent, bool keepWorldPose = true)
    {
        // A destroyed parent counts as null.
        if (parent == null) parent = null;
        if (ReferenceEquals(parent, Parent) || IsDestroyed) return;
        if (parent is not null && parent.IsWithin(this))
            throw new InvalidOperationException($"{Object.Path} can't move below its own child {parent.Object.Path}");

        var (position, rotation, scale) = (Position, Rotation, ParentScale * _scale);
        if (Parent is null) Object.Scene.Remove(Object);
        else Parent.RemoveChild(this);
        if (parent is null) World.Scenes.Current.Add(Object);
        else AttachTo(parent);
        Invalidate();
        OnParentChanged();
        if (keepWorldPose)
        {
            Position = position;
            Rotation = rotation;
            var parentScale = ParentScale;
            LocalScale = new Vector3(DivideOrZero(scale.X, parentScale.X), DivideOrZero(scale.Y, parentScale.Y), DivideOrZero(scale.Z, parentScale.Z));
        }
        ResetInterpolation();
        Object.SyncActivation();

        static float DivideOrZero(float dividend, float divisor) => divisor == 0 ? 0 : dividend / divisor;
    }

    /// <summary>Index among the parent's children. Later children are drawn above earlier ones.</summary>
    public int SiblingIndex
    {
        get => Parent is null ? Object.Scene.IndexOf(Object) : Parent._children.IndexOf(this);
        set
        {
            if (Parent is null)
            {
                Object.Scene.Move(Object, value);
                return;
            }
            Parent._children.Remove(this);
            Parent._children.Insert(Math.Clamp(value, 0, Parent._children.Count), this);
            Parent.OnChildrenChanged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>Called after the object was moved to another parent.</summary>
    internal virtual void OnParentChanged() { }

    /// <summary>Called when the object was activated or deactivated, also by one of its parents.</summary>
    internal void OnActivationChanged()
    {
        ResetInterpolation();
        _activationStep = World.Time.StepNumber;
    }

    /// <summary>Called when the object itself was activated or deactivated, not one of its parents.</summary>
    internal virtual void OnActiveSelfChanged() { }

    /// <summary>Called when a child was added, removed or moved.</summary>
    internal virtual void OnChildrenChanged() => World.Scenes.TreeVersion++;

    internal void AttachTo(Transform parent)
    {
        Parent = parent;
        parent._children.Add(this);
        parent.OnChildrenChanged();
    }

    internal void RemoveChild(Transform child)
    {
        // Searches from the end, since the last children are usually removed first.
        _children.RemoveAt(_children.LastIndexOf(child));
        child.Parent = null;
        OnChildrenChanged();
    }

    internal void MarkDestroyed() => IsDestroyed = true;

    /// <summary>Resets the interpolation, so that the object is drawn at its actual position.</summary>
    internal void ResetInterpolation()
    {
        _interpolation?.ResetPosition();
        _interpolation?.ResetRotation();
    }

    /// <summary>Local position and rotation. Setting them doesn't affect the interpolation.</summary>
    internal (Vector3 Position, Quaternion Rotation) LocalPose
    {
        get => (_position, _rotation);
        set
        {
            if (_position == value.Position && _rotation == value.Rotation) return;
            (_position, _rotation) = value;
            Invalidate();
        }
    }

    private FixedStepInterpolation Interpolation => _interpolation ??= new FixedStepInterpolation(this);

    private bool IsInterpolated => World.Time.IsInFixedStep && World.Time.StepNumber != _activationStep;

    private void UpdateToWorld()
    {
        var local = Matrix4x4.CreateScale(EffectiveScale) * Matrix4x4.CreateFromQuaternion(_rotation);
        local.Translation = LocalPosition;
        _toWorld = Parent is null ? local : local * Parent.ToWorld;
        _isOutdated = false;
    }

    /// <summary>Marks the world transform of this object and its children as outdated.</summary>
    protected void Invalidate()
    {
        Version++;
        if (_isOutdated) return;
        _isOutdated = true;
        OnWorldTransformChanged?.Invoke();
        foreach (var child in _children) child.Invalidate();
    }
}
