using System.Numerics;

namespace Eightfold;

/// <summary>Item that falls down, hovers above the ground and is picked up when a hero touches it. Disappears after some time.</summary>
public sealed class FallingItem : SceneComponent
{
    private const float HoverHeight = 0.5f, SwingHeight = 0.2f, SwingSpeed = 3, MaxGroundDistance = 30;

    private float _velocity;
    private float _hoverY;
    private float _hoverTime;
    private float _timeLeft;

    /// <summary>In world units per second squared.</summary>
    public float Gravity { get; set; } = 40;

    /// <summary>Called with the hero who picks the item up. While it's null, the item can't be picked up.</summary>
    public Action<PlayerController>? PickedUp { get; set; }

    public void StartFall(float lifetimeSeconds)
    {
        var position = Transform.Position.AsVector2();
        _hoverY = (Terrain.FindGround(position, out var ground, MaxGroundDistance) ? ground.Point.Y : position.Y) + HoverHeight;
        (_timeLeft, _velocity, _hoverTime) = (lifetimeSeconds, 0, 0);
    }

    protected override void OnEveryFrame()
    {
        var delta = World.Time.Delta;
        if ((_timeLeft -= delta) <= 0)
        {
            SmartPool.Instance.Despawn(Object);
            return;
        }
        var position = Transform.Position;
        if (_hoverTime > 0 || position.Y <= _hoverY) position.Y = _hoverY + SwingHeight * MathF.Sin(SwingSpeed * (_hoverTime += delta));
        else position.Y = Math.Max(_hoverY, position.Y - (_velocity += Gravity * delta) * delta);
        Transform.Position = position;
    }

    protected override void OnContactBegin(Collider other)
    {
        if (PickedUp is not { } pickedUp || other.Unit() is not PlayerController { IsActivePlayerHero: true } hero) return;
        pickedUp(hero);
        SmartPool.Instance.Despawn(Object);
    }
}
