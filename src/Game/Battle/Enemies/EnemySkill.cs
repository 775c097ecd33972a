using System.Numerics;

namespace Eightfold;

/// <summary>
/// Attack or skill of an enemy. Its attack steps define what happens; its row in the skill table defines cooldown,
/// range and damage. Skills with special behaviour have their own subclass.
/// </summary>
public class EnemySkill
{
    /// <summary>
    /// Distance that a lunge leaves between the front of the enemy's body and the target's centre, and the maximum
    /// distance between their centres.
    /// </summary>
    private const float Air = 0.75f, MostRoom = 1.75f;

    private double _readyAt;

    /// <summary>Whether all minions that the skill may summon were alive when it ended.</summary>
    private bool _isFull;

    /// <summary>Health lost since the skill began, as a fraction of the maximum.</summary>
    private float _lost;

    /// <summary>Number of the skill in AI tables and in the skill table; 0 is the basic attack.</summary>
    public int Slot { get; set; }

    /// <summary>Lowest difficulty at which this version of the skill is used.</summary>
    public DifficultLevel Mode { get; set; } = DifficultLevel.Normal;

    /// <summary>Mode of the enemy in which the skill is available.</summary>
    public SkillMode In { get; set; }

    /// <summary>Health fraction at or below which the skill is available: one value, or one for each difficulty.</summary>
    public List<float> From { get; } = [1];

    /// <summary>
    /// Health fractions at which the skill is used once each. If this is empty, it can be used repeatedly. A hit that
    /// crosses several of them triggers the skill once.
    /// </summary>
    public List<float> At { get; } = [];

    /// <summary>Number of health fractions in <see cref="At"/> that have triggered the skill.</summary>
    public int Stage { get; private set; }

    /// <summary>Whether clones of the enemy can't use the skill.</summary>
    public bool IsOwn { get; set; }

    /// <summary>Whether the skill is only used against a target behind the enemy.</summary>
    public bool IsBackwards { get; set; }

    /// <summary>Whether the skill is also used in response to a hit, before that staggers the enemy.</summary>
    public bool IsEvasion { get; set; }

    /// <summary>Whether the skill interrupts the current one as soon as a hit makes it available.</summary>
    public bool IsUrgent { get; set; }

    /// <summary>Whether a developer has disabled the skill until the next spawn.</summary>
    public bool IsOff { get; set; }

    /// <summary>Minimum distance from the walls on both sides.</summary>
    public float Room { get; set; }

    /// <summary>Minimum distance from the wall in front. It grows with the size of elites.</summary>
    public float RoomAhead { get; set; }

    /// <summary>
    /// Health loss that interrupts the skill, as a fraction of the maximum: one value, or one for each difficulty. See
    /// <see cref="StepEnd.Loss"/>.
    /// </summary>
    public List<float> Breaks { get; } = [];

    /// <summary>Whether the cooldown begins at the skill's start instead of its end.</summary>
    public bool RestsFromStart { get; set; }

    /// <summary>
    /// Whether the cooldown begins again when one of the summoned minions dies. This applies if all of them were alive
    /// at the skill's end.
    /// </summary>
    public bool RestsFromDeath { get; set; }

    /// <summary>Attack steps, played one after the other.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <summary>Table values for the current spawn. Null disables the skill.</summary>
    public InfoSkill? Info { get; private set; }

    public bool IsUnderway => Enemy.Skill == this;

    /// <summary>Whether the attack's warning has been shown, after which only a knockback interrupts it.</summary>
    public bool IsCommitted => Strikes.IsCommitted;

    internal bool Shoots => Steps.Exists(static step => step.Cues.Exists(static cue => cue is Shot));

    internal bool IsRested => World.Time.Now + Enemy.Impatience >= _readyAt;

    /// <summary>Attack steps of the next use.</summary>
    protected virtual List<AttackStep> Deeds => Steps;

    /// <summary>All lists of attack steps from which <see cref="Deeds"/> chooses.</summary>
    protected virtual IEnumerable<List<AttackStep>> EveryDeed => [Steps];

    protected EnemyController Enemy { get; private set; } = null!;

    protected internal StrikePlayer Strikes { get; private set; } = null!;

    /// <summary>Whether the enemy's mode and health allow the skill.</summary>
    private bool IsForNow => (In == SkillMode.Any || In == SkillMode.Second == Enemy.IsInSecondMode)
        && (At.Count == 0 ? Enemy.Stat.Health.Percent <= From.ForThisDifficulty() : StageNow() > Stage);

    private bool IsInVain => Steps.Exists(static step => step.Cues.Exists(static cue => cue.IsInVain));

    /// <summary>Called once for each enemy object, not for each spawn.</summary>
    public virtual void Init(EnemyController enemy)
    {
        Enemy = enemy;
        Strikes = new StrikePlayer(enemy, enemy)
        {
            Blade = enemy.Object.GetInChildren<MeleeController>(includeInactive: true),
            Track = Slot == 0 ? SpineController.AttackTrack : SpineController.SkillTrack,
            Landed = OnHit, Over = Finish,
        };
        foreach (var deed in EveryDeed)
        {
            Glint.Put(deed, deed.SelectMany(step => step.Cues).OfType<Grip>().FirstOrDefault());
            foreach (var cue in deed.SelectMany(step => step.Cues)) cue.Dress(Prepare);
        }
        if (RestsFromDeath) BattleSignals.KillEnemy.Listen(enemy, _ => Miss());
    }

