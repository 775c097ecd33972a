namespace Eightfold;

/// <summary>Any of Rudevav's skills. Learned passives strengthen them against targets that have been thrown into the air.</summary>
public sealed class Char6_Skill : SequenceSkill
{
    private const int PureDamagePartId = 701;

    private float _cooldownChangePerHit;
    private EffectData? _addedEffect;

    /// <summary>
    /// Damage modifiers of the skill's second part with a chance of pure damage, which ignores defence. Null if the
    /// passive isn't learned.
    /// </summary>
    private List<ModifierDamage>? _pureDamageModifiers;

    /// <summary>Id of the passive that changes the cooldown with each hit on a target that has been thrown into the air; 0 for none.</summary>
    public int CooldownPassiveId { get; set; }

    /// <summary>Id of the passive that adds a status effect to hits on a target that has been thrown into the air; 0 for none.</summary>
    public int EffectPassiveId { get; set; }

    /// <summary>Id of the passive that gives the second part of the skill a chance of pure damage; 0 for none.</summary>
    public int PureDamagePassiveId { get; set; }

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        _cooldownChangePerHit = GetLearnedPassive(CooldownPassiveId)?.GetStatValue(SkillStatType.Cooldown) ?? 0;
        _addedEffect = GetLearnedPassive(EffectPassiveId)?.Effects[0];
        if (GetLearnedPassive(PureDamagePassiveId)?.GetStatValue(SkillStatType.Chance) is { } chance)
            _pureDamageModifiers = Skill.Parts[PureDamagePartId].GetLevelData(Level).Damages.ConvertAll(
                modifier => new ModifierDamage(modifier, modifier.StatValue) { AlternativeTypeChance = chance, AlternativeDamageType = DamageType.PureDamage });
    }

    public override AttackerDamage GetDamage(int partId)
    {
        var damage = base.GetDamage(partId);
        for (var i = 0; partId == PureDamagePartId && i < _pureDamageModifiers?.Count; i++) damage.DamageModifiers[i] = _pureDamageModifiers[i];
        return damage;
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (AttackRunner.LastHitUnit.OrNull() is not { Movement.IsFalling: true } thrown) return;
        ExtendCooldown(_cooldownChangePerHit);
        if (_addedEffect is { } effect) thrown.EffectManager.GetOrCreateEffect(effect.EffectId, Hero.UnitGuid)!.ApplyEffect(thrown, effect);
    }
}
