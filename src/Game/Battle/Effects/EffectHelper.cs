using System.Numerics;

namespace Eightfold;

/// <summary>Classifies status effects, and finds the units that an area effect reaches.</summary>
public static class EffectHelper
{
    private static readonly Collider[] NearbyColliders = new Collider[256];

    public static EffectType GetEffectType(EffectId id) => id switch
    {
        EffectId.Stun or EffectId.Bleed or EffectId.Beamed or EffectId.Freeze or EffectId.Poison or EffectId.Burn or EffectId.SilencedText
            or EffectId.ArmorBreak or EffectId.Grabbed or EffectId.LightningStrike or EffectId.ExplosionMark or EffectId.NotExplosionMark
            or EffectId.BlockHealing => EffectType.Harmful,
        EffectId.LifeSteal or EffectId.Block or EffectId.Immune or EffectId.Immortal or EffectId.Immunity or EffectId.Parry
            or EffectId.Reflect or EffectId.CounterAttack or EffectId.Healing or EffectId.DamageChanger or EffectId.HealthFloor
            or EffectId.IdleBonusDamage => EffectType.Helpful,
        EffectId.DispelHelpful or EffectId.DispelHarmful or EffectId.Dispel or EffectId.DispelHelpfulVisibly or EffectId.Curse
            or EffectId.ImmuneToDamageOverTime => EffectType.Dispel,
        EffectId.ThrowAtAngle or EffectId.LaunchUp or EffectId.KnockBack or EffectId.Throw or EffectId.FallForwardAndGetUp or EffectId.KnockBackInArc
            or EffectId.KnockUp or EffectId.KnockDown or EffectId.Flinch or EffectId.HeavyFlinch or EffectId.FallBackwardAndGetUp
            or EffectId.HeavyFlinchDuplicate or EffectId.HoldInAir => EffectType.Physical,
        _ => EffectType.All,
    };

    /// <summary>Whether the effect of a hit applies to the attacker, not to the target.</summary>
    public static bool AffectsAttacker(EffectData effect) => GetEffectType(effect.EffectId) switch
    {
        EffectType.Helpful or EffectType.Dispel => true,
        EffectType.Harmful or EffectType.Physical => false,
        _ => effect.Value > 0,
    };

    /// <summary>Whether resistance to crowd control shortens the effect.</summary>
    public static bool IsShortenedByResistance(EffectId id) => id == EffectId.Stun;

    /// <summary>Whether the effect continues while its unit is off the field. All other effects pause.</summary>
    public static bool ContinuesOffField(EffectId id) => id is EffectId.DamageOverTime or EffectId.Bleed or EffectId.Poison or EffectId.Burn or EffectId.Beamed
        or EffectId.Healing or EffectId.BlockHealing or EffectId.Stun or EffectId.Freeze or EffectId.Grabbed or EffectId.SilencedText
        or EffectId.DispelHelpfulVisibly or EffectId.Immunity or EffectId.ImmuneToDamageOverTime;

    /// <summary>Finds all living units of the same side within a distance, including the unit itself.</summary>
    public static void GetAlliesNear(BaseCharacterController unit, float range, List<BaseCharacterController> allies)
    {
        allies.Clear();
        var count = World.Collisions.OverlapCircle(unit.Position2D, range, NearbyColliders, 1 << unit.Object.Layer);
        for (var i = 0; i < count; i++)
            if (NearbyColliders[i].Unit() is { State.IsDead: false } ally && !ally.IsFoe(unit) && !allies.Contains(ally)
                && Vector2.Distance(ally.Position2D, unit.Position2D) < range)
                allies.Add(ally);
    }
}
