using System.Numerics;

namespace Eightfold;

/// <summary>How he comes into a battle, dies, comes back and leaves.</summary>
public partial class PlayerController
{
    /// <summary>Who stands up in the middle of his enemies has a moment to look round.</summary>
    private static readonly EffectData Reborn = new() { Statics = { [OptParamType.EffectType] = (int)EffectId.Immunity, [OptParamType.Duration] = 3 } };

    /// <summary>The player's own, and he hasn't left the field to the other one: where he goes sets things off.</summary>
    public bool IsPlayers => !IsHeroAI && !_hasLeft;

    /// <summary>Brings him into the battle. He can be played when he has appeared.</summary>
    public void GamePlayStart()
    {
        PlayerState.IsJumpLanded = PlayerState.IsPlaying = true;
        PlayerState.IsSkillLoop = false;
        State.IsAttack = State.IsSkill = State.IsDead = State.IsControl = false;
        SkeletonAnimation.TimeScale = 1;
        SetTag();
        ShowPlayer();
    }

    public void SetTag()
    {
        if (!ModeManager.Instance.IsFightingMode) return;
        if (PlayerState.IsEnemy) DisableTag();
        else PlayerTag.OrNull()?.ActiveSelf = true;
    }

    public void DisableTag() => PlayerTag.OrNull()?.ActiveSelf = false;

    public void ShowPlayer()
    {
        // Who was dazed, held or thrown when he left comes as himself.
        EffectManager.ClearEffect(EffectId.Stun);
        EffectManager.ClearEffect(EffectId.Grabbed);
        HitReaction.End();
        Movement.StopWithForces(ForceType.X, ForceType.Y);
        Tilt.ClearRotate();
        PlayerState.IsShowPlayer = true;
        _hasLeft = false;
        DisableStopAllAction();
        Holds.Release(nameof(FinishGamePlay));
        SelfFixUpdate = false;
        LinksHelperPlayer.ResetColliders();
        ClearColorObject();
        BattleFx.Instance.Play(PlayerHero.PathOfEffect(AppearVfxName), Position2D, color: Color);
        SpineController.CallAnimAppear();
        SpineController.CallIdleAfterAppear();
        ShowPetIfHave();
    }

    /// <summary>The first pet of his record comes, or comes back to him.</summary>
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

    /// <summary>It leaves the field with him.</summary>
    public void DisablePet() => PetController.OrNull()?.DisablePet();

    /// <summary>Brings him back to life.</summary>
    /// <param name="hpPercent">The share of his health that he gets.</param>
    /// <param name="isShow">He appears anew.</param>
    /// <param name="buff">Makes him stronger for what is left of the battle.</param>
    public void Revive(float hpPercent = 1, bool isShow = true, Action<PlayerController>? buff = null)
    {
        ResetChar();
        RecoveryFullHP();
        buff?.Invoke(this);
        if (hpPercent > 0) Stat.Health.SetPercent(hpPercent);
        Holds.Request(nameof(Revive), Hold.Immortal, TimeImmortalRevive);
        if (!isShow) return;
        ShowPlayer();
        EffectManager.AddEffect(Reborn, UnitGuid);
    }

    /// <summary>Ends what he does, for another life.</summary>
    public void ResetChar()
    {
        Reset();
        State.IsControl = State.IsAttack = State.IsJumpAttack = State.IsDashAttack = State.IsSkill = State.IsInAir = false;
        PlayerState.IsJumpLanded = PlayerState.Jumped = PlayerState.DoubleJumped = PlayerState.IsSkillLoop = PlayerState.IsDash = IsDashing = false;
        PlayerState.IsPlaying = PlayerState.IsShowPlayer = CanAirAtk = true;
        _lastAxisValue = 0;
        Movement.SetFall(false);
        Movement.StopWithForces(ForceType.X, ForceType.Y);
        ActiveGhostAnimate(false);
        LinksHelperPlayer.ResetColliders();
        // What he wears begins to work on the living only.
        SetDead(false);
        UpdateInfo();
    }

    /// <summary>The end of a battle: he does nothing more.</summary>
    public void FinishGamePlay()
    {
        State.IsControl = false;
        _hasLeft = true;
        Holds.Request(nameof(FinishGamePlay), Hold.Deaf);
    }

    /// <summary>He stands there for so long, whoever plays him.</summary>
    public void StopAllActionInSecond(float second) => Holds.Request(nameof(StopAllActionInSecond), Hold.Deaf, second);

    public void DisableStopAllAction() => Holds.Release(nameof(StopAllActionInSecond));

    /// <summary>Fades him out of the battle. Somebody else has to run it, for he ends switched off.</summary>
    /// <param name="speed">1 takes a second.</param>
    public IEnumerator<Wait> SetInvisiblePlayer(float speed)
    {
        for (; SkeletonAnimation.Alpha > 0; SkeletonAnimation.Alpha -= speed * World.Time.Delta) yield return Wait.NextFrame;
        (IsHeroAI ? BattleSignals.RemoveAIHero : BattleSignals.RemovePlayer).Post(this);
        Object.ActiveSelf = false;
    }

    public void SetVisiblePlayer() => SkeletonAnimation.Alpha = 1;

    /// <summary>His appearance is over: he is the player's.</summary>
    public void Appeared()
    {
        if (!PlayerState.IsPlaying || _hasLeft) return;
        PlayerState.IsShowPlayer = false;
        State.IsControl = true;
        BattleSignals.PlayerSpawnAnimationComplete.Post(this);
    }

    public override void OnDead(Vector3 direction)
    {
        if (IsWon) return;
        PlayerActionController.Dash.StartDashTrailEffect(false);
        Movement.ClearListForceOnCollide(ForceType.X);
        if (!State.IsGrounded) FlyOff(isLeft: direction.X < 0);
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

    /// <summary>The blow that kills him in the air throws him, and he sees who it was.</summary>
    private void FlyOff(bool isLeft)
    {
        SetPlayerFlip(!isLeft);
        Movement.AddForceOverTime(LinksHelper.FlyForceX, ForceType.X, isLeft);
        Movement.AddForceOverTime(LinksHelper.FlyForceY, ForceType.Y);
    }
}
