namespace Eightfold;

/// <summary>
/// Switches between the two heroes of one side. The new hero appears at the position of the previous one and starts
/// with an attack.
/// </summary>
public sealed class HeroSwitch(ManagerModeBase battle, BattleTeam team) : IHasCooldown
{
    /// <summary>Alpha that a leaving hero loses per second. Dead heroes fade more slowly, so that the death animation is visible.</summary>
    private const float FadeSpeed = 3, DeadHeroFadeSpeed = 0.9f;

    private readonly float _cooldownSeconds = GameAssetPaths.SwitchHero.Get()!.CooldownSeconds;
    private Cooldown _cooldown = new();
    private Routine? _fadeRoutine;

    /// <summary>Whether a switch is in progress. It ends when the new hero can be controlled.</summary>
    public bool IsSwitching { get; private set; }

    public int SwitchCount { get; private set; }

    public float CooldownSeconds => GameManager.Instance.Cheats.HasNoCooldowns ? 0 : _cooldownSeconds;

    /// <summary>Whether the heroes can be switched now.</summary>
    public bool CanSwitch => !IsSwitching && !battle.IsFightInactive && team.CanSwitch && _cooldown.IsOver(CooldownSeconds)
        && team.CurrentHero.State is { IsControlled: true, CanStartActions: true, IsUsingSkill: false }
        && !team.CurrentHero.Statuses.Has(UnitStatus.InputBlocked) && !team.CurrentHero.IsStunned();

    public float GetRemainingCooldown() => _cooldown.GetRemaining(CooldownSeconds);

    /// <param name="useSwitchSkill">
    /// True for a switch by the player, which needs the ground and ends with an attack. False for one that an enemy
    /// forces, which also works in the air and has no attack.
    /// </param>
    /// <returns>False if the heroes can't be switched now.</returns>
    public bool Switch(bool useSwitchSkill)
    {
        if (!CanSwitch || useSwitchSkill && !team.CurrentHero.State.IsGrounded) return false;
        ExecuteSwitch(useSwitchSkill);
        return true;
    }

    /// <summary>Replaces the hero on the field, who has just died, and resets the cooldown.</summary>
    public void ReplaceDeadHero()
    {
        ExecuteSwitch(useSwitchSkill: true);
        _cooldown.End();
    }

    /// <summary>Ends a switch that was interrupted by the end of the battle, and resets the cooldown.</summary>
    public void Reset()
    {
        IsSwitching = false;
        _cooldown.End();
    }

    private void ExecuteSwitch(bool useSwitchSkill)
    {
        var (leaving, entering) = (team.CurrentHero, team.OtherHero);
        // This has to happen before the index changes, so that analytics count the dash for the leaving hero.
        FadeOut(leaving, isDashing: useSwitchSkill);
        leaving.DismissPet();
        team.CurrentIndex = team.OtherIndex;
        entering.Object.ActiveSelf = true;
        entering.ResetOpacity();
        entering.Transform.Teleport(leaving.Transform.Position);
        entering.Movement.LiftOutOfGround();
        entering.SetFacingLeft(leaving.State.IsFacingLeft);
        entering.EnterBattle();
        entering.ActivatePet();
        IsSwitching = true;
        _cooldown.Begin();
        SwitchCount++;
        battle.Start(WaitForControl(entering, useSwitchSkill));
        if (entering.IsBot)
        {
            BattleSignals.OpponentSpawned.Post(entering);
            return;
        }
        BattleSignals.UltimateGlowColorChanged.Post(entering);
        BattleSignals.HeroSpawned.Post(entering);
        BattleSignals.HeroSwitched.Post(entering);
    }

    private void FadeOut(PlayerController hero, bool isDashing)
    {
        _fadeRoutine?.Stop();
        if (isDashing && !hero.State.IsDead) hero.PlayerActionController.Dash.Execute();
        hero.EndControl();
        _fadeRoutine = battle.Start(hero.FadeOut(hero.State.IsDead ? DeadHeroFadeSpeed : FadeSpeed));
    }

    /// <summary>Keeps the new hero invulnerable until the hero can be controlled.</summary>
    private IEnumerator<Wait> WaitForControl(PlayerController hero, bool useSwitchSkill)
    {
        hero.Statuses.Request(this, UnitStatus.HitImmune);
        while (!hero.State.IsControlled) yield return Wait.NextFrame;
        hero.Statuses.Release(this);
        IsSwitching = false;
        if (useSwitchSkill) hero.PlayerActionController.UseSwitchInSkill();
    }
}
