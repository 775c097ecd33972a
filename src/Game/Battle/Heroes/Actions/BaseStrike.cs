namespace Eightfold;

/// <summary>What all strikes of a hero share: their steps, and what each of their hits brings.</summary>
public abstract class BaseStrike : BaseAction, IDamage, IModifierReceiver
{
    /// <summary>What a blade wants between two units, or nobody sees who hits whom.</summary>
    protected const float Room = 1.7f;

    /// <summary>Each flows on from the one before.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <inheritdoc cref="StrikePlayer.Lunge"/>
    public float Lunge { get; set; }

    /// <summary>What gear and skills have added to it; only what is registered with the hero gets any.</summary>
    public ModifierReceiverInfo ReceiverInfo { get; protected set; } = new(AffectType.Player);

    protected StrikePlayer Strikes { get; private set; } = null!;

    /// <inheritdoc cref="StrikePlayer.Step"/>
    protected AttackStep Step => Strikes.Step;

    /// <inheritdoc cref="StrikePlayer.Entry"/>
    protected TrackEntry? Entry => Strikes.Entry;

    protected virtual ColliderType Collider => ColliderType.Attack;

    protected virtual DamageSource Source => DamageSource.Attack;

    protected virtual int Track => SpineController.AttackTrack;

    protected DamageAttacker Package { get; } = new();

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Strikes = new StrikePlayer(player, this) { Blade = FindBlade(), Track = Track, Source = Source, Room = Room, Lunge = Lunge };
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

    /// <summary>Leaves out what isn't for this hero, and has its effects from his costume.</summary>
    protected void Dress(AttackStep step)
    {
        step.Cues.RemoveAll(cue => cue.With > 0 && !Knows(cue.With) || cue.Without > 0 && Knows(cue.Without));
        foreach (var cue in step.Cues) cue.Dress(PrepareEffect);
    }

    protected void Begin(AttackStep step, bool isLoop = false) => Strikes.Begin(step, Steps.IndexOf(step), isLoop);

    protected internal override void StartAnimationPlayer(TrackEntry entry)
    {
        if (Spine.PlayerView.CheckAnimWillRemoveLastVfx(entry.Name)) Strikes.HideTrack();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (Strikes.Handle(entry, name) && name == "cancel_anim") Cancel();
    }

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

    /// <param name="index">As <see cref="GetDamage"/> takes it; −1 is the one under way, which may stand apart from the others.</param>
    private AttackStep GetStep(int index) => index < 0 ? Strikes.Step : Steps[index];

    private bool Knows(int passive) => Player.PlayerHero.GetSkillLevel(passive) > 0;

    private MeleeController? FindBlade()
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
