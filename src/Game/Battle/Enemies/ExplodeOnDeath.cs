namespace Eightfold;

/// <summary>
/// Makes an enemy explode some time after its death. The death is reported only with the explosion, or when the enemy
/// is removed before.
/// </summary>
public sealed class ExplodeOnDeath : SceneComponent
{
    /// <summary>Dead enemy whose explosion is pending.</summary>
    [AliveOrNull]
    private EnemyController? ExplodingEnemy { get; set; }

    /// <summary>Seconds from the death to the explosion.</summary>
    public float Delay { get; set; } = 0.9f;

    /// <summary>Template of the ground marker that shows the explosion's radius.</summary>
    public string MarkerEffect { get; set; } = "";

    public string ExplosionEffect { get; set; } = "";

    /// <summary>Skill slot of the enemy whose damage values the explosion uses.</summary>
    public int SkillSlot { get; set; }

    /// <summary>Whether the enemy is dead and about to explode.</summary>
    public bool IsAboutToExplode => ExplodingEnemy is not null;

    public void StartCountdown(EnemyController dead)
    {
        ExplodingEnemy = dead;
        SpawnEffect(MarkerEffect);
        this.InvokeAfter(Delay, () =>
        {
            if (ExplodingEnemy is null) return;
            var explosion = SpawnEffect(ExplosionEffect).Get<DamageController>()!;
            (explosion.DamageIndex, explosion.Color) = (SkillSlot, dead.Color);
            explosion.SetOwner(dead);
            explosion.SetDamage(dead);
            ReportDeath();
        });
    }

    protected override void OnDeactivated() => ReportDeath();

    /// <summary>Spawns an effect at the size of its enemy. Elites are larger.</summary>
    private SceneObject SpawnEffect(string effect)
    {
        var instance = BattleFx.Instance.Play(effect, ExplodingEnemy!.Position2D, color: ExplodingEnemy.Color);
        instance.Transform.LocalScale *= ExplodingEnemy.Transform.LocalScale.X;
        return instance;
    }

    private void ReportDeath()
    {
        if (ExplodingEnemy is not { } dead) return;
        ExplodingEnemy = null;
        BattleSignals.EnemyKilled.Post(dead);
    }
}
