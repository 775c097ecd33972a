namespace Eightfold;

/// <summary>
/// Marks add up on their bearer; the last one bursts. An <see cref="EffectId.ExplosionMark"/> also hurts those of his
/// side who stand near.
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

    /// <summary>The burst is seen to its end.</summary>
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
        // What dies on the way may change who is there: they are found first.
        EffectHelper.GetAlliesNear(Bearer, EffectData.GetParamValue(OptParamType.Range), _near);
        foreach (var unit in _near)
            if (unit != Source) DealDamage(unit);
    }
}
