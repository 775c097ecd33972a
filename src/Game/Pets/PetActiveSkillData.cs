namespace Eightfold;

/// <summary>When a pet uses a skill, and what the skill does.</summary>
public sealed class PetActiveSkillData : SheetAsset<PetActiveSkillData>
{
    /// <summary>Seconds.</summary>
    public float TimeCooldown { get; private set; }

    /// <summary>Seconds that it lasts.</summary>
    public float Duration { get; private set; }

    /// <summary>The pet uses it within these distances only.</summary>
    public float MinRange { get; private set; }

    /// <inheritdoc cref="MinRange"/>
    public float MaxRange { get; private set; }

    /// <summary>How close it comes to its aim.</summary>
    public float MinDistance { get; private set; }

    /// <summary>What its hits do, or what it gives to the hero.</summary>
    public StaticOpt Opt { get; private set; } = new();

    protected override void LoadData(List<SheetRow> rows)
    {
        var first = rows[0];
        (TimeCooldown, Duration) = (first.Float("time_cooldown"), first.Float("duration"));
        (MinRange, MaxRange, MinDistance) = (first.Float("min_range"), first.Float("max_range"), first.Float("min_distance_player"));
        Opt = new StaticOpt(rows);
    }
}
