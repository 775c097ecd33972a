namespace Eightfold;

/// <summary>Rudevav's skills. Learned passives strengthen them against targets that are flying through the air after a hit.</summary>
public sealed class Char6_Skill : SkillStrikes
{
    private const int PurePart = 701;

    private float _delayByThrown;
    private EffectData? _effect;

    /// <summary>Damage modifiers of the second part, if it has a chance of pure damage, which ignores defence.</summary>
    private List<ModifierDamage>? _pure;

    /// <summary>Id of the passive that changes the cooldown with each hit on such a target.</summary>
    public int PassiveReduce { get; set; }

    /// <summary>Id of the passive that adds a status effect to these hits.</summary>
    public int PassiveEffect { get; set; }

    /// <summary>Id of the passive that gives the second part of the skill a chance of pure damage.</summary>
    public int PassivePure { get; set; }

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _delayByThrown = Learned(PassiveReduce)?.GetStatValue(SkillStatType.Cooldown) ?? 0;
        _effect = Learned(PassiveEffect) is { } passive ? Brought(passive) : null;
        if (Learned(PassivePure)?.GetStatValue(SkillStatType.Chance) is { } chance)
            _pure = Skill.Parts[PurePart].GetDataLevel(Level).Damages.ConvertAll(
                line => new ModifierDamage(line, line.StatValue) { RateDamageType = chance, TypeRateDamageType = DamageType.PureDamage });
    }

    public override DamageAttacker GetDamage(int index)
    {
        var damage = base.GetDamage(index);
        for (var i = 0; index == PurePart && i < _pure?.Count; i++) damage.ListModifierDamage[i] = _pure[i];
        return damage;
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (Strikes.Prey.OrNull() is not { Movement.IsFalling: true } thrown) return;
        Delay(_delayByThrown);
        if (_effect is { } effect) thrown.EffectManager.GetOrCreateEffect(effect.EffectId, Player.UnitGuid)!.ApplyEffect(thrown, effect);
    }
}
