using System.Numerics;

namespace Eightfold;

/// <summary>
/// Cannon that an attack places. Its animation clip fires rockets and a mini-gun, and starts a rain of rockets ahead of
/// the cannon.
/// </summary>
public sealed class CannonController : DamageController
{
    /// <summary>Mini-gun: seconds between shots, and maximum deviation in degrees.</summary>
    private const float MiniGunInterval = 0.1f, MiniGunMaxDeviation = 3;

    /// <summary>Rocket rain: distance from the cannon to the near edge of the target area, and width of this area.</summary>
    private const float RainDistance = 5, RainWidth = 7.8f;

    /// <summary>Rocket rain: height from which the rockets fall, and maximum horizontal deviation of their path.</summary>
    private const float RainHeight = 16, RainMaxDeviation = 1.5f;

    private bool _isFiring;

    public CannonController() => IsIndependent = true;

    public string RocketTemplate { get; set; } = "";

    /// <summary>Template of the mini-gun's bullets.</summary>
    public string BulletTemplate { get; set; } = "";

    /// <summary>Muzzle flash effect of both weapons.</summary>
    public string MuzzleFlash { get; set; } = "";

    /// <summary>Number of rockets in a rocket rain.</summary>
    public int RainRocketCount { get; set; } = 105;

    /// <summary>Muzzles of the rocket launchers.</summary>
    public List<Transform> Launchers { get; } = [];

    /// <summary>Muzzles of the mini-gun, which alternate.</summary>
    public List<Transform> Barrels { get; } = [];

    private bool IsLeft => Transform.LocalScale.X < 0;

    private Vector2 Direction => new(IsLeft ? -1 : 1, 0);

    public void ShootRocket(int launcherIndex) => Fire(RocketTemplate, Launchers[launcherIndex], HitWeight.Heavy);

    public void StartMiniGun()
    {
        _isFiring = true;
        this.Start(FireMiniGun());
    }

    public void StopMiniGun() => _isFiring = false;

    /// <summary>Starts the rocket rain.</summary>
    public void BeginRain() => this.Start(FireRocketRain());

    protected override void OnDeactivated() => _isFiring = false;

    private IEnumerator<Wait> FireMiniGun()
    {
        for (var barrelIndex = 0; _isFiring; barrelIndex = (barrelIndex + 1) % Barrels.Count)
        {
            Fire(BulletTemplate, Barrels[barrelIndex], HitWeight.Light, MiniGunMaxDeviation * (2 * RandNumber.Random01() - 1));
            yield return Wait.Seconds(MiniGunInterval);
        }
    }

    private IEnumerator<Wait> FireRocketRain()
    {
        var position = Transform.Position.AsVector2();
        for (var i = 0; i < RainRocketCount; i++)
        {
            // One rocket per frame, also during hit pauses, but none while the player has paused the game.
            yield return Wait.For(static () => !GameApp.IsPaused);
            var targetPosition = position + Direction * (RainDistance + RainWidth * RandNumber.Random01());
            SpawnProjectile(RocketTemplate, targetPosition + new Vector2(0, RainHeight),
                targetPosition + Direction * (RainMaxDeviation * (2 * RandNumber.Random01() - 1)),
                HitWeight.Normal);
        }
    }

    private void Fire(string bullet, Transform muzzle, HitWeight weight, float deviation = 0)
    {
        var muzzlePosition = muzzle.Position.AsVector2();
        if (MuzzleFlash != "") BattleFx.Instance.Play(MuzzleFlash, muzzlePosition, IsLeft, Color);
        SpawnProjectile(bullet, muzzlePosition, muzzlePosition + Direction, weight, deviation);
    }

    private void SpawnProjectile(string effect, Vector2 from, Vector2 targetPosition, HitWeight weight, float deviation = 0)
    {
        var bullet = BattleFx.Instance.Play(effect, from, IsLeft, Color).Get<Bullet>()!;
        PassDamageTo(bullet);
        // Heroes fire the same bullets, and some of their shots pierce.
        (bullet.Weight, bullet.IsPiercing) = (weight, false);
        bullet.Fly(targetPosition, deviation);
    }
}
