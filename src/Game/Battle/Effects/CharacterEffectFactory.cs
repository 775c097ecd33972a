namespace Eightfold;

/// <summary>Which class does what an effect's id says.</summary>
public static class CharacterEffectFactory
{
    private static readonly Dictionary<EffectId, Func<CharacterEffect>> Makers = new()
    {
        [EffectId.StatChanger] = () => new CharacterEffectStatChanger(),
        [EffectId.Stun] = () => new CharacterEffectStun(),
        [EffectId.Freeze] = () => new CharacterEffectFreeze(),
        [EffectId.KnockBack] = () => new CharacterEffectKnock(EffectId.KnockBack, HitWeight.Heavy),
        [EffectId.KnockMini] = () => new CharacterEffectKnock(EffectId.KnockMini, HitWeight.Normal),
        [EffectId.Dodge] = () => new CharacterEffectDodge(),
        [EffectId.DamageChanger] = () => new CharacterEffectDamageChanger(),
        [EffectId.IdleBonusDamage] = () => new CharacterEffectIdleBonusDamage(),
        [EffectId.ExplosionMark] = () => new CharacterEffectMark(EffectId.ExplosionMark),
        [EffectId.NotExplosionMark] = () => new CharacterEffectMark(EffectId.NotExplosionMark),
    };

    /// <summary>Null for an id that no class stands for.</summary>
    public static CharacterEffect? GetCharacterEffect(EffectId id) => Makers.GetValueOrDefault(id)?.Invoke();
}
