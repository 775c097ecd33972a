namespace Eightfold;

/// <summary>
/// Marks add up on their bearer; the last one bursts. An <see cref="EffectId.ExplosionMark"/> also hurts those of his
/// side who stand near.
/// </summary>
public sealed class CharacterEffectMark(EffectId id) : CharacterEffect(id)
{
    private readonly List<BaseCharacterController> _near = [];
    private int _marks;

    protected override void Apply(bool isFirst)
    {
        var needed = Math.Max(1, EffectData.GetParamInt(OptParamType.Step));
        _marks = isFirst ? 1 : _marks + 1;
        Shown.OrNull()?.GetInChildren<MarkCount>().OrNull()?.Show(_marks, needed);
        if (_marks < needed) return;
        BaseHide();
        if (EffectTypeId == EffectId.NotExplosionMark)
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
