using System.Numerics;

namespace Eightfold;

/// <summary>Item dropped by an enemy. It falls to the ground, and flies to the hero when the hero is near or has won the battle.</summary>
public sealed class NewInventoryItemInGame : SceneComponent
{
    /// <summary>Lifetime on the ground, and duration of the scale animation at its start and end, in seconds.</summary>
    private const float TimeDestroy = 8, Appears = 0.2f;

    /// <summary>Distance at which the hero collects the item.</summary>
    private const float Reach = 1.6f;

    private const float PosYFromGround = 0.34f, Gravity = 26, Deep = 20;

    /// <summary>Initial speed of the flight to the hero in world units per second, and its acceleration per second.</summary>
    private const float FirstSpeed = 36, Haste = 360;

    /// <summary>Maximum random delay in seconds when all items fly to the hero at once.</summary>
    private const float MostDelay = 0.7f;

    private Finds _finds = null!;
    private Resource _find = Resource.None;
    private Vector2 _way;
    private float _ground;
    private float _age;
    private float _flies;
    private bool _isFlying;

    [FromTemplate] private SpriteRenderer Picture { get; set; } = null!;

    [FromTemplate] private SpriteRenderer Glow { get; set; } = null!;

    private Vector2 Here => Transform.Position.AsVector2();

    public void ThrowNewInventoryItem(Resource find, Finds finds)
    {
        (_find, _finds, _age, _isFlying) = (find, finds, 0, false);
        (Picture.Sprite, Glow.Color) = (IconHelper.GetSpriteResource(find)?.Enlarged(2), Finds.ColorOf(find) with { A = Glow.Color.A });
        _way = new Vector2(RandNumber.Random(-2.4f, 2.4f), RandNumber.Random(5, 9));
        // The item isn't thrown against a wall. Where there is no ground, it flies to the hero at once.
        if (World.Collisions.Raycast(Here, new Vector2(_way.X, 0), MathF.Abs(_way.X), out _, GameManager.LayerGroundMask, triggers: false)) _way.X = 0;
        var lands = Here + new Vector2(_way.X * 2 * _way.Y / Gravity, 0);
        if (Terrain.FindGround(lands, out var ground, Deep)) _ground = ground.Point.Y + PosYFromGround;
        else Sucked();
        if (ManagerModeBase.Instance is { IsSuckedItem: true }) Sucked();
        Grow();
    }

    protected override void OnCreated() => BattleSignals.SuckItem.Listen(this, Sucked);

    /// <summary>Items fly in real time, because the game time stops after a victory.</summary>
    protected override void OnEveryFrame()
    {
        if (ManagerModeBase.Instance?.UserInGame.CurrentController.OrNull() is not { } hero) return;
        if (_isFlying) Fly(hero, (float)Clock.FrameLength);
        else Lie(hero, World.Time.Delta);
        if (Object.IsActive) Grow();
    }

    private void Sucked()
    {
        if (!_isFlying) (_isFlying, _flies) = (true, -RandNumber.Random(0, MostDelay));
    }

    private void Lie(PlayerController hero, float delta)
    {
        _age += delta;
        if (_age >= TimeDestroy)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        if (_way != Vector2.Zero)
        {
            _way.Y -= Gravity * delta;
            var place = Here + _way * delta;
            if (place.Y <= _ground && _way.Y < 0) (place.Y, _way) = (_ground, Vector2.Zero);
            Transform.Position = new Vector3(place, 0);
        }
        else if (Vector2.Distance(Here, hero.Middle) < Reach) (_isFlying, _flies) = (true, 0);
    }

    private void Fly(PlayerController hero, float delta)
    {
        _age = Math.Max(_age, Appears);
        if ((_flies += delta) <= 0) return;
        var (way, step) = (hero.Middle - Here, (FirstSpeed + Haste * _flies) * delta);
        Transform.Position += new Vector3(way * Math.Min(1, step / Math.Max(way.Length(), 0.01f)), 0);
        if (way.Length() > step) return;
        _finds.Take(_find, hero);
        SmartPool.Instance.Despawn(Object);
    }

    private void Grow() => Transform.LocalScale = new Vector3(Math.Clamp(Math.Min(_age, _isFlying ? 1 : TimeDestroy - _age) / Appears, 0.01f, 1));
}
