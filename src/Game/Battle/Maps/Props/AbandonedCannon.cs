using System.Numerics;

namespace Eightfold;

/// <summary>Abandoned cannon. It fires once, in the hero's facing direction, when the hero hits it.</summary>
public sealed class AbandonedCannon : SceneComponent
{
    /// <summary>Path of the template that fires the shot.</summary>
    public string CannonEffect { get; set; } = "";

    protected override void OnContactBegin(Collider other)
    {
        if (other.Object.Get<DamageController>() is not { Damage: { } damage } attack
            || attack.Owner.OrNull() is not PlayerController { IsActivePlayerHero: true } hero)
            return;
        var position = Transform.Position.AsVector2();
        var cannon = BattleFx.Instance.Play(CannonEffect, position, hero.State.IsFacingLeft, hero.Color).Get<CannonController>()!;
        (cannon.DamageIndex, cannon.DamageSource) = (attack.DamageIndex, attack.DamageSource);
        cannon.SetOwner(hero);
        cannon.SetDamage(damage);
        Object.ActiveSelf = false;
    }
}
