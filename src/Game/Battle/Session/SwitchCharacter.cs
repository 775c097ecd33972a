namespace Eightfold;

/// <summary>
/// Switches between the two heroes of one side. The new hero appears at the position of the previous one and starts
/// with an attack.
/// </summary>
public sealed class SwitchCharacter(ManagerModeBase battle, CharacterInfoPlay side) : IHasCooldown
{
    /// <summary>Alpha that a leaving hero loses per second. Dead heroes fade more slowly, so that the death animation is visible.</summary>
    private const float FadeSpeed = 3, DeadHeroFadeSpeed = 0.9f;

    private readonly float _cooldownSeconds = GameLoaders.SwitchHero.Get()!.TimeCooldown;
    private Cooldown _cooldown = new();
    private Routine? _fadeRoutine;

    /// <summary>Whether a switch is in progress. It ends when the new hero can be controlled.</summary>
    public bool IsSwitch { get; private set; }

    public int NumberSwitchHero { get; private set; }

    public float TimeCoolDown => GameManager.Instance.Cheats.IsCheatSkillNoCooldown ? 0 : _cooldownSeconds;

    /// <summary>Whether the heroes can be switched now.</summary>
    public bool CanSwitch => !IsSwitch && !battle.IsFinishGame && side.CanSwitch && _cooldown.IsOver(TimeCoolDown)
        && side.CurrentController.State is { IsControlled: true, CanStartActions: true, IsSkill: false }
        && !side.CurrentController.Statuses.Has(UnitStatus.InputBlocked) && !side.CurrentController.IsStunned();

    public float CalculateRemainTimeCooldown() => _cooldown.GetRemaining(TimeCoolDown);

    /// <param name="useSwitchSkill">
    /// True for a switch by the player, which needs the ground and ends with an attack. False for one that an enemy
    /// forces, which also works in the air and has no attack.
    /// </param>
    /// <returns>False if the heroes can't be switched now.</returns>
    public bool Switch(bool useSwitchSkill)
    {
        if (!CanSwitch || useSwitchSkill && !side.CurrentController.State.IsGrounded) return false;
        ExecuteSwitch(useSwitchSkill);
        return true;
    }

    /// <summary>Replaces the hero on the field, who has just died, and resets the cooldown.</summary>
    public void SwitchOnDie()
    {
        ExecuteSwitch(useSwitchSkill: true);
        _cooldown.Reset();
    }

    /// <summary>Ends a switch that was interrupted by the end of the battle, and resets the cooldown.</summary>
    public void Reset()
    {
        IsSwitch = false;
        _cooldown.Reset();
    }

    private void ExecuteSwitch(bool useSwitchSkill)
    {
        var (leaving, entering) = (side.CurrentController, side.OtherController);
        // Before the index changes, so that analytics count the dash for the leaving hero.
        FadeOut(leaving, isDashing: useSwitchSkill);
        leaving.DisablePet();
        side.IndexCurrent = side.OtherIndex;
        entering.Object.ActiveSelf = true;
        entering.SetVisiblePlayer();
        entering.Transform.Teleport(leaving.Transform.Position);
        entering.Movement.LiftOutOfGround();
        entering.SetPlayerFlip(leaving.State.IsFacingLeft);
        entering.GamePlayStart();
        entering.EnablePet();
        IsSwitch = true;
        _cooldown.Begin();
        NumberSwitchHero++;
        battle.Start(WaitForControl(entering, useSwitchSkill));
        if (entering.IsHeroAI)
        {
            BattleSignals.SpawnAIHero.Post(entering);
            return;
        }
        BattleSignals.ChangeEffectUltimate.Post(entering);
        BattleSignals.SpawnPlayer.Post(entering);
        BattleSignals.SwitchHero.Post(entering);
    }

    private void FadeOut(PlayerController hero, bool isDashing)
    {
        _fadeRoutine?.Stop();
        if (isDashing && !hero.State.IsDead) hero.PlayerActionController.Dash.Execute();
        hero.FinishGamePlay();
        _fadeRoutine = battle.Start(hero.SetInvisiblePlayer(hero.State.IsDead ? DeadHeroFadeSpeed : FadeSpeed));
    }

    /// <summary>Keeps the new hero invulnerable until the hero can be controlled.</summary>
    private IEnumerator<Wait> WaitForControl(PlayerController hero, bool useSwitchSkill)
    {
        hero.Statuses.Request(this, UnitStatus.Immortal);
        while (!hero.State.IsControlled) yield return Wait.NextFrame;
        hero.Statuses.Release(this);
        IsSwitch = false;
        if (useSwitchSkill) hero.PlayerActionController.UseSwitchSkill();
    }
}
