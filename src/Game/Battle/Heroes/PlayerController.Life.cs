using System.Numerics;

namespace Eightfold;

/// <summary>Entering and leaving a battle, death and revival.</summary>
public partial class PlayerController
{
    /// <summary>Effect that makes a hero invulnerable for three seconds after a revival.</summary>
    private static readonly EffectData ReviveImmunity = new() { Values = { [ModifierParam.EffectType] = (int)EffectId.Immunity,
        [ModifierParam.Duration] = 3 } };

    /// <summary>Whether this is the player's hero on the field. Only this hero activates triggers of the map.</summary>
    public bool IsActivePlayerHero => !IsBot && !_hasLeftField;

    /// <summary>Lets the hero enter the battle. The hero can act when the appearance animation has ended.</summary>
    public void EnterBattle()
    {
        PlayerState.HasLanded = PlayerState.IsInBattle = true;
        PlayerState.IsLoopingSkill = false;
        State.IsAttacking = State.IsUsingSkill = State.IsDead = State.IsControlled = false;
        SkeletonAnimation.TimeScale = 1;
        UpdateMarker();
        Appear();
    }

    /// <summary>
    /// Shows or hides the marker above the player's own hero. Does nothing unless <see cref="ModeManager.IsDuel"/> is set.
    /// The battle modes with opposing heroes show the marker themselves.
    /// </summary>
    public void UpdateMarker()
    {
        if (!ModeManager.Instance.IsDuel) return;
        if (PlayerState.IsOpponent) HideMarker();
        else PlayerTag.OrNull()?.ActiveSelf = true;
    }

    public void HideMarker() => PlayerTag.OrNull()?.ActiveSelf = false;

    /// <summary>Shows the hero on the field: ends old states and plays the appearance animation.</summary>
    public void Appear()
    {
        // Ends everything that held or threw the hero before the fall, or when leaving the field.
        EffectManager.ClearEffect(EffectId.Stun);
        EffectManager.ClearEffect(EffectId.Freeze);
        EffectManager.ClearEffect(EffectId.Grabbed);
        HitReaction.End();
        Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        Tilt.Reset();
        PlayerState.IsAppearing = true;
        _hasLeftField = false;
        UnblockInput();
        Statuses.Release(nameof(EndControl));
        MovesItself = false;
        LinksHelperPlayer.DeactivateAttackColliders();
        ResetColors();
        BattleFx.Instance.Play(PlayerHero.GetEffectPath(AppearanceEffect), Position2D, color: Color);
        Animator.PlayAppear();
        Animator.QueueIdleAfterAppear();
        ShowPet();
    }

    /// <summary>Spawns the hero's pet, or lets it return to the field. Does nothing for a hero without a pet.</summary>
    public void ShowPet()
    {
        if (PlayerHero.GetFirstPet() is not { } pet) return;
        if (PetController.OrNull() is { } follower) follower.ReturnToHero();
        else if (GameAssetPaths.PetTemplate.Get<Template>(pet.PetId) is { } template)
        {
            PetController = template.Create().Get<PetController>()!;
            PetController.Init(pet, this);
            if (!IsBot) ManagerModeBase.Instance?.OnPetSpawned(PetController);
        }
    }

    public void ActivatePet() => PetController.OrNull()?.Object.ActiveSelf = true;

    /// <summary>Lets the pet leave the field together with the hero.</summary>
    public void DismissPet() => PetController.OrNull()?.LeaveField();

    /// <param name="healthFraction">Health after the revival, as a fraction of the maximum; 0 gives full health.</param>
    /// <param name="appears">Whether to play the appearance animation and grant <see cref="ReviveImmunity"/>.</param>
    /// <param name="applyBonus">Called after the revival, to apply a bonus for the rest of the battle.</param>
    public void Revive(float healthFraction = 1, bool appears = true, Action<PlayerController>? applyBonus = null)
    {
        ResetHero();
        ReviveWithFullHealth();
        applyBonus?.Invoke(this);
        if (healthFraction > 0) Stats.Health.SetFraction(healthFraction);
        Statuses.Request(nameof(Revive), UnitStatus.HitImmune, RevivalProtectionSeconds);
        if (!appears) return;
        Appear();
        EffectManager.AddEffect(ReviveImmunity, UnitGuid);
    }

