using System.Numerics;

namespace Eightfold;

/// <summary>
/// Plays a hero as somebody does who has met his enemies before: he knows when and where their blows land, and walks, jumps
/// or dashes out of them, if he notices them in time. Otherwise he strikes as heroes do by themselves. He shows whether a
/// fight is fair.
/// </summary>
public sealed class CarefulPlayer(PlayerController hero) : IPlayerAIController
{
    /// <summary>Seconds ahead for which he thinks, those in which he is off the ground, and those before a blow at which he dashes.</summary>
    private const float Ahead = 0.6f, Hop = 0.22f, Late = 0.1f;

    /// <summary>Seconds for which a blow of his own binds him.</summary>
    private const float Blow = 0.4f;

    /// <summary>Who bursts when he is dead hurts so far to both sides.</summary>
    private const float Burst = 4.2f;

    /// <summary>Units a second of those who leap at him.</summary>
    private const float Leap = 7;

    /// <summary>So high he jumps.</summary>
    private const float Low = 1.6f;

    /// <summary>Half his size, and half his width with some air.</summary>
    private const float Body = 0.9f;

    /// <inheritdoc cref="Body"/>
    private const float Half = 0.8f;

    /// <summary>What is put below him hurts so far to both sides, at most so many seconds later.</summary>
    private const float Mark = 2, Fuse = 1.2f;

    /// <summary>What flies is seen so far around him: almost to the edges of the picture.</summary>
    private static readonly Vector2 Around = new(6, 4);

    /// <summary>Seconds after a wind-up in which what it has thrown surprises nobody.</summary>
    private const float Memory = 2;

    /// <summary>Seconds after which he goes through what doesn't go away.</summary>
    private const float Patience = 3;

    /// <summary>Units a second; slower things stand still.</summary>
    private const float Slow = 1;

    /// <summary>What comes down less steeply than this meets him wherever he walks.</summary>
    private const float Steep = 0.4f;

    /// <summary>That far it gets before he is off the ground.</summary>
    private const float Flight = 1.5f;

    /// <summary>A grave is so wide to both sides; between two of them he is safe.</summary>
    private const float Grave = 0.45f;

    /// <summary>Seconds from what he sees to what he does about it, and the share of what threatens him that he sees at all.</summary>
    private const float Reaction = 0.25f, Attention = 0.85f;

    private static readonly Collider[] Met = new Collider[48];

    private readonly PlayerEyes _eyes = new(hero);
    private readonly List<(float Place, float Half, double Until)> _marks = [];
    private readonly Dictionary<(EnemyController, Cue), TrackEntry> _seen = [];

    /// <summary>Where what flies was when it moved last, and how fast. It moves in fixed steps, not with each frame.</summary>
    private readonly Dictionary<DamageController, Motion> _flights = [];

    /// <summary>When he saw somebody wind up last.</summary>
    private readonly Dictionary<BaseCharacterController, double> _aims = [];

    /// <summary>What threatens him: when he can do something about it, and when it was there last.</summary>
    private readonly Dictionary<object, (double From, double Last)> _threats = [];

    /// <summary>Until then somebody is about to shoot.</summary>
    private double _aimedAtUntil;

    public float MoveInput { get; private set; }

    public bool IsAttack { get; private set; }

    public bool IsJump { get; private set; }

    public SkillInput SkillInput { get; private set; }

    /// <summary>He has only his blade left: the other hero would do more.</summary>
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

