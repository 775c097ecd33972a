using System.Numerics;

namespace Eightfold;

/// <summary>
/// Plays the attacks of a unit: a single step, or a sequence of steps. Animation events trigger the actions of each
/// step and the next step.
/// </summary>
/// <param name="damage">Provides the damage of the hits.</param>
public sealed class StrikePlayer(BaseCharacterController unit, IDamage damage)
{
    /// <summary>Distance ahead in which targets are looked for before a step moves the unit forward.</summary>
    private const float Sight = 5;

    /// <summary>Number of fixed steps by which a leap leads a running target.</summary>
    private const float Lead = 12;

    /// <summary>Event that is raised when the attack hits, in addition to the animation's events.</summary>
    public const string Hits = "hit";

    private static readonly List<DamageController> Found = [];
    private static readonly Hit[] Ahead = new Hit[8];

    /// <summary>How often each event has occurred in this step.</summary>
    private readonly List<(string EventName, int Times)> _past = [];
    private readonly List<MeleeController> _blades = [];
    private List<AttackStep>? _steps;
    private int _next;

    /// <summary>How often the sequence has been repeated.</summary>
    private int _rounds;
    private int _bladesInUse;
    private float _seconds;
    private double _until;
    private bool _isOn;

    /// <summary>Whether a step of the sequence has been played.</summary>
    private bool _hasBegun;

    public BaseCharacterController Unit => unit;

    public IDamage Damage => damage;

    /// <summary>Melee hitbox of the unit, or null.</summary>
    public MeleeController? Blade
    {
        get => _blades.Count == 0 ? null : _blades[0];
        init
        {
            if (value.OrNull() is { } blade) _blades.Add(blade);
        }
    }

    public int Track { get; init; } = SpineController.AttackTrack;

    public DamageSource Source { get; init; } = DamageSource.Attack;

    /// <summary>Distance kept between the unit and the target that a step moves it to.</summary>
    public float Room { get; set; } = 1.2f;

    /// <summary>Distance up to which a step reaches a target by extending its forward movement.</summary>
    public float Lunge { get; set; }

    /// <summary>Playback speed of the animations.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Overrides the muzzle position of the next shot. Null for the skeleton part that the shot names.</summary>
    public Func<Vector2?>? Muzzle { get; set; }

    /// <summary>Target of the attack, or null.</summary>
    public BaseCharacterController? Aim { get; set; }

    /// <summary>Position of the target when the step began.</summary>
    public Vector2 Mark { get; internal set; }

    /// <summary>The current or most recent step.</summary>
    public AttackStep Step { get; private set; } = null!;

    /// <summary>Animation of the current step.</summary>
    public TrackEntry? Entry { get; private set; }

    /// <summary>Index of the hit in <see cref="Damage"/> that the step deals.</summary>
    public int Index { get; private set; }

    /// <summary>The unit that was hit last.</summary>
    public BaseCharacterController? Prey { get; private set; }

    /// <summary>Whether the attack has hit since its first step.</summary>
    public bool HasHit { get; private set; }

    /// <summary>Whether only a knockback can still interrupt the attack.</summary>
    public bool IsCommitted { get; internal set; }

    /// <summary>Called when a hit lands, even after the attack has ended.</summary>
    public Action<BaseCharacterController>? Landed { get; set; }

    /// <summary>Called when a sequence of steps has ended or was interrupted.</summary>
    public Action? Over { get; set; }

    /// <summary>Horizontal distance that a leap has to cover, with a lead on a running target. Null without a target.</summary>
    internal float? WayToAim =>
        Aim.OrNull() is { } aim ? MathF.Abs(aim.Position2D.X - unit.Position2D.X) + Lead * MathF.Abs(aim.Movement.MoveInput.X) : null;

    /// <summary>Total distance of a movement curve.</summary>
    public static float Length(Curve push)
    {
        var way = 0f;
        for (var time = 0f; time < push.Length; time += (float)Clock.StepLength) way += push.At(time);
        return way;
    }

    /// <summary>Plays a sequence of steps.</summary>
    /// <param name="seconds">Duration of the steps that last as long as the skill's table row says.</param>
    public void Play(List<AttackStep> steps, int index, float seconds = 0)
    {
        (_steps, _seconds, Index) = (steps, seconds, index);
        (_next, _rounds, HasHit, _hasBegun) = (0, 0, false, false);
        GoOn();
    }

