namespace Eightfold;

/// <summary>Base class of a hero's attacks and skills: their steps, and the damage and effects of their hits.</summary>
public abstract class BaseStrike : BaseAction, IDamage, IModifierReceiver
{
    /// <summary>Minimum distance between attacker and target, so that both remain visible.</summary>
    protected const float Room = 1.7f;

    /// <summary>Attack steps in the order in which they are played.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <inheritdoc cref="StrikePlayer.Lunge"/>
    public float Lunge { get; set; }

    /// <summary>
    /// Damage and effects that equipment and passives add. An action that isn't registered with the hero's
    /// <see cref="ModifierBridge"/> gets none.
    /// </summary>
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

    /// <summary>The returned object is reused by the next call.</summary>
    public virtual DamageAttacker GetDamage(int index)
    {
        var level = GetStep(index).Skill?.GetDataLevel(1);
        Clear(Player.Stat.StatCollection, level is null ? 1 : ShareOfHit(level));
        if (level is null) return Package;
        Add(ReceiverInfo.ListModifierDamage, ReceiverInfo.ListEffect);
        Add(level.Damages, level.Effects);
        return Package;
    }

    /// <summary>A modifier that is added twice also counts twice.</summary>
    void IModifierReceiver.AddModifier(ModifierDamage modifier) => ReceiverInfo.ListModifierDamage.Add(modifier);

    /// <inheritdoc cref="IModifierReceiver.AddModifier(ModifierDamage)"/>
    void IModifierReceiver.AddModifier(EffectData effect) => ReceiverInfo.ListEffect.Add(effect);

    /// <summary>Removes the actions of a step that need other passives, and prepares its effects, which can depend on the costume.</summary>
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

    /// <summary>Returns the fraction of the level's damage that a single hit deals.</summary>
    protected virtual float ShareOfHit(DataSkillLevel level) => 1;

    /// <summary>Called when the rest of the animation may be interrupted by the next action.</summary>
    protected abstract void Cancel();

    /// <summary>Resets the damage data for the next hit.</summary>
    /// <param name="share">Fraction of the level's damage for one hit.</param>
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

    /// <param name="index">As for <see cref="GetDamage"/>; −1 for the current step, which needn't be in the list.</param>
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
