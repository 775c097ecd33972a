namespace Eightfold;

/// <summary>Up with the weapon ahead, and down with all the weight of the hero.</summary>
public class SkillLeap : BaseSkillActive
{
    /// <summary>The way of each step.</summary>
    private static readonly Curve Plunge = new(new Curve.Key(0, -0.1f), new Curve.Key(0.08f, -0.62f));

    /// <inheritdoc cref="Plunge"/>
    public Curve Leap { get; set; } = new(new Curve.Key(0, 0.3f), new Curve.Key(0.2f, 0.3f));

    protected override void Play() => Begin(Steps[0]);

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry != Entry) return;
        if (name == "jump") Movement.AddForceOverTime(Leap, ForceType.Y);
        else if (name == "fall") Movement.AddForceOverTime2(Plunge, ForceType.Y);
    }

    protected override void FinishSkill()
    {
        // Over a hole he would fall like that for ever.
        if (IsInTimeSkill) Movement.ClearListForceOnCollide(ForceType.Y);
        base.FinishSkill();
    }
}
