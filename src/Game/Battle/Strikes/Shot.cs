using System.Numerics;

namespace Eightfold;

/// <summary>What leaves the hands at once.</summary>
public sealed class Shot : Cue
{
    public Shot() => On = "shoot";

    public string Bullet { get; set; } = "";

    /// <summary>Seen where it leaves.</summary>
    public string Flash { get; set; } = "";

    /// <summary>The part of the figure whose tip it leaves.</summary>
    public string From { get; set; } = "weapon";

    public ShotAim Aims { get; set; }

    /// <summary>Degrees down from there.</summary>
    public float Angle { get; set; }

    /// <summary>So many at once …</summary>
    public int Count { get; set; } = 1;

    /// <summary>… with so many degrees from one to the next.</summary>
    public float Spread { get; set; }

    public HitWeight Weight { get; set; } = HitWeight.Light;

    public bool IsPiercing { get; set; }

    protected internal override void Dress(Func<string, int, string> find) => (Bullet, Flash) = (find(Bullet, 4), find(Flash, 1));

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        if (!IsAlong) strike.Say();
        var tip = unit.SkeletonAnimation.Part(From)?.Tip ?? unit.Position2D + Vector2.UnitY;
        var goal = Aims switch
        {
            ShotAim.Target when strike.Aim.OrNull() is { } aim => aim.Middle,
            ShotAim.Mark => strike.Mark + Vector2.UnitY,
            _ => tip + new Vector2(unit.Movement.DirX, 0),
        };
        var isLeft = goal.X < tip.X;
        if (Flash != "") BattleFx.Instance.Play(Flash, tip, isLeft, unit.Color);
        for (var i = 0; i < Count; i++)
        {
            var angle = Angle + Spread * (i - (Count - 1) / 2f);
            var bullet = BattleFx.Instance.Play(Bullet, tip, isLeft, unit.Color).Get<Bullet>()!;
            strike.Arm(bullet, Part);
            (bullet.Weight, bullet.IsPiercing) = (Weight, IsPiercing);
            bullet.Fly(goal, isLeft ? angle : -angle, strike.Aim);
        }
    }
}

public enum ShotAim
{
    /// <summary>Straight the way the unit looks.</summary>
    Ahead,

    /// <summary>At whom the strike is for.</summary>
    Target,

    /// <summary>At where he was when it began.</summary>
    Mark,
}
