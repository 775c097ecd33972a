using System.Numerics;

namespace Eightfold;

/// <summary>
/// AI for a hero that dodges attacks like an experienced player: it predicts when and where they hit, and walks, jumps
/// or dashes away if it notices them in time. Otherwise it attacks like auto-play. Developers use it to test whether a
/// fight is fair.
/// </summary>
public sealed class DodgingHeroAI(PlayerController hero) : IHeroInputSource
{
    /// <summary>Seconds: how far ahead attacks are predicted, how long before a hit the hero jumps, and how long before it the hero dashes.</summary>
    private const float LookAheadSeconds = 0.6f, JumpLeadSeconds = 0.22f, DashLeadSeconds = 0.1f;

    /// <summary>Seconds that an attack of the hero takes.</summary>
    private const float AttackSeconds = 0.4f;

    /// <summary>Range, to each side, of enemies that explode after their death.</summary>
    private const float ExplosionRange = 4.2f;

    /// <summary>Estimated speed of enemies that leap at the hero, in units per second.</summary>
    private const float LeapSpeed = 7;

    /// <summary>Attacks lower than this can be jumped over.</summary>
    private const float JumpHeight = 1.6f;

    /// <summary>Half the hero's height.</summary>
    private const float HalfHeight = 0.9f;

    /// <summary>Half the hero's width.</summary>
    private const float HalfWidth = 0.8f;

    /// <summary>Hazards that appear below the hero: half their width, and the seconds for which the area is avoided.</summary>
    private const float HazardHalfWidth = 2, HazardSeconds = 1.2f;

    /// <summary>Size of the area around the hero in which projectiles are noticed.</summary>
    private static readonly Vector2 ProjectileSearchSize = new(6, 4);

    /// <summary>Seconds after an enemy's wind-up in which its projectiles are noticed immediately.</summary>
    private const float WindUpMemorySeconds = 2;

    /// <summary>Seconds after which the hero stops avoiding a lasting hazard and walks through it.</summary>
    private const float MaxAvoidanceSeconds = 3;

    /// <summary>Objects below this speed, in units per second, count as stationary.</summary>
    private const float StationarySpeed = 1;

    /// <summary>Minimum vertical fraction of a projectile's velocity. The hero can't walk out of the way of flatter ones.</summary>
    private const float MinSteepness = 0.4f;

    /// <summary>Safety distance around projectiles: about how far one flies until the hero has left the ground.</summary>
    private const float ProjectileMargin = 1.5f;

    /// <summary>Half the width of a ground eruption. It is safe between two of them.</summary>
    private const float EruptionHalfWidth = 0.45f;

    /// <summary>Reaction time in seconds, and the probability that the hero notices an attack at all.</summary>
    private const float ReactionSeconds = 0.25f, NoticeChance = 0.85f;

    private static readonly Collider[] OverlapResults = new Collider[48];

    private readonly HeroPerception _perception = new(hero);
    private readonly List<(float Position, float HalfWidth, double Until)> _hazardAreas = [];
    private readonly Dictionary<(EnemyController, AttackAction), TrackEntry> _handledActions = [];

    /// <summary>Last position and velocity of each projectile. Projectiles move in fixed steps, not in every frame.</summary>
    private readonly Dictionary<DamageController, Motion> _projectileMotions = [];

    /// <summary>Time of each enemy's last wind-up.</summary>
    private readonly Dictionary<BaseCharacterController, double> _lastWindUps = [];

    /// <summary>For each threat: when the hero can react to it, and when it was seen last.</summary>
    private readonly Dictionary<object, (double ReactFrom, double LastSeen)> _threats = [];

    /// <summary>Time until which an enemy's shot is expected.</summary>
    private double _aimedAtUntil;

    public float MoveInput { get; private set; }

    public bool IsAttackRequested { get; private set; }

    public bool IsJumpRequested { get; private set; }

    public SkillInput SkillInput { get; private set; }

    /// <summary>Whether no skill is ready, so that switching heroes would be better.</summary>
    public bool ShouldSwitchHero
    {
        get
        {
            for (var skill = SkillInput.Skill1; skill <= SkillInput.Skill4; skill++)
                if (hero.SkillController.GetSkill((int)skill) is { IsReady: true })
                    return false;
            return true;
        }
    }

