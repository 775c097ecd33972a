namespace Eightfold;

/// <summary>Skill that plays one attack step, or several in a row. An effect can break out of the ground.</summary>
public class SkillStrikes : BaseSkillActive
{
    private readonly DamageAttacker _rockDamage = new();

    /// <summary>Damaging effect that breaks out of the ground at an animation event; empty for none.</summary>
    public string Rock { get; set; } = "";

    /// <summary>
    /// Id of the skill part that defines the damage of this effect, computed when the skill begins. Below 0, the effect
    /// deals the skill's own damage.
    /// </summary>
    public int RockPart { get; set; } = -1;

    /// <summary>Whether gravity is suspended during the skill. It always is if the skill begins in the air.</summary>
    public bool IsWeightless { get; set; }

    protected override Hold Holding => IsWeightless || !State.IsGrounded ? base.Holding | Hold.Weightless : base.Holding;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Rock = PrepareEffect(Rock);
    }

    protected override void Play()
    {
        if (RockPart >= 0) _rockDamage.CopyFrom(GetDamage(RockPart));
        Strikes.Play(Steps, 0, Duration);
    }

    protected override void OnEveryFrame()
    {
        Strikes.OnEveryFrame();
        if (State.IsGrounded) Strikes.Meet(StepEnd.Ground);
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "eff_rock" && Rock != "") SetControllerAndDamage(ShowEffect(Rock), RockPart < 0 ? this : _rockDamage);
    }
}
