namespace Eightfold;

/// <summary>Status effect that acts on a unit at regular intervals.</summary>
public abstract class CharacterEffectOverTime(EffectId id) : CharacterEffect(id)
{
    /// <summary>Tolerance in seconds for rounding errors in summed frame times. Without it, the last tick could be lost.</summary>
    private const float TickToleranceSeconds = 0.001f;

    private float _secondsSinceTick;

    protected override bool IsOpenEnded => false;

    /// <summary>Whether the first tick happens as soon as the effect is applied, not after the first interval.</summary>
    protected virtual bool TicksAtOnce => false;

    public override void OnEveryFrame(float delta)
    {
        _secondsSinceTick += delta;
        if (_secondsSinceTick + TickToleranceSeconds >= EffectData.TickInterval)
        {
            _secondsSinceTick -= EffectData.TickInterval;
            Tick();
        }
        // The tick may have killed the unit, which ends the effect.
        if (IsRunning) base.OnEveryFrame(delta);
    }

    protected abstract void Tick();

    /// <summary>Applying the effect again extends it, but doesn't reset the time until the next tick.</summary>
    protected override void ApplyChanges(bool isFirst)
    {
        if (isFirst) _secondsSinceTick = TicksAtOnce ? EffectData.TickInterval : 0;
    }
}
