namespace Eightfold;

/// <summary>An area that hurts whoever enters it. What it does to them ends when they leave, or when it does.</summary>
public sealed class DamagePersistentAOEController : DamagePlayerController
{
    private readonly List<BaseCharacterController> _inRange = [];

    /// <summary>Otherwise whoever leaves is hit once more.</summary>
    public bool IsRemoveOnOut { get; set; } = true;

    /// <summary>Enemies don't feel it, whoever's it is.</summary>
    public bool IsOnlyHeroCanReceived { get; set; }

    public override bool IsPersistentAoe => true;

    /// <summary>Neither a wall nor somebody's grip saves who stands in it.</summary>
    public override bool CanHit(BaseCharacterController unit) => !(IsOnlyHeroCanReceived && unit.IsEnemy) && IsAgainst(unit);

    public override void SetController(BaseCharacterController owner, bool reload = false) => base.SetController(owner, reload: true);

    /// <summary>An enemy's or a pet's goes on with what they were worth when it began.</summary>
    protected override void FindDamage()
    {
        base.FindDamage();
        if (CharacterController.OrNull() is IDamage owner) Damage = Settle(owner);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit || !CanHit(unit)) return;
        _inRange.Add(unit);
        unit.TakeDamage.Execute(GetDamage(), this);
    }

    protected override void OnContactEnd(Collider other)
    {
        if (!other.IsTrigger || other.Unit() is not { } unit || IsDuel(unit) || !_inRange.Remove(unit)) return;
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

    /// <summary>A hero can't run away from what another hero's area has done to him.</summary>
    private bool IsDuel(BaseCharacterController unit) => unit.OrNull() is PlayerController && CharacterController.OrNull()?.Leader.OrNull() is PlayerController;
}
