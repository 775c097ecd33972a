using System.Numerics;

namespace Eightfold;

/// <summary>
/// Plays strikes on a unit, whoever that is: one, or several that flow on from each other. The animation says when the
/// blade hurts, when something leaves the hands and when the next step may begin.
/// </summary>
/// <param name="damage">Says what its hits bring.</param>
public sealed class StrikePlayer(BaseCharacterController unit, IDamage damage)
{
    /// <summary>So far ahead somebody is looked for before a step carries the unit there.</summary>
    private const float Sight = 5;

    /// <summary>Fixed steps by which a leap is ahead of who runs.</summary>
    private const float Lead = 12;

    /// <summary>The moment in which somebody is hit, beside those that the animation tells.</summary>
    public const string Hits = "hit";

    private static readonly List<DamageController> Found = [];
    private static readonly Hit[] Ahead = new Hit[8];

    /// <summary>How often each event has come in this step.</summary>
    private readonly List<(string Moment, int Times)> _past = [];
    private readonly List<MeleeController> _blades = [];
    private List<AttackStep>? _steps;
    private int _next;

    /// <summary>How often they have begun anew.</summary>
    private int _rounds;
    private int _bladesInUse;
    private float _seconds;
    private double _until;
    private bool _isOn;

    /// <summary>One of the steps that flow on from each other has come.</summary>
    private bool _hasBegun;

    public BaseCharacterController Unit => unit;

    public IDamage Damage => damage;

    /// <summary>What it strikes with by hand.</summary>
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

    /// <summary>What a step leaves between the unit and the one to whom it carries it.</summary>
    public float Room { get; set; } = 1.2f;

    /// <summary>So far ahead somebody may stand for a step to carry the unit to him, however short it is otherwise.</summary>
    public float Lunge { get; set; }

    /// <summary>How fast it plays.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Where its next shot leaves, if not from the unit's hands.</summary>
    public Func<Vector2?>? Muzzle { get; set; }

    /// <summary>Whom it is for, if it is for somebody.</summary>
    public BaseCharacterController? Aim { get; set; }

    /// <summary>Where he stood when the step began.</summary>
    public Vector2 Mark { get; internal set; }

    /// <summary>The step that is under way, or was the last.</summary>
    public AttackStep Step { get; private set; } = null!;

    /// <summary>Its animation.</summary>
    public TrackEntry? Entry { get; private set; }

    /// <summary>Which of the hits of <see cref="Damage"/> the step deals.</summary>
    public int Index { get; private set; }

    /// <summary>Who was hit last.</summary>
    public BaseCharacterController? Prey { get; private set; }

    /// <summary>Somebody has been hit since the first step.</summary>
    public bool HasHit { get; private set; }

    /// <summary>Only force stops it now.</summary>
    public bool IsCommitted { get; internal set; }

    /// <summary>One of its hits has landed, however late.</summary>
    public Action<BaseCharacterController>? Landed { get; set; }

    /// <summary>Steps that flow on from each other are over, or something has put an end to them.</summary>
    public Action? Over { get; set; }

    /// <summary>How far a leap has to go. Who runs is led.</summary>
    internal float? WayToAim =>
        Aim.OrNull() is { } aim ? MathF.Abs(aim.Position2D.X - unit.Position2D.X) + Lead * MathF.Abs(aim.Movement.MoveInput.X) : null;

    /// <summary>How far a push goes.</summary>
    public static float Length(Curve push)
    {
        var way = 0f;
        for (var time = 0f; time < push.Length; time += (float)Clock.StepLength) way += push.At(time);
        return way;
    }

    /// <summary>Plays steps that flow on from each other.</summary>
    /// <param name="seconds">For those that last as long as their skill says.</param>
    public void Play(List<AttackStep> steps, int index, float seconds = 0)
    {
        (_steps, _seconds, Index) = (steps, seconds, index);
        (_next, _rounds, HasHit, _hasBegun) = (0, 0, false, false);
        GoOn();
    }

