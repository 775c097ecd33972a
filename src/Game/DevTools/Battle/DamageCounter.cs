namespace Eightfold;

/// <summary>Total damage since the first hit. Starts again after some seconds without a hit.</summary>
public sealed class DamageCounter
{
    private const float ResetDelaySeconds = 5;

    private double _firstHitTime, _lastHitTime;

    public float Physical { get; private set; }

    public float Magical { get; private set; }

    public float Pure { get; private set; }

    /// <summary>Time between the first and the last hit.</summary>
    public double Seconds => _lastHitTime - _firstHitTime;

    public void Add(FinalDamage hit)
    {
        if (Physical + Magical + Pure == 0) _firstHitTime = World.Time.Now;
        _lastHitTime = World.Time.Now;
        Physical += hit.PhysicalDamage;
        Magical += hit.MagicalDamage;
        Pure += hit.PureDamage;
    }

    public void Update()
    {
        if (World.Time.Now > _lastHitTime + ResetDelaySeconds) (Physical, Magical, Pure, _firstHitTime) = (0, 0, 0, _lastHitTime);
    }
}
