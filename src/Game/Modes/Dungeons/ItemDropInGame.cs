using System.Numerics;

namespace Eightfold;

/// <summary>Item that falls down, hovers above the ground and is picked up when a hero touches it. Disappears after some time.</summary>
public sealed class ItemDropInGame : SceneComponent
{
    private const float AboveGround = 0.5f, Swing = 0.2f, Haste = 3, Deep = 30;

    private float _velocity;
    private float _pointIdle;
    private float _idle;
    private float _left;

    /// <summary>In world units per second squared.</summary>
    public float Gravity { get; set; } = 40;

    /// <summary>Called with the hero who picks the item up. While it's null, the item can't be picked up.</summary>
    public Action<PlayerController>? OnTriggerPlayer { get; set; }

    /// <summary>Starts the fall.</summary>
    /// <param name="time">Lifetime in seconds.</param>
    public void SetTimeDeActive(float time)
    {
        var place = Transform.Position.AsVector2();
        _pointIdle = (Terrain.FindGround(place, out var ground, Deep) ? ground.Point.Y : place.Y) + AboveGround;
        (_left, _velocity, _idle) = (time, 0, 0);
    }

    protected override void OnEveryFrame()
    {
        var delta = World.Time.Delta;
        if ((_left -= delta) <= 0)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        var place = Transform.Position;
        if (_idle > 0 || place.Y <= _pointIdle) place.Y = _pointIdle + Swing * MathF.Sin(Haste * (_idle += delta));
        else place.Y = Math.Max(_pointIdle, place.Y - (_velocity += Gravity * delta) * delta);
        Transform.Position = place;
    }

    protected override void OnContactBegin(Collider other)
    {
        if (OnTriggerPlayer is not { } taken || other.Unit() is not PlayerController { IsPlayers: true } hero) return;
        taken(hero);
        SmartPool.Instance.Despawn(Object);
    }
}
