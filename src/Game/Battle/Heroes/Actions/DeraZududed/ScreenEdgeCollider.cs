namespace Eightfold;

/// <summary>
/// Collider along the edges of the visible area, which reflects DeraZududed's projectiles. It follows the camera until
/// the battle is over.
/// </summary>
public sealed class ScreenEdgeCollider : SceneComponent
{
    private Camera _camera = null!;
    private EdgeCollider _edge = null!;

    public static void Create()
    {
        if (World.Painter.MainCamera.OrNull() is not { } camera || camera.Object.GetInChildren<ScreenEdgeCollider>() is not null) return;
        var edgeObject = new SceneObject("rim") { Layer = World.Collisions.Layers["ScreenEdge"] };
        edgeObject.Transform.SetParent(camera.Transform, keepWorldPose: false);
        edgeObject.Add<ScreenEdgeCollider>(component => (component._camera, component._edge) = (camera, edgeObject.Add<EdgeCollider>()));
    }

    /// <summary>Adapts the collider to the zoom of the camera, but not to its close-up after a pause.</summary>
    protected override void OnFixedStep()
    {
        var (x, y) = (_camera.FullSize.X / 2, _camera.FullSize.Y / 2);
        _edge.SetPoints([new(-x, y), new(x, y), new(x, -y), new(-x, -y), new(-x, y)]);
    }
}
