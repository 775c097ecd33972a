using System.Numerics;

namespace Eightfold;

/// <summary>Collider around the visible area that reflects light projectiles. It follows the camera until the battle is over.</summary>
public sealed class ScreenRim : SceneComponent
{
    private Camera _camera = null!;
    private EdgeCollider _edge = null!;

    public static void Raise()
    {
        if (World.Painter.MainCamera.OrNull() is not { } camera || camera.Object.GetInChildren<ScreenRim>() is not null) return;
        var rim = new SceneObject("rim") { Layer = World.Collisions.Layers["DeraZududedLayout"] };
        rim.Transform.SetParent(camera.Transform, keepWorldPose: false);
        rim.Add<ScreenRim>(made => (made._camera, made._edge) = (camera, rim.Add<EdgeCollider>()));
    }

    /// <summary>Adapts the collider to the zoom of the camera.</summary>
    protected override void OnFixedStep()
    {
        var (x, y) = (_camera.Size.X / 2, _camera.Size.Y / 2);
        _edge.SetPoints([new(-x, y), new(x, y), new(x, -y), new(-x, -y), new(-x, y)]);
    }
}
