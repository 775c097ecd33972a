namespace Eightfold;

/// <summary>Attack or skill of a hero. Plays attack steps, and calculates the damage and effects of their hits.</summary>
public abstract class DamagingAction : BaseAction, IDamageProvider, IModifierReceiver
{
    /// <summary>Minimum distance between attacker and target, so that both remain visible.</summary>
    protected const float MinTargetDistance = 1.7f;

    /// <summary>Attack steps in the order in which they are played.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <summary>Maximum distance to a target that an attack reaches by extending its forward movement.</summary>
    public float LungeRange { get; set; }

    /// <summary>
    /// Additional damage and effects from equipment and passives. Only actions that are registered with the hero's
    /// <see cref="ModifierRouter"/> get them.
    /// </summary>
    public ModifierReceiverInfo ReceiverInfo { get; protected set; } = new(AffectType.Player);

    protected AttackRunner AttackRunner { get; private set; } = null!;

    /// <summary>Attack step that is playing, or was played last.</summary>
    protected AttackStep CurrentStep => AttackRunner.Step;

    /// <inheritdoc cref="AttackRunner.CurrentAnimation"/>
    protected TrackEntry? CurrentAnimation => AttackRunner.CurrentAnimation;

    protected virtual AttackColliders ColliderGroup => AttackColliders.Attack;

    protected virtual DamageSource Source => DamageSource.Attack;

    protected virtual int Track => UnitAnimator.AttackTrack;

    protected AttackerDamage DamageData { get; } = new();

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        AttackRunner = new AttackRunner(hero, this) { Hitbox = FindWeaponHitbox(), Track = Track, Source = Source, TargetDistance = MinTargetDistance,
            LungeRange = LungeRange };
        foreach (var step in Steps) PrepareStep(step);
    }

    /// <summary>Returns the damage and effects of a hit. The next call reuses the returned object.</summary>
    public virtual AttackerDamage GetDamage(int stepIndex)
    {
        var level = GetStep(stepIndex).BasicAttackData?.GetLevelData(1);
        ResetDamage(Hero.Stats.StatCollection, level is null ? 1 : GetDamageRatioPerHit(level));
        if (level is null) return DamageData;
        AddDamage(ReceiverInfo.DamageModifiers, ReceiverInfo.Effects);
        AddDamage(level.Damages, level.Effects);
        return DamageData;
    }

    /// <summary>A modifier that is added twice also counts twice.</summary>
    void IModifierReceiver.AddModifier(ModifierDamage modifier) => ReceiverInfo.DamageModifiers.Add(modifier);

    /// <inheritdoc cref="IModifierReceiver.AddModifier(ModifierDamage)"/>
    void IModifierReceiver.AddModifier(EffectData effect) => ReceiverInfo.Effects.Add(effect);

    /// <summary>
    /// Removes the parts of a step that depend on a passive which the hero has or hasn't learned. Loads the step's
    /// effects, which can depend on the costume.
    /// </summary>
    protected void PrepareStep(AttackStep step)
    {
        step.Actions.RemoveAll(action =>
            action.RequiredPassiveId > 0 && !HasLearned(action.RequiredPassiveId) || action.ExcludedPassiveId > 0 && HasLearned(action.ExcludedPassiveId));
        foreach (var action in step.Actions) action.UseCostumeEffects(GetPreloadedEffectPath);
    }

    protected void PlayStep(AttackStep step, bool isLoop = false) => AttackRunner.PlayStep(step, Steps.IndexOf(step), isLoop);

    protected internal override void OnAnimationStart(TrackEntry entry)
    {
        if (Animator.PlayerNames.IsInterruption(entry.Name)) AttackRunner.HideSlashEffects();
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        if (AttackRunner.HandleEvent(entry, name) && name == "cancel_anim") EndEarly();
    }

    /// <summary>Returns the fraction of the damage in the skill's sheet that a single hit deals.</summary>
    protected virtual float GetDamageRatioPerHit(SkillLevelData level) => 1;

    /// <summary>Ends the action early. Called at the animation event after which the next action may interrupt the animation.</summary>
    protected abstract void EndEarly();

    /// <summary>Resets the damage data for the next hit.</summary>
    /// <param name="damageRatio">Fraction of the damage in the skill's sheet that one hit deals.</param>
    protected void ResetDamage(StatCollection stats, float damageRatio = 1)
    {
        (DamageData.Attacker, DamageData.StatCollection, DamageData.DamageFraction) = (Hero, stats, damageRatio);
        DamageData.DamageModifiers.Clear();
        DamageData.Effects.Clear();
    }

    protected void AddDamage(List<ModifierDamage> modifiers, List<EffectData> effects)
    {
        DamageData.DamageModifiers.AddRange(modifiers);
        DamageData.Effects.AddRange(effects);
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        Hero.OrNull()?.ModifierRouter.RemoveReceiver(this);
    }

    /// <param name="stepIndex">Index of the step in <see cref="Steps"/>; −1 for the current step, which needn't be in that list.</param>
    private AttackStep GetStep(int stepIndex) => stepIndex < 0 ? AttackRunner.Step : Steps[stepIndex];

    private bool HasLearned(int passiveId) => Hero.PlayerHero.GetSkillLevel(passiveId) > 0;

    private MeleeController? FindWeaponHitbox()
    {
        var links = Hero.LinksHelperPlayer;
        var holder = ColliderGroup switch
        {
            AttackColliders.DashAttack => links.DashAttackCollider,
            AttackColliders.Skill => links.SkillCollider,
            _ => links.AttackCollider,
        };
        return holder.OrNull()?.Get<MeleeController>();
    }
}
