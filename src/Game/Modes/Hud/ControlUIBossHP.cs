namespace Eightfold;

/// <summary>
/// The health of the elite or boss that was hurt last, and what keeps it upright; for a while after each blow. Of several
/// that are hurt at once it is the weakest.
/// </summary>
public sealed class ControlUIBossHP : SceneComponent
{
    private const float Stays = 3;
    private const float StaysOfDead = 0.8f;

    private EnemyController? _enemy;
    private float _left;

    [FromTemplate] private SceneObject Board { get; set; } = null!;
    [FromTemplate] private Text TxtBosName { get; set; } = null!;
    [FromTemplate] private ProgressBar Heal { get; set; } = null!;
    [FromTemplate] private ProgressBar Endurance { get; set; } = null!;

    protected override void OnCreated() => BattleSignals.ShowHealthEnemy.Listen(this, OnChangeHealEnemy);

    protected override void OnEveryFrame()
    {
        if (!Board.ActiveSelf) return;
        if (_enemy.OrNull() is { } enemy) Endurance.Fill = enemy.Stat.Endurance.Percent;
        if ((_left -= World.Time.Delta) <= 0) Board.ActiveSelf = false;
    }

    private void OnChangeHealEnemy(EnemyController enemy)
    {
        if (_enemy != enemy && _enemy.OrNull() is { IsHurting: true } other && other.Stat.Health.Percent < enemy.Stat.Health.Percent) return;
        if (_enemy != enemy || !Board.ActiveSelf)
        {
            (_enemy, Board.ActiveSelf) = (enemy, true);
            TxtBosName.Content = Loaders.EnemyInfoConfig.Get()!.GetEnemyName(enemy.Id).ToUpper();
            Heal.Jump(Math.Max(enemy.Stat.Health.PercentBefore, enemy.Stat.Health.Percent));
            Endurance.Object.ActiveSelf = enemy.Stat.Endurance.HasEnduranceDefault;
        }
        Heal.Fill = enemy.Stat.Health.Percent;
        _left = enemy.Stat.Health.IsDead ? StaysOfDead : Stays;
    }
}
