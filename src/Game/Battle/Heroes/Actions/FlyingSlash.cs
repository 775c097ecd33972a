namespace Eightfold;

/// <summary>
/// Slash projectile that pierces enemies and shakes the camera. It shows an explosion at each enemy, and pushes each
/// enemy back once.
/// </summary>
public sealed class FlyingSlash : SceneComponent
{
    private static readonly Curve PushCurve = new(new Curve.Key(0, 0.16f), new Curve.Key(0.25f, 0));

    private readonly List<BaseCharacterController> _pushedEnemies = [];
    private int _remainingShakes;
    private double _nextShakeTime;

    /// <summary>Template path of the effect at each enemy that is hit.</summary>
    public string ExplosionEffect { get; set; } = "";

    public int ShakeCount { get; set; } = 5;

    public float ShakeIntervalSeconds { get; set; } = 0.12f;

    protected override void OnActivated()
    {
        _pushedEnemies.Clear();
        (_remainingShakes, _nextShakeTime) = (ShakeCount, World.Time.Now);
    }

    protected override void OnEveryFrame()
    {
        if (_remainingShakes == 0 || World.Time.Now < _nextShakeTime) return;
        _remainingShakes--;
        _nextShakeTime += ShakeIntervalSeconds;
        BattleFx.Instance.Shake(ShakeStrength.Weak);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not EnemyController { CanLoseHealth: true, IsFlyingCharacter: false } enemy) return;
        BattleFx.Instance.Play(ExplosionEffect, enemy.Middle, color: Object.Get<DamageController>()!.Color);
        if (enemy.IsCCImmune || _pushedEnemies.Contains(enemy)) return;
        _pushedEnemies.Add(enemy);
        enemy.Movement.AddForceOverTime(PushCurve, ForceAxis.X, isReversed: !enemy.State.IsFacingLeft);
    }
}
