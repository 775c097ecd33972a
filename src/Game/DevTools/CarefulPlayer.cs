using System.Numerics;

namespace Eightfold;

/// <summary>
/// AI for a hero that dodges attacks like an experienced player: it predicts when and where they hit, and walks, jumps
/// or dashes away if it notices them in time. Otherwise it attacks like auto-play. Shows whether a fight is fair.
/// </summary>
public sealed class CarefulPlayer(PlayerController hero) : IPlayerAIController
{
    /// <summary>Seconds: how far ahead attacks are predicted, how long before a hit the hero jumps, and how long before it the hero dashes.</summary>
    private const float Ahead = 0.6f, Hop = 0.22f, Late = 0.1f;

    /// <summary>Seconds that an attack of the hero takes.</summary>
    private const float Blow = 0.4f;

    /// <summary>Range, to each side, of enemies that explode after their death.</summary>
    private const float Burst = 4.2f;

    /// <summary>Estimated speed of enemies that leap at the hero, in units per second.</summary>
    private const float Leap = 7;

    /// <summary>Attacks lower than this can be jumped over.</summary>
    private const float Low = 1.6f;

    /// <summary>Half the hero's height.</summary>
    private const float Body = 0.9f;

    /// <inheritdoc cref="Body"/>
    private const float Half = 0.8f;

    /// <summary>Hazards that appear below the hero: half their width, and the seconds for which the area is avoided.</summary>
    private const float Mark = 2, Fuse = 1.2f;

    /// <summary>Size of the area around the hero in which projectiles are noticed.</summary>
    private static readonly Vector2 Around = new(6, 4);

    /// <summary>Seconds after an enemy's wind-up in which its projectiles are noticed at once.</summary>
    private const float Memory = 2;

    /// <summary>Seconds after which the hero stops avoiding a lasting hazard and walks through it.</summary>
    private const float Patience = 3;

    /// <summary>Objects below this speed, in units per second, count as stationary.</summary>
    private const float Slow = 1;

    /// <summary>Minimum vertical fraction of a projectile's velocity. The hero can't walk out of the way of flatter ones.</summary>
    private const float Steep = 0.4f;

    /// <summary>Safety distance around projectiles: about how far one flies until the hero has left the ground.</summary>
    private const float Flight = 1.5f;

    /// <summary>Half the width of a ground eruption. It is safe between two of them.</summary>
    private const float Grave = 0.45f;

    /// <summary>Reaction time in seconds, and the probability that the hero notices an attack at all.</summary>
    private const float Reaction = 0.25f, Attention = 0.85f;

    private static readonly Collider[] Met = new Collider[48];

    private readonly PlayerEyes _eyes = new(hero);
    private readonly List<(float Position, float HalfWidth, double Until)> _marks = [];
    private readonly Dictionary<(EnemyController, Cue), TrackEntry> _seen = [];

    /// <summary>Last position and velocity of each projectile. Projectiles move in fixed steps, not in every frame.</summary>
    private readonly Dictionary<DamageController, Motion> _flights = [];

    /// <summary>Time of each enemy's last wind-up.</summary>
    private readonly Dictionary<BaseCharacterController, double> _aims = [];

    /// <summary>For each threat: when the hero can react to it, and when it was seen last.</summary>
    private readonly Dictionary<object, (double ReactFrom, double LastSeen)> _threats = [];

    /// <summary>Until this time, an enemy is about to shoot.</summary>
    private double _aimedAtUntil;

    public float MoveInput { get; private set; }

    public bool IsAttack { get; private set; }

    public bool IsJump { get; private set; }

    public SkillInput SkillInput { get; private set; }

    /// <summary>Whether no skill is ready, so that switching heroes would be better.</summary>
    public bool WantsOther
    {
        get
        {
            for (var skill = SkillInput.Skill1; skill <= SkillInput.Skill4; skill++)
                if (hero.SkillController.GetSkillActive((int)skill) is { IsReady: true })
                    return false;
            return true;
        }
    }

