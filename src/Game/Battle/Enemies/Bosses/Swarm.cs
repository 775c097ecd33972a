using System.Numerics;

namespace Eightfold;

/// <summary>
/// Things fly down from above to both sides of the unit, pair after pair, and bend after whom it fights: who runs a wide turn
/// has them behind him.
/// </summary>
public sealed class Swarm : Cue
{
    /// <summary>So far before a wall they still begin.</summary>
    private const float Gap = 0.5f;

    /// <summary>World units above its feet, and how far below the level they leave.</summary>
    private const float Height = 5.5f, Fall = 0.7f;

    /// <summary>They begin so far beside it at least, and at most.</summary>
    private static readonly Vector2 Beside = new(5, 8.5f);

    public Swarm() => On = "rain";

    public string Bullet { get; set; } = "";

    /// <summary>How many pairs: one number, or one for each difficulty.</summary>
    public List<int> Count { get; } = [];

    /// <summary>Seconds from one pair to the next.</summary>
    public float Apart { get; set; } = 0.14f;

    protected internal override void Dress(Func<string, int, string> find) => Bullet = find(Bullet, 8);

    protected internal override void Do(StrikePlayer strike)
    {
        for (var i = 0; i < Count.ForThisDifficulty(); i++)
            strike.Unit.IfAliveAfter(Apart * i, () =>
            {
                Send(strike, -1);
                Send(strike, 1);
            });
    }

    private void Send(StrikePlayer strike, int side)
    {
        var (unit, (left, right)) = (strike.Unit, Terrain.Walls(strike.Unit));
        var place = unit.Position2D + new Vector2(side * RandNumber.Random(Beside.X, Beside.Y), Height);
        place.X = Math.Clamp(place.X, left + Gap, right - Gap);
        var bullet = strike.Show(Bullet, place, side > 0).Get<Bullet>()!;
        strike.Arm(bullet, Part);
        bullet.Fly(place + new Vector2(-side, -Fall), aim: strike.Aim);
    }
}
