namespace Eightfold;

/// <summary>Damage area that hits units when they enter. Its status effects end when the area disappears, by default also when the unit leaves.</summary>
public sealed class DamageArea : HeroDamageController
{
    private readonly List<BaseCharacterController> _unitsInside = [];

    /// <summary>Whether the area's status effects on a unit end when the unit leaves. If not, leaving causes one more hit.</summary>
    public bool RemovesEffectsOnExit { get; set; } = true;

    /// <summary>Whether only heroes are affected.</summary>
    public bool AffectsOnlyHeroes { get; set; }

    public override bool DetectsContacts => true;

    /// <summary>Walls don't block the area, and it also affects heroes who are being held.</summary>
    public override bool CanHit(BaseCharacterController unit) => !(AffectsOnlyHeroes && unit.IsEnemy) && IsOpponent(unit);

    public override void SetOwner(BaseCharacterController owner, bool usesOwnerDamage = false) => base.SetOwner(owner, usesOwnerDamage: true);

    /// <summary>Copies the damage of an enemy or a pet, so that later changes of its stats don't affect the area.</summary>
    protected override void UseOwnerDamage()
    {
        base.UseOwnerDamage();
        if (Owner.OrNull() is IDamageProvider owner) Damage = CopyDamage(owner);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit || !CanHit(unit)) return;
        _unitsInside.Add(unit);
        unit.HitReceiver.Receive(GetDamage(), this);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit || IsDuelOpponent(unit) || !_unitsInside.Remove(unit)) return;
        if (RemovesEffectsOnExit) unit.EffectManager.ClearEffectsFrom(EffectSourceId);
        else unit.HitReceiver.Receive(GetDamage(), this);
    }

    protected override void OnDeactivated()
    {
        foreach (var unit in _unitsInside)
            if (unit != null)
                unit.EffectManager.ClearEffectsFrom(EffectSourceId);
        _unitsInside.Clear();
    }

    /// <summary>In a duel between heroes, leaving the area has no effect.</summary>
    private bool IsDuelOpponent(BaseCharacterController unit) =>
        unit.OrNull() is PlayerController && Owner.OrNull()?.Leader.OrNull() is PlayerController;
}
