using System.Numerics;

namespace Eightfold;

/// <summary>Places its object on the ground below, once after each activation.</summary>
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
