using System.Numerics;

namespace Eightfold;

/// <summary>Light behind a hero who stands in front of a boss. It keeps a dark hero visible against the dark body.</summary>
public sealed class Backlight : SceneComponent
{
    /// <summary>Fraction of the remaining change in alpha applied per frame.</summary>
    private const float Haste = 0.12f;

    private EnemyController _enemy = null!;
    private SpriteRenderer _light = null!;
    private float _alpha;

    public float Alpha { get; set; } = 0.9f;

    protected override void OnFirstFrame() => (_enemy, _light) = (Object.GetInParents<EnemyController>()!, Object.Get<SpriteRenderer>()!);

    protected override void OnEveryFrame()
    {
        var isBefore = false;
        if (_enemy.Target.OrNull() is { State.IsDead: false } hero)
        {
            isBefore = _enemy.LinksHelper.AnimationCollider.OrNull()?.Bounds.Contains(hero.Middle) == true;
            Transform.Position = new Vector3(hero.Middle, 0);
        }
        _alpha += ((isBefore ? Alpha : 0) - _alpha) * Haste;
        _light.Color = _light.Color with { A = _alpha };
    }
}
