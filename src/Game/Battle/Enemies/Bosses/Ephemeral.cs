/*
 * Counts down frame time and kills the enemy at zero, starting over whenever its UnitGuid changes.
 */
namespace Eightfold;

/// <summary>Kills its enemy after some seconds.</summary>
public sealed class Ephemeral : SceneComponent
{
    private EnemyController _enemy = null!;
    private Guid _life;
    private float _left;

    /// <summary>
    /// Read only when a countdown starts, so a later change waits for the next UnitGuid.
    /// </summary>
    public float Seconds { get; set; } = 15;

    protected override void OnCreated() => _enemy = Object.Get<EnemyController>()!;

    protected override void OnEveryFrame()
    {
        // The frame that loads the timer subtracts nothing, and death stops the countdown.
        if (_enemy.UnitGuid != _life) (_life, _left) = (_enemy.UnitGuid, Seconds);
        else if (!_enemy.State.IsDead && (_left -= World.Time.Delta) <= 0) _enemy.OnDead(default);
    }
}
