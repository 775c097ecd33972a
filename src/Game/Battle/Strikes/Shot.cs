using System.Numerics;

namespace Eightfold;

/// <summary>Fires one or more projectiles.</summary>
public sealed class Shot : Cue
{
    /// <summary>
    /// Area in which a hero looks for targets below a horizontal shot, and how far below the top of the target's head
    /// the shot is aimed.
    /// </summary>
    private static readonly Vector2 Sight = new(9, 3);
    private const float Neck = 0.3f;

    /// <summary>Units that were hurt by the projectiles fired last.</summary>
    private readonly List<BaseCharacterController> _hurt = [];

    /// <summary>Number of shots fired in this step.</summary>
    private int _left;

    public Shot() => On = "shoot";

    public string Bullet { get; set; } = "";

    /// <summary>Muzzle flash effect.</summary>
    public string Flash { get; set; } = "";

    /// <summary>Skeleton part whose tip is the muzzle. Without such a part, the shot starts in the middle of the unit.</summary>
    public string From { get; set; } = "weapon";

    /// <summary>Skeleton part for every second shot, if the hands alternate. Empty if they don't.</summary>
    public string InTurn { get; set; } = "";

    /// <summary>Offset from the muzzle, for a unit that faces right.</summary>
    public Vector2 Offset { get; set; }

    public ShotAim Aims { get; set; }

    /// <summary>Downward angle relative to that direction, in degrees.</summary>
    public float Angle { get; set; }

    /// <summary>Number of projectiles fired at once.</summary>
    public int Count { get; set; } = 1;

    /// <summary>Angle between neighbouring projectiles, in degrees.</summary>
    public float Spread { get; set; }

    /// <summary>Distance from the muzzle at which each projectile starts.</summary>
    public float Radius { get; set; }

    /// <summary>Maximum random deviation in degrees, alternately up and down.</summary>
    public float Sways { get; set; }

    /// <summary>
    /// Time in the animation, in seconds, until which the projectile hovers before it flies off. An aimed projectile
    /// chooses its target only then.
    /// </summary>
    public float LeavesAt { get; set; }

    public HitWeight Weight { get; set; } = HitWeight.Light;

    public bool IsPiercing { get; set; }

    /// <summary>Whether a target can be hurt by only one of the projectiles fired at once.</summary>
    public bool HurtsOnce { get; set; }

    protected internal override void Dress(Func<string, int, string> find) => (Bullet, Flash) = (find(Bullet, 4), find(Flash, 1));

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        if (!IsAlong) strike.Say();
        var tip = strike.Muzzle?.Invoke()
            ?? unit.SkeletonAnimation.Part(InTurn != "" && _left % 2 == 1 ? InTurn : From)?.Tip
            ?? unit.Position2D + new Vector2(0, unit.Transform.LocalScale.Y);
        tip += Offset * new Vector2(unit.Movement.DirX, 1);
        var wait = LeavesAt - strike.Entry?.Time ?? 0;
        var goal = Aims switch
        {
            ShotAim.Target when wait <= 0 && strike.Look() is { } aim => aim.Middle,
            ShotAim.Mark => strike.Mark + Vector2.UnitY,
            _ => tip + Ahead(unit, tip),
        };
        var isLeft = goal.X < tip.X;
        if (Flash != "") BattleFx.Instance.Play(Flash, tip, isLeft, unit.Color);
        _hurt.Clear();
        var sway = Sways * (_left++ % 2 == 0 ? -RandNumber.Random01() : RandNumber.Random01());
        for (var i = 0; i < Count; i++)
        {
            var angle = Angle + sway + Spread * (i - (Count - 1) / 2f);
            var bullet = strike.Show(Bullet, tip, isLeft).Get<Bullet>()!;
            strike.Arm(bullet, Part);
            (bullet.Weight, bullet.IsPiercing, bullet.Spared) = (Weight, IsPiercing, HurtsOnce ? _hurt : null);
            bullet.Fly(goal, isLeft ? angle : -angle, strike.Aim);
            if (Radius > 0) bullet.Skip(Radius);
            if (wait > 0) bullet.Hang(wait, Aims is ShotAim.Target or ShotAim.Anybody ? strike.Step.Sight : Vector2.Zero, Aims == ShotAim.Anybody);
        }
    }

    protected internal override void End(StrikePlayer strike) => _left = 0;

    /// <summary>Straight ahead. A hero on the ground aims lower if the nearest enemy is below the line of fire.</summary>
    private Vector2 Ahead(BaseCharacterController unit, Vector2 tip)
    {
        var way = new Vector2(unit.Movement.DirX, 0);
        if (Angle < 0 || unit.OrNull() is not PlayerController { State.IsGrounded: true }
            || Foes.Nearest(unit, Sight).OrNull()?.LinksHelper.AnimationCollider.OrNull() is not { } body) return way;
        var below = tip.Y - body.Bounds.Max.Y;
        return below <= 0 ? way : way * Math.Max(1, MathF.Abs(body.Bounds.Center.X - tip.X)) - new Vector2(0, below + Neck);
    }
}

public enum ShotAim
{
    /// <summary>Straight ahead.</summary>
    Ahead,

    /// <summary>At the target of the attack.</summary>
    Target,

    /// <summary>Each projectile at a random opponent in sight.</summary>
    Anybody,

    /// <summary>At the position of the target when the step began.</summary>
    Mark,
}
