namespace Eightfold;

/// <summary>Trap that disappears with its first hit. Units that are still held by another trap don't trigger it.</summary>
public sealed class Snare : DamageController
{
    private bool _isSpent;

    public override bool CanHit(BaseCharacterController unit) => !_isSpent && base.CanHit(unit) && !Holds(unit);

    public override void OnAttackSucceed(BaseCharacterController unit) => _isSpent = true;

    protected override void OnActivated()
    {
        base.OnActivated();
        _isSpent = false;
    }

    protected override void OnFixedStep()
    {
        if (_isSpent) SmartPool.Instance.Despawn(Object);
    }

    private bool Holds(BaseCharacterController unit)
    {
        foreach (var effect in unit.EffectManager.Effects)
            if (effect.IsRunning && Damage?.GetDamage(IndexAttack)?.ListEffect.Contains(effect.EffectData) == true)
                return true;
        return false;
    }
}
