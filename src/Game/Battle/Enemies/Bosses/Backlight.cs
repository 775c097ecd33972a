namespace Eightfold;

/// <summary>Light behind a hero who stands in front of a boss. It keeps a dark hero visible against the dark body.</summary>
public sealed class Backlight : SceneComponent
{
    /// <summary>Fraction of the remaining change in alpha applied per frame.</summary>
    private const float FadeRate = 0.12f;

    private EnemyController _enemy = null!;
    private SpriteRenderer _light = null!;

    public float MaxAlpha { get; set; } = 0.9f;

    protected override void OnCreated() => (_enemy, _light) = (Object.GetInParents<EnemyController>()!, Object.Get<SpriteRenderer>()!);

    protected override void OnActivated() => _light.Color = _light.Color with { A = 0 };

    protected override void OnLateFrame()
    {
        var isInFront = false;
        if (_enemy.Target.OrNull() is { State.IsDead: false } hero)
        {
            isInFront = _enemy.Links.HitCollider.OrNull()?.Bounds.Contains(hero.Middle) == true;
            Transform.DrawnPosition = hero.Links.CenterPoint.DrawnPosition;
        }
        _light.Color = _light.Color with { A = float.Lerp(_light.Color.A, isInFront ? MaxAlpha : 0, FadeRate) };
    }
}
