namespace Eightfold;

/// <summary>
/// Makes an enemy explode some time after its death. The death is reported only with the explosion, or when the enemy
/// is removed before.
/// </summary>
public sealed class BurstOnDead : SceneComponent
{
    /// <summary>Dead enemy whose explosion is pending.</summary>
    [AliveOrNull]
    private EnemyController? Dead { get; set; }

    /// <summary>Seconds from the death to the explosion.</summary>
    public float Delay { get; set; } = 0.9f;

    /// <summary>Template of the ground marker that shows the explosion's radius.</summary>
    public string Mark { get; set; } = "";

    public string Burst { get; set; } = "";

    /// <summary>Skill slot of the enemy whose damage values the explosion uses.</summary>
    public int Part { get; set; }

    /// <summary>Whether the enemy is dead and about to explode.</summary>
    public bool IsTicking => Dead is not null;

    public void Begin(EnemyController dead)
    {
        Dead = dead;
        Play(Mark);
        this.StartDelayMethod(Delay, () =>
        {
            if (Dead is null) return;
            var burst = Play(Burst).Get<DamageController>()!;
            (burst.IndexAttack, burst.Color) = (Part, dead.Color);
            burst.SetController(dead);
            burst.SetDamage(dead);
            Count();
        });
    }

    protected override void OnDeactivated() => Count();

    /// <summary>Spawns an effect at the size of its enemy. Elites are larger.</summary>
    private SceneObject Play(string effect)
    {
        var shown = BattleFx.Instance.Play(effect, Dead!.Position2D, color: Dead.Color);
        shown.Transform.LocalScale *= Dead.Transform.LocalScale.X;
        return shown;
    }

    private void Count()
    {
        if (Dead is not { } dead) return;
        Dead = null;
        BattleSignals.KillEnemy.Post(dead);
    }
}
