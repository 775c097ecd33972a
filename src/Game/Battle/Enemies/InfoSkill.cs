namespace Eightfold;

/// <summary>An attack or skill of whoever fights by himself, in numbers: when he uses it, and what its hits do.</summary>
public sealed class InfoSkill
{
    public InfoSkill(List<SheetRow> rows)
    {
        var first = rows[0];
        (IdSkill, MiniBoss, IsAttack) = (first.Int("id_skill"), first.Bool("miniboss"), first.Bool("is_attack"));
        (TimeCooldown, Duration) = (first.Float("time_cooldown"), first.Float("duration"));
        (MinRange, MaxRange, MinDistance) = (first.Float("min_range"), first.Float("max_range"), first.Float("min_distance_player"));
        (SummonMinionId, SummonMinionLevel, SummonMinionNumber) =
            (first.Int("summon_minion_id", fallback: -1), first.Int("minion_level"), first.Int("minion_summon_number"));
        var opt = new StaticOpt(rows);
        (Damages, Effects) = (opt.GetModifierDamages(), opt.GetModifierEffects());
    }

    public int IdSkill { get; }

    /// <summary>It is the elites'.</summary>
    public bool MiniBoss { get; }

    /// <summary>It is as quick as its owner strikes.</summary>
    public bool IsAttack { get; }

    /// <summary>Seconds.</summary>
    public float TimeCooldown { get; }

    /// <summary>Seconds that it lasts.</summary>
    public float Duration { get; }

    /// <summary>He uses it within these distances only.</summary>
    public float MinRange { get; }

    /// <inheritdoc cref="MinRange"/>
    public float MaxRange { get; }

    /// <summary>How close a pet comes to its aim; enemies keep the distance of their kind.</summary>
    public float MinDistance { get; }

    /// <summary>Whom he calls, below 0 nobody, at what level, and how many.</summary>
    public int SummonMinionId { get; }

    /// <inheritdoc cref="SummonMinionId"/>
    public int SummonMinionLevel { get; }

    /// <inheritdoc cref="SummonMinionId"/>
    public int SummonMinionNumber { get; }

    /// <summary>Ready for each hit.</summary>
    public List<ModifierDamage> Damages { get; }

    /// <inheritdoc cref="Damages"/>
    public List<EffectData> Effects { get; }
}
