using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class CameraTests
{
    [Theory]
    [InlineData(1920, 1080, 0)]
    [InlineData(700, 1400, 0)]
    [InlineData(3440, 1440, 20)]
    public void PointsGoThroughTheWindowAndBack(int width, int height, float turn)
    {
        using var world = new TestWorld(new RecordingGraphics { Size = new Vector2(width, height) });
        var camera = new SceneObject("camera").Add<Camera>(camera => camera.LeastWidth = 12);
        camera.Transform.Place(new Vector3(40, 7, -10), Rotations.FromEuler(0, 0, turn));

        Assert.True(Vector2.Distance(new Vector2(40, 7), camera.FromScreen(new Vector2(width, height) / 2)) < 1e-3f);
        var point = new Vector2(41.5f, 5.25f);
        Assert.True(Vector2.Distance(point, camera.FromScreen(camera.ToScreen(point))) < 1e-3f);
        // Straight up in the window is up along the camera.
        var above = camera.FromScreen(new Vector2(width / 2f, 0)) - new Vector2(40, 7);
        Assert.True(Vector2.Distance(above, Vector2.Transform(Vector2.UnitY, Matrix3x2.CreateRotation(turn * MathF.PI / 180)) * camera.Size.Y / 2) < 1e-3f);
        Assert.True(camera.Size.X >= 11.999f && camera.Size.Y >= 10.799f);
        Assert.True(camera.IsInView(point) && !camera.IsInView(point + new Vector2(60, 0)));

        var ui = World.Painter.UiCamera;
        Assert.True(ui.Size.X >= 1919.9f && ui.Size.Y >= 1079.9f, "the whole design is in view");
        Assert.True(Vector2.Distance(Vector2.Zero, camera.To(ui, new Vector2(40, 7))) < 1e-3f);
    }
}
