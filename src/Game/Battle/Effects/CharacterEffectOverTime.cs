namespace Eightfold;

/// <summary>Effect that acts on a unit at regular intervals.</summary>
public abstract class CharacterEffectOverTime(EffectId id) : CharacterEffect(id)
{
    /// <summary>Tolerance in seconds for rounding errors in summed frame times. Without it, the last tick could be lost.</summary>
    private const float Grain = 0.001f;

    private float _sinceTick;

    protected override bool IsOpenEnded => false;

    /// <summary>Whether the first tick comes at once, not after the first interval.</summary>
    protected virtual bool BeginsAtOnce => false;

    public override void OnEveryFrame(float delta)
    {
        _sinceTick += delta;
        if (_sinceTick + Grain >= EffectData.TickTime)
        {
            _sinceTick -= EffectData.TickTime;
            Tick();
        }
        // The tick may have killed the unit, which ends the effect.
        if (IsRunning) base.OnEveryFrame(delta);
    }

    protected abstract void Tick();

    /// <summary>Applying the effect again extends it, but doesn't reset the time until the next tick.</summary>
    protected override void Apply(bool isFirst)
    {
        if (isFirst) _sinceTick = BeginsAtOnce ? EffectData.TickTime : 0;
    }
}
