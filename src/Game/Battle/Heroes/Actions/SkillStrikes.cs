namespace Eightfold;

/// <summary>A skill that is one strike, or several that flow on from each other. The ground may break up around the last one.</summary>
public class SkillStrikes : BaseSkillActive
{
    private readonly DamageAttacker _rockDamage = new();

    /// <summary>Breaks out of the ground when the animation says so, and hurts whoever stands there.</summary>
    public string Rock { get; set; } = "";

    /// <summary>The part of the skill whose numbers it has, as they were when the skill began; below 0 those of the skill.</summary>
    public int RockPart { get; set; } = -1;

    /// <summary>Nothing pulls him down meanwhile, nor when he begins it in the air.</summary>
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
