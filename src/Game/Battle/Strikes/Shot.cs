using System.Numerics;

namespace Eightfold;

/// <summary>What leaves the hands at once.</summary>
public sealed class Shot : Cue
{
    /// <summary>Where a hero sees who would be too low for a straight shot, and how far below the top of his head he aims.</summary>
    private static readonly Vector2 Sight = new(9, 3);
    private const float Neck = 0.3f;

    /// <summary>Whom those that left last have hurt.</summary>
    private readonly List<BaseCharacterController> _hurt = [];

    /// <summary>How many have left in this step.</summary>
    private int _left;

    public Shot() => On = "shoot";

    public string Bullet { get; set; } = "";

    /// <summary>Seen where it leaves.</summary>
    public string Flash { get; set; } = "";

    /// <summary>The part of the figure whose tip it leaves; without one the unit's heart.</summary>
    public string From { get; set; } = "weapon";

    /// <summary>The part for every second one, where hands take turns.</summary>
    public string InTurn { get; set; } = "";

    /// <summary>Seen from there, the way the unit looks.</summary>
    public Vector2 Offset { get; set; }

    public ShotAim Aims { get; set; }

    /// <summary>Degrees down from there.</summary>
    public float Angle { get; set; }

    /// <summary>So many leave at once.</summary>
    public int Count { get; set; } = 1;

    /// <summary>Degrees from one of them to the next.</summary>
    public float Spread { get; set; }

    /// <summary>So far from there each begins, on its way.</summary>
    public float Radius { get; set; }

    /// <summary>Degrees by which one may leave beside its way: upwards, and the next one downwards.</summary>
    public float Sways { get; set; }

    /// <summary>
    /// Seconds after the beginning of the animation at which it leaves, if it hangs in the air until then. What is aimed looks for its aim only then.
    /// </summary>
    public float LeavesAt { get; set; }

    public HitWeight Weight { get; set; } = HitWeight.Light;

    public bool IsPiercing { get; set; }

    /// <summary>Of those that leave at once only one hurts somebody, however near he stands.</summary>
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

    /// <summary>Straight on, but no hero on his feet shoots over the head of who stands before him.</summary>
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
    /// <summary>Straight the way the unit looks.</summary>
    Ahead,

    /// <summary>At whom the strike is for.</summary>
    Target,

    /// <summary>Each at somebody else whom the unit sees.</summary>
    Anybody,

    /// <summary>At where he was when it began.</summary>
    Mark,
}