    /// <summary>Plays one step. What the unit did before is over, and doesn't end this.</summary>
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

    /// <summary>Nobody is hurt any more, and what belongs to it goes.</summary>
    public void End()
    {
        _isOn = false;
        LetGo();
        foreach (var blade in _blades) blade.Object.ActiveSelf = false;
        unit.ActiveGhostAnimate(false);
    }

    /// <summary>Something else has stopped it: the track of the latest blow goes, too.</summary>
    public void Break()
    {
        HideTrack();
        if (_isOn) Finish();
    }

    public void HideTrack()
    {
        foreach (var blade in _blades) blade.HideTrack();
    }

    /// <summary>To be called with each event of the unit's animations.</summary>
    /// <returns>Whether it was one of the step's.</returns>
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

    /// <summary>To be called when an animation of the unit was played through.</summary>
    public void Complete(TrackEntry entry)
    {
        if (entry == Entry && !entry.Loop && _steps is not null) GoOn();
    }

    /// <summary>To be called when one has left its track.</summary>
    public void Leave(TrackEntry entry)
    {
        if (entry == Entry && _steps is not null) Finish();
    }

    /// <summary>To be called in each frame, where steps last.</summary>
    public void OnEveryFrame()
    {
        if (!_isOn) return;
        foreach (var cue in Step.Cues) cue.Stay(this);
        if (_steps is not null && World.Time.Now >= _until) CutShort();
    }

    /// <summary>Something has happened that may end a step.</summary>
    public void Meet(StepEnd what)
    {
        if (_isOn && _steps is not null && (Step.Until & what) != 0) CutShort();
    }

    /// <summary>What is due at a moment.</summary>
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

    /// <summary>What hurts in a thing is the unit's.</summary>
    /// <param name="part">Below 0 it does what the step does.</param>
    public void Arm(SceneObject thing, int part = -1)
    {
        thing.GetAllInChildren(Found, includeInactive: true);
        foreach (var hit in Found) Arm(hit, part);
        Found.Clear();
        if (thing.Get<SkillObjectController>().OrNull() is not { } controls) return;
        controls.CharacterController = unit;
        controls.RunEvent();
    }

    /// <summary>Shows what belongs to a strike, as large as the unit.</summary>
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

    /// <summary>Whom something is for that leaves now. A hero doesn't go on at the dead, or at who has left the field, while he sees others.</summary>
    [return: AliveOrNull]
    internal BaseCharacterController? Look()
    {
        if (Step.Sight != Vector2.Zero && Aim.OrNull() is not { State.IsDead: false, IsActive: true }) Aim = Foes.Nearest(unit, Step.Sight);
        return Aim.OrNull();
    }

    internal void Say() => unit.SoundController.OrNull()?.Play(Step.Sound);

    /// <param name="isAlong">Another one, beside those that hurt already.</param>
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

    /// <summary>The hand that has closed hurts nobody: he would be met again on his way into it.</summary>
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

    /// <returns>How often it has come before.</returns>
    private int Count(string moment)
    {
        for (var i = 0; i < _past.Count; i++)
        {
            if (_past[i].Moment != moment) continue;
            _past[i] = (moment, _past[i].Times + 1);
            return _past[i].Times - 1;
        }
        _past.Add((moment, 1));
        return 0;
    }

    /// <summary>What carries the unit along ends with its step.</summary>
    private void CutShort()
    {
        unit.Movement.StopX();
        unit.Movement.ClearListForceOnCollide(ForceType.X);
        GoOn();
    }

    /// <summary>To the next step that may come, or to the end.</summary>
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
        // What goes round would do so for ever.
        if (last is { Loop: true }) unit.SkeletonAnimation.Clear(last);
        End();
        Over?.Invoke();
    }

    private void LetGo()
    {
        if (Step is not { } step) return;
        foreach (var cue in step.Cues) cue.End(this);
    }

    /// <summary>Nobody strikes himself into the one he strikes at. Some leap at him.</summary>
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
