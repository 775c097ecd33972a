using System.Numerics;

namespace Eightfold;

/// <summary>Entering and leaving a battle, death and revival.</summary>
public partial class PlayerController
{
    /// <summary>Effect that makes a hero invulnerable for three seconds after a revival.</summary>
    private static readonly EffectData ReviveImmunity = new() { Statics = { [OptParamType.EffectType] = (int)EffectId.Immunity, [OptParamType.Duration] = 3 } };

    /// <summary>Whether this is the player's hero on the field. Only this hero activates triggers of the map.</summary>
    public bool IsActivePlayerHero => !IsHeroAI && !_hasLeftField;

    /// <summary>Lets the hero enter the battle. The hero can act when the appearance animation has ended.</summary>
    public void GamePlayStart()
    {
        PlayerState.IsJumpLanded = PlayerState.IsPlaying = true;
        PlayerState.IsSkillLoop = false;
        State.IsAttack = State.IsSkill = State.IsDead = State.IsControlled = false;
        SkeletonAnimation.TimeScale = 1;
        SetTag();
        ShowPlayer();
    }

    /// <summary>Shows or hides the marker above the player's own hero. Only battles between heroes have one.</summary>
    public void SetTag()
    {
        if (!ModeManager.Instance.IsFightingMode) return;
        if (PlayerState.IsEnemy) DisableTag();
        else PlayerTag.OrNull()?.ActiveSelf = true;
    }

    public void DisableTag() => PlayerTag.OrNull()?.ActiveSelf = false;

    /// <summary>Shows the hero on the field: ends old states and plays the appearance animation.</summary>
    public void ShowPlayer()
    {
        // Ends stuns, grabs and throws that were active when the hero left the field.
        EffectManager.ClearEffect(EffectId.Stun);
        EffectManager.ClearEffect(EffectId.Grabbed);
        HitReaction.End();
        Movement.StopWithForces(ForceType.X, ForceType.Y);
        Tilt.ClearRotate();
        PlayerState.IsShowPlayer = true;
        _hasLeftField = false;
        DisableStopAllAction();
        Statuses.Release(nameof(FinishGamePlay));
        SelfFixUpdate = false;
        LinksHelperPlayer.ResetColliders();
        ClearColorObject();
        BattleFx.Instance.Play(PlayerHero.PathOfEffect(AppearVfxName), Position2D, color: Color);
        SpineController.CallAnimAppear();
        SpineController.CallIdleAfterAppear();
        ShowPetIfHave();
    }

    /// <summary>Spawns the hero's pet, or lets it return to the field. Does nothing for a hero without a pet.</summary>
    public void ShowPetIfHave()
    {
        if (PlayerHero.GetFirstPet() is not { } pet) return;
        if (PetController.OrNull() is { } follower) follower.FollowPlayerActive();
        else if (GameLoaders.PetController.Get<Template>(pet.PetId) is { } template)
        {
            PetController = template.Create().Get<PetController>()!;
            PetController.InitData(pet, this);
            if (!IsHeroAI) ManagerModeBase.Instance?.CreatePetSignal(PetController);
        }
    }

    public void EnablePet() => PetController.OrNull()?.Object.ActiveSelf = true;

    /// <summary>Lets the pet leave the field together with the hero.</summary>
    public void DisablePet() => PetController.OrNull()?.DisablePet();

    /// <param name="hpPercent">Health after the revival, as a fraction of the maximum; 0 gives full health.</param>
    /// <param name="isShow">Whether to play the appearance animation and grant <see cref="ReviveImmunity"/>.</param>
    /// <param name="applyBonus">Called after the revival, to apply a bonus for the rest of the battle.</param>
    public void Revive(float hpPercent = 1, bool isShow = true, Action<PlayerController>? applyBonus = null)
    {
        ResetChar();
        RecoveryFullHP();
        applyBonus?.Invoke(this);
        if (hpPercent > 0) Stat.Health.SetPercent(hpPercent);
        Statuses.Request(nameof(Revive), UnitStatus.Immortal, TimeImmortalRevive);
        if (!isShow) return;
        ShowPlayer();
        EffectManager.AddEffect(ReviveImmunity, UnitGuid);
    }

