namespace Eightfold;

/// <summary>Gives its bearer health again and again.</summary>
public sealed class CharacterEffectHealing() : CharacterEffect(EffectId.Healing)
{
    private float _sinceTick;

    public override void OnEveryFrame(float delta)
    {
        _sinceTick += delta;
        if (_sinceTick >= EffectData.TickTime)
        {
            _sinceTick -= EffectData.TickTime;
            Bearer.Stat.AddHealth(CalculationDamageHelper.GetFinalHealing(EffectData.Line, Bearer.Stat.StatCollection));
        }
        if (IsRunning) base.OnEveryFrame(delta);
    }

    protected override void Apply(bool isFirst)
    {
        if (isFirst) _sinceTick = 0;
    }
}
