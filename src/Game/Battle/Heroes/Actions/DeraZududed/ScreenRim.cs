using System.Numerics;

namespace Eightfold;

/// <summary>The edge of the battle's screen, once somebody has shut it: it goes with the camera, and throws light back until the battle is over.</summary>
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

    /// <summary>The camera may come nearer.</summary>
    protected override void OnFixedStep()
    {
        var (x, y) = (_camera.Size.X / 2, _camera.Size.Y / 2);
        _edge.SetPoints([new(-x, y), new(x, y), new(x, -y), new(-x, -y), new(-x, y)]);
    }
}
