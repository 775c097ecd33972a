using System.Numerics;

namespace Eightfold;

/// <summary>Places its object on the ground below, once after each activation.</summary>
public sealed class SnapToGround : SceneComponent
{
    private bool _isPlaced;

    protected override void OnActivated() => _isPlaced = false;

    protected override void OnEveryFrame()
    {
        if (_isPlaced) return;
        _isPlaced = true;
        var position = Transform.Position.AsVector2();
        if (Terrain.FindGround(position, out var ground))
            Transform.Position = new Vector3(ground.Point, 0);
    }
}
