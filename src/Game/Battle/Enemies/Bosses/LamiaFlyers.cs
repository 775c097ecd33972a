using System.Numerics;

namespace Eightfold;

/// <summary>
/// Opens a gate at one side of the arena. After a warning time a projectile flies out of it to the other side, at one
/// of three heights.
/// </summary>
public sealed class LamiaFlyers : Cue
{
    /// <summary>Horizontal distance from Lamia to the gates.</summary>
    private const float Aside = 9.6f;

    /// <summary>Seconds from the gate's appearance to the projectile.</summary>
    private const float Notice = 1;

    /// <summary>Heights above the ground. The hero can jump over the lowest, but a high jump hits the next.</summary>
    private static readonly float[] Lanes = [0.7f, 4, 5.6f];

    private readonly List<int> _free = [];
    private int _next;
    private bool _isLeft;

    public LamiaFlyers() => On = "howling";

    public string Gate { get; set; } = "effects/enemy/lamia_gate";

    public string Flyer { get; set; } = "effects/enemy/lamia_flyer";

    /// <summary>Sends one projectile each time its animation event occurs. All those of one attack come from the same side.</summary>
    protected internal override void Do(StrikePlayer strike)
    {
        if (_next == 0) _isLeft = RandNumber.Random01() < 0.5f;
        Send((EnemyController)strike.Unit, _next++ % Lanes.Length, _isLeft, Part < 0 ? strike.Index : Part);
    }

    protected internal override void End(StrikePlayer strike) => _next = 0;

    /// <summary>Sends several projectiles at once, each from a random side.</summary>
    internal void Send(EnemyController lamia, int count)
    {
        _free.Clear();
        for (var i = 0; i < count; i++)
        {
            if (_free.Count == 0) _free.AddRange([0, 1, 2]);
            var lane = _free[RandNumber.Random(0, _free.Count)];
            _free.Remove(lane);
            Send(lamia, lane, isLeft: RandNumber.Random01() < 0.5f, Part);
        }
    }

    private void Send(EnemyController lamia, int lane, bool isLeft, int part)
    {
        var place = lamia.Position2D + new Vector2(isLeft ? -Aside : Aside, Lanes[lane]);
        BattleFx.Instance.Play(Gate, place, !isLeft, lamia.Color);
        lamia.IfAliveAfter(Notice, () =>
        {
            var flyer = BattleFx.Instance.Play(Flyer, place, !isLeft, lamia.Color).Get<Bullet>()!;
            (flyer.IndexAttack, flyer.Color) = (part, lamia.Color);
            flyer.SetController(lamia);
            flyer.SetDamage(lamia);
            flyer.Fly(place + new Vector2(isLeft ? 1 : -1, 0));
        });
    }
}
