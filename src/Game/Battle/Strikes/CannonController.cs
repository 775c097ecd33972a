using System.Numerics;

namespace Eightfold;

/// <summary>
/// A cannon that a strike puts down. It fires for its owner at the moments of its clip: rockets, a mini-gun, and a rain of
/// rockets that comes down ahead of it.
/// </summary>
public sealed class CannonController : DamageController
{
    /// <summary>Seconds from one barrel of the mini-gun to the next, and the most by which a bullet leaves its way.</summary>
    private const float Beat = 0.1f, Sway = 3;

    /// <summary>Where the rain begins, and how far it goes from there.</summary>
    private const float Ahead = 5, Width = 7.8f;

    /// <summary>From how high it comes, and how far beside its way a rocket may land.</summary>
    private const float High = 16, Stray = 1.5f;

    private bool _isFiring;

    public CannonController() => IsCameOut = true;

    public string Rocket { get; set; } = "";

    public string Bullet { get; set; } = "";

    /// <summary>Seen where either leaves.</summary>
    public string Flash { get; set; } = "";

    /// <summary>How many rockets a rain has.</summary>
    public int Drops { get; set; } = 105;

    /// <summary>Where rockets leave.</summary>
    public List<Transform> Launchers { get; } = [];

    /// <summary>Where the mini-gun fires, in turn.</summary>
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