    /// <summary>Decides the input for the next frame. Call once per frame.</summary>
    public void Update(IReadOnlyList<EnemyController> enemies)
    {
        var autoPlay = hero.AutoPlay;
        autoPlay.ReactionSeconds = 0;
        MoveInput = autoPlay.MoveInput;
        IsAttackRequested = autoPlay.IsAttackRequested;
        IsJumpRequested = autoPlay.IsJumpRequested;
        SkillInput = autoPlay.SkillInput;
        // Don't jump or attack in the air while an enemy is aiming: the hero couldn't dodge.
        if (_aimedAtUntil > World.Time.Now) (IsJumpRequested, IsAttackRequested) = (false, IsAttackRequested && hero.State.IsGrounded);
        // The auto-play decision is one frame old, so the hero may have jumped already.
        IsJumpRequested &= hero.State.IsGrounded || hero.Movement.PredictSecondsToTop() < DashLeadSeconds;
        if (hero.State.IsDead) return;
        // Dash to the next fight.
        if (MoveInput != 0 && hero.PlayerActionController.Dash.CanDash && _perception.FindEnemy(enemies) is null) SkillInput = SkillInput.Dash;
        if (FindNextThreat(enemies) is not { } threat) return;
        var (left, right) = (hero.Position2D.X - threat.Left + HalfWidth, threat.Right - hero.Position2D.X + HalfWidth);
        var side = _perception.HasSpace(-1) && (left <= right || !_perception.HasSpace(1)) ? -1 : 1;
        var walkSeconds = threat.IsHoming ? 0 : (side < 0 ? left : right) / hero.Stats.MoveSpeed.Value;
        // There is enough time for another attack.
        if (walkSeconds < threat.SecondsToHit - AttackSeconds) return;
        (MoveInput, IsAttackRequested, IsJumpRequested, SkillInput) = (threat.IsHoming ? MoveInput : side, false, false, SkillInput.None);
        if (!threat.IsHoming && walkSeconds <= threat.SecondsToHit) return;
        if (threat.Top < JumpHeight && hero.State.IsGrounded) IsJumpRequested = threat.SecondsToHit < JumpLeadSeconds;
        else if (threat.IsLasting || threat.SecondsToHit < DashLeadSeconds)
            SkillInput = hero.PlayerActionController.Dash.CanDash ? SkillInput.Dash : threat.SecondsToHit < DashLeadSeconds ? GetUsableSkill()
                : SkillInput.None;
    }

    /// <summary>Returns a usable skill. The hero is invulnerable while it runs.</summary>
    private SkillInput GetUsableSkill()
    {
        for (var skill = SkillInput.Skill1; skill <= SkillInput.Skill4; skill++)
            if (hero.SkillController.CanUseSkill((int)skill) && (hero.State.IsGrounded || hero.SkillController.GetSkill((int)skill)!.CanUseInAir))
                return skill;
        return SkillInput.None;
    }

