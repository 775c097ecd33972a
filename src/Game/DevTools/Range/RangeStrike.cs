namespace Eightfold;

/// <summary>One way to strike.</summary>
/// <param name="Animation">Its events say when the blade hurts and when the next strike may begin.</param>
/// <param name="Step">Units a second that it carries the hero ahead at first.</param>
/// <param name="Hits">One for each time that the blade begins to hurt.</param>
public sealed record RangeStrike(string Animation, float Step, params RangeHit[] Hits)
{
    private const string Common = "effects/common/";

    /// <summary>Each flows on from the one before.</summary>
    public static readonly RangeStrike[] Combo =
    [
        new("attack_a", 3, new RangeHit(Common + "slash_over", new Area(-0.6f, 0, 3.4f, 3.2f), HitWeight.Light, 386)),
        new("attack_b", 4, new RangeHit(Common + "slash_rise", new Area(-0.2f, 0, 2.9f, 3.6f), HitWeight.Normal, 412)),
        new("attack_c", 9, new RangeHit(Common + "thrust", new Area(0, 0.4f, 3.7f, 1.2f), HitWeight.Normal, 640)),
        new("attack_d", 4,
            new RangeHit(Common + "slash_round", new Area(-2.4f, 0.6f, 4.8f, 1.8f), HitWeight.Light, 508),
            new RangeHit(Common + "slash_down", new Area(-0.6f, 0, 3.8f, 3.2f), HitWeight.Heavy, 2847)),
    ];

    public static readonly RangeStrike[] InAir =
    [
        new("air_attack_a", 2, new RangeHit(Common + "slash_over", new Area(-0.6f, -0.3f, 3.3f, 3.8f), HitWeight.Light, 402)),
        new("air_attack_b", 2, new RangeHit(Common + "slash_wheel", new Area(-2.2f, -0.9f, 4.6f, 4.4f), HitWeight.Normal, 515)),
    ];

    public static readonly RangeStrike Plunge = new("air_attack_c_middle", 0,
        new RangeHit(Common + "thrust_down", new Area(-0.7f, -0.8f, 2, 2.4f), HitWeight.Light, 360));

    public static readonly RangeStrike PlungeEnd = new("air_attack_c_end", 0,
        new RangeHit(Common + "shockwave", new Area(-2.4f, 0, 4.8f, 1.6f), HitWeight.Heavy, 1630));

    public static readonly RangeStrike Dash = new("dash_attack", 15,
        new RangeHit(Common + "slash_sweep", new Area(-0.6f, 0, 3.8f, 2.8f), HitWeight.Heavy, 1912));
}

/// <param name="Effect">What is seen of it.</param>
/// <param name="Reach">What it covers, seen from the ground between the feet.</param>
public sealed record RangeHit(string Effect, Area Reach, HitWeight Weight, int Damage);