    /// <summary>Preloads an effect, so that its first use doesn't cause a stutter.</summary>
    private static string Prepare(string effect, int copies)
    {
        if (effect != "" && World.Assets.Template(effect) is { } template) SmartPool.Instance.Preload(template, copies);
        return effect;
    }

    /// <summary>Resets the skill for a new spawn.</summary>
    public virtual void Renew(InfoSkill? info) => (Info, _readyAt, Stage, _isFull, IsOff) = (info, 0, 0, false, false);

    /// <summary>Whether the skill can be used now, at any distance from the target.</summary>
    public virtual bool CanCast() =>
        !IsOff && Info is not null && IsRested && IsForNow && !(IsOwn && Enemy.IsDouble) && !IsInVain && (Room == 0 && RoomAhead == 0 || HasRoom());

    /// <summary>Whether a target is in range.</summary>
    /// <param name="way">Offset from the enemy to the target.</param>
    public virtual bool IsInRange(Vector2 way) => Info is { } info && way.Length() is var distance && distance >= info.MinRange && distance <= info.MaxRange;

    public virtual void Cast()
    {
        if (RestsFromStart) Rest();
        (_lost, Stage) = (0, StageNow());
        (Strikes.Aim, Strikes.Speed) = (Enemy.Target, Info is { IsAttack: true } ? Enemy.Stat.AttackSpeed.Value : 1);
        var room = Math.Min(Air + (Enemy.LinksHelper.AnimationCollider.OrNull()?.Size.X ?? 0) / 2, MostRoom) * Enemy.Transform.LocalScale.X;
        Strikes.Room = Slot == 0 ? Math.Max(room, Enemy.NearestPlace) : room;
        Strikes.Play(Deeds, Slot, Info?.Duration ?? 0);
    }

    /// <summary>Interrupts the skill.</summary>
    public void Stop()
    {
        Enemy.Movement.ClearListForceOnCollide(ForceType.X);
        Strikes.Break();
    }

    /// <inheritdoc cref="StrikePlayer.OnEveryFrame"/>
    internal virtual void OnEveryFrame()
    {
        // The player may have switched heroes.
        Strikes.Aim = Enemy.Target;
        Strikes.OnEveryFrame();
    }

    internal void HandleEvent(TrackEntry entry, string name)
    {
        if (Strikes.Handle(entry, name)) Happen(name);
    }

    internal void CompleteAnimation(TrackEntry entry) => Strikes.Complete(entry);

    internal void EndAnimation(TrackEntry entry) => Strikes.Leave(entry);

    internal void Meet(StepEnd what) => Strikes.Meet(what);

    /// <summary>Called when the enemy loses health, even while another skill or none is in use.</summary>
    internal virtual void Lose(float share)
    {
        _lost += share;
        if (Breaks.Count > 0 && _lost >= Breaks.ForThisDifficulty() && IsUnderway) Meet(StepEnd.Loss);
        // Staggered enemies can use the skill, stunned or frozen ones can't.
        var isHeld = Enemy.IsStunned() && Enemy.HitReaction.IsOver;
        if (IsUrgent && !IsUnderway && !isHeld && !Enemy.IsShowTime && Enemy.State.IsGrounded && CanCast()) Enemy.Cast(this);
    }

    /// <summary>Called for each event of the skill's animations.</summary>
    protected virtual void Happen(string name) { }

    /// <summary>Called when the skill hits. This can also happen after its end, for example by a projectile.</summary>
    protected virtual void OnHit(BaseCharacterController target) { }

    /// <summary>Called when the skill has ended or was interrupted, to release what it holds.</summary>
    protected virtual void End() { }

    private bool HasRoom()
    {
        var ((left, right), place) = (Terrain.Walls(Enemy), Enemy.Position2D.X);
        var ahead = Enemy.State.FlipChar ? place - left : right - place;
        return place - left > Room && right - place > Room && ahead > RoomAhead * Enemy.Transform.LocalScale.X;
    }

    private int StageNow()
    {
        var stage = 0;
        foreach (var share in At)
            if (Enemy.Stat.Health.Percent <= share)
                stage++;
        return stage;
    }

    /// <summary>Starts the cooldown. The random factor keeps equal enemies from attacking in sync.</summary>
    private void Rest() => _readyAt = World.Time.Now + (Info?.TimeCooldown ?? 0) * RandNumber.Random(0.7f, 1.3f);

    /// <summary>Called when any enemy was killed. Starts the cooldown if it was one of the skill's minions.</summary>
    private void Miss()
    {
        if (!_isFull || IsInVain) return;
        _isFull = false;
        Rest();
    }

    private void Finish()
    {
        _isFull = RestsFromDeath && IsInVain;
        if (!RestsFromStart) Rest();
        Enemy.Free();
        End();
    }
}
