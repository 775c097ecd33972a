namespace Eightfold;

/// <summary>
/// Damage area that forces the player to switch heroes. The hero who is hit takes no damage if the switch succeeds. The
/// area disappears when the enemy that created it dies.
/// </summary>
public sealed class ForcedHeroSwitch : DamageController
{
    public override void OnHitLanded(BaseCharacterController unit) =>
        DealsNoDamage = unit.OrNull() is PlayerController { IsBot: false }
            && ManagerModeBase.Instance.OrNull()?.HeroSwitch.Switch(useSwitchSkill: false) == true;

    protected override void OnFixedStep()
    {
        base.OnFixedStep();
        if (Owner.OrNull() is not { State.IsDead: false }) SmartPool.Instance.Despawn(Object);
    }
}