    /// <summary>Returns the first attack that would hit the hero at the current position.</summary>
    private Threat? FindNextThreat(IReadOnlyList<EnemyController> enemies)
    {
        Threat? nextThreat = null;
        foreach (var enemy in enemies)
        {
            var x = enemy.Position2D.X;
            if (enemy.State.IsDead && enemy.Object.Get<ExplodeOnDeath>().OrNull() is { IsAboutToExplode: true } burst && Notices(burst))
                Consider(new Threat(x - ExplosionRange, x + ExplosionRange, -9, 9, LookAheadSeconds / 2, IsLasting: true));
            if (enemy.State.IsDead || enemy.CurrentSkill?.Runner is not { CurrentAnimation: { } entry, Step: var step } || !Notices(entry)) continue;
            _lastWindUps[enemy] = World.Time.Now;
            foreach (var action in step.Actions)
                if (action is MeleeHit meleeHit) Consider(PredictMeleeHit(enemy, meleeHit, step, entry));
                else PredictHazards(enemy, action, entry);
        }
        _hazardAreas.RemoveAll(static area => area.Until < World.Time.Now);
        foreach (var (position, halfSize, until) in _hazardAreas)
            Consider(new Threat(position - halfSize, position + halfSize, 0, 9, (float)(until - World.Time.Now) / 2, IsLasting: true));
        var count = World.Collisions.OverlapBox(hero.Middle, ProjectileSearchSize, 0, OverlapResults);
        for (var i = 0; i < count; i++)
            if (OverlapResults[i].Object.Get<DamageController>() is { } projectile and not MeleeController
                && projectile.CanHit(hero)
                && Notices(projectile, projectile.Owner.OrNull())
                && World.Time.Now < _threats[projectile].ReactFrom + MaxAvoidanceSeconds)
                Consider(PredictProjectileHit(OverlapResults[i].Bounds, GetVelocity(projectile, OverlapResults[i].Bounds.Center)));
        return nextThreat;

        void Consider(Threat? candidate)
        {
            if (candidate is not { } threat) return;
            var (x, y) = (hero.Position2D.X, hero.Position2D.Y);
            if (threat.SecondsToHit is < 0 or > LookAheadSeconds || x < threat.Left - HalfWidth || x > threat.Right + HalfWidth || y > threat.Top
                || hero.HeadPosition.Y < threat.Bottom)
                return;
            if (nextThreat is null || threat.SecondsToHit < nextThreat.Value.SecondsToHit) nextThreat = threat with { Top = threat.Top - y };
        }
    }

    /// <summary>Predicts projectiles and hazards from an attack action that is still to come.</summary>
    private void PredictHazards(EnemyController enemy, AttackAction action, TrackEntry entry)
    {
        if (action is Shot && GetEventTime(enemy, action, entry, entry.Time) - entry.Time < LookAheadSeconds) _aimedAtUntil = World.Time.Now + DashLeadSeconds;
        if (action is not (Hazard { Position: not HazardPosition.Unit } or EffectRain or GroundEruptions) || !IsTriggeredNow(enemy, action, entry)) return;
        var until = World.Time.Now + HazardSeconds;
        if (action is GroundEruptions eruptions)
            foreach (var position in eruptions.GetPositionsX(enemy))
                _hazardAreas.Add((position, EruptionHalfWidth, until));
        else _hazardAreas.Add((hero.Position2D.X, HazardHalfWidth, until));
    }

    /// <param name="attacker">
    /// Owner of the projectile; null for other threats. If the hero has seen the owner aim, it notices the projectile
    /// immediately.
    /// </param>
    private bool Notices(object threat, BaseCharacterController? attacker = null)
    {
        var now = World.Time.Now;
        var (reactFrom, lastSeen) = _threats.GetValueOrDefault(threat, (0, double.NegativeInfinity));
        // Pooled objects are reused, so after a pause the same object is a new threat.
        if (now - lastSeen > ReactionSeconds)
            reactFrom = attacker != null && now < _lastWindUps.GetValueOrDefault(attacker, double.NegativeInfinity) + WindUpMemorySeconds ? now
                : RandNumber.Random01() < NoticeChance ? now + ReactionSeconds
                : double.PositiveInfinity;
        _threats[threat] = (reactFrom, now);
        return now >= reactFrom;
    }

    private bool IsTriggeredNow(EnemyController enemy, AttackAction action, TrackEntry entry)
    {
        if (entry.Time < GetEventTime(enemy, action, entry, 0) || _handledActions.GetValueOrDefault((enemy, action)) == entry) return false;
        _handledActions[(enemy, action)] = entry;
        return true;
    }

    /// <summary>Velocity in units per second.</summary>
    private Vector2 GetVelocity(DamageController projectile, Vector2 position)
    {
        var now = World.Time.Now;
        var previous = _projectileMotions.GetValueOrDefault(projectile);
        if (now > previous.Time + DashLeadSeconds) previous = new Motion(position, now, Vector2.Zero);
        else if (position != previous.Position) previous = new Motion(position, now, (position - previous.Position) / (float)(now - previous.Time));
        return (_projectileMotions[projectile] = previous).Velocity;
    }

