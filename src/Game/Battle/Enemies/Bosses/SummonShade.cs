namespace Eightfold;

/// <summary>
/// Summons a shade. The boss can't be hurt while the shade exists. If the shade is killed, the boss loses health.
/// Otherwise, the boss recalls it in the skill's last step, and is healed for each hit that it landed.
/// </summary>
public sealed class SummonShade : EnemySkill
{
    /// <summary>Distance from the boss at which the shade appears.</summary>
    private const float SpawnDistance = 3;

    private EnemyController? _shade;

    /// <summary>Unit id of the shade. The object gets another one when the pool reuses it for another enemy.</summary>
    private Guid _shadeGuid;
    private int _shadeHits;

    /// <summary>Fraction of its maximum health that the boss loses when the shade is killed.</summary>
    public float ShadeDeathDamageFraction { get; set; } = 0.1f;

    /// <summary>Fraction of the boss's maximum health that each hit of the shade restores.</summary>
    public float BossHealFractionPerHit { get; set; } = 0.03f;

    /// <summary>Template of the projectile that flies from the recalled shade to the boss.</summary>
    public string HealProjectile { get; set; } = "";

    internal override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (_shade == null) return;
        if (_shade.State.IsDead || _shade.UnitGuid != _shadeGuid) OnShadeKilled();
        else if (Runner.Step == Steps[^1]) RecallShade(_shade);
    }

    protected override void OnAnimationEvent(string name)
    {
        if (name != "call_ghost" || Info is not { } info) return;
        _shade = Enemy.SpawnAlly((EnemyIdEnum)info.MinionId, Enemy.Level, Terrain.PositionAhead(Enemy, SpawnDistance), countsForVictory: false);
        (_shadeGuid, _shadeHits) = (_shade.UnitGuid, 0);
        _shade.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, _) => _shadeHits++);
    }

    protected override void OnEnded() => _shade = null;

    /// <summary>
    /// Damages the boss after its shade was killed. The boss is invulnerable until the attack step ends.
    /// <see cref="BaseCharacterController.OnHpLost"/> ends the step, so it is called before the damage.
    /// </summary>
    private void OnShadeKilled()
    {
        _shade = null;
        var damage = Enemy.Stats.Health.Max * ShadeDeathDamageFraction;
        Enemy.OnHpLost(damage);
        BattleFx.Instance.ShowNumber((int)damage, Enemy.HeadPosition, Enemy.State.IsFacingLeft, DamageNumberKind.Physical);
        Enemy.HealthAndEndurance.ReduceHealth(damage, default);
    }

    private void RecallShade(EnemyController shade)
    {
        _shade = null;
        var projectile = BattleFx.Instance.Play(HealProjectile, shade.Middle, Enemy.Position2D.X < shade.Position2D.X, Enemy.Color).Get<Bullet>()!;
        projectile.Fly(Enemy.Middle);
        shade.OnDead(default);
        if (_shadeHits > 0)
            Enemy.RunIfAliveAfter(projectile.ThrowSeconds, () => Enemy.Stats.Heal(Enemy.Stats.Health.Max * BossHealFractionPerHit * _shadeHits));
    }
}
