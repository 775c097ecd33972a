namespace Eightfold;

/// <summary>Trap that disappears with its first hit. Units that are still held by a trap of the same kind don't trigger it.</summary>
public sealed class Snare : DamageController
{
    private bool _isTriggered;

    public override bool CanHit(BaseCharacterController unit) => !_isTriggered && base.CanHit(unit) && !IsHeldBySameTrap(unit);

    public override void OnHitLanded(BaseCharacterController unit) => _isTriggered = true;

    protected override void OnActivated()
    {
        base.OnActivated();
        _isTriggered = false;
    }

    protected override void OnFixedStep()
    {
        if (_isTriggered) SmartPool.Instance.Despawn(Object);
    }

    private bool IsHeldBySameTrap(BaseCharacterController unit)
    {
        foreach (var effect in unit.EffectManager.Effects)
            if (effect.IsRunning && Damage?.GetDamage(DamageIndex)?.Effects.Contains(effect.EffectData) == true)
                return true;
        return false;
    }
}
