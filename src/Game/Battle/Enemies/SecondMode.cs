namespace Eightfold;

/// <summary>
/// Second mode of an enemy, with its own AI table and skills. It begins after a number of hits, and ends when the
/// target moves away.
/// </summary>
public sealed class SecondMode
{
    private double _startedAt;

    /// <summary>The mode begins when the enemy has taken more than this number of hits.</summary>
    public int HitThreshold { get; set; } = 9;

    /// <summary>Minimum seconds between two starts of the mode.</summary>
    public float CooldownSeconds { get; set; } = 10;

    /// <summary>Distance of the target at which the mode ends.</summary>
    public float EndDistance { get; set; } = 5;

    public EnemyAI? BehaviourTable { get; set; }

    /// <summary>Glow during the mode; null for the normal one.</summary>
    public Color? Glow { get; set; }

    /// <summary>Template of the effect shown when the mode begins.</summary>
    public string StartEffect { get; set; } = "";

    public bool IsActive { get; private set; }

    /// <summary>Resets the mode for a new spawn.</summary>
    internal void Reset() => (IsActive, _startedAt) = (false, double.NegativeInfinity);

    /// <param name="distance">Distance of the target.</param>
    /// <returns>Whether the mode has begun or ended.</returns>
    internal bool Update(EnemyController enemy, float distance)
    {
        if (IsActive) return distance > EndDistance && !(IsActive = false);
        if (enemy.HitCount <= HitThreshold) return false;
        enemy.HitCount = 0;
        if (World.Time.Now - _startedAt < CooldownSeconds) return false;
        (IsActive, _startedAt) = (true, World.Time.Now);
        if (StartEffect != "") BattleFx.Instance.Play(StartEffect, enemy.Middle);
        return true;
    }
}

/// <summary>Modes of an enemy in which a skill is available.</summary>
public enum SkillMode
{
    Any,
    First,
    Second,
}
