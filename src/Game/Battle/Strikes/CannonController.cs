using System.Numerics;

namespace Eightfold;

/// <summary>
/// Cannon that an attack places. Its animation clip fires rockets and a mini-gun, and starts a rain of rockets ahead of
/// the cannon.
/// </summary>
public sealed class CannonController : DamageController
{
    /// <summary>Seconds between the shots of the mini-gun, and their maximum deviation in degrees.</summary>
    private const float Beat = 0.1f, Sway = 3;

    /// <summary>Distance at which the rocket rain begins, and the width of its area.</summary>
    private const float Ahead = 5, Width = 7.8f;

    /// <summary>Height from which the rockets fall, and their maximum horizontal deviation.</summary>
    private const float High = 16, Stray = 1.5f;

    private bool _isFiring;

    public CannonController() => IsCameOut = true;

    public string Rocket { get; set; } = "";

    public string Bullet { get; set; } = "";

    /// <summary>Muzzle flash effect of both weapons.</summary>
    public string Flash { get; set; } = "";

    /// <summary>Number of rockets in a rocket rain.</summary>
    public int Drops { get; set; } = 105;

    /// <summary>Muzzles of the rocket launchers.</summary>
    public List<Transform> Launchers { get; } = [];

    /// <summary>Muzzles of the mini-gun, which alternate.</summary>
    public List<Transform> Barrels { get; } = [];

    private bool IsLeft => Transform.LocalScale.X < 0;

    private Vector2 Way => new(IsLeft ? -1 : 1, 0);

    public void ShootRocket(int launcher) => Fire(Rocket, Launchers[launcher], HitWeight.Heavy);

    public void StartMiniGun()
    {
        _isFiring = true;
        this.Start(ShootMini());
    }

    public void StopMiniGun() => _isFiring = false;

    public void BeginRain() => this.Start(Rain());

    protected override void OnDeactivated() => _isFiring = false;

    private IEnumerator<Wait> ShootMini()
    {
        for (var barrel = 0; _isFiring; barrel = (barrel + 1) % Barrels.Count)
        {
            Fire(Bullet, Barrels[barrel], HitWeight.Light, Sway * (2 * RandNumber.Random01() - 1));
            yield return Wait.Seconds(Beat);
        }
    }

    private IEnumerator<Wait> Rain()
    {
        var place = Transform.Position.AsVector2();
        for (var i = 0; i < Drops; i++)
        {
            yield return Wait.NextFrame;
            var goal = place + Way * (Ahead + Width * RandNumber.Random01());
            Launch(Rocket, goal + new Vector2(0, High), goal + Way * (Stray * (2 * RandNumber.Random01() - 1)), HitWeight.Normal);
        }
    }

    private void Fire(string bullet, Transform muzzle, HitWeight weight, float turn = 0)
    {
        var tip = muzzle.Position.AsVector2();
        if (Flash != "") BattleFx.Instance.Play(Flash, tip, IsLeft, Color);
        Launch(bullet, tip, tip + Way, weight, turn);
    }

    private void Launch(string kind, Vector2 from, Vector2 goal, HitWeight weight, float turn = 0)
    {
        var bullet = BattleFx.Instance.Play(kind, from, IsLeft, Color).Get<Bullet>()!;
        PassTo(bullet);
        bullet.Weight = weight;
        bullet.Fly(goal, turn);
    }
}