    /// <summary>Plays one step. Cancels the unit's previous animations without ending this step.</summary>
    public void Begin(AttackStep step, int index, bool isLoop = false)
    {
        Entry = null;
        LetGo();
        unit.SpineController.ClearTracks();
        if (step.IsBack) unit.ReversePlayerFlip();
        (Step, Index, _isOn, IsCommitted) = (step, index, true, false);
        _past.Clear();
        if (step.Sight != Vector2.Zero) Aim = Foes.Nearest(unit, step.Sight);
        if (Aim.OrNull() is { } aim) Mark = aim.Position2D;
        Entry = unit.SpineController.SetAnimation(Track, unit.State.FlipChar && step.Left != "" ? step.Left : step.Animation, isLoop);
        Entry.TimeScale = Speed;
        unit.ActiveGhostAnimate(step.IsGhostly);
        foreach (var blade in _blades) blade.Object.ActiveSelf = true;
        if (step.Advance is { } advance) unit.Movement.AddForceOverTime(advance, ForceType.X, unit.State.FlipChar, forceAmplifier: ShareOfWay(advance));
        Do("");
    }

    /// <summary>Deactivates the hitboxes and ends the actions of the step.</summary>
    public void End()
    {
        _isOn = false;
        LetGo();
        foreach (var blade in _blades) blade.Object.ActiveSelf = false;
        unit.ActiveGhostAnimate(false);
    }

    /// <summary>Interrupts the attack and removes its slash effects.</summary>
    public void Break()
    {
        HideTrack();
        if (_isOn) Finish();
    }

    public void HideTrack()
    {
        foreach (var blade in _blades) blade.HideTrack();
    }

    /// <summary>Must be called for each event of the unit's animations.</summary>
    /// <returns>Whether the event belongs to the animation of the step.</returns>
    public bool Handle(TrackEntry entry, string name)
    {
        if (entry != Entry) return false;
        if (!_isOn) return true;
        if (name is "hitstop" or "impact_attack_d")
            foreach (var blade in _blades) blade.Stop();
        if (name == Step.SwitchOn && HasHit) GoOn();
        else Do(name);
        return true;
    }

    /// <summary>Must be called when an animation of the unit has been played to its end.</summary>
    public void Complete(TrackEntry entry)
    {
        if (entry == Entry && !entry.Loop && _steps is not null) GoOn();
    }

    /// <summary>Must be called when an animation has left its track.</summary>
    public void Leave(TrackEntry entry)
    {
        if (entry == Entry && _steps is not null) Finish();
    }

    /// <summary>Must be called in each frame if steps are limited in time.</summary>
    public void OnEveryFrame()
    {
        if (!_isOn) return;
        foreach (var cue in Step.Cues) cue.Stay(this);
        if (_steps is not null && World.Time.Now >= _until) CutShort();
    }

    /// <summary>Ends the step early if the event is among its interrupts.</summary>
    public void Meet(StepEnd what)
    {
        if (_isOn && _steps is not null && (Step.Until & what) != 0) CutShort();
    }

    /// <summary>Ends and triggers the actions that are bound to an event.</summary>
    public void Do(string moment)
    {
        var (step, turn) = (Step, Count(moment));
        foreach (var cue in step.Cues)
            if (cue.Until == moment && moment != "")
                cue.End(this);
        for (var i = 0; i < step.Cues.Count && _isOn && Step == step; i++)
            if (step.Cues[i].On == moment && Fits(step.Cues[i].After) && IsTurn(step.Cues, i, turn))
                step.Cues[i].Do(this);
    }

    /// <summary>Makes the unit the attacker of all damage components in an object.</summary>
    /// <param name="part">Index of the damage data. Below 0 for the data of the step.</param>
    public void Arm(SceneObject thing, int part = -1)
    {
        thing.GetAllInChildren(Found, includeInactive: true);
        foreach (var hit in Found) Arm(hit, part);
        Found.Clear();
        if (thing.Get<SkillObjectController>().OrNull() is not { } controls) return;
        controls.CharacterController = unit;
        controls.RunEvent();
    }

    /// <summary>Plays an effect in the unit's scale and colour.</summary>
    internal SceneObject Show(string effect, Vector2 place, bool isLeft)
    {
        var shown = BattleFx.Instance.Play(effect, place, isLeft, unit.Color);
        shown.Transform.LocalScale *= unit.Transform.LocalScale.X;
        return shown;
    }

    internal void Arm(DamageController hit, int part)
    {
        (hit.IndexAttack, hit.DamageSource, hit.Color) = (part < 0 ? Index : part, Source, unit.Color);
        hit.SetController(unit);
        hit.SetDamage(damage);
        hit.Strike = this;
    }

    /// <summary>Returns the current target. A hero chooses a new one if the target is dead or has left the battle.</summary>
    [return: AliveOrNull]
    internal BaseCharacterController? Look()
    {
        if (Step.Sight != Vector2.Zero && Aim.OrNull() is not { State.IsDead: false, IsActive: true }) Aim = Foes.Nearest(unit, Step.Sight);
        return Aim.OrNull();
    }

