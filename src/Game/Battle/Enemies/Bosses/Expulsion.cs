namespace Eightfold;

/// <summary>
/// Whom it meets has to leave the fight to the other hero, unhurt. Only who can't is hurt. It ends with the one whose it is.
/// </summary>
public sealed class Expulsion : DamageController
{
    public override void OnAttackSucceed(BaseCharacterController unit) =>
        EffectOnly = unit.OrNull() is PlayerController { IsHeroAI: false }
            && ManagerModeBase.Instance.OrNull()?.SwitchPlayer.Switch(useSwitchSkill: false) == true;

    protected override void OnFixedStep()
    {
        base.OnFixedStep();
        if (CharacterController.OrNull() is not { State.IsDead: false }) SmartPool.Instance.Despawn(Object);
    }
}
