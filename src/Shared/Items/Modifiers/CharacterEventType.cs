namespace Eightfold;

/// <summary>Combat events of a unit, which start and end effects.</summary>
public enum CharacterEventType
{
    NotSet,

    /// <summary>The unit has dealt damage from any source, including status effects.</summary>
    OnDealDamageAll,

    /// <summary>The unit has taken damage from any source, including status effects.</summary>
    OnTakeDamageAll,

    /// <summary>The unit has dealt critical damage.</summary>
    OnDealCritical,

    /// <summary>The unit has taken critical damage.</summary>
    OnTakeCritical,

    /// <summary>The unit has dealt damage with an attack or a skill.</summary>
    OnDealDamageAttackAndSkill,
    OnDealDamageAttack,
    OnDealDamageSkill,

    /// <summary>The unit has taken damage from an attack or a skill.</summary>
    OnTakeDamageAttackAndSkill,
    OnTakeDamageAttack,
    OnTakeDamageSkill,
    OnUseSkill,
    OnUseAttack,

    /// <summary>The unit was hit by an attack or a skill, even if the hit did no damage.</summary>
    OnTakeHitAttackAndSkill,
    OnTakeHitAttack,
    OnTakeHitSkill,

    /// <summary>The unit has hit with an attack or a skill, even if the hit did no damage.</summary>
    OnDealHitAttackAndSkill,
    OnDealHitAttack,
    OnDealHitSkill,

    /// <summary>The unit has lost health.</summary>
    OnMissingHeal,

    /// <summary>The unit has gained health.</summary>
    OnHeal,

    /// <summary>Unused.</summary>
    OnLanding,

    /// <summary>Unused.</summary>
    OnAir,

    /// <summary>The health has dropped. Effects with this trigger start below a health fraction.</summary>
    OnHpBelow,

    /// <summary>The health has risen. Effects with this trigger start at or above a health fraction.</summary>
    OnHpHigher,
    OnEndAttack,
    OnEndSkill,
    OnKillEnemy,

    /// <summary>Unused.</summary>
    OnComboHit,

    /// <summary>Unused. See <see cref="OnDealDamageAll"/>.</summary>
    OnDealDamage,

    /// <summary>Unused. See <see cref="OnKillEnemy"/>.</summary>
    OnKillEnemyBySelf,
    OnDealHitDashAttack,
}
