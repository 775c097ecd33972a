namespace Eightfold;

/// <summary>Brings the waiting hero of a side in for the one who fights: to the same place, and with a skill.</summary>
public sealed class SwitchCharacter(ManagerModeBase battle, CharacterInfoPlay side) : IHasCooldown
{
    /// <summary>1 takes a second. Who has fallen is seen to fall.</summary>
    private const float FadeSpeed = 3, FadeSpeedOfDead = 0.9f;

    private readonly float _seconds = GameLoaders.SwitchHero.Get()!.TimeCooldown;
    private Cooldown _cooldown = new();
    private Routine? _fading;

    /// <summary>Until the new hero is the player's.</summary>
    public bool IsSwitch { get; private set; }

    public int NumberSwitchHero { get; private set; }

    public float TimeCoolDown => GameManager.Instance.Cheats.IsCheatSkillNoCooldown ? 0 : _seconds;

    /// <summary>The other one could come now.</summary>
    public bool CanSwitch => !IsSwitch && !battle.IsFinishGame && side.CanSwitch && _cooldown.IsOver(TimeCoolDown)
        && side.CurrentController.State is { IsControl: true, IsControlAction: true, IsSkill: false }
        && !side.CurrentController.Holds.Has(Hold.Deaf) && !side.CurrentController.IsStunned();

    public float CalculateRemainTimeCooldown() => _cooldown.Left(TimeCoolDown);

    /// <param name="useSwitchSkill">The player wishes it, on firm ground. Otherwise an enemy forces it, in the air too, and nothing is struck.</param>
    /// <returns>False when that can't be now.</returns>
    public bool Switch(bool useSwitchSkill)
    {
        if (!CanSwitch || useSwitchSkill && !side.CurrentController.State.IsGrounded) return false;
        ExecuteSwitch(useSwitchSkill);
        return true;
    }

    /// <summary>The one who fights has fallen: the other one is there at once, and nobody has to wait for the next change.</summary>
    public void SwitchOnDie()
    {
        ExecuteSwitch(useSwitchSkill: true);
        _cooldown.Reset();
    }

    /// <summary>Nothing is left of a change that the end of a battle has cut short.</summary>
    public void Reset()
    {
        IsSwitch = false;
        _cooldown.Reset();
    }

    private void ExecuteSwitch(bool useSwitchSkill)
    {
        var (leaving, entering) = (side.CurrentController, side.OtherController);
        // His last dash is still his own.
        Leave(leaving, isDashing: useSwitchSkill);
        leaving.DisablePet();
        side.IndexCurrent = side.OtherIndex;
        entering.Object.ActiveSelf = true;
        entering.SetVisiblePlayer();
        entering.Transform.Place(leaving.Transform.Position);
        entering.Movement.BackToGround();
        entering.SetPlayerFlip(leaving.State.FlipChar);
        entering.GamePlayStart();
        entering.EnablePet();
        IsSwitch = true;
        _cooldown.Begin();
        NumberSwitchHero++;
        battle.Start(TakeOver(entering, useSwitchSkill));
        if (entering.IsHeroAI)
        {
            BattleSignals.SpawnAIHero.Post(entering);
            return;
        }
        BattleSignals.ChangeEffectUltimate.Post(entering);
        BattleSignals.SpawnPlayer.Post(entering);
        BattleSignals.SwitchHero.Post(entering);
    }

    private void Leave(PlayerController hero, bool isDashing)
    {
        _fading?.Stop();
        if (isDashing && !hero.State.IsDead) hero.PlayerActionController.Dash.Execute();
        hero.FinishGamePlay();
        _fading = battle.Start(hero.SetInvisiblePlayer(hero.State.IsDead ? FadeSpeedOfDead : FadeSpeed));
    }

    /// <summary>He is the player's as soon as he stands.</summary>
    private IEnumerator<Wait> TakeOver(PlayerController hero, bool useSwitchSkill)
    {
        hero.Holds.Request(this, Hold.Immortal);
        while (!hero.State.IsControl) yield return Wait.NextFrame;
        hero.Holds.Release(this);
        IsSwitch = false;
        if (useSwitchSkill) hero.PlayerActionController.UseSwitchSkill();
    }
}
