using System.Numerics;

namespace Eightfold;

/// <summary>
/// Draws some parts of an effect behind an image and the others in front of it. For this, the parts become siblings of
/// the image, but they still follow the effect.
/// </summary>
public sealed class SplitEffectLayers : SceneComponent
{
    private TransformFollower[] _parts = [];

    /// <summary>Last child that is drawn behind the image. If it is null, the effect isn't split.</summary>
    [FromTemplate] private SceneObject? SeparateLayer { get; set; }

    /// <summary>Distributes the parts behind and in front of this image.</summary>
    public void SplitAround(Transform target)
    {
        if (SeparateLayer == null) return;
        Restore();
        var lastBehind = SeparateLayer.Transform.SiblingIndex;
        for (var i = 0; i < _parts.Length; i++)
        {
            var (part, scale) = (_parts[i].Transform, _parts[i].Transform.LocalScale);
            part.SetParent(target.Parent);
            part.SiblingIndex = target.SiblingIndex + (i > lastBehind ? 1 : 0);
            part.LocalScale = scale * target.LocalScale;
        }
    }

    /// <summary>Makes the parts children of the effect again.</summary>
    public void Restore()
    {
        for (var i = 0; i < _parts.Length; i++)
        {
            _parts[i].Object.ActiveSelf = true;
            _parts[i].Transform.SetParent(Transform);
            _parts[i].Transform.SiblingIndex = i;
            _parts[i].RestoreLocalScale();
        }
    }

    protected override void OnCreated()
    {
        _parts = new TransformFollower[Transform.ChildCount];
        for (var i = 0; i < _parts.Length; i++) _parts[i] = Transform.Child(i).Object.Add<TransformFollower>(part => part.Target = Transform);
    }

    /// <summary>Deactivates the parts explicitly: as siblings of the image, they aren't deactivated together with the effect.</summary>
    protected override void OnDeactivated()
    {
        foreach (var part in _parts)
            if (part != null)
                part.Object.ActiveSelf = false;
    }
}

/// <summary>Follows another object with a constant offset, without being its child.</summary>
public sealed class TransformFollower : SceneComponent
{
    private Vector3 _initialPosition;
    private Vector3 _initialAngles;
    private Vector3 _initialScale;

    public Transform Target { get; set; } = null!;

    public void RestoreLocalScale() => Transform.LocalScale = _initialScale;

    protected override void OnCreated() =>
        (_initialPosition, _initialAngles, _initialScale) = (Transform.LocalPosition, Transform.LocalEuler, Transform.LocalScale);

    protected override void OnLateFrame()
    {
        Transform.Position = Target.Position + _initialPosition;
        Transform.EulerAngles = Target.EulerAngles + _initialAngles;
    }
}
