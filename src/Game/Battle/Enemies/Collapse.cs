namespace Eightfold;

/// <summary>Makes an enemy collapse when it loses much health in a short time. This interrupts any other skill. The AI can't choose it.</summary>
public sealed class Collapse : EnemySkill
{
    private readonly Queue<(double Time, float Fraction)> _losses = new();

    /// <summary>Fraction of its maximum health that the enemy has to lose within <see cref="TimeWindow"/>.</summary>
    public float LossThreshold { get; set; } = 0.1f;

    /// <summary>Time window for the loss, in seconds.</summary>
    public float TimeWindow { get; set; } = 5;

    public override void Reset(NonHeroSkillData? info)
    {
        base.Reset(info);
        _losses.Clear();
    }

    public override bool CanCast() => false;

    /// <summary>Records a loss of health. Losses during the collapse or the enemy's entrance don't count; those during the cooldown do.</summary>
    internal override void OnHealthLost(float fraction)
    {
        if (IsActive || Enemy.IsAppearing) return;
        _losses.Enqueue((World.Time.Now, fraction));
        while (World.Time.Now - _losses.Peek().Time > TimeWindow) _losses.Dequeue();
        if (!base.CanCast() || _losses.Sum(loss => loss.Fraction) < LossThreshold) return;
        _losses.Clear();
        Enemy.Cast(this);
    }
}
