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
    private const float Blow = 0.5f;

    /// <summary>Who bursts when he is dead hurts so far to both sides.</summary>
    private const float Burst = 4.2f;

    /// <summary>Units a second of those who leap at him.</summary>
    private const float Leap = 7;

    /// <summary>So high he jumps.</summary>
    private const float Low = 1.6f;

    /// <summary>Half his width, with some air.</summary>
    private const float Half = 0.8f;

    /// <summary>What is put below him hurts so far to both sides, at most so many seconds later.</summary>
    private const float Mark = 2, Fuse = 1.2f;

    /// <summary>What flies is seen so far around him.</summary>
    private static readonly Vector2 Around = new(5, 2.6f);

    /// <summary>Units a second; slower things stand still.</summary>
    private const float Slow = 1;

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

    /// <summary>Where what flies was a frame ago.</summary>
    private readonly Dictionary<DamageController, Vector2> _places = [];

    /// <summary>What threatens him: when he can do something about it, and when it was there last.</summary>
    private readonly Dictionary<object, (double From, double Last)> _threats = [];

    public float MoveInput { get; private set; }

    public bool IsAttack { get; private set; }

    public bool IsJump { get; private set; }

    public SkillInput SkillInput { get; private set; }

    /// <summary>To be called before each frame.</summary>
    public void Look(IReadOnlyList<EnemyController> enemies)
    {
        var auto = hero.AutoController;
        (MoveInput, IsAttack, IsJump, SkillInput) = (auto.MoveInput, auto.IsAttack, auto.IsJump, auto.SkillInput);
        // What the other decided is a frame old: he has jumped already.
        IsJump &= hero.State.IsGrounded || hero.Movement.GetWillBeTopPositionyTime() < Late;
        if (hero.State.IsDead || Find(enemies) is not { } danger) return;
        var (left, right) = (hero.Position2D.X - danger.Left + Half, danger.Right - hero.Position2D.X + Half);
        var side = _eyes.HasRoom(-1) && (left <= right || !_eyes.HasRoom(1)) ? -1 : 1;
        var walk = (side < 0 ? left : right) / hero.Stat.MoveSpeed.Value;
        // There is time for another blow.
        if (walk < danger.Lead - Blow) return;
        (MoveInput, IsAttack, IsJump, SkillInput) = (side, false, false, SkillInput.None);
        if (walk <= danger.Lead + Late) return;
        if (danger.Top < Low) IsJump = danger.Lead < Hop;
        else if (danger.Lead < Late && hero.PlayerActionController.Dash.CanDash) SkillInput = SkillInput.Dash;
    }

    /// <summary>The first that would hit him where he stands.</summary>
    private Danger? Find(IReadOnlyList<EnemyController> enemies)
    {
        Danger? first = null;
        foreach (var enemy in enemies)
        {
            var x = enemy.Position2D.X;
            if (enemy.State.IsDead && enemy.Object.Get<BurstOnDead>().OrNull() is { IsTicking: true } burst && Notices(burst)) Fear(new Danger(x - Burst, x + Burst, -9, 9, Ahead / 2));
            if (enemy.State.IsDead || enemy.Skill?.Strikes is not { Entry: { } entry, Step: var step } || !Notices(entry)) continue;
            foreach (var cue in step.Cues)
                if (cue is Blow blow) Fear(Foresee(enemy, blow, step, entry));
                else if (cue is Hazard { At: not HazardPlace.Unit } or Rain && Passed(enemy, cue, entry)) _marks.Add((hero.Position2D.X, Mark, World.Time.Now + Fuse));
                else if (cue is Graves graves && Passed(enemy, cue, entry))
                    foreach (var place in graves.Places(enemy))
                        _marks.Add((place, Grave, World.Time.Now + Fuse));
        }
        _marks.RemoveAll(static mark => mark.Until < World.Time.Now);
        foreach (var (place, half, until) in _marks) Fear(new Danger(place - half, place + half, 0, 9, (float)(until - World.Time.Now) / 2));
        var count = World.Collisions.OverlapBox(hero.Middle, Around, 0, Met);
        for (var i = 0; i < count; i++)
            if (Met[i].Object.Get<DamageController>() is { } harm and not MeleeController && harm.CanHit(hero))
            {
                var (bounds, before) = (Met[i].Bounds, _places.GetValueOrDefault(harm, Met[i].Bounds.Center));
                _places[harm] = bounds.Center;
                if (Notices(harm)) Fear(Follow(bounds, (bounds.Center - before) / World.Time.Delta));
            }
        return first;

        void Fear(Danger danger)
        {
            var (x, y) = (hero.Position2D.X, hero.Position2D.Y);
            if (danger.Lead is < 0 or > Ahead || x < danger.Left - Half || x > danger.Right + Half || y > danger.Top || hero.Head.Y < danger.Bottom) return;
            if (first is null || danger.Lead < first.Value.Lead) first = danger with { Top = danger.Top - y };
        }
    }

    private bool Notices(object threat)
    {
        var now = World.Time.Now;
        var (from, last) = _threats.GetValueOrDefault(threat, (0, double.NegativeInfinity));
        // What comes out of a pool is another one each time.
        if (now - last > Reaction) from = RandNumber.Random01() < Attention ? now + Reaction : double.PositiveInfinity;
        _threats[threat] = (from, now);
        return now >= from;
    }

    private bool Passed(EnemyController enemy, Cue cue, TrackEntry entry)
    {
        if (entry.Time < TimeOf(enemy, cue, entry, 0) || _seen.GetValueOrDefault((enemy, cue)) == entry) return false;
        _seen[(enemy, cue)] = entry;
        return true;
    }

    /// <summary>Where something meets him that flies so fast; what hardly moves he keeps away from.</summary>
    private Danger Follow(Area bounds, Vector2 speed)
    {
        var (way, half) = (hero.Middle - bounds.Center, bounds.Width / 2);
        // Out of what comes down one walks, over what comes along the ground one jumps.
        if (speed.Y < -Slow && way.Y < 0) return new Danger(bounds.Center.X + speed.X * way.Y / speed.Y - half, bounds.Center.X + speed.X * way.Y / speed.Y + half, -99, 99, way.Y / speed.Y);
        return MathF.Abs(speed.X) > Slow && way.X * speed.X > 0
            ? new Danger(hero.Position2D.X - Flight, hero.Position2D.X + Flight, bounds.Min.Y, bounds.Max.Y, way.X / speed.X)
            : new Danger(bounds.Min.X - Flight, bounds.Max.X + Flight, bounds.Min.Y, bounds.Max.Y, 0);
    }

    /// <summary>Where a blow will land, and in how many seconds.</summary>
    private Danger Foresee(EnemyController enemy, Blow blow, AttackStep step, TrackEntry entry)
    {
        var (scale, side) = (enemy.Transform.LocalScale.X, enemy.Movement.DirX);
        var root = blow.From != "" && enemy.SkeletonAnimation.Part(blow.From) is { } part ? part.Tip : enemy.Position2D;
        var (center, half) = (root + blow.Center * new Vector2(side, 1) * scale, blow.Size * scale / 2);
        if (step.Cues.Exists(static cue => cue is Push { IsAimed: true }))
        {
            // It leaps at him, wherever he is.
            var (place, flight) = (hero.Position2D.X, MathF.Abs(hero.Position2D.X - center.X) / Leap);
            return new Danger(place - half.X, place + half.X, center.Y - half.Y, center.Y + half.Y, TimeOf(enemy, blow, entry, entry.Time - Late) - entry.Time + flight);
        }
        // What carries it along brings the blow nearer.
        var way = Math.Min(4, (step.Advance is { } advance ? StrikePlayer.Length(advance) : 0) + step.Cues.OfType<Push>().Sum(push => push.X is { } x ? StrikePlayer.Length(x) : 0));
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

    private readonly record struct Danger(float Left, float Right, float Bottom, float Top, float Lead);
}
