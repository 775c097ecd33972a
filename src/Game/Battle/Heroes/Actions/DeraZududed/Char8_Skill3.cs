namespace Eightfold;

/// <summary>DeraZududed rises over the middle of all whom she sees, and falls on them.</summary>
public sealed class Char8_Skill3 : SkillStrikes
{
    /// <summary>How far she leaps when nobody is there.</summary>
    private const float JumpRangeDefault = 4;

    private static readonly Curve Leap = new(new Curve.Key(0, 0.4f), new Curve.Key(0.4f, 0));

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "jump") Movement.AddForceOverTime(Leap, ForceType.X, State.FlipChar, forceAmplifier: Way() / StrikePlayer.Length(Leap));
    }

    private float Way()
    {
        var (least, most) = (float.PositiveInfinity, float.NegativeInfinity);
        foreach (var foe in Foes.Ahead(Player, Step.Sight))
            (least, most) = (Math.Min(least, foe.Position2D.X), Math.Max(most, foe.Position2D.X));
        return most < least ? JumpRangeDefault : MathF.Abs((least + most) / 2 - Player.Position2D.X);
    }
}
