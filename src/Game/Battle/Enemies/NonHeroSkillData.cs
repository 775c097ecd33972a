namespace Eightfold;

/// <summary>Table values of an attack or skill of an enemy or pet: when it is used, and what its hits do.</summary>
public sealed class NonHeroSkillData
{
    public NonHeroSkillData(List<SheetRow> rows)
    {
        var firstRow = rows[0];
        (Id, IsElite, UsesAttackSpeed) = (firstRow.Int("id_skill"), firstRow.Bool("miniboss"), firstRow.Bool("is_attack"));
        (CooldownSeconds, DurationSeconds) = (firstRow.Float("time_cooldown"), firstRow.Float("duration"));
        (MinRange, MaxRange, KeptDistance) = (firstRow.Float("min_range"), firstRow.Float("max_range"), firstRow.Float("min_distance_player"));
        (MinionId, MinionLevel, MinionCount) =
            (firstRow.Int("summon_minion_id", fallback: -1), firstRow.Int("minion_level"), firstRow.Int("minion_summon_number"));
        var modifiers = new ModifierDefinition(rows);
        (Damages, Effects) = (modifiers.GetModifierDamages(), modifiers.GetModifierEffects());
    }

    public int Id { get; }

    /// <summary>Whether the values are for elites.</summary>
    public bool IsElite { get; }

    /// <summary>Whether the unit's attack speed applies.</summary>
    public bool UsesAttackSpeed { get; }

    public float CooldownSeconds { get; }

    /// <summary>Duration of attack steps whose <see cref="AttackStep.LoopSeconds"/> is below 0.</summary>
    public float DurationSeconds { get; }

    /// <summary>Minimum distance of the target, in world units.</summary>
    public float MinRange { get; }

    /// <summary>Maximum distance of the target, in world units.</summary>
    public float MaxRange { get; }

    /// <summary>Distance that a pet keeps from the target. Enemies have this value in their templates instead.</summary>
    public float KeptDistance { get; }

    /// <summary>Id of the kind of minion that the skill summons; below 0 for none.</summary>
    public int MinionId { get; }

    public int MinionLevel { get; }

    /// <summary>Number of minions that the skill summons.</summary>
    public int MinionCount { get; }

    /// <summary>Damage of each hit.</summary>
    public List<ModifierDamage> Damages { get; }

    /// <summary>Status effects of each hit.</summary>
    public List<EffectData> Effects { get; }
}