    /// <summary>Decides the input for the next frame. Call once per frame.</summary>
    public void Look(IReadOnlyList<EnemyController> enemies)
    {
        var auto = hero.AutoController;
        auto.Hesitation = 0;
        (MoveInput, IsAttack, IsJump, SkillInput) = (auto.MoveInput, auto.IsAttack, auto.IsJump, auto.SkillInput);
        // Don't jump or attack in the air while an enemy is aiming: the hero couldn't dodge.
        if (_aimedAtUntil > World.Time.Now) (IsJump, IsAttack) = (false, IsAttack && hero.State.IsGrounded);
        // The auto-play decision is one frame old, so the hero may have jumped already.
        IsJump &= hero.State.IsGrounded || hero.Movement.GetWillBeTopPositionyTime() < Late;
        if (hero.State.IsDead) return;
        // Dash to the next fight.
        if (MoveInput != 0 && hero.PlayerActionController.Dash.CanDash && _eyes.FindEnemy(enemies) is null) SkillInput = SkillInput.Dash;
        if (Find(enemies) is not { } danger) return;
        var (left, right) = (hero.Position2D.X - danger.Left + Half, danger.Right - hero.Position2D.X + Half);
        var side = _eyes.HasRoom(-1) && (left <= right || !_eyes.HasRoom(1)) ? -1 : 1;
        var walk = danger.Follows ? 0 : (side < 0 ? left : right) / hero.Stat.MoveSpeed.Value;
        // There is enough time for another attack.
        if (walk < danger.Lead - Blow) return;
        (MoveInput, IsAttack, IsJump, SkillInput) = (danger.Follows ? MoveInput : side, false, false, SkillInput.None);
        if (!danger.Follows && walk <= danger.Lead) return;
        if (danger.Top < Low && hero.State.IsGrounded) IsJump = danger.Lead < Hop;
        else if (danger.Stays || danger.Lead < Late)
            SkillInput = hero.PlayerActionController.Dash.CanDash ? SkillInput.Dash : danger.Lead < Late ? AnySkill() : SkillInput.None;
    }

    /// <summary>Returns a usable skill. The hero is invulnerable while it runs.</summary>
    private SkillInput AnySkill()
    {
        for (var skill = SkillInput.Skill1; skill <= SkillInput.Skill4; skill++)
            if (hero.SkillController.CanUseSkill((int)skill) && (hero.State.IsGrounded || hero.SkillController.GetSkillActive((int)skill)!.CanUseInAir))
                return skill;
        return SkillInput.None;
    }

    /// <summary>Returns the first attack that would hit the hero at the current position.</summary>
    private Danger? Find(IReadOnlyList<EnemyController> enemies)
    {
        Danger? first = null;
        foreach (var enemy in enemies)
        {
            var x = enemy.Position2D.X;
            if (enemy.State.IsDead && enemy.Object.Get<BurstOnDead>().OrNull() is { IsTicking: true } burst && Notices(burst))
                Consider(new Danger(x - Burst, x + Burst, -9, 9, Ahead / 2, Stays: true));
            if (enemy.State.IsDead || enemy.Skill?.Strikes is not { Entry: { } entry, Step: var step } || !Notices(entry)) continue;
            _aims[enemy] = World.Time.Now;
            foreach (var cue in step.Cues)
                if (cue is Blow blow) Consider(Foresee(enemy, blow, step, entry));
                else Expect(enemy, cue, entry);
        }
        _marks.RemoveAll(static mark => mark.Until < World.Time.Now);
        foreach (var (place, half, until) in _marks) Consider(new Danger(place - half, place + half, 0, 9, (float)(until - World.Time.Now) / 2, Stays: true));
        var count = World.Collisions.OverlapBox(hero.Middle, Around, 0, Met);
        for (var i = 0; i < count; i++)
            if (Met[i].Object.Get<DamageController>() is { } harm and not MeleeController
                && harm.CanHit(hero)
                && Notices(harm, harm.CharacterController.OrNull())
                && World.Time.Now < _threats[harm].ReactFrom + Patience)
                Consider(Follow(Met[i].Bounds, SpeedOf(harm, Met[i].Bounds.Center)));
        return first;

        void Consider(Danger? seen)
        {
            if (seen is not { } danger) return;
            var (x, y) = (hero.Position2D.X, hero.Position2D.Y);
            if (danger.Lead is < 0 or > Ahead || x < danger.Left - Half || x > danger.Right + Half || y > danger.Top || hero.Head.Y < danger.Bottom) return;
            if (first is null || danger.Lead < first.Value.Lead) first = danger with { Top = danger.Top - y };
        }
    }

    /// <summary>Predicts projectiles and hazards from an attack action that is still to come.</summary>
    private void Expect(EnemyController enemy, Cue cue, TrackEntry entry)
    {
        if (cue is Shot && TimeOf(enemy, cue, entry, entry.Time) - entry.Time < Ahead) _aimedAtUntil = World.Time.Now + Late;
        if (cue is not (Hazard { At: not HazardPlace.Unit } or Rain or Graves) || !Passed(enemy, cue, entry)) return;
        var until = World.Time.Now + Fuse;
        if (cue is Graves graves)
            foreach (var place in graves.Places(enemy))
                _marks.Add((place, Grave, until));
        else _marks.Add((hero.Position2D.X, Mark, until));
    }

    /// <param name="by">Attacker. The hero notices its projectiles at once after seeing it aim.</param>
    private bool Notices(object threat, BaseCharacterController? by = null)
    {
        var now = World.Time.Now;
        var (from, lastSeen) = _threats.GetValueOrDefault(threat, (0, double.NegativeInfinity));
        // Pooled objects are reused, so after a pause the same object is a new threat.
        if (now - lastSeen > Reaction)
            from = by != null && now < _aims.GetValueOrDefault(by, double.NegativeInfinity) + Memory ? now
                : RandNumber.Random01() < Attention ? now + Reaction
                : double.PositiveInfinity;
        _threats[threat] = (from, now);
        return now >= from;
    }

