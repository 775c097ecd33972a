using System.Numerics;

namespace Eightfold;

/// <summary>
/// Marks add up on their bearer; the last one bursts. An <see cref="EffectId.ExplosionMark"/> also hurts those of his
/// side who stand near.
/// </summary>
public sealed class CharacterEffectMark(EffectId id) : CharacterEffect(id)
{
    private const int MostHurt = 32;

    private int _marks;

    protected override void Apply(bool isFirst)
    {
        if (++_marks < Math.Max(1, EffectData.GetParamInt(OptParamType.Step))) return;
        BaseHide();
        if (EffectTypeId == EffectId.ExplosionMark) Burst();
        else Hurt(Bearer);
    }

    protected override void UnApplyEffect() { }

    private void Burst()
    {
        var (range, layer) = (EffectData.GetParamValue(OptParamType.Range), 1 << Bearer.Object.Layer);
        var found = new Collider[MostHurt];
        var hurt = new HashSet<BaseCharacterController>();
        // What dies on the way may change who is there: the units are found first.
        for (var i = World.Collisions.OverlapCircle(Bearer.Position2D, range, found, layer) - 1; i >= 0; i--)
            if (found[i].Unit() is { State.IsDead: false } unit && unit != Source && Vector2.Distance(unit.Position2D, Bearer.Position2D) < range)
                hurt.Add(unit);
        hurt.Add(Bearer);
        foreach (var unit in hurt) Hurt(unit);
    }

    private void Hurt(BaseCharacterController unit)
    {
        if (unit.CanHurt) unit.TakeDamage.Execute(new DamageAttacker
        {
            Unit = Source, StatCollection = DamageAttacker?.StatCollection, DamageSourceType = DamageSource.Effect,
            ListModifierDamage = [new ModifierDamage(EffectData)],
        });
    }
}
