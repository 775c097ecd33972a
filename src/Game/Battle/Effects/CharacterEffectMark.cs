namespace Eightfold;

/// <summary>
/// Marks that add up on a unit. When the required number is reached, they burst and cause damage. With
/// <see cref="EffectId.ExplosionMark"/>, the burst also damages nearby units of the same side.
/// </summary>
public sealed class CharacterEffectMark(EffectId id) : CharacterEffect(id)
{
    private readonly List<BaseCharacterController> _nearbyUnits = [];

    protected override int MaxStackCount => Math.Max(1, EffectData.GetParamInt(ModifierParam.Step));

    private MarkStackIcons? Icons => Visual.OrNull()?.GetInChildren<MarkStackIcons>();

    public override void AddToStack()
    {
        base.AddToStack();
        if (StackCount < MaxStackCount) return;
        End();
        Explode();
    }

    private bool HasAreaDamage => Id == EffectId.ExplosionMark;

    protected override void ApplyChanges(bool isFirst) => Icons.OrNull()?.Show(StackCount, MaxStackCount, Source);

    /// <summary>If all marks are set, plays the burst before the icons disappear.</summary>
    protected override void HideVisual(SceneObject visual)
    {
        if (StackCount == MaxStackCount && Icons.OrNull() is { } icons)
            icons.Burst(visual, Unit.Middle, HasAreaDamage ? EffectData.GetParamValue(ModifierParam.Range) : 1);
        else base.HideVisual(visual);
    }

    private void Explode()
    {
        if (!HasAreaDamage)
        {
            DealDamage(Unit);
            return;
        }
        // Finds all targets first, because deaths in the loop could change which units are near.
        EffectHelper.GetAlliesNear(Unit, EffectData.GetParamValue(ModifierParam.Range), _nearbyUnits);
        foreach (var unit in _nearbyUnits)
            if (unit != Source) DealDamage(unit);
    }
}