    /// <summary>To be called before each frame.</summary>
    public void Look(IReadOnlyList<EnemyController> enemies)
    {
        var auto = hero.AutoController;
        auto.Hesitation = 0;
        (MoveInput, IsAttack, IsJump, SkillInput) = (auto.MoveInput, auto.IsAttack, auto.IsJump, auto.SkillInput);
        // Who aims shoots first; in the air nobody gets out of the way.
        if (_aimedAtUntil > World.Time.Now) (IsJump, IsAttack) = (false, IsAttack && hero.State.IsGrounded);
        // What the other decided is a frame old: he has jumped already.
        IsJump &= hero.State.IsGrounded || hero.Movement.GetWillBeTopPositionyTime() < Late;
        if (hero.State.IsDead) return;
        // Nobody strolls from one fight to the next.
        if (MoveInput != 0 && hero.PlayerActionController.Dash.CanDash && _eyes.FindEnemy(enemies) is null) SkillInput = SkillInput.Dash;
        if (Find(enemies) is not { } danger) return;
        var (left, right) = (hero.Position2D.X - danger.Left + Half, danger.Right - hero.Position2D.X + Half);
        var side = _eyes.HasRoom(-1) && (left <= right || !_eyes.HasRoom(1)) ? -1 : 1;
        var walk = danger.Follows ? 0 : (side < 0 ? left : right) / hero.Stat.MoveSpeed.Value;
        // There is time for another blow.
        if (walk < danger.Lead - Blow) return;
        (MoveInput, IsAttack, IsJump, SkillInput) = (danger.Follows ? MoveInput : side, false, false, SkillInput.None);
        if (!danger.Follows && walk <= danger.Lead) return;
        if (danger.Top < Low && hero.State.IsGrounded) IsJump = danger.Lead < Hop;
        else if (danger.Stays || danger.Lead < Late)
            SkillInput = hero.PlayerActionController.Dash.CanDash ? SkillInput.Dash : danger.Lead < Late ? AnySkill() : SkillInput.None;
    }

    /// <summary>While a skill runs nothing hurts him.</summary>
    private SkillInput AnySkill()
    {
        for (var skill = SkillInput.Skill1; skill <= SkillInput.Skill4; skill++)
            if (hero.SkillController.CanUseSkill((int)skill) && (hero.State.IsGrounded || hero.SkillController.GetSkillActive((int)skill)!.CanUseInAir))
                return skill;
        return SkillInput.None;
    }

    /// <summary>The first that would hit him where he stands.</summary>
    private Danger? Find(IReadOnlyList<EnemyController> enemies)
    {
        Danger? first = null;
        foreach (var enemy in enemies)
        {
            var x = enemy.Position2D.X;
            if (enemy.State.IsDead && enemy.Object.Get<BurstOnDead>().OrNull() is { IsTicking: true } burst && Notices(burst))
                Fear(new Danger(x - Burst, x + Burst, -9, 9, Ahead / 2, Stays: true));
            if (enemy.State.IsDead || enemy.Skill?.Strikes is not { Entry: { } entry, Step: var step } || !Notices(entry)) continue;
            _aims[enemy] = World.Time.Now;
            foreach (var cue in step.Cues)
                if (cue is Blow blow) Fear(Foresee(enemy, blow, step, entry));
                else Expect(enemy, cue, entry);
        }
        _marks.RemoveAll(static mark => mark.Until < World.Time.Now);
        foreach (var (place, half, until) in _marks) Fear(new Danger(place - half, place + half, 0, 9, (float)(until - World.Time.Now) / 2, Stays: true));
        var count = World.Collisions.OverlapBox(hero.Middle, Around, 0, Met);
        for (var i = 0; i < count; i++)
            if (Met[i].Object.Get<DamageController>() is { } harm and not MeleeController
                && harm.CanHit(hero)
                && Notices(harm, harm.CharacterController.OrNull())
                && World.Time.Now < _threats[harm].From + Patience)
                Fear(Follow(Met[i].Bounds, SpeedOf(harm, Met[i].Bounds.Center)));
        return first;

        void Fear(Danger? seen)
        {
            if (seen is not { } danger) return;
            var (x, y) = (hero.Position2D.X, hero.Position2D.Y);
            if (danger.Lead is < 0 or > Ahead || x < danger.Left - Half || x > danger.Right + Half || y > danger.Top || hero.Head.Y < danger.Bottom) return;
            if (first is null || danger.Lead < first.Value.Lead) first = danger with { Top = danger.Top - y };
        }
    }

    /// <summary>What will fly at him, fall on him or come up below him.</summary>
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

