namespace Eightfold;

/// <summary>Handles the animation events of an enemy.</summary>
public sealed class EnemyAnimator(EnemyController enemy) : UnitAnimator(enemy)
{
    /// <summary>Seconds from a knockback to the landing, for an enemy on the ground.</summary>
    private const float FallSeconds = 0.6f;

    /// <summary>Playback speed of a death animation without a landing event, while the enemy falls.</summary>
    private const float AirborneTimeScale = 0.5f;

    private TrackEntry? _deathEntry;

    /// <summary>Animation that has made the enemy invulnerable.</summary>
    private TrackEntry? _invulnerableEntry;

    private bool IsOnScreen => World.Painter.MainCamera.OrNull()?.IsInView(enemy.Position2D, margin: 2) == true;

    /// <summary>Plays the death of an enemy that was knocked back. The animation waits for the enemy to reach the ground.</summary>
    public void PlayKnockbackDeath()
    {
        _deathEntry = null;
        if (Names.AnimRunningDeath == "")
        {
            PlayDeath();
            return;
        }
        var death = PlayRunningDeath();
        if (!enemy.State.IsGrounded) (_deathEntry, death.TimeScale) = (death, GetAirborneTimeScale(death.Name));
    }

    /// <summary>Continues the death animation when the enemy has reached the ground.</summary>
    public void ContinueDeathOnGround()
    {
        if (_deathEntry is not { } death) return;
        _deathEntry = null;
        if (death.TimeScale == 0) PlayEffect("effects/common/impact_ground");
        death.TimeScale = 1;
    }

    /// <summary>Returns the playback speed at which a death animation lands together with the enemy.</summary>
    private float GetAirborneTimeScale(string animation)
    {
        foreach (var (time, eventName) in SkeletonAnimation.Data!.Events(animation))
            if (eventName == "on_land")
                return Math.Min(1, time / FallSeconds);
        return AirborneTimeScale;
    }

    protected override void OnAnimationEvent(TrackEntry entry, string name)
    {
        if (entry == _deathEntry && (name is "on_land" or "impact_hard"))
        {
            entry.TimeScale = 0;
            return;
        }
        enemy.CurrentSkill?.HandleEvent(entry, name);
        if (IsOnScreen) AnimationCameraShake.ShakeCamera(name);
        switch (name)
        {
            case "can_hurt":
                enemy.Statuses.Release(nameof(enemy.IsAppearing));
                enemy.Statuses.Release(this);
                break;
            case "cant_hurt":
                _invulnerableEntry = entry;
                enemy.Statuses.Request(this, UnitStatus.Invulnerable);
                break;
            case "foot_step": PlayEffect("effects/common/dust_step"); break;
            case "on_land": PlayEffect("effects/common/dust_land"); break;
            case "impact_hard" when IsOnScreen: GroundImpact.Show("effects/common/impact_ground", enemy); break;
            case var _ when name == enemy.SeverEvent: enemy.SeverPart(fliesOff: true); break;
        }
    }

    protected override void OnAnimationEnded(TrackEntry entry)
    {
        if (entry.TrackIndex == AppearTrack && entry.Next is null)
        {
            enemy.SetAppearing(false);
            // It can take a while until the AI starts another animation.
            if (!enemy.State.IsDead) enemy.PlayIdle();
        }
        if (entry == _invulnerableEntry) enemy.Statuses.Release(this);
        // The skeleton reuses the entry. A later death on the ground must not wait for a landing.
        if (entry == _deathEntry) _deathEntry = null;
        enemy.CurrentSkill?.OnAnimationEnded(entry);
    }

    protected override void OnAnimationCompleted(TrackEntry entry)
    {
        enemy.CurrentSkill?.OnAnimationCompleted(entry);
        if (entry.TrackIndex == DieTrack)
        {
            if (enemy.IsPartFalling) enemy.IsWaitingForSeveredPart = true;
            else enemy.OnDeathAnimationEnded();
        }
        // Death animations stay on their last frame.
        if (!entry.Loops && entry.Next is null && entry.TrackIndex is AttackTrack or SkillTrack or AppearTrack) SkeletonAnimation.Clear(entry);
    }

    private void PlayEffect(string effect)
    {
        if (IsOnScreen) BattleFx.Instance.Play(effect, enemy.Position2D, enemy.State.IsFacingLeft);
    }
}
