namespace Eightfold;

/// <summary>
/// Marks add up on their bearer; the last one bursts. An <see cref="EffectId.ExplosionMark"/> also hurts those of his
/// side who stand near.
/// </summary>
public sealed class CharacterEffectMark(EffectId id) : CharacterEffect(id)
{
    private int _marks;

    protected override void Apply(bool isFirst)
    {
        var needed = Math.Max(1, EffectData.GetParamInt(OptParamType.Step));
        _marks++;
        Shown.OrNull()?.GetInChildren<MarkCount>().OrNull()?.Show(_marks, needed);
        if (_marks < needed) return;
        BaseHide();
        if (EffectTypeId == EffectId.NotExplosionMark) DealDamage(Bearer);
        // What dies on the way may change who is there: they are found first.
        else foreach (var unit in EffectHelper.GetAlliesNear(Bearer, EffectData.GetParamValue(OptParamType.Range)))
            if (unit != Source) DealDamage(unit);
    }
}
