namespace Eightfold;

/// <summary>
/// Who is struck on and on stands his ground: he has another mind then, and does other things, until his foe keeps away from
/// him.
/// </summary>
public sealed class SecondMode
{
    private double _changedAt;

    /// <summary>More hits than these bring it about.</summary>
    public int MaxHit { get; set; } = 9;

    /// <summary>Seconds from one time to the next, at least.</summary>
    public float TimeCoolDownMode { get; set; } = 10;

    /// <summary>How far off its foe has to be for it to end.</summary>
    public float RangeSee { get; set; } = 5;

    public EnemyMind? Mind { get; set; }

    /// <summary>How it shines meanwhile.</summary>
    public Color? Glow { get; set; }

    /// <summary>Seen when it begins.</summary>
    public string Effect { get; set; } = "";

    public bool IsOn { get; private set; }

    /// <summary>Another life begins.</summary>
    internal void Renew() => (IsOn, _changedAt) = (false, double.NegativeInfinity);

    /// <param name="distance">Of its foe.</param>
    /// <returns>Whether it has changed.</returns>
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

/// <summary>In which of its modes an enemy does something.</summary>
public enum SkillMode
{
    Any,
    First,
    Second,
}
