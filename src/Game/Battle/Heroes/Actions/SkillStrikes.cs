namespace Eightfold;

/// <summary>A skill that is one strike, or several that flow on from each other. The ground may break up around the last one.</summary>
public class SkillStrikes : BaseSkillActive
{
    private readonly DamageAttacker _rockDamage = new();
    private int _next;

    /// <summary>Breaks out of the ground when the animation says so, and hurts whoever stands there.</summary>
    public string Rock { get; set; } = "";

    /// <summary>The part of the skill whose numbers it has, as they were when the skill began; below 0 those of the skill.</summary>
    public int RockPart { get; set; } = -1;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        Rock = PrepareEffect(Rock);
    }

    protected override void Play()
    {
        _next = 0;
        if (RockPart >= 0) _rockDamage.CopyFrom(GetDamage(RockPart));
        GoOn();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "eff_rock") SetControllerAndDamage(ShowEffect(Rock), RockPart < 0 ? this : _rockDamage);
    }

    protected internal override void CompleteAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) GoOn();
    }

    /// <summary>To the next strike, or to the end.</summary>
    protected void GoOn()
    {
        if (_next == Steps.Count) FinishSkill();
        else Begin(Steps[_next++]);
    }
}
