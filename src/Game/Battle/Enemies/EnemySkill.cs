using System.Numerics;

namespace Eightfold;

/// <summary>
/// Something that an enemy can do. Its steps say how, its row how often, how near and how hard. Who does something that
/// steps can't say has a class of his own.
/// </summary>
public class EnemySkill
{
    /// <summary>What a lunge leaves between the front of its body and the middle of its foe.</summary>
    private const float Air = 0.75f, MostRoom = 1.75f;

    private double _readyAt;

    /// <summary>All whom it may call were there at its end.</summary>
    private bool _isFull;

    /// <summary>What it has lost since the skill began, as a share of its health.</summary>
    private float _lost;

    /// <summary>The number by which it is cast, and of its row; 0 is the attack that every enemy has.</summary>
    public int Slot { get; set; }

    /// <summary>The difficulty from which on it is like this.</summary>
    public DifficultLevel Mode { get; set; } = DifficultLevel.Normal;

    /// <summary>Only in one of its owner's modes.</summary>
    public SkillMode In { get; set; }

    /// <summary>The share of its health from which downwards it is used: one number, or one for each difficulty.</summary>
    public List<float> From { get; } = [1];

    /// <summary>
    /// The shares of its health at which it comes, once each, where it isn't for all the time below one. Who is taken over
    /// several by one blow does it once.
    /// </summary>
    public List<float> At { get; } = [];

    /// <summary>How many of <see cref="At"/> are behind it.</summary>
    public int Stage { get; private set; }

    /// <summary>Only the true one can do it, none of its doubles.</summary>
    public bool IsOwn { get; set; }

    /// <summary>Only at who has got behind it.</summary>
    public bool IsBackwards { get; set; }

    /// <summary>It also comes with a blow, before that shakes its owner.</summary>
    public bool IsEvasion { get; set; }

    /// <summary>It waits for nothing that its owner is about: the blow that makes it ready brings it.</summary>
    public bool IsUrgent { get; set; }

    /// <summary>Developers have switched it off for this life.</summary>
    public bool IsOff { get; set; }

    /// <summary>No wall may be so near to it, on either side.</summary>
    public float Room { get; set; }

    /// <summary>No wall may be so near ahead of it; elites need as much more as they are larger.</summary>
    public float RoomAhead { get; set; }

    /// <summary>
    /// Who loses such a share of its health meanwhile has to leave off: one number, or one for each difficulty. See
    /// <see cref="StepEnd.Loss"/>.
    /// </summary>
    public List<float> Breaks { get; } = [];

    /// <summary>It has to be waited for since its beginning, not its end.</summary>
    public bool RestsFromStart { get; set; }

    /// <summary>Once all are there whom it may call, it has to be waited for since one of them is dead.</summary>
    public bool RestsFromDeath { get; set; }

    /// <summary>They flow on from each other.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <summary>Its numbers in this life. Without any it can't be used.</summary>
    public InfoSkill? Info { get; private set; }

    public bool IsUnderway => Enemy.Skill == this;

    /// <summary>It has drawn back, and only force stops it now.</summary>
    public bool IsCommitted => Strikes.IsCommitted;

    internal bool Shoots => Steps.Exists(static step => step.Cues.Exists(static cue => cue is Shot));

    internal bool IsRested => World.Time.Now + Enemy.Impatience >= _readyAt;

    /// <summary>What it does this time.</summary>
    protected virtual List<AttackStep> Deeds => Steps;

    /// <summary>All that it may do this time or another.</summary>
    protected virtual IEnumerable<List<AttackStep>> EveryDeed => [Steps];

    protected EnemyController Enemy { get; private set; } = null!;

    protected internal StrikePlayer Strikes { get; private set; } = null!;

    /// <summary>Its owner is in the mode for it, and has lost enough.</summary>
    private bool IsForNow => (In == SkillMode.Any || In == SkillMode.Second == Enemy.IsInSecondMode)
        && (At.Count == 0 ? Enemy.Stat.Health.Percent <= From.ForThisDifficulty() : StageNow() > Stage);

    private bool IsInVain => Steps.Exists(static step => step.Cues.Exists(static cue => cue.IsInVain));

    /// <summary>Once for each enemy.</summary>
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

    /// <summary>What it shows is read and painted before the first blow.</summary>
    private static string Prepare(string effect, int copies)
    {
        if (effect != "" && World.Assets.Template(effect) is { } template) SmartPool.Instance.Preload(template, copies);
        return effect;
    }

    /// <summary>Another life begins.</summary>
    public virtual void Renew(InfoSkill? info) => (Info, _readyAt, Stage, _isFull, IsOff) = (info, 0, 0, false, false);

    /// <summary>It is rested. Asking costs nothing.</summary>
    public virtual bool CanCast() =>
        !IsOff && Info is not null && IsRested && IsForNow && !(IsOwn && Enemy.IsDouble) && !IsInVain && (Room == 0 && RoomAhead == 0 || HasRoom());

    /// <summary>Whether somebody can be reached.</summary>
    /// <param name="way">To him.</param>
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

    /// <summary>Something has put an end to it.</summary>
    public void Stop()
    {
        Enemy.Movement.ClearListForceOnCollide(ForceType.X);
        Strikes.Break();
    }

    /// <inheritdoc cref="StrikePlayer.OnEveryFrame"/>
    internal virtual void OnEveryFrame()
    {
        // Another hero may have come in for him.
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

    /// <summary>A hit has taken such a share of its health, whatever it is doing.</summary>
    internal virtual void Lose(float share)
    {
        _lost += share;
        if (Breaks.Count > 0 && _lost >= Breaks.ForThisDifficulty() && IsUnderway) Meet(StepEnd.Loss);
        // Who reels from the blow can, but nobody who is stunned or stands in ice.
        var isHeld = Enemy.IsStunned() && Enemy.HitReaction.IsOver;
        if (IsUrgent && !IsUnderway && !isHeld && !Enemy.IsShowTime && Enemy.State.IsGrounded && CanCast()) Enemy.Cast(this);
    }

    /// <summary>An event of its animations.</summary>
    protected virtual void Happen(string name) { }

    /// <summary>One of its hits has landed, be it after its end.</summary>
    protected virtual void OnHit(BaseCharacterController target) { }

    /// <summary>It is over, however it ended: whatever it held, it gives back here.</summary>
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

    /// <summary>Two of a kind don't strike in step.</summary>
    private void Rest() => _readyAt = World.Time.Now + (Info?.TimeCooldown ?? 0) * RandNumber.Random(0.7f, 1.3f);

    /// <summary>Somebody is dead, maybe one of those whom it has called.</summary>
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