    internal void Say() => unit.SoundController.OrNull()?.Play(Step.Sound);

    /// <param name="isAlong">Whether to add a hitbox to the active ones instead of replacing them.</param>
    internal MeleeController? TakeBlade(bool isAlong)
    {
        if (_blades.Count == 0) return null;
        if (!isAlong)
        {
            Say();
            for (; _bladesInUse > 0; _bladesInUse--) _blades[_bladesInUse - 1].End();
        }
        if (_bladesInUse == _blades.Count) _blades.Add(_blades[0].MakeTwin());
        return _blades[_bladesInUse++];
    }

    /// <summary>Deactivates the hitboxes once a target is grabbed. Otherwise they would hit it again on its way into the hand.</summary>
    internal void Sheathe()
    {
        foreach (var blade in _blades) blade.End();
    }

    internal void Land(BaseCharacterController target)
    {
        (Prey, HasHit) = (target, true);
        Landed?.Invoke(target);
        if (_isOn) Do(Hits);
        Meet(StepEnd.Hit);
    }

    private static bool IsTurn(List<Cue> cues, int cue, int turn)
    {
        var (place, count) = (-1, 0);
        for (var i = 0; i < cues.Count; i++)
        {
            if (cues[i].IsAlong || cues[i].On != cues[cue].On || cues[i].GetType() != cues[cue].GetType()) continue;
            if (i <= cue) place++;
            count++;
        }
        return place == Math.Min(turn, count - 1);
    }

    private bool Fits(StepCondition condition) => condition == StepCondition.Anything || condition == StepCondition.Hit == HasHit;

    /// <returns>Number of previous occurrences in this step.</returns>
    private int Count(string moment)
    {
        for (var i = 0; i < _past.Count; i++)
        {
            if (_past[i].EventName != moment) continue;
            _past[i] = (moment, _past[i].Times + 1);
            return _past[i].Times - 1;
        }
        _past.Add((moment, 1));
        return 0;
    }

    /// <summary>Stops the unit's forward movement and continues with the next step.</summary>
    private void CutShort()
    {
        unit.Movement.StopX();
        unit.Movement.ClearListForceOnCollide(ForceType.X);
        GoOn();
    }

    /// <summary>Starts the next step whose conditions are met, or ends the attack.</summary>
    private void GoOn()
    {
        if (_next > 0 && _steps![_next - 1].Times > _rounds + 1) (_next, _rounds) = (0, _rounds + 1);
        while (_next < _steps!.Count)
        {
            var step = _steps[_next++];
            if (!Fits(step.After)) continue;
            if (step.Where != StepPlace.Anywhere && step.Where == StepPlace.Ground != unit.State.IsGrounded) continue;
            if (step.IsInstead && _hasBegun) continue;
            if (step.IsChanged && unit.SpineController.Form == "") continue;
            if (step.Chance < 1 && RandNumber.Random01() >= step.Chance) continue;
            _until = step.Lasts == 0 ? double.PositiveInfinity : World.Time.Now + (step.Lasts > 0 ? step.Lasts : _seconds);
            _hasBegun = true;
            Begin(step, Index, isLoop: step.Lasts != 0);
            return;
        }
        Finish();
    }

    private void Finish()
    {
        var last = Entry;
        (_steps, Entry) = (null, null);
        // A looping animation would never end by itself.
        if (last is { Loop: true }) unit.SkeletonAnimation.Clear(last);
        End();
        Over?.Invoke();
    }

    private void LetGo()
    {
        if (Step is not { } step) return;
        foreach (var cue in step.Cues) cue.End(this);
    }

    /// <summary>
    /// Returns the factor for the step's forward movement, so that the unit stops before its target. Within lunge
    /// range, the movement is extended to reach the target.
    /// </summary>
    private float ShareOfWay(Curve advance)
    {
        var middle = unit.Position2D + Vector2.UnitY;
        var count = World.Collisions.Raycast(
            middle, new Vector2(unit.Movement.DirX, 0), Math.Max(Sight, Lunge), Ahead, GameManager.LayerPlayerMask | GameManager.LayerEnemyMask);
        for (var i = 0; i < count; i++)
        {
            if (Ahead[i].Collider.Unit() is not { State.IsDead: false } foe || !unit.IsFoe(foe)) continue;
            var distance = MathF.Abs(foe.Position2D.X - middle.X);
            return Math.Clamp((distance - Room) / Length(advance), 0, distance <= Lunge ? float.MaxValue : 1);
        }
        return 1;
    }
}
