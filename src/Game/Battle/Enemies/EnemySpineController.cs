namespace Eightfold;

/// <summary>Handles the animation events of an enemy.</summary>
public sealed class EnemySpineController(EnemyController enemy) : SpineController(enemy)
{
    /// <summary>Playback speed of the fall animation in the air, because the fall takes longer than the animation.</summary>
    private const float InFlight = 0.5f;

    private TrackEntry? _fall;

    /// <summary>Animation that has made the enemy invulnerable.</summary>
    private TrackEntry? _shield;

    private bool IsSeen => World.Painter.MainCamera.OrNull()?.IsInView(enemy.Position2D, margin: 2) == true;

    /// <summary>Plays the death of an enemy that was knocked back. The animation waits for the enemy to reach the ground.</summary>
    public void Fall()
    {
        _fall = null;
        if (View.AnimDie2 == "")
        {
            CallAnimDie();
            return;
        }
        var fall = CallAnimDie2();
        if (!enemy.State.IsGrounded && !enemy.IsFlyingCharacter) (_fall, fall.TimeScale) = (fall, InFlight);
    }

    public void Land()
    {
        if (_fall is not { } fall) return;
        _fall = null;
        if (fall.TimeScale == 0) Raise("effects/common/impact_ground");
        fall.TimeScale = 1;
    }

    protected override void HandleEvent(TrackEntry entry, string name)
    {
        if (entry == _fall && (name is "on_land" or "impact_hard"))
        {
            entry.TimeScale = 0;
            return;
        }
        enemy.Skill?.HandleEvent(entry, name);
        if (IsSeen) EventSpineCharacterController.ShakeCamera(name);
        switch (name)
        {
            case "can_hurt":
                enemy.Holds.Release(nameof(enemy.IsShowTime));
                enemy.Holds.Release(this);
                break;
            case "cant_hurt":
                _shield = entry;
                enemy.Holds.Request(this, Hold.Unhurtable);
                break;
            case "foot_step": Raise("effects/common/dust_step"); break;
            case "on_land": Raise("effects/common/dust_land"); break;
            case "impact_hard" when IsSeen: GroundImpact.Show("effects/common/impact_ground", enemy); break;
            case var _ when name == enemy.ESplitPart: enemy.OnSplitPart(usePredefinedForce: true); break;
        }
    }

    protected override void EndAnimation(TrackEntry entry)
    {
        if (entry.Track == AppearTrack && entry.Next is null)
        {
            enemy.SetShowTime(false);
            // The enemy may have to wait next.
            if (!enemy.State.IsDead) enemy.SetAnimIdle();
        }
        if (entry == _shield) enemy.Holds.Release(this);
        enemy.Skill?.EndAnimation(entry);
    }

    protected override void CompleteAnimation(TrackEntry entry)
    {
        enemy.Skill?.CompleteAnimation(entry);
        if (entry.Track == DieTrack)
        {
            if (enemy.IsPartFalling) enemy.IsMarkedAnimDieFinish = true;
            else enemy.GetDieColor();
        }
        // Death animations stay on their last frame.
        if (!entry.Loop && entry.Next is null && entry.Track is AttackTrack or SkillTrack or AppearTrack) SkeletonAnimation.Clear(entry);
    }

    private void Raise(string effect)
    {
        if (IsSeen) BattleFx.Instance.Play(effect, enemy.Position2D, enemy.State.FlipChar);
    }
}
