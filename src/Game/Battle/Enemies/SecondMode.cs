namespace Eightfold;

/// <summary>
/// Second mode of an enemy, with its own AI table and skills. It begins after many hits in a row, and ends when the
/// target moves away.
/// </summary>
public sealed class SecondMode
{
    private double _changedAt;

    /// <summary>Number of hits after which the mode begins with the next one.</summary>
    public int MaxHit { get; set; } = 9;

    /// <summary>Minimum seconds between two starts of the mode.</summary>
    public float TimeCoolDownMode { get; set; } = 10;

    /// <summary>Distance of the target at which the mode ends.</summary>
    public float RangeSee { get; set; } = 5;

    public EnemyMind? Mind { get; set; }

    /// <summary>Glow during the mode; null for the normal one.</summary>
    public Color? Glow { get; set; }

    /// <summary>Template of the effect shown when the mode begins.</summary>
    public string Effect { get; set; } = "";

    public bool IsOn { get; private set; }

    /// <summary>Resets the mode for a new spawn.</summary>
    internal void Renew() => (IsOn, _changedAt) = (false, double.NegativeInfinity);

    /// <param name="distance">Distance of the target.</param>
    /// <returns>Whether the mode has begun or ended.</returns>
    internal bool Update(EnemyController enemy, float distance)
    {
        if (IsOn) return distance > RangeSee && !(IsOn = false);
        if (enemy.CountHit <= MaxHit) return false;
        enemy.CountHit = 0;
        if (World.Time.Now - _changedAt < TimeCoolDownMode) return false;
        (IsOn, _changedAt) = (true, World.Time.Now);
        if (Effect != "") BattleFx.Instance.Play(Effect, enemy.Middle);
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
