using System.Numerics;

namespace Eightfold;

/// <summary>Hurts its bearer again and again: blood, poison, fire, the ray of an enemy.</summary>
public sealed class CharacterEffectDOT(EffectId id) : CharacterEffect(id)
{
    private float _sinceTick;

    protected override bool IsOpenEnded => false;

    private bool IsRay => EffectTypeId == EffectId.Beamed;

    public override bool CanAffect(BaseCharacterController unit) => IsRay || !unit.EffectManager.HaveEffect(EffectId.ImmuneToCc);

    public override void OnEveryFrame(float delta)
    {
        _sinceTick += delta;
        if (_sinceTick + Grain >= EffectData.TickTime)
        {
            _sinceTick -= EffectData.TickTime;
            DealDamage(Bearer, IsRay ? DamageSource.Attack : DamageSource.Effect);
        }
        if (IsRay) ShowWhereItMeets();
        // That may have killed it.
        if (IsRunning) base.OnEveryFrame(delta);
    }

    /// <summary>Coming again it lasts longer, but doesn't hurt any sooner. A ray burns at once.</summary>
    protected override void Apply(bool isFirst)
    {
        if (isFirst) _sinceTick = IsRay ? EffectData.TickTime : 0;
    }

    private void ShowWhereItMeets()
    {
        if (DamageAttacker?.SourceDamageController.OrNull() is { } ray && Shown.OrNull()?.Child("point") is { } point)
            point.Transform.Position = new Vector3(ray.MeetingPoint(Bearer), 0);
    }
}
