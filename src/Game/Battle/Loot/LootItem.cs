using System.Numerics;

namespace Eightfold;

/// <summary>Item dropped by an enemy. It falls to the ground, and flies to the hero when the hero is near or has won the battle.</summary>
public sealed class LootItem : SceneComponent
{
    /// <summary>Lifetime on the ground, and duration of the scale animation at its start and end, in seconds.</summary>
    private const float LifetimeSeconds = 8, ScaleSeconds = 0.2f;

    /// <summary>Distance to the hero at which an item on the ground begins to fly to the hero.</summary>
    private const float CollectDistance = 1.6f;

    private const float GroundOffsetY = 0.34f, Gravity = 26, GroundSearchDepth = 20;

    /// <summary>Initial speed of the flight to the hero in world units per second, and its acceleration per second.</summary>
    private const float InitialSpeed = 36, Acceleration = 360;

    /// <summary>Maximum random delay in seconds when all items fly to the hero simultaneously.</summary>
    private const float MaxFlightDelay = 0.7f;

    private LootDrops _lootDrops = null!;
    private Resource _item = Resource.None;
    private Vector2 _velocity;
    private float _groundY;
    private float _age;

    /// <summary>Seconds since the flight to the hero began. Below 0 during the initial delay.</summary>
    private float _flightTime;
    private bool _isFlying;

    [FromTemplate] private SpriteRenderer Picture { get; set; } = null!;

    [FromTemplate] private SpriteRenderer Glow { get; set; } = null!;

    private Vector2 Position => Transform.Position.AsVector2();

    public void Throw(Resource item, LootDrops lootDrops)
    {
        (_item, _lootDrops, _age, _isFlying) = (item, lootDrops, 0, false);
        (Picture.Sprite, Glow.Color) = (IconHelper.GetIcon(item)?.Enlarged(2), LootDrops.ColorOf(item) with { A = Glow.Color.A });
        _velocity = new Vector2(RandNumber.Random(-2.4f, 2.4f), RandNumber.Random(5, 9));
        // The item isn't thrown against a wall. Where there is no ground, it flies to the hero immediately.
        if (World.Collisions.Raycast(Position, new Vector2(_velocity.X, 0), MathF.Abs(_velocity.X), out _, GameManager.LayerGroundMask, includeTriggers: false))
            _velocity.X = 0;
        var landing = Position + new Vector2(_velocity.X * 2 * _velocity.Y / Gravity, 0);
        if (Terrain.FindGround(landing, out var ground, GroundSearchDepth)) _groundY = ground.Point.Y + GroundOffsetY;
        else FlyToHero();
        if (ManagerModeBase.Instance is { IsAttractingLoot: true }) FlyToHero();
        UpdateScale();
    }

    protected override void OnCreated() => BattleSignals.LootAttracted.Listen(this, FlyToHero);

    /// <summary>After a victory, items fly in real time, because game time stands still.</summary>
    protected override void OnEveryFrame()
    {
        if (ManagerModeBase.Instance?.PlayerTeam.CurrentHero.OrNull() is not { } hero) return;
        if (_isFlying) UpdateFlight(hero, ManagerModeBase.Instance is { IsAttractingLoot: true } ? (float)Clock.FrameLength : World.Time.Delta);
        else UpdateOnGround(hero, World.Time.Delta);
        if (Object.IsActive) UpdateScale();
    }

    private void FlyToHero()
    {
        if (!_isFlying) (_isFlying, _flightTime) = (true, -RandNumber.Random(0, MaxFlightDelay));
    }

    private void UpdateOnGround(PlayerController hero, float delta)
    {
        _age += delta;
        if (_age >= LifetimeSeconds)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        if (_velocity != Vector2.Zero)
        {
            _velocity.Y -= Gravity * delta;
            var position = Position + _velocity * delta;
            if (position.Y <= _groundY && _velocity.Y < 0) (position.Y, _velocity) = (_groundY, Vector2.Zero);
            Transform.Position = new Vector3(position, 0);
        }
        else if (Vector2.Distance(Position, hero.Middle) < CollectDistance) (_isFlying, _flightTime) = (true, 0);
    }

    private void UpdateFlight(PlayerController hero, float delta)
    {
        _age = Math.Max(_age, ScaleSeconds);
        if ((_flightTime += delta) <= 0) return;
        var (offset, step) = (hero.Middle - Position, (InitialSpeed + Acceleration * _flightTime) * delta);
        Transform.Position += new Vector3(offset * Math.Min(1, step / Math.Max(offset.Length(), 0.01f)), 0);
        if (offset.Length() > step) return;
        _lootDrops.ShowCollected(_item, hero);
        SmartPool.Instance.Despawn(Object);
    }

    private void UpdateScale() =>
        Transform.LocalScale = new Vector3(Math.Clamp(Math.Min(_age, _isFlying ? 1 : LifetimeSeconds - _age) / ScaleSeconds, 0.01f, 1));
}
