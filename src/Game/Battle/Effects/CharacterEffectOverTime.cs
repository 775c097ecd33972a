namespace Eightfold;

/// <summary>Does something to its bearer again and again.</summary>
public abstract class CharacterEffectOverTime(EffectId id) : CharacterEffect(id)
{
    /// <summary>Sums of frames are never exact: what is due at the very end still comes.</summary>
    private const float Grain = 0.001f;

    private float _sinceTick;

    protected override bool IsOpenEnded => false;

    /// <summary>Its first time doesn't have to be waited for.</summary>
    protected virtual bool BeginsAtOnce => false;

    public override void OnEveryFrame(float delta)
    {
        _sinceTick += delta;
        if (_sinceTick + Grain >= EffectData.TickTime)
        {
            _sinceTick -= EffectData.TickTime;
            Tick();
        }
        // That may have killed it.
        if (IsRunning) base.OnEveryFrame(delta);
    }

    protected abstract void Tick();

    /// <summary>Coming again it lasts longer, but doesn't work any sooner.</summary>
    protected override void Apply(bool isFirst)
    {
        if (isFirst) _sinceTick = BeginsAtOnce ? EffectData.TickTime : 0;
    }
}
