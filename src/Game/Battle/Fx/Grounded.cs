using System.Numerics;

namespace Eightfold;

/// <summary>However high up it began, it lies on the ground below.</summary>
public sealed class Grounded : SceneComponent
{
    private const float Deep = 10;

    private bool _lies;

    protected override void OnActivated() => _lies = false;

    protected override void OnEveryFrame()
    {
        if (_lies) return;
        _lies = true;
        var place = new Vector2(Transform.Position.X, Transform.Position.Y);
        if (World.Collisions.Ray(place, -Vector2.UnitY, Deep, out var ground, GameManager.LayerCheckGroundAndPlatform, triggers: false))
            Transform.Position = new Vector3(ground.Point, 0);
    }
}
