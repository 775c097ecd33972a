/*
 * Turns a hit by the player's hero into one shot: the cannon effect it plays takes over the
 * attack's damage, index and source, with the hero as its controller.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Abandoned cannon. When the hero hits it, it fires once in the hero's facing direction.</summary>
public sealed class CannonPost : SceneComponent
{
    public string Cannon { get; set; } = "";

    protected override void OnContactBegin(Collider other)
    {
        // Contacts that carry no damage, or whose attacker isn't the player's hero, leave the post
        // ready to fire.
        if (other.Object.Get<DamageController>() is not { Damage: { } damage } blow
            || blow.CharacterController.OrNull() is not PlayerController { IsPlayers: true } hero) return;
        var place = Transform.Position.AsVector2();
        var cannon = BattleFx.Instance.Play(Cannon, place, hero.State.FlipChar, hero.Color).Get<CannonController>()!;
        (cannon.IndexAttack, cannon.DamageSource) = (blow.IndexAttack, blow.DamageSource);
        cannon.SetController(hero);
        cannon.SetDamage(damage);
        // Without this, each further hit would fire again.
        Object.ActiveSelf = false;
    }
}
