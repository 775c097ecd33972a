namespace Eightfold;

/// <summary>Throws its bearer back, away from the blow. It is over at once: getting up is the bearer's own affair.</summary>
public sealed class CharacterEffectKnock(EffectId id, HitWeight weight) : CharacterEffect(id)
{
    public override bool CanAffect(BaseCharacterController unit) => !unit.IsCCImmune;

    protected override void Apply(bool isFirst)
    {
        var isLeft = DamageAttacker?.SourceDamageController.OrNull() is { } blow
            ? blow.GetMoveDirection().X < 0
            : Source.OrNull() is { } source && source.Transform.Position.X > Bearer.Transform.Position.X;
        Bearer.KnockAway(weight, isLeft);
        BaseHide();
    }

    protected override void UnApplyEffect() { }
}
