namespace Eightfold;

/// <summary>Nobody chooses this: whoever loses much of its health in a short time goes down, whatever it was about.</summary>
public sealed class Collapse : EnemySkill
{
    private readonly Queue<(double Time, float Share)> _losses = new();

    /// <summary>The share of its health that it has to lose within <see cref="Within"/>.</summary>
    public float Share { get; set; } = 0.1f;

    /// <summary>Seconds.</summary>
    public float Within { get; set; } = 5;

    public override void Renew(InfoSkill? info)
    {
        base.Renew(info);
        _losses.Clear();
    }

    public override bool CanCast() => false;

    /// <summary>What it loses while it lies there, or comes, doesn't count; what it loses before it can fall again does.</summary>
    internal override void Lose(float share)
    {
        if (IsUnderway || Enemy.IsShowTime) return;
        _losses.Enqueue((World.Time.Now, share));
        while (World.Time.Now - _losses.Peek().Time > Within) _losses.Dequeue();
        if (!base.CanCast() || _losses.Sum(loss => loss.Share) < Share) return;
        _losses.Clear();
        Enemy.Cast(this);
    }
}
