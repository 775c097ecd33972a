using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Position, rotation and scale in three dimensions, drawn onto x and y; left-handed with y up. A half turn about
/// y faces a unit left, and everything below it follows.
/// </summary>
public class Transform : EngineObject
{
    private readonly List<Transform> _children = [];
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private bool _stale = true;
    private FixedStepMotion? _motion;

    /// <summary>Told when its pose in the world changes, once until somebody has read it again.</summary>
    internal Action? Moved;

    /// <summary>The object that this is the transform of.</summary>
    public SceneObject Object { get; internal set; } = null!;

    [AliveOrNull]
    public Transform? Parent { get; private set; }

    public int ChildCount => _children.Count;

    /// <summary>Grows with every change of its pose in the world, for whoever keeps something derived from it.</summary>
    public int Version { get; private set; }

    public Transform Child(int index) => _children[index];

    public virtual Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value) return;
            if (World.Time.InFixedStep) Motion.Move(from: _position);
            else _motion?.Place();
            _position = value;
            Changed();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value) return;
            if (World.Time.InFixedStep) Motion.Turn(from: _rotation);
            else _motion?.Face();
            _rotation = value;
            Changed();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            Changed();
        }
    }

    /// <summary>Degrees about x, y and z, applied z first; reads back in 0 to 360.</summary>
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

    /// <summary>Below a mirrored parent everything turns the other way round, as it is seen.</summary>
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

    /// <summary>The scales of all parents multiplied; exact as long as nothing is skewed.</summary>
    public Vector3 WorldScale => Parent is null ? Grown : Parent.WorldScale * Grown;

    /// <summary>Its scale with all that enlarges it for a while.</summary>
    private protected virtual Vector3 Grown => _scale;

    /// <summary>Its x axis in the world. Setting it turns the object so that it points there.</summary>
    public Vector3 Right
    {
        get => Vector3.Transform(Vector3.UnitX, Rotation);
        set => Rotation = Rotations.RightTo(value);
    }

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>From its own space to the world's.</summary>
    public Matrix4x4 ToWorld
    {
        get
        {
            if (_stale) WorkOutToWorld();
            return _toWorld;
        }
    }

    /// <summary>What is left of <see cref="ToWorld"/> on the drawn plane.</summary>
    public Matrix3x2 ToPlane
    {
        get
        {
            if (_stale) WorkOutToWorld();
            return new Matrix3x2(_toWorld.M11, _toWorld.M12, _toWorld.M21, _toWorld.M22, _toWorld.M41, _toWorld.M42);
        }
    }

    /// <summary>Its z in the world.</summary>
    internal float Depth
    {
        get
        {
            if (_stale) WorkOutToWorld();
            return _toWorld.M43;
        }
    }

    /// <summary>Where it is drawn: between its last two fixed steps if it moves in those.</summary>
    public Vector3 DrawnPosition
    {
        get
        {
            var position = Position;
            for (var at = this; at is not null; at = at.Parent)
            {
                if (at._motion is null) continue;
                var lag = at._motion.Lag(at._position);
                position += at.Parent is null ? lag : at.Parent.TransformVector(lag);
            }
            return position;
        }
    }

    public Vector3 TransformPoint(Vector3 point) => Vector3.Transform(point, ToWorld);

    /// <summary>A direction with a length: turned and scaled, not moved.</summary>
    public Vector3 TransformVector(Vector3 vector) => Vector3.TransformNormal(vector, ToWorld);

    public Vector3 InverseTransformPoint(Vector3 point) =>
        Matrix4x4.Invert(ToWorld, out var inverse) ? Vector3.Transform(point, inverse) : point - Position;

    /// <summary>Puts it somewhere without being drawn on the way there.</summary>
    public void Place(Vector3 position)
    {
        Position = position;
        ForgetMotion();
    }

    public void Place(Vector3 position, Quaternion rotation)
    {
        Rotation = rotation;
        Place(position);
    }

    /// <summary>It is that one, or anywhere below it.</summary>
    public bool IsIn(Transform whole)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (ReferenceEquals(at, whole))
                return true;
        return false;
    }

    /// <summary>Moves it below another object, or to the root of the running scene, at the end of the children there.</summary>
    public void SetParent(Transform? parent, bool keepWorldPose = true)
    {
        // A destroyed parent is none.
        if (parent == null) parent = null;
        if (ReferenceEquals(parent, Parent) || IsDestroyed) return;
        if (parent is not null && parent.IsIn(this)) throw new InvalidOperationException($"{Object.Path} can't move below its own child {parent.Object.Path}");

        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        if (Parent is null) Object.Scene.Remove(Object);
        else Parent.Disown(this);
        if (parent is null) World.Scenes.Current.Add(Object);
        else Adopt(parent);
        Changed();
        ParentChanged();
        if (keepWorldPose)
        {
            Position = position;
            Rotation = rotation;
            var above = Parent is null ? Vector3.One : Parent.WorldScale;
            LocalScale = new Vector3(Share(scale.X, above.X), Share(scale.Y, above.Y), Share(scale.Z, above.Z));
        }
        ForgetMotion();
        Object.SyncActivation();

        static float Share(float whole, float above) => above == 0 ? 0 : whole / above;
    }

    /// <summary>Its place among its parent's children; what comes later is drawn above.</summary>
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
            Parent.ChildrenChanged();
        }
    }

    public void SetAsFirstSibling() => SiblingIndex = 0;

    public void SetAsLastSibling() => SiblingIndex = int.MaxValue;

    /// <summary>It was moved below another parent.</summary>
    internal virtual void ParentChanged() { }

    /// <summary>Its object was switched on or off by its own switch.</summary>
    internal virtual void SwitchChanged() { }

    /// <summary>A child came, went or changed its place.</summary>
    internal virtual void ChildrenChanged() => World.Scenes.TreeVersion++;

    internal void Adopt(Transform parent)
    {
        Parent = parent;
        parent._children.Add(this);
        parent.ChildrenChanged();
    }

    internal void Disown(Transform child)
    {
        // The last ones mostly go first.
        _children.RemoveAt(_children.LastIndexOf(child));
        child.Parent = null;
        ChildrenChanged();
    }

    internal void End() => IsDestroyed = true;

    /// <summary>Draws it where it is, not on the way from where it was.</summary>
    internal void ForgetMotion()
    {
        _motion?.Place();
        _motion?.Face();
    }

    /// <summary>Its pose as it is kept, set without being noticed as a motion.</summary>
    internal (Vector3 Position, Quaternion Rotation) OwnPose
    {
        get => (_position, _rotation);
        set
        {
            if (_position == value.Position && _rotation == value.Rotation) return;
            (_position, _rotation) = value;
            Changed();
        }
    }

    private FixedStepMotion Motion => _motion ??= new FixedStepMotion(this);

    private void WorkOutToWorld()
    {
        var own = Matrix4x4.CreateScale(Grown) * Matrix4x4.CreateFromQuaternion(_rotation);
        own.Translation = LocalPosition;
        _toWorld = Parent is null ? own : own * Parent.ToWorld;
        _stale = false;
    }

    /// <summary>Its pose in the world, and that of all below it, has to be worked out again.</summary>
    protected void Changed()
    {
        Version++;
        if (_stale) return;
        _stale = true;
        Moved?.Invoke();
        foreach (var child in _children) child.Changed();
    }
}
