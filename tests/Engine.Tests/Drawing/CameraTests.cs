/*
 * Checks how a camera maps the world to the screen, for several window shapes and rotations, and
 * how a parallax layer follows it. The recorder's WindowSize decides the view's proportions, and
 * positions are compared with small tolerances because of float rounding.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class CameraTests
{
    [Theory]
    [InlineData(1920, 1080, 0)]
    [InlineData(700, 1400, 0)]
    [InlineData(3440, 1440, 20)]
    public void PointsConvertToTheScreenAndBack(int width, int height, float rotation)
    {
        using var world = new TestWorld(new RecordingGraphics { WindowSize = new Vector2(width, height) });
        // The view is at least 10.8 high and 12 wide. In a window of 700 × 1400, a height of 10.8
        // would show a width of only 5.4, so the view has to grow to 12 × 24.
        var camera = new SceneObject("camera").Add<Camera>(camera => camera.MinWidth = 12);
        camera.Transform.Teleport(new Vector3(40, 7, -10), Rotations.FromEuler(0, 0, rotation));

        Assert.True(Vector2.Distance(new Vector2(40, 7), camera.FromScreen(new Vector2(width, height) / 2)) < 1e-3f);
        var point = new Vector2(41.5f, 5.25f);
        Assert.True(Vector2.Distance(point, camera.FromScreen(camera.ToScreen(point))) < 1e-3f);
        // The window's upper edge is in the camera's up direction, even if the camera is rotated.
        var above = camera.FromScreen(new Vector2(width / 2f, 0)) - new Vector2(40, 7);
        Assert.True(Vector2.Distance(above, Vector2.Transform(Vector2.UnitY, Matrix3x2.CreateRotation(rotation * MathF.PI / 180)) * camera.Size.Y / 2) < 1e-3f);
        Assert.True(camera.Size.X >= 11.999f && camera.Size.Y >= 10.799f);
        Assert.True(camera.IsInView(point) && !camera.IsInView(point + new Vector2(60, 0)));

        var ui = World.Painter.UiCamera;
        Assert.True(ui.Size.X >= 1919.9f && ui.Size.Y >= 1079.9f, "the whole design is in view");
        // The point in the middle of the world's view must land in the middle of the UI's view.
        Assert.True(Vector2.Distance(Vector2.Zero, camera.ConvertTo(ui, new Vector2(40, 7))) < 1e-3f);
    }

    /// <summary>Far from the origin, at the scenery's height and above it, with and without the rotation of a camera shake.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 1.1f)]
    [InlineData(2, -1.1f)]
    public void ParallaxLayerFillsTheViewWithoutSliding(float y, float rotation)
    {
        const float period = 38.4f;
        using var world = new TestWorld(new RecordingGraphics());
        var camera = new SceneObject("camera").Add<Camera>();
        var layer = new SceneObject("layer").Add<ParallaxLayer>(layer =>
            (layer.ParallaxFactor, layer.Period, layer.Height) = (new(0.2f, 0.6f), period, 10.8f)).Transform;
        camera.Transform.Teleport(new Vector3(250, 0, 0));
        world.Step();
        var before = CenterOffset();
        camera.Transform.Teleport(new Vector3(250, y, 0), Rotations.FromEuler(0, 0, rotation));
        world.Step();

        // Only the height and the rotation changed, so the scenery must not have shifted sideways.
        Assert.Equal(before, CenterOffset(), 0.001f);
        // The scenery is three periods wide and centred on the layer. Its margin of 0.001 absorbs
        // rounding where it only just covers the view.
        var sceneryArea = new Area(-1.5f * period, -5.4f, 3 * period, 10.8f).Transformed(layer.ToWorld2D).Grow(0.001f);
        Assert.True(sceneryArea.Contains(camera.View.Min) && sceneryArea.Contains(camera.View.Max), $"{sceneryArea} leaves part of {camera.View} open");

        // Dividing by the scale gives the distance in the layer's own units, so that a layer
        // enlarged to cover a rotated view can still be compared.
        float CenterOffset() => (camera.Transform.Position.X - layer.Position.X) / layer.LocalScale.X;
    }
}
