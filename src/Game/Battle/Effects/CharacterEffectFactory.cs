/*
 * Turns an effect id into a new effect object, using a table that is written per class and
 * inverted once into a lookup by id. CharacterEffectManager calls Create only when it has no ended
 * effect with that id to reuse, and then sets SourceId on the result. Constructors that ignore
 * their argument belong to classes that fix their own id, so their entries must list just that id;
 * the others receive the id that was asked for. Without an entry here, an id yields null and the
 * manager applies nothing.
 */
namespace Eightfold;

/// <summary>Creates the status effect for an id.</summary>
public static class CharacterEffectFactory
{
    /// <summary>Ids that each effect class handles.</summary>
    private static readonly Dictionary<Func<EffectId, CharacterEffect>, EffectId[]> IdsByConstructor = new()
    {
        [id => new CharacterEffectHold(id)] = [EffectId.Stun, EffectId.Grabbed],
        [_ => new CharacterEffectFreeze()] = [EffectId.Freeze],
        [id => new CharacterEffectKnock(id)] =
        [
            EffectId.KnockBack, EffectId.KnockBackInArc, EffectId.KnockUp, EffectId.KnockDown, EffectId.Flinch, EffectId.HoldInAir,
            EffectId.LaunchUp, EffectId.ThrowAtAngle, EffectId.FallForwardAndGetUp, EffectId.FallBackwardAndGetUp, EffectId.HeavyFlinch,
                EffectId.HeavyFlinchDuplicate,
        ],
        [id => new CharacterEffectDamageOverTime(id)] = [EffectId.DamageOverTime, EffectId.Bleed, EffectId.Poison, EffectId.Burn, EffectId.Beamed],
        [_ => new CharacterEffectLightningStrike()] = [EffectId.LightningStrike],
        [_ => new CharacterEffectHealing()] = [EffectId.Healing],
        [id => new CharacterEffectStatChanger(id)] = [EffectId.StatChanger, EffectId.MultipleStatsChanger, EffectId.StatFromOtherStat],
        [_ => new CharacterEffectBerserk()] = [EffectId.Berserk],
        [_ => new CharacterEffectDamageChanger()] = [EffectId.DamageChanger],
        [_ => new CharacterEffectIdleBonusDamage()] = [EffectId.IdleBonusDamage],
        [id => new CharacterEffectMark(id)] = [EffectId.ExplosionMark, EffectId.NotExplosionMark],
        [_ => new CharacterEffectAbsorbDamage()] = [EffectId.AbsorbDamage],
        [id => new CharacterEffectGuard(id)] = [EffectId.DamageReduction, EffectId.HealthFloor],
        [_ => new CharacterEffectDodge()] = [EffectId.Dodge],
        [_ => new CharacterEffectReflect()] = [EffectId.Reflect],
        [id => new CharacterEffectDispel(id)] =
            [EffectId.Dispel, EffectId.DispelHelpful, EffectId.DispelHarmful, EffectId.DispelHarmfulSilently, EffectId.DispelHelpfulVisibly,
                EffectId.SilencedText],
        [id => new CharacterEffectFlag(id)] = [EffectId.BlockHealing, EffectId.ImmuneToDamageOverTime, EffectId.Immunity, EffectId.Block, EffectId.LifeSteal],
    };

    /// <summary>
    /// Must stay below IdsByConstructor, because static fields are initialised in textual order and
    /// the table would still be null here. Each id may appear only once in the table: ToDictionary
    /// throws on a duplicate key, which makes the class unusable. Stun and Grabbed, for example,
    /// become two keys that share one delegate.
    /// </summary>
    private static readonly Dictionary<EffectId, Func<EffectId, CharacterEffect>> ConstructorsById =
        IdsByConstructor.SelectMany(pair => pair.Value.Select(id => (id, pair.Key))).ToDictionary();

    /// <summary>Returns a new effect, or null if no class handles the id.</summary>
    public static CharacterEffect? Create(EffectId id) => ConstructorsById.GetValueOrDefault(id)?.Invoke(id);
}
