using System.Numerics;

namespace Eightfold;

/// <summary>What is the same for all effects of an id.</summary>
public static class EffectHelper
{
    private static readonly Collider[] Near = new Collider[256];

    public static EffectType GetEffectTypeById(EffectId id) => id switch
    {
        EffectId.Stun or EffectId.Bleed or EffectId.Beamed or EffectId.Freeze or EffectId.Poison or EffectId.Burn or EffectId.Silent
            or EffectId.ArmorBreak or EffectId.Grabbed or EffectId.LightningStrike or EffectId.ExplosionMark or EffectId.NotExplosionMark
            or EffectId.BlockHealing => EffectType.Harmful,
        EffectId.LifeSteal or EffectId.Block or EffectId.Immune or EffectId.Immortal or EffectId.Immunity or EffectId.Parry
            or EffectId.Reflect or EffectId.CounterAttack or EffectId.Healing or EffectId.DamageChanger or EffectId.LimitHpDrop
            or EffectId.IdleBonusDamage => EffectType.Helpful,
        EffectId.PositiveDispel or EffectId.NegativeDispel or EffectId.Dispel or EffectId.Blessing or EffectId.Curse
            or EffectId.ImmuneToCc => EffectType.Dispel,
        EffectId.Force or EffectId.AirBone or EffectId.KnockBack or EffectId.Throw or EffectId.DownAndGetUp or EffectId.KnockCurve
            or EffectId.KnockUp or EffectId.KnockDown or EffectId.KnockMini or EffectId.OnHardHit or EffectId.FallEndAndGetUp
            or EffectId.OnHardHitNoneStop or EffectId.Gravity => EffectType.Physical,
        _ => EffectType.All,
    };

    /// <summary>It is for the one who hits, not for the one who is hit.</summary>
    public static bool IsBuff(EffectData effect) => GetEffectTypeById(effect.EffectId) switch
    {
        EffectType.Helpful or EffectType.Dispel => true,
        EffectType.Harmful or EffectType.Physical => false,
        _ => effect.Value > 0,
    };

    /// <summary>Who resists crowd control is under it for a shorter time.</summary>
    public static bool IsCCEffect(EffectId id) => id == EffectId.Stun;

    /// <summary>Wounds and cures go on while their bearer is off the field; what else he has waits with him.</summary>
    public static bool GoesOnOffField(EffectId id) => id is EffectId.None or EffectId.Bleed or EffectId.Poison or EffectId.Burn or EffectId.Beamed
        or EffectId.Healing or EffectId.BlockHealing or EffectId.Stun or EffectId.Freeze or EffectId.Grabbed or EffectId.Silent or EffectId.Blessing
        or EffectId.Immunity or EffectId.ImmuneToCc;

    /// <summary>Who lives of a unit's own side and stands near it; itself, too.</summary>
    public static void GetAlliesNear(BaseCharacterController unit, float range, List<BaseCharacterController> allies)
    {
        allies.Clear();
        var count = World.Collisions.OverlapCircle(unit.Position2D, range, Near, 1 << unit.Object.Layer);
        for (var i = 0; i < count; i++)
            if (Near[i].Unit() is { State.IsDead: false } ally && !ally.IsFoe(unit) && !allies.Contains(ally)
                && Vector2.Distance(ally.Position2D, unit.Position2D) < range)
                allies.Add(ally);
    }
}
