namespace Eightfold;

/// <summary>Kills its enemy after some seconds.</summary>
public sealed class LimitedLifetime : SceneComponent
{
    private EnemyController _enemy = null!;

    /// <summary>Unit id of the enemy whose time is running. The object gets another one when the pool reuses it.</summary>
    private Guid _unitGuid;
    private float _secondsLeft;

    public float Seconds { get; set; } = 15;

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        if (_enemy.UnitGuid != _unitGuid) (_unitGuid, _secondsLeft) = (_enemy.UnitGuid, Seconds);
        else if (!_enemy.State.IsDead && (_secondsLeft -= World.Time.Delta) <= 0) _enemy.OnDead(default);
    }
}
