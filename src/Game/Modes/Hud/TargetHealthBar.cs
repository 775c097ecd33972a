namespace Eightfold;

/// <summary>
/// Health and endurance bar of the elite or boss that was hurt last. If two are being hurt at the same time, the bar
/// shows the one with the lower health. It disappears some seconds after the last hit. A boss's bar appears together
/// with the boss, and its health has several layers.
/// </summary>
public sealed class TargetHealthBar : SceneComponent
{
    private const float VisibleSeconds = 3;
    private const float VisibleSecondsAfterDeath = 0.8f;

    /// <summary>Colours of the health layers, beginning with the one that is lost last.</summary>
    private static readonly Color[] LayerColors = [Color.Hex("#FF5A68"), Color.Hex("#A66BFF"), Color.Hex("#FF9A3D")];

    private static readonly Color Transparent = new(0, 0, 0, 0);

    private EnemyController? _enemy;
    private float _timeLeft;
    private int _layerIndex;

    /// <summary>The whole bar with name and layers.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;
    [FromTemplate] private Text EnemyName { get; set; } = null!;
    [FromTemplate] private ProgressBar Health { get; set; } = null!;
    [FromTemplate] private ProgressBar Endurance { get; set; } = null!;

    /// <summary>Image of the current health layer.</summary>
    [FromTemplate] private Image CurrentLayer { get; set; } = null!;

    /// <summary>Image of the layer that becomes visible when the current one is lost.</summary>
    [FromTemplate] private Image NextLayer { get; set; } = null!;

    [FromTemplate] private Text LayersLeft { get; set; } = null!;

    protected override void OnCreated()
    {
        BattleSignals.EliteOrBossHit.Listen(this, ShowEnemy);
        BattleSignals.BossAppeared.Listen(this, ShowNewBoss);
        BattleSignals.BossEnraged.Listen(this, boss =>
        {
            if (boss != _enemy) ShowNewBoss(boss);
        });
    }

    protected override void OnEveryFrame()
    {
        if (!Panel.ActiveSelf) return;
        if (_enemy.OrNull() is { State.IsDead: false } enemy) Endurance.Fill = enemy.Stats.Endurance.Fraction;
        else _timeLeft = Math.Min(_timeLeft, VisibleSecondsAfterDeath);
        if ((_timeLeft -= World.Time.Delta) <= 0) Panel.ActiveSelf = false;
    }

    /// <summary>Shows a boss, or his next form, until some seconds after the first hit.</summary>
    private void ShowNewBoss(EnemyController boss)
    {
        ShowEnemy(boss);
        _timeLeft = float.PositiveInfinity;
    }

    private void ShowEnemy(EnemyController enemy)
    {
        if (_enemy != enemy && _enemy.OrNull() is { WasHit: true } other && other.Stats.Health.Fraction < enemy.Stats.Health.Fraction) return;
        var health = enemy.Stats.Health;
        if (_enemy != enemy || !Panel.ActiveSelf)
        {
            (_enemy, Panel.ActiveSelf) = (enemy, true);
            EnemyName.Content = AssetPaths.EnemyInfoConfig.Get()!.GetEnemyName(enemy.Id).ToUpper();
            Endurance.Object.ActiveSelf = enemy.Stats.Endurance.HasEndurance;
            ShowLayer(enemy, Math.Max(health.PreviousFraction, health.Fraction), isNew: true);
        }
        ShowLayer(enemy, health.Fraction, isNew: false);
        _timeLeft = VisibleSeconds;
    }

    private void ShowLayer(EnemyController enemy, float healthFraction, bool isNew)
    {
        var count = enemy.IsBoss ? LayerColors.Length : 1;
        var layerIndex = Math.Clamp((int)MathF.Ceiling(healthFraction * count) - 1, 0, count - 1);
        if (isNew || layerIndex != _layerIndex)
        {
            // The next layer starts full.
            Health.SetInstantly(isNew ? healthFraction * count - layerIndex : layerIndex < _layerIndex ? 1 : 0);
            _layerIndex = layerIndex;
            CurrentLayer.Color = LayerColors[layerIndex];
            NextLayer.Color = layerIndex > 0 ? LayerColors[layerIndex - 1] with { A = 0.5f } : Transparent;
            LayersLeft.Content = count > 1 ? $"×{layerIndex + 1}" : "";
        }
        Health.Fill = healthFraction * count - layerIndex;
    }
}
