namespace Eightfold;

/// <summary>An area that hurts whoever enters it. What it does to them ends when they leave, or when it does.</summary>
public sealed class DamagePersistentAOEController : DamageController
{
    private readonly List<BaseCharacterController> _inRange = [];

    /// <summary>Otherwise whoever leaves is hit once more.</summary>
    public bool IsRemoveOnOut { get; set; } = true;

    /// <summary>Enemies don't feel it, whoever's it is.</summary>
    public bool IsOnlyHeroCanReceived { get; set; }

    public override bool IsPersistentAoe => true;

    public override bool CanHit(BaseCharacterController unit) => !(IsOnlyHeroCanReceived && unit.IsEnemy) && base.CanHit(unit);

    /// <summary>An enemy's or a pet's goes on with what they were worth when it began.</summary>
    public override void SetController(BaseCharacterController owner, bool reload = false)
    {
        base.SetController(owner, reload);
        if (owner.OrNull() is IDamage source) Damage = Settle(source);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit || !CanHit(unit)) return;
        _inRange.Add(unit);
        unit.TakeDamage.Execute(GetDamage(), this);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit || !_inRange.Remove(unit)) return;
        if (IsRemoveOnOut) unit.EffectManager.RemoveAllEffect(SourceDamageId);
        else unit.TakeDamage.Execute(GetDamage(), this);
    }

    protected override void OnDeactivated()
    {
        foreach (var unit in _inRange)
            if (unit != null)
                unit.EffectManager.RemoveAllEffect(SourceDamageId);
        _inRange.Clear();
    }
}
