namespace Eightfold;

/// <summary>DeraZududed leaps to the middle of all targets in view and drops on them.</summary>
public sealed class Char8_Skill3 : SkillStrikes
{
    /// <summary>Length of the leap if there are no targets.</summary>
    private const float JumpRangeDefault = 4;

    /// <summary>Height above the lowest target from which she drops through the platform she would land on.</summary>
    private const float Ledge = 1;

    private static readonly Curve Leap = new(new Curve.Key(0, 0.4f), new Curve.Key(0.4f, 0));

    private static readonly Curve Fall = new(new Curve.Key(0, -1), new Curve.Key(2, -1));

    private float _lowest;

    protected override void OnEveryFrame()
    {
        // Drops through platforms above the targets.
        if (IsInTimeSkill && Step.Until == StepEnd.Ground && Player.Position2D.Y > _lowest + Ledge && Movement.Drop())
            Movement.AddForceOverTime(Fall, ForceType.Y);
        base.OnEveryFrame();
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "jump") Movement.AddForceOverTime(Leap, ForceType.X, State.FlipChar, forceAmplifier: Way() / StrikePlayer.Length(Leap));
    }

    private float Way()
    {
        var (least, most) = (float.PositiveInfinity, float.NegativeInfinity);
        _lowest = float.PositiveInfinity;
        foreach (var foe in Foes.Ahead(Player, Step.Sight))
            (least, most, _lowest) = (Math.Min(least, foe.Position2D.X), Math.Max(most, foe.Position2D.X), Math.Min(_lowest, foe.Position2D.Y));
        return most < least ? JumpRangeDefault : MathF.Abs((least + most) / 2 - Player.Position2D.X);
    }
}
