namespace Eightfold;

/// <summary>Total damage since the first hit. Starts again after some seconds without a hit.</summary>
public sealed class DamageWindow
{
    private const float Pause = 5;

    private double _since, _last;

    public float Physical { get; private set; }

    public float Magical { get; private set; }

    public float Pure { get; private set; }

    /// <summary>Time between the first and the last hit.</summary>
    public double Seconds => _last - _since;

    public void Add(FinalDamage hit)
    {
        if (Physical + Magical + Pure == 0) _since = World.Time.Now;
        _last = World.Time.Now;
        Physical += hit.PhysicalDamage;
        Magical += hit.MagicalDamage;
        Pure += hit.PureDamage;
    }

    public void Follow()
    {
        if (World.Time.Now > _last + Pause) (Physical, Magical, Pure, _since) = (0, 0, 0, _last);
    }
}
