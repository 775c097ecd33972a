namespace Eightfold;

/// <summary>Skill that a pet uses automatically. A sheet defines its cooldown and damage, and the template its animation and effects.</summary>
public abstract class PetSkill : SceneComponent
{
    /// <summary>Seconds until the first use after the pet has spawned.</summary>
    private const float FirstCooldownSeconds = 5;

    private Cooldown _cooldown = new();

    /// <summary>Attack step that the skill plays.</summary>
    public AttackStep Step { get; set; } = new() { Animation = "attack" };

    public NonHeroSkillData Info { get; private set; } = null!;

    /// <summary>Unit that has to be in range when the skill begins. By default, this is the hero.</summary>
    public virtual BaseCharacterController? Target => Pet.Hero;

    protected PetController Pet { get; private set; } = null!;

    protected PetUnit Body => Pet.Unit;

    protected AttackRunner AttackRunner { get; private set; } = null!;

    /// <summary>Initializes the skill, and makes the pet the attacker for all hitboxes on it.</summary>
    public virtual void Init(PetController pet)
    {
        (Pet, Info) = (pet, pet.GetSkillInfo(0));
        AttackRunner = new AttackRunner(Body, Body) { Hitbox = Object.GetInChildren<MeleeController>(includeInactive: true),
            Track = UnitAnimator.MainTrack };
        var hitboxes = new List<DamageController>();
        Object.GetAllInChildren(hitboxes, includeInactive: true);
        foreach (var hitbox in hitboxes)
        {
            hitbox.SetOwner(Body, usesOwnerDamage: true);
            hitbox.Color = pet.Color;
        }
        _cooldown.Begin();
        _cooldown.Extend(FirstCooldownSeconds - Info.CooldownSeconds);
    }

    /// <summary>Whether the cooldown is over. The pet of a dead hero doesn't use its skill.</summary>
    public virtual bool CanCastSkill() => _cooldown.IsOver(Info.CooldownSeconds) && !Pet.Hero.State.IsDead;

    public virtual void CastSkill()
    {
        Pet.BeginSkill();
        Play(Step);
    }

    /// <summary>Called when the pet leaves the field or returns to its hero. Lasting skills end here; all others play to their end.</summary>
    public virtual void EndLastingSkill() { }

    internal void HandleEvent(TrackEntry entry, string name)
    {
        if (AttackRunner.HandleEvent(entry, name)) HandleSkillEvent(name);
    }

    internal void CompleteAnimation(TrackEntry entry)
    {
        if (entry == AttackRunner.CurrentAnimation && !entry.Loops) OnStepComplete();
    }

    /// <summary>Applies the effects of a row of the skill's sheet to the hero, unless the pet is leaving.</summary>
    protected void BuffHero(int row)
    {
        if (Pet.IsLeaving) return;
        foreach (var effect in Pet.GetSkillInfo(row).Effects) Pet.Hero.EffectManager.AddEffect(effect, Body.UnitGuid, Pet.GetDamage(row));
    }

    /// <summary>
    /// Finds the nearest living enemy. Pets that can't fly ignore enemies at heights beyond the skill's range, because
    /// they could never reach them.
    /// </summary>
    protected BaseCharacterController? FindNearest(NearbyOpponents sensor, NonHeroSkillData info) =>
        sensor.FindNearest(Body.Position2D, Body.IsFlyingCharacter ? float.PositiveInfinity : info.MaxRange);

    /// <param name="row">Row of the skill's sheet that defines damage and effects of the hits.</param>
    protected void Play(AttackStep step, int row = 0)
    {
        AttackRunner.Target = Target;
        AttackRunner.PlayStep(step, row);
    }

    /// <summary>Called when the skill's animation reports an event.</summary>
    protected virtual void HandleSkillEvent(string name) { }

    protected virtual void OnStepComplete() => Finish();

    /// <summary>Ends the skill and starts its cooldown.</summary>
    protected virtual void Finish()
    {
        BeginCooldown();
        EndStepAndFollowHero();
    }

    protected void BeginCooldown() => _cooldown.Begin();

    /// <summary>Ends the attack step and lets the pet follow its hero again.</summary>
    protected void EndStepAndFollowHero()
    {
        AttackRunner.EndStep();
        Pet.EndSkill();
    }
}
