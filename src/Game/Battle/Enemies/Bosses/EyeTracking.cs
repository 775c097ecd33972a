using System.Numerics;

namespace Eightfold;

/// <summary>Eye whose iris follows the enemy's target. It looks straight ahead while its enemy fires several rays simultaneously.</summary>
public sealed class EyeTracking : SceneComponent
{
    /// <summary>Fraction of the remaining movement applied per frame.</summary>
    private const float SmoothingRate = 0.1f;

    private EnemyController _enemy = null!;
    private Skeleton _skeleton = null!;
    private Transform _irisDriver = null!;
    private Vector2 _irisOffset;

    /// <summary>Name of the skeleton part that is the eyeball.</summary>
    public string EyeballPart { get; set; } = "eye";

    /// <summary>Name of the skeleton part that is the iris.</summary>
    public string IrisPart { get; set; } = "iris";

    /// <summary>Maximum distance of the iris from the centre of the eye.</summary>
    public float MaxIrisOffset { get; set; } = 0.22f;

    protected override void OnFirstFrame()
    {
        (_enemy, _skeleton) = (Object.GetInParents<EnemyController>()!, Object.GetInChildren<Skeleton>()!);
        _irisDriver = new SceneObject("look").Transform;
        _irisDriver.SetParent(Transform);
    }

    protected override void OnEveryFrame()
    {
        if (_skeleton.Part(IrisPart) is not { } iris || _skeleton.Part(EyeballPart) is not { } eyeball) return;
        iris.Driver = _enemy.State.IsDead || _enemy.IsAppearing ? null : _irisDriver;
        var direction = _enemy.Target.OrNull() is { State.IsDead: false } hero ? hero.Middle - eyeball.Position : Vector2.Zero;
        var targetOffset = direction == Vector2.Zero || _enemy.CurrentSkill is EyeRays { RayCount: > 1 } ? Vector2.Zero
            : Vector2.Normalize(direction) * MaxIrisOffset;
        _irisOffset += (targetOffset - _irisOffset) * SmoothingRate;
        _irisDriver.Position = new Vector3(eyeball.Position + _irisOffset, 0);
    }
}