    /// <summary>Cancels all actions and resets the hero's state for another life.</summary>
    public void ResetChar()
    {
        Reset();
        State.IsControlled = State.IsAttack = State.IsJumpAttack = State.IsDashAttack = State.IsSkill = State.IsInAir = false;
        PlayerState.IsJumpLanded = PlayerState.Jumped = PlayerState.DoubleJumped = PlayerState.IsSkillLoop = PlayerState.IsDash = IsDashing = false;
        PlayerState.IsPlaying = PlayerState.IsShowPlayer = CanAirAtk = true;
        _lastAxisValue = 0;
        Movement.SetFall(false);
        Movement.StopWithForces(ForceType.X, ForceType.Y);
        ActiveGhostAnimate(false);
        LinksHelperPlayer.ResetColliders();
        // Equipment bonuses are only applied to living heroes.
        SetDead(false);
        UpdateInfo();
    }

    /// <summary>Ends control over the hero and ignores all input. Called when the battle is over or the hero is switched out.</summary>
    public void FinishGamePlay()
    {
        State.IsControlled = false;
        _hasLeftField = true;
        Statuses.Request(nameof(FinishGamePlay), UnitStatus.InputBlocked);
    }

    /// <summary>Ignores the input of the player and of any AI for some seconds.</summary>
    public void StopAllActionInSecond(float second) => Statuses.Request(nameof(StopAllActionInSecond), UnitStatus.InputBlocked, second);

    public void DisableStopAllAction() => Statuses.Release(nameof(StopAllActionInSecond));

    /// <summary>Fades the hero out and deactivates the object. Start this coroutine on another object, because this one ends inactive.</summary>
    /// <param name="speed">Opacity lost per second.</param>
    public IEnumerator<Wait> SetInvisiblePlayer(float speed)
    {
        for (; SkeletonAnimation.Alpha > 0; SkeletonAnimation.Alpha -= speed * World.Time.Delta) yield return Wait.NextFrame;
        (IsHeroAI ? BattleSignals.RemoveAIHero : BattleSignals.RemovePlayer).Post(this);
        Object.ActiveSelf = false;
    }

    public void SetVisiblePlayer() => SkeletonAnimation.Alpha = 1;

    /// <summary>Lets the hero act. Called when the appearance animation has ended.</summary>
    public void Appeared()
    {
        if (!PlayerState.IsPlaying || _hasLeftField) return;
        PlayerState.IsShowPlayer = false;
        State.IsControlled = true;
        BattleSignals.PlayerSpawnAnimationComplete.Post(this);
    }

    public override void OnDead(Vector3 direction)
    {
        if (IsWon) return;
        PlayerActionController.Dash.StartDashTrailEffect(false);
        Movement.WeakenForces(ForceType.X);
        if (!State.IsGrounded) ThrowDeadHero(isLeft: direction.X < 0);
        PlayDead(false);
        base.OnDead(direction);
        BattleSignals.KillPlayer.Post(this);
        if (IsHeroAI) BattleSignals.HeroAIDead.Post(this);
    }

    public override void PlayDead(bool isRunning)
    {
        if (State.IsGrounded) SpineController.CallAnimDie();
        else SpineController.CallAnimDieKnocked();
    }

    public override void SetAnimDieLanding() => SpineController.CallAnimDieLanding();

    /// <summary>Throws a hero who was killed in the air away from the attacker. The hero faces the attacker.</summary>
    private void ThrowDeadHero(bool isLeft)
    {
        SetPlayerFlip(!isLeft);
        Movement.AddForceOverTime(LinksHelper.FlyForceX, ForceType.X, isLeft);
        Movement.AddForceOverTime(LinksHelper.FlyForceY, ForceType.Y);
    }
}
