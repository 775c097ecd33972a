namespace Eightfold;

/// <summary>
/// Marks that add up on a unit. The last one bursts and causes damage. With <see cref="EffectId.ExplosionMark"/>, the
/// burst also damages nearby units of the same side.
/// </summary>
public sealed class CharacterEffectMark(EffectId id) : CharacterEffect(id)
{
    private readonly List<BaseCharacterController> _near = [];

    protected override int MaxStack => Math.Max(1, EffectData.GetParamInt(OptParamType.Step));

    private MarkCount? Count => Shown.OrNull()?.GetInChildren<MarkCount>();

    public override void IncStack()
    {
        base.IncStack();
        if (Stack < MaxStack) return;
        BaseHide();
        Explosion();
    }

    private bool IsWide => EffectTypeId == EffectId.ExplosionMark;

    protected override void Apply(bool isFirst) => Count.OrNull()?.Show(Stack, MaxStack, Source);

    /// <summary>Plays the burst before the icons disappear.</summary>
    protected override void HideLook(SceneObject look)
    {
        if (Stack == MaxStack && Count.OrNull() is { } count) count.Burst(look, Bearer.Middle, IsWide ? EffectData.GetParamValue(OptParamType.Range) : 1);
        else base.HideLook(look);
    }

    private void Explosion()
    {
        if (!IsWide)
        {
            DealDamage(Bearer);
            return;
        }
        // Finds all targets first, because deaths in the loop could change which units are near.
        EffectHelper.GetAlliesNear(Bearer, EffectData.GetParamValue(OptParamType.Range), _near);
        foreach (var unit in _near)
            if (unit != Source) DealDamage(unit);
    }
}