    private bool Passed(EnemyController enemy, Cue cue, TrackEntry entry)
    {
        if (entry.Time < TimeOf(enemy, cue, entry, 0) || _seen.GetValueOrDefault((enemy, cue)) == entry) return false;
        _seen[(enemy, cue)] = entry;
        return true;
    }

    /// <summary>Velocity in units per second.</summary>
    private Vector2 SpeedOf(DamageController harm, Vector2 place)
    {
        var now = World.Time.Now;
        var last = _flights.GetValueOrDefault(harm);
        if (now > last.At + Late) last = new Motion(place, now, Vector2.Zero);
        else if (place != last.Place) last = new Motion(place, now, (place - last.Place) / (float)(now - last.At));
        return (_flights[harm] = last).Speed;
    }

    /// <summary>Predicts where and when a projectile hits the hero. Keeps a distance to almost stationary ones.</summary>
    private Danger? Follow(Area bounds, Vector2 speed)
    {
        var (way, half, fast) = (hero.Middle - bounds.Center, bounds.Width / 2 + Body, speed.Length());
        if (fast < Slow) return new Danger(bounds.Min.X - Flight, bounds.Max.X + Flight, bounds.Min.Y, bounds.Max.Y, 0);
        var (near, miss) = (Vector2.Dot(way, speed) / fast, MathF.Abs(way.X * speed.Y - way.Y * speed.X) / fast);
        if (near < 0 || miss > half) return null;
        var (lead, steepness) = (Math.Max(0, near - half) / fast, MathF.Abs(speed.Y) / fast);
        // Walk away from falling projectiles, jump over horizontal ones.
        if (steepness < Steep) return new Danger(hero.Position2D.X - Flight, hero.Position2D.X + Flight, bounds.Min.Y, bounds.Max.Y, lead, Follows: true);
        var (place, width) = (bounds.Center.X + speed.X * way.Y / speed.Y, half / steepness - Half);
        return new Danger(place - width, place + width, -99, 99, lead);
    }

    /// <summary>Predicts the area and time of a melee hit.</summary>
    private Danger Foresee(EnemyController enemy, Blow blow, AttackStep step, TrackEntry entry)
    {
        var (scale, side) = (enemy.Transform.LocalScale.X, enemy.Movement.DirX);
        var root = blow.From != "" && enemy.SkeletonAnimation.Part(blow.From) is { } part ? part.Tip : enemy.Position2D;
        var (center, half) = (root + blow.Center * new Vector2(side, 1) * scale, blow.Size * scale / 2);
        if (step.Cues.Exists(static cue => cue is Push { IsAimed: true }))
        {
            // The enemy leaps at the hero's position, so moving or jumping doesn't help.
            var (place, flight) = (hero.Position2D.X, Math.Max(0, MathF.Abs(hero.Position2D.X - center.X) - half.X) / Leap);
            return new Danger(place - half.X, place + half.X, -9, 99, Math.Max(0, TimeOf(enemy, blow, entry, 0) - entry.Time) + flight, Follows: true);
        }
        // The attack's own movement extends its range.
        var travel = Math.Min(4, (step.Advance is { } advance ? StrikePlayer.Length(advance) : 0)
            + step.Cues.OfType<Push>().Sum(push => push.X is { } x ? StrikePlayer.Length(x) : 0));
        var (left, right) = (center.X - half.X - (side < 0 ? travel : 0), center.X + half.X + (side > 0 ? travel : 0));
        return new Danger(left, right, center.Y - half.Y, center.Y + half.Y, TimeOf(enemy, blow, entry, entry.Time - Late) - entry.Time);
    }

    /// <summary>Returns the time of the next animation event that triggers the attack action; infinity if there is none.</summary>
    private static float TimeOf(EnemyController enemy, Cue cue, TrackEntry entry, float minTime)
    {
        if (cue.On == "") return entry.Time;
        foreach (var (time, moment) in enemy.SkeletonAnimation.Data?.Events(entry.Name) ?? [])
            if (moment == cue.On && time >= minTime)
                return time;
        return float.PositiveInfinity;
    }

    private readonly record struct Motion(Vector2 Place, double At, Vector2 Speed);

    /// <param name="Follows">Whether the attack follows the hero, so that walking away doesn't help.</param>
    /// <param name="Stays">Whether the area stays dangerous. The hero has to leave it early, because a late dash would end inside.</param>
    private readonly record struct Danger(float Left, float Right, float Bottom, float Top, float Lead, bool Follows = false, bool Stays = false);
}