    /// <summary>Predicts where and when a projectile hits the hero. Keeps a distance to almost stationary ones.</summary>
    private Threat? PredictProjectileHit(Area bounds, Vector2 velocity)
    {
        var (offset, halfSize, speed) = (hero.Middle - bounds.Center, bounds.Width / 2 + HalfHeight, velocity.Length());
        if (speed < StationarySpeed) return new Threat(bounds.Min.X - ProjectileMargin, bounds.Max.X + ProjectileMargin, bounds.Min.Y, bounds.Max.Y, 0);
        var (distanceAhead, missDistance) = (Vector2.Dot(offset, velocity) / speed, MathF.Abs(offset.X * velocity.Y - offset.Y * velocity.X) / speed);
        if (distanceAhead < 0 || missDistance > halfSize) return null;
        var (secondsToHit, steepness) = (Math.Max(0, distanceAhead - halfSize) / speed, MathF.Abs(velocity.Y) / speed);
        // Walk away from falling projectiles, jump over horizontal ones.
        if (steepness < MinSteepness) return new Threat(hero.Position2D.X - ProjectileMargin, hero.Position2D.X + ProjectileMargin, bounds.Min.Y, bounds.Max.Y,
            secondsToHit, IsHoming: true);
        var (position, width) = (bounds.Center.X + velocity.X * offset.Y / velocity.Y, halfSize / steepness - HalfWidth);
        return new Threat(position - width, position + width, -99, 99, secondsToHit);
    }

    /// <summary>Predicts the area and time of a melee hit.</summary>
    private Threat PredictMeleeHit(EnemyController enemy, MeleeHit meleeHit, AttackStep step, TrackEntry entry)
    {
        var (scale, side) = (enemy.Transform.LocalScale.X, enemy.Movement.FacingDirection);
        var root = meleeHit.SkeletonPart != "" && enemy.SkeletonAnimation.Part(meleeHit.SkeletonPart) is { } part ? part.Tip : enemy.Position2D;
        var (center, halfSize) = (root + meleeHit.Center * new Vector2(side, 1) * scale, meleeHit.Size * scale / 2);
        if (step.Actions.Exists(static action => action is AttackMovement { EndsAtTarget: true }))
        {
            // The enemy leaps at the hero's position, so moving or jumping doesn't help.
            var (position, leapSeconds) = (hero.Position2D.X, Math.Max(0, MathF.Abs(hero.Position2D.X - center.X) - halfSize.X) / LeapSpeed);
            return new Threat(position - halfSize.X, position + halfSize.X, -9, 99,
                Math.Max(0, GetEventTime(enemy, meleeHit, entry, 0) - entry.Time) + leapSeconds,
                IsHoming: true);
        }
        // The attack's own movement extends its range.
        var travel = Math.Min(4, (step.Advance is { } advance ? AttackRunner.TotalDistance(advance) : 0)
            + step.Actions.OfType<AttackMovement>().Sum(push => push.Forward is { } x ? AttackRunner.TotalDistance(x) : 0));
        var (left, right) = (center.X - halfSize.X - (side < 0 ? travel : 0), center.X + halfSize.X + (side > 0 ? travel : 0));
        return new Threat(left, right, center.Y - halfSize.Y, center.Y + halfSize.Y,
            GetEventTime(enemy, meleeHit, entry, entry.Time - DashLeadSeconds) - entry.Time);
    }

    /// <summary>Returns the time of the next animation event that triggers the attack action; infinity if there is none.</summary>
    private static float GetEventTime(EnemyController enemy, AttackAction action, TrackEntry entry, float minTime)
    {
        if (action.StartEvent == "") return entry.Time;
        foreach (var (time, eventName) in enemy.SkeletonAnimation.Data?.Events(entry.Name) ?? [])
            if (eventName == action.StartEvent && time >= minTime)
                return time;
        return float.PositiveInfinity;
    }

    private readonly record struct Motion(Vector2 Position, double Time, Vector2 Velocity);

    /// <param name="IsHoming">Whether the attack follows the hero, so that walking away doesn't help.</param>
    /// <param name="IsLasting">Whether the area stays dangerous. The hero has to leave it early, because a late dash would end inside.</param>
    private readonly record struct Threat(float Left, float Right, float Bottom, float Top, float SecondsToHit, bool IsHoming = false, bool IsLasting = false);
}
