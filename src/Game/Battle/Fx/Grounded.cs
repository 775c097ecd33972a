using System.Numerics;

namespace Eightfold;

/// <summary>However high up it began, it lies on the ground below.</summary>
public sealed class Grounded : SceneComponent
{
    private bool _lies;

    protected override void OnActivated() => _lies = false;

    protected override void OnEveryFrame()
    {
        if (_lies) return;
        _lies = true;
        var place = Transform.Position.AsVector2();
        if (Terrain.FindGround(place, out var ground))
            Transform.Position = new Vector3(ground.Point, 0);
    }
}
