namespace Eightfold;

/// <summary>Rudevav's skills. Whoever is thrown through the air already gets more of them, for who has learned how.</summary>
public sealed class Char6_Skill : SkillStrikes
{
    private const int PurePart = 701;

    private float _delayByThrown;
    private EffectData? _effect;

    /// <summary>The lines of the second part, which may go through all armour.</summary>
    private List<ModifierDamage>? _pure;

    /// <summary>The passive with which each hit on somebody thrown changes the wait for the next use.</summary>
    public int PassiveReduce { get; set; }

    /// <summary>The one that brings him an effect.</summary>
    public int PassiveEffect { get; set; }

    /// <summary>The one with which the second part of the skill may go through all armour.</summary>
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