    /// <summary>Cancels all actions and resets the hero's state for another life.</summary>
    public void ResetHero()
    {
        Reset();
        State.IsControlled = State.IsAttacking = State.IsAirAttacking = State.IsDashAttacking = State.IsUsingSkill = State.IsInAir = false;
        PlayerState.HasLanded = PlayerState.HasJumped = PlayerState.HasDoubleJumped = PlayerState.IsLoopingSkill = PlayerState.IsDashing = IsDashing = false;
        PlayerState.IsInBattle = PlayerState.IsAppearing = CanAttackInAir = true;
        _lastMoveInput = 0;
        Movement.SetFalling(false);
        Movement.StopWithForces(ForceAxis.X, ForceAxis.Y);
        SetAfterImages(false);
        LinksHelperPlayer.DeactivateAttackColliders();
        // Equipment bonuses are only applied to living heroes.
        SetDead(false);
        RecalculateStats();
    }

    /// <summary>Ends control over the hero and ignores all input. Called when the battle is over or the hero is switched out.</summary>
    public void EndControl()
    {
        State.IsControlled = false;
        _hasLeftField = true;
        Statuses.Request(nameof(EndControl), UnitStatus.InputBlocked);
    }

    /// <summary>Ignores the input of the player and of any AI for some seconds.</summary>
    public void BlockInput(float seconds) => Statuses.Request(nameof(BlockInput), UnitStatus.InputBlocked, seconds);

    public void UnblockInput() => Statuses.Release(nameof(BlockInput));

    /// <summary>Fades the hero out and deactivates the object. Start this coroutine on another object, because this one ends inactive.</summary>
    /// <param name="speed">Opacity lost per second.</param>
    public IEnumerator<Wait> FadeOut(float speed)
    {
        for (; SkeletonAnimation.Alpha > 0; SkeletonAnimation.Alpha -= speed * World.Time.Delta) yield return Wait.NextFrame;
        (IsBot ? BattleSignals.OpponentRemoved : BattleSignals.HeroRemoved).Post(this);
        Object.ActiveSelf = false;
    }

    public void ResetOpacity() => SkeletonAnimation.Alpha = 1;

    /// <summary>Lets the hero act. Called when the appearance animation has ended.</summary>
    public void OnAppeared()
    {
        if (!PlayerState.IsInBattle || _hasLeftField) return;
        PlayerState.IsAppearing = false;
        State.IsControlled = true;
        BattleSignals.HeroEntranceEnded.Post(this);
    }

    public override void OnDead(Vector3 direction)
    {
        if (HasWon) return;
        PlayerActionController.Dash.SetTrailActive(false);
        Movement.RemoveForces(ForceAxis.X);
        if (!State.IsGrounded) ThrowDeadHero(isLeft: direction.X < 0);
        PlayDeath(false);
        base.OnDead(direction);
        BattleSignals.HeroKilled.Post(this);
        if (IsBot) BattleSignals.OpponentKilled.Post(this);
    }

    public override void PlayDeath(bool isRunning)
    {
        if (State.IsGrounded) Animator.PlayDeath();
        else Animator.PlayAirDeath();
    }

    public override void PlayDeathLanding() => Animator.PlayAirDeathLanding();

    /// <summary>Throws a hero who was killed in the air away from the attacker. The hero faces the attacker.</summary>
    private void ThrowDeadHero(bool isLeft)
    {
        SetFacingLeft(!isLeft);
        Movement.AddForceOverTime(Links.KnockUpForceX, ForceAxis.X, isLeft);
        Movement.AddForceOverTime(Links.KnockUpForceY, ForceAxis.Y);
    }
}