    /// <param name="by">Who has seen him aim knows what comes.</param>
    private bool Notices(object threat, BaseCharacterController? by = null)
    {
        var now = World.Time.Now;
        var (from, last) = _threats.GetValueOrDefault(threat, (0, double.NegativeInfinity));
        // What comes out of a pool is another one each time.
        if (now - last > Reaction)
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

    /// <summary>Units a second.</summary>
    private Vector2 SpeedOf(DamageController harm, Vector2 place)
    {
        var now = World.Time.Now;
        var last = _flights.GetValueOrDefault(harm);
        if (now > last.At + Late) last = new Motion(place, now, Vector2.Zero);
        else if (place != last.Place) last = new Motion(place, now, (place - last.Place) / (float)(now - last.At));
        return (_flights[harm] = last).Speed;
    }

    /// <summary>Where something meets him that flies so fast; what hardly moves he keeps away from.</summary>
    private Danger? Follow(Area bounds, Vector2 speed)
    {
        var (way, half, fast) = (hero.Middle - bounds.Center, bounds.Width / 2 + Body, speed.Length());
        if (fast < Slow) return new Danger(bounds.Min.X - Flight, bounds.Max.X + Flight, bounds.Min.Y, bounds.Max.Y, 0);
        var (near, miss) = (Vector2.Dot(way, speed) / fast, MathF.Abs(way.X * speed.Y - way.Y * speed.X) / fast);
        if (near < 0 || miss > half) return null;
        var (lead, steepness) = (Math.Max(0, near - half) / fast, MathF.Abs(speed.Y) / fast);
        // Out of what comes down one walks, over what comes along the ground one jumps.
        if (steepness < Steep) return new Danger(hero.Position2D.X - Flight, hero.Position2D.X + Flight, bounds.Min.Y, bounds.Max.Y, lead, Follows: true);
        var (place, width) = (bounds.Center.X + speed.X * way.Y / speed.Y, half / steepness - Half);
        return new Danger(place - width, place + width, -99, 99, lead);
    }

    /// <summary>Where a blow will land, and in how many seconds.</summary>
    private Danger Foresee(EnemyController enemy, Blow blow, AttackStep step, TrackEntry entry)
    {
        var (scale, side) = (enemy.Transform.LocalScale.X, enemy.Movement.DirX);
        var root = blow.From != "" && enemy.SkeletonAnimation.Part(blow.From) is { } part ? part.Tip : enemy.Position2D;
        var (center, half) = (root + blow.Center * new Vector2(side, 1) * scale, blow.Size * scale / 2);
        if (step.Cues.Exists(static cue => cue is Push { IsAimed: true }))
        {
            // It leaps at him, wherever he is, and over whoever jumps.
            var (place, flight) = (hero.Position2D.X, Math.Max(0, MathF.Abs(hero.Position2D.X - center.X) - half.X) / Leap);
            return new Danger(place - half.X, place + half.X, -9, 99, Math.Max(0, TimeOf(enemy, blow, entry, 0) - entry.Time) + flight, Follows: true);
        }
        // What carries it along brings the blow nearer.
        var way = Math.Min(4, (step.Advance is { } advance ? StrikePlayer.Length(advance) : 0)
            + step.Cues.OfType<Push>().Sum(push => push.X is { } x ? StrikePlayer.Length(x) : 0));
        var (left, right) = (center.X - half.X - (side < 0 ? way : 0), center.X + half.X + (side > 0 ? way : 0));
        return new Danger(left, right, center.Y - half.Y, center.Y + half.Y, TimeOf(enemy, blow, entry, entry.Time - Late) - entry.Time);
    }

    /// <summary>When its next event comes in an animation.</summary>
    private static float TimeOf(EnemyController enemy, Cue cue, TrackEntry entry, float from)
    {
        if (cue.On == "") return entry.Time;
        foreach (var (time, moment) in enemy.SkeletonAnimation.Data?.Events(entry.Name) ?? [])
            if (moment == cue.On && time >= from)
                return time;
        return float.PositiveInfinity;
    }

    private readonly record struct Motion(Vector2 Place, double At, Vector2 Speed);

    /// <param name="Follows">Nobody can walk out of it.</param>
    /// <param name="Stays">A place to leave in time: a dash at its moment would end in it.</param>
    private readonly record struct Danger(float Left, float Right, float Bottom, float Top, float Lead, bool Follows = false, bool Stays = false);
}
