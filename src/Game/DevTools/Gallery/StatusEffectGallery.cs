/*
 * Lays out one enemy per listed effect in a grid, with a label below each, and applies the effects
 * after a delay. OnFirstFrame creates and spawns each unit, makes it immovable and schedules
 * ApplyEffect. That method assembles the effect's parameters by hand and adds the effect through
 * the unit's own manager.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shows the visuals of all status effects, each on an enemy.</summary>
public sealed class StatusEffectGallery : SceneComponent
{
    /// <summary>Effects, each with the variant of its visual; −1 for the default visual.</summary>
    private static readonly (EffectId Id, int VisualVariant)[] ShownEffects =
    [
        (EffectId.Stun, -1), (EffectId.Burn, -1), (EffectId.Poison, -1), (EffectId.Poison, 1), (EffectId.Bleed, -1),
        (EffectId.Freeze, -1), (EffectId.Beamed, -1), (EffectId.ExplosionMark, -1), (EffectId.BlockHealing, -1), (EffectId.SilencedText, -1),
        (EffectId.StatChanger, 1), (EffectId.StatChanger, 0), (EffectId.StatChanger, 7), (EffectId.StatChanger, 8),
        (EffectId.StatChanger, 9), (EffectId.Healing, -1),
        (EffectId.DamageChanger, -1), (EffectId.Berserk, -1), (EffectId.Immunity, -1), (EffectId.DispelHelpfulVisibly, -1),
        (EffectId.AbsorbDamage, -1), (EffectId.DamageReduction, -1), (EffectId.Reflect, -1), (EffectId.ImmuneToDamageOverTime, -1), (EffectId.Dodge, -1),
    ];

    private readonly List<EnemyController> _units = [];

    public Template UnitTemplate { get; set; } = null!;

    public Template LabelTemplate { get; set; } = null!;

    /// <summary>
    /// Must not be 0, because the grid position is computed by dividing by it.
    /// </summary>
    public int ColumnCount { get; set; } = 10;

    public Vector2 Spacing { get; set; } = new(2.3f, 4.1f);

    protected override void OnFirstFrame()
    {
        foreach (var (i, (id, visualVariant)) in ShownEffects.Index())
        {
            // Fills rows from left to right and downwards. With 10 columns, entry 13 is in column
            // 3 of row 1, which is 6.9 to the right and 4.1 down.
            var position = Transform.Position + new Vector3(i % ColumnCount * Spacing.X, -(i / ColumnCount) * Spacing.Y, 0);
            var unit = UnitTemplate.Create(position, Quaternion.Identity).Get<EnemyController>()!;
            unit.OnSpawn();
            unit.Statuses.Request(this, UnitStatus.Immovable);
            _units.Add(unit);
            // The variant is added to the name if it isn't negative, which tells entries of the
            // same effect apart: "Poison" and "Poison 1".
            LabelTemplate.Create(position - new Vector3(0, 0.35f, 0), Quaternion.Identity).Get<WorldText>()!.Content = visualVariant < 0 ? id.ToString()
                : $"{id} {visualVariant}";
            this.InvokeAfter(2.5f, () => ApplyEffect(unit, id, visualVariant));
        }
    }

    private static void ApplyEffect(EnemyController unit, EffectId id, int visualVariant)
    {
        var effect = new EffectData();
        effect.ReplaceValue(ModifierParam.EffectType, (int)id);
        effect.ReplaceValue(ModifierParam.VfxType, visualVariant);
        effect.ReplaceValue(ModifierParam.Duration, 3600);
        effect.ReplaceValue(ModifierParam.Step, 4);
        effect.ReplaceValue(ModifierParam.StackType, (int)StackType.RESET_TIME_STACK_VALUE);
        // AbsorbDamage and Healing get an amount of their own; the other effects are added with 0.
        effect.ReplaceValue(ModifierParam.Value, id switch { EffectId.AbsorbDamage => 1e6f, EffectId.Healing => 25, _ => 0 });
        // Each unit's effect gets a fresh source id, which both calls below share.
        var source = Guid.NewGuid();
        unit.EffectManager.AddEffect(effect, source);
        // ExplosionMark is added a second time, with the same data and source.
        if (id == EffectId.ExplosionMark) unit.EffectManager.AddEffect(effect, source);
    }
}
