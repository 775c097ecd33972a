using System.Numerics;

namespace Eightfold;

/// <summary>
/// Opens a gate at one side of the arena. After a warning time a projectile flies out of it to the other side, at one
/// of three heights.
/// </summary>
public sealed class LamiaFlyers : AttackAction
{
    /// <summary>Horizontal distance from Lamia to the gates, and their minimum distance from the walls of the arena.</summary>
    private const float GateDistance = 9.6f, WallMargin = 1.4f;

    /// <summary>Seconds from the gate's appearance to the projectile.</summary>
    private const float WarningSeconds = 1;

    /// <summary>Heights above the ground. The hero can jump over the lowest, but a high jump hits the next.</summary>
    private static readonly float[] LaneHeights = [0.7f, 4, 5.6f];

    private readonly List<int> _freeLanes = [];
    private int _launchCount;
    private bool _isFromLeft;

    public LamiaFlyers() => StartEvent = "howling";

    public string GateEffect { get; set; } = "effects/enemy/lamia_gate";

    public string Projectile { get; set; } = "effects/enemy/lamia_flyer";

    /// <summary>Sends one projectile each time its animation event occurs. All those of one attack step come from the same side.</summary>
    protected internal override void Execute(AttackRunner attack)
    {
        if (_launchCount == 0) _isFromLeft = RandNumber.Random01() < 0.5f;
        Launch((EnemyController)attack.Unit, _launchCount++ % LaneHeights.Length, _isFromLeft, DamageIndex < 0 ? attack.DamageIndex : DamageIndex);
    }

    protected internal override void End(AttackRunner attack) => _launchCount = 0;

    /// <summary>Sends several projectiles simultaneously, each from a random side.</summary>
    internal void Launch(EnemyController lamia, int count)
    {
        _freeLanes.Clear();
        for (var i = 0; i < count; i++)
        {
            if (_freeLanes.Count == 0) _freeLanes.AddRange([0, 1, 2]);
            var lane = _freeLanes[RandNumber.Random(0, _freeLanes.Count)];
            _freeLanes.Remove(lane);
            Launch(lamia, lane, isLeft: RandNumber.Random01() < 0.5f, DamageIndex);
        }
    }

    private void Launch(EnemyController lamia, int lane, bool isLeft, int damageIndex)
    {
        var (left, right) = Terrain.FindWalls(lamia);
        var x = lamia.Position2D.X + (isLeft ? -GateDistance : GateDistance);
        var position = new Vector2(Math.Clamp(x, left + WallMargin, right - WallMargin), lamia.Position2D.Y + LaneHeights[lane]);
        BattleFx.Instance.Play(GateEffect, position, !isLeft, lamia.Color);
        lamia.RunIfAliveAfter(WarningSeconds, () =>
        {
            var projectile = BattleFx.Instance.Play(Projectile, position, !isLeft, lamia.Color).Get<Bullet>()!;
            (projectile.DamageIndex, projectile.Color) = (damageIndex, lamia.Color);
            projectile.SetOwner(lamia);
            projectile.SetDamage(lamia);
            projectile.Fly(position + new Vector2(isLeft ? 1 : -1, 0));
        });
    }
}
