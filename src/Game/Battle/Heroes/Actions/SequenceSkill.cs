namespace Eightfold;

/// <summary>Skill that plays its attack steps one after the other. An additional effect can break out of the ground.</summary>
public class SequenceSkill : ActiveSkill
{
    private readonly AttackerDamage _groundEffectDamage = new();

    /// <summary>Name of the damaging effect that breaks out of the ground at an animation event; empty for none.</summary>
    public string GroundEffect { get; set; } = "";

    /// <summary>
    /// Id of the skill part that defines the damage of <see cref="GroundEffect"/>, which is calculated when the skill
    /// begins. Below 0, the effect deals the skill's own damage.
    /// </summary>
    public int GroundEffectPartId { get; set; } = -1;

    /// <summary>Whether the hero is weightless during the skill. A skill that begins in the air always makes the hero weightless.</summary>
    public bool IsWeightless { get; set; }

    protected override UnitStatus StatusDuringSkill =>
        IsWeightless || !State.IsGrounded ? base.StatusDuringSkill | UnitStatus.Weightless : base.StatusDuringSkill;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        GroundEffect = GetPreloadedEffectPath(GroundEffect);
    }

    protected override void Play()
    {
        if (GroundEffectPartId >= 0) _groundEffectDamage.CopyFrom(GetDamage(GroundEffectPartId));
        AttackRunner.Play(Steps, 0, Duration);
    }

    protected override void OnEveryFrame()
    {
        AttackRunner.OnEveryFrame();
        if (State.IsGrounded) AttackRunner.HandleInterrupt(StepInterrupt.Ground);
    }

    protected internal override void OnAnimationEvent(TrackEntry entry, string name)
    {
        base.OnAnimationEvent(entry, name);
        if (entry == CurrentAnimation && name == "eff_rock" && GroundEffect != "")
            InitHitboxes(ShowEffect(GroundEffect), GroundEffectPartId < 0 ? this : _groundEffectDamage);
    }
}
