using System.Numerics;

namespace Eightfold;

/// <summary>
/// Aiming line that follows the target with a delay, so that it lags behind a running target. Projectiles that are
/// aimed at the attack's mark fly along this line.
/// </summary>
public sealed class Trace : Cue
{
    /// <summary>Fraction of the remaining distance covered per second.</summary>
    private const float Haste = 3;

    private Lent _line;
    private Vector2 _goal;

    public string Effect { get; set; } = "effects/enemy/aim_line";

    /// <summary>Skeleton part at whose tip the line begins.</summary>
    public string From { get; set; } = "weapon";

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Aim.OrNull() is not { } aim) return;
        _goal = aim.Middle;
        _line = new Lent(BattleFx.Instance.Play(Effect, strike.Unit.Middle, color: strike.Unit.Color));
        Stay(strike);
    }

    protected internal override void Stay(StrikePlayer strike)
    {
        if (_line.Copy is not { } line || strike.Aim.OrNull() is not { } aim) return;
        _goal += (aim.Middle - _goal) * Math.Min(1, Haste * World.Time.Delta);
        strike.Mark = _goal - Vector2.UnitY;
        var from = strike.Unit.SkeletonAnimation.Part(From)?.Tip ?? strike.Unit.Middle;
        var way = _goal - from;
        strike.Unit.SetPlayerFlip(way.X < 0);
        line.Get<LineDamageHandler>()!.Show(from, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
    }

    protected internal override void End(StrikePlayer strike) => _line.GiveBack();
}
