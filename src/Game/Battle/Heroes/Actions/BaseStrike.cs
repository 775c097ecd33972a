using System.Numerics;

namespace Eightfold;

/// <summary>
/// What all strikes of a hero share: the blade hurts and the gun fires when the animation says so, and each hit asks here
/// what it brings.
/// </summary>
public abstract class BaseStrike : BaseAction, IDamage, IModifierReceiver
{
    /// <summary>What a blade wants between two units, or nobody sees who hits whom.</summary>
    protected const float Room = 1.7f;

    private const float Sight = 5;

    private MeleeController? _reach;
    private int _blow;
    private int _shot;

    /// <summary>Each flows on from the one before.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <summary>So far ahead somebody may stand for a step to carry the hero to him, however short it is otherwise.</summary>
    public float Lunge { get; set; }

    /// <summary>What gear and skills have added to it; only what is registered with the hero gets any.</summary>
    public ModifierReceiverInfo ReceiverInfo { get; protected set; } = new(AffectType.Player);

    /// <summary>The strike that is under way, or was the last.</summary>
    protected AttackStep Step { get; private set; } = null!;

    /// <summary>Its animation.</summary>
    protected TrackEntry? Entry { get; private set; }

    protected virtual ColliderType Collider => ColliderType.Attack;

    protected virtual DamageSource Source => DamageSource.Attack;

    /// <summary>With which of the shots a step begins.</summary>
    protected virtual int FirstShot => 0;

    protected virtual int Track => SpineController.AttackTrack;

    protected DamageAttacker Package { get; } = new();

    public override void Init(PlayerController player)
    {
        base.Init(player);
        foreach (var step in Steps) Dress(step);
    }

    /// <summary>Valid until the next call.</summary>
    public virtual DamageAttacker GetDamage(int index)
    {
        var level = GetStep(index).Skill?.GetDataLevel(1);
        Clear(Player.Stat.StatCollection, level is null ? 1 : ShareOfHit(level));
        if (level is null) return Package;
        Add(ReceiverInfo.ListModifierDamage, ReceiverInfo.ListEffect);
        Add(level.Damages, level.Effects);
        return Package;
    }

    /// <summary>Gear that gives the same twice gives twice as much.</summary>
    void IModifierReceiver.AddModifier(ModifierDamage modifier) => ReceiverInfo.ListModifierDamage.Add(modifier);

    /// <inheritdoc cref="IModifierReceiver.AddModifier(ModifierDamage)"/>
    void IModifierReceiver.AddModifier(EffectData effect) => ReceiverInfo.ListEffect.Add(effect);

    /// <summary>Has its effects from the hero's costume.</summary>
    protected void Dress(AttackStep step)
    {
        foreach (var blow in step.Blows) blow.Effect = PrepareEffect(blow.Effect);
        foreach (var shot in step.Shots) (shot.Bullet, shot.Flash) = (PrepareEffect(shot.Bullet, 4), PrepareEffect(shot.Flash));
    }

    /// <summary>The track of the latest blow goes too.</summary>
    protected void HideTrack() => Reach()?.HideTrack();

    /// <summary>What it did before is over, and doesn't end this.</summary>
    protected void Begin(AttackStep step, bool isLoop = false)
    {
        Entry = null;
        Spine.ClearTracks();
        (Step, _blow, _shot) = (step, 0, FirstShot);
        Entry = Spine.SetAnimation(Track, step.Animation, isLoop);
        Player.ActiveGhostAnimate(step.IsGhostly);
        Player.TurnOnCollider(Collider, true);
        _reach = Reach();
        if (step.Advance is { } advance) Movement.AddForceOverTime(advance, ForceType.X, State.FlipChar, forceAmplifier: ShareOfWay(advance));
    }

    /// <summary>Nobody is hurt any more.</summary>
    protected void Cease()
    {
        Player.TurnOnCollider(Collider, false);
        Player.ActiveGhostAnimate(false);
        _reach = null;
    }

    /// <summary>The blade begins to hurt. A strike that goes round begins anew with its first blow.</summary>
    protected void Strike()
    {
        if (Entry is { Loop: true } && _blow == Step.Blows.Count) _blow = 0;
        if (_reach.OrNull() is not { } reach || _blow == Step.Blows.Count) return;
        Player.SoundController.OrNull()?.Play(Step.Sound);
        (reach.Color, reach.DamageSource) = (Player.Color, Source);
        reach.Begin(Step.Blows[_blow++], Player, this, Steps.IndexOf(Step));
    }

    protected internal override void StartAnimationPlayer(TrackEntry entry)
    {
        if (Spine.PlayerView.CheckAnimWillRemoveLastVfx(entry.Name)) HideTrack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (entry != Entry) return;
        switch (name)
        {
            case "hit_on": Strike(); break;
            case "shoot": Shoot(); break;
            case "hitstop" or "impact_attack_d": _reach.OrNull()?.Stop(); break;
            case "hit_off": _reach.OrNull()?.End(); break;
            case "cancel_anim": Cancel(); break;
        }
    }

    /// <param name="index">As <see cref="GetDamage"/> takes it; −1 is the one under way, which may stand apart from the others.</param>
    private AttackStep GetStep(int index) => index < 0 ? Step : Steps[index];

    /// <summary>What one hit has of the lines of its level.</summary>
    protected virtual float ShareOfHit(DataSkillLevel level) => 1;

    /// <summary>It only swings out: the next deed may begin.</summary>
    protected abstract void Cancel();

    /// <summary>Begins a package anew.</summary>
    /// <param name="share">What one hit has of the lines.</param>
    protected void Clear(StatCollection stats, float share = 1)
    {
        (Package.Unit, Package.StatCollection, Package.Share) = (Player, stats, share);
        Package.ListModifierDamage.Clear();
        Package.ListEffect.Clear();
    }

    protected void Add(List<ModifierDamage> lines, List<EffectData> effects)
    {
        Package.ListModifierDamage.AddRange(lines);
        Package.ListEffect.AddRange(effects);
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        Player.OrNull()?.ModifierBridge.RemoveReceiver(this);
    }

    private void Shoot()
    {
        if (Step.Shots.Count == 0) return;
        Player.SoundController.OrNull()?.Play(Step.Sound);
        Step.Shots[Math.Min(_shot++, Step.Shots.Count - 1)].Fire(Player, this, Steps.IndexOf(Step), Source);
    }

    /// <summary>Nobody strikes himself into the one he strikes at. Some leap at him.</summary>
    private float ShareOfWay(Curve advance)
    {
        var middle = Player.Position2D + Vector2.UnitY;
        if (!World.Collisions.Ray(middle, new Vector2(Movement.DirX, 0), Math.Max(Sight, Lunge), out var hit, GameManager.LayerEnemyMask)) return 1;
        if (hit.Collider.Unit() is not { State.IsDead: false } enemy) return 1;
        var way = 0f;
        for (var time = 0f; time < advance.Length; time += 1 / 60f) way += advance.At(time);
        var distance = MathF.Abs(enemy.Position2D.X - middle.X);
        return Math.Clamp((distance - Room) / way, 0, distance <= Lunge ? float.MaxValue : 1);
    }

    [return: AliveOrNull]
    private MeleeController? Reach()
    {
        var links = Player.LinksHelperPlayer;
        var holder = Collider switch
        {
            ColliderType.DashAttack => links.DashAttackCollider,
            ColliderType.Skill => links.SkillCollider,
            _ => links.AttackCollider,
        };
        return holder.OrNull()?.Get<MeleeController>();
    }
}
