namespace Eightfold;

/// <summary>Who carries it bursts some time after its death. Only then it counts as dead, and it does in any case.</summary>
public sealed class BurstOnDead : SceneComponent
{
    /// <summary>Whose death is still to be counted.</summary>
    [AliveOrNull]
    private EnemyController? Dead { get; set; }

    /// <summary>Seconds in which one can run away.</summary>
    public float Delay { get; set; } = 0.9f;

    /// <summary>Shows how far it will reach.</summary>
    public string Mark { get; set; } = "";

    public string Burst { get; set; } = "";

    /// <summary>The row of what it does.</summary>
    public int Part { get; set; }

    /// <summary>It is dead, and will burst.</summary>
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

    /// <summary>An elite is larger, and so is its end.</summary>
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
