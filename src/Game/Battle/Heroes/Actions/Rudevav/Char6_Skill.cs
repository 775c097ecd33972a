namespace Eightfold;

/// <summary>Any of Rudevav's skills. Learned passives strengthen them against targets that have been thrown into the air.</summary>
public sealed class Char6_Skill : SequenceSkill
{
    private const int PureDamagePartId = 701;

    private float _cooldownChangePerHit;
    private EffectData? _addedEffect;

    /// <summary>Damage modifiers of the skill's second part when it deals pure damage, which ignores defence.</summary>
    private List<ModifierDamage> _pureDamageModifiers = [];
    private float _pureDamageChance;

    /// <summary>Whether the second part deals pure damage in the current use of the skill.</summary>
    private bool _dealsPureDamage;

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
        if (GetLearnedPassive(PureDamagePassiveId) is not { } pureDamagePassive) return;
        _pureDamageChance = pureDamagePassive.GetStatValue(SkillStatType.Chance);
        _pureDamageModifiers = Skill.Parts[PureDamagePartId].GetLevelData(Level).Damages.ConvertAll(
            static modifier => new ModifierDamage(modifier, modifier.StatValue) { DamageType = DamageType.PureDamage });
    }

    public override AttackerDamage GetDamage(int partId)
    {
        var damage = base.GetDamage(partId);
        if (partId != PureDamagePartId || !_dealsPureDamage) return damage;
        for (var i = 0; i < _pureDamageModifiers.Count; i++) damage.DamageModifiers[i] = _pureDamageModifiers[i];
        return damage;
    }

    protected override void Play()
    {
        _dealsPureDamage = RandNumber.Random01() < _pureDamageChance;
        base.Play();
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (AttackRunner.LastHitUnit.OrNull() is not { Movement.IsFalling: true } thrown) return;
        ExtendCooldown(_cooldownChangePerHit);
        if (_addedEffect is { } effect) thrown.EffectManager.GetOrCreateEffect(effect.EffectId, Hero.UnitGuid)!.ApplyEffect(thrown, effect);
    }
}
