/*
 * Checks the sequence in which marks are drawn, sorted by layer, order and place in the tree, on
 * canvases and by several cameras. Drawn runs one frame and turns the recorded corners back into
 * the marks' numbers, so each assertion shows the whole sequence as a string. Tests keep changing
 * the same scene, which makes their steps depend on the earlier ones.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class OrderTests
{
    /// <summary>Draws a quad whose X position encodes the renderer's number.</summary>
    private sealed class Mark : Renderer
    {
        public int Number { get; set; }
        protected internal override void Draw(Batch batch) =>
            batch.Fill(Matrix3x2.Identity, new Area(Number * 0.01f, 0, 0.01f, 0.01f), Color.White);
    }

    private readonly RecordingGraphics _graphics = new();

    /// <summary>
    /// Takes the first of each quad's six corners, whose X is a hundredth of the number; rounding
    /// removes the float error. Only numbers from 0 to 9 can be told apart in the result.
    /// </summary>
    private string Drawn()
    {
        World.Frame();
        var order = "";
        for (var i = 0; i < _graphics.Corners.Length; i += 6) order += MathF.Round(_graphics.Corners[i].Position.X * 100);
        return order;
    }

    private static Mark Make(int number, Transform? parent = null, SortingLayer layer = default, int order = 0) =>
        new SceneObject("mark", parent).Add<Mark>(mark => (mark.Number, mark.SortingLayer, mark.Order) = (number, layer, order));

    [Fact]
    public void LayerThenOrderThenTree()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        var one = Make(1);
        var two = Make(2, one.Transform);
        var three = Make(3);
        var four = Make(4, order: -5);
        Make(5, layer: "Effect", order: -9);
        Make(6, layer: "Background", order: 9);
        // Orders count only within a layer, so 6 leads with its 9 and 5 ends with its -9. Mark 4
        // precedes the others of the default layer, which follow the tree: 1, its child 2, then 3.
        Assert.Equal("641235", Drawn());

        three.Transform.SetAsFirstSibling();
        Assert.Equal("643125", Drawn());
        four.Order = 1;
        Assert.Equal("631245", Drawn());
        // Child 2 disappears together with its inactive parent.
        one.Object.ActiveSelf = false;
        Assert.Equal("6345", Drawn());
        one.Object.ActiveSelf = true;
        two.SortingLayer = "ForeGround";
        three.Enabled = false;
        Assert.Equal("61452", Drawn());
        // A child moves with its parent, so 2 ends up near z = -97 and isn't drawn. Mark 1 keeps
        // its place at z = 3, as depth has no part in the sorting.
        two.Transform.Position = new Vector3(0, 0, -100);
        one.Transform.Position = new Vector3(0, 0, 3);
        Assert.Equal("6145", Drawn());
        one.Object.Destroy();
        Assert.Equal("645", Drawn());
    }

    [Theory]
    [InlineData(int.MinValue, "21")]
    [InlineData(int.MaxValue, "12")]
    public void OrdersBeyondTheLimitStayInTheirLayer(int order, string expected)
    {
        // Marks 0 and 3 enclose the default layer with the highest and the lowest possible order.
        // Mark 2 may only change places with 1, even at the limits of int.
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        Make(3, layer: "Effect", order: int.MinValue);
        Make(1);
        Make(2, order: order);
        Make(0, layer: "Background", order: int.MaxValue);
        Assert.Equal($"0{expected}3", Drawn());
    }

    private sealed class Broken : Renderer
    {
        protected internal override void Draw(Batch batch) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void OneThatFailsIsSwitchedOffAndNamed()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        Make(1);
        new SceneObject("culprit").Add<Broken>();
        Make(2);
        Assert.Equal("12", Drawn());
        // Drawing again shows that the broken mark doesn't run a second time: there is still a
        // single complaint, and it names the object.
        Assert.Equal("12", Drawn());
        Assert.Contains("culprit", Assert.Single(world.Complaints));
    }

    [Fact]
    public void EverythingOnACanvasIsSortedAndCutWithIt()
    {
        using var world = new TestWorld(_graphics);
        var screen = SceneObject.Ui("screen");
        screen.Add<Canvas>(canvas => canvas.Order = 5);
        var popup = SceneObject.Ui("popup", screen.Transform);
        popup.Add<Canvas>(canvas => canvas.Order = 1);
        SceneObject Element(SceneObject parent) => SceneObject.Ui("element", parent.Transform);
        Element(popup).Add<Mark>(mark => (mark.Number, mark.Order) = (1, -9));
        Element(screen).Add<Mark>(mark => (mark.Number, mark.Order) = (2, 9));
        // Being nested counts more than the orders: the popup's mark follows the screen's, despite
        // 1 against 5 and -9 against 9.
        Assert.Equal("21", Drawn());

        // Marks ignore their transform and draw near the origin, far outside of this area, so the
        // popup's mark vanishes.
        var clip = (UiTransform)popup.Add<ClipArea>().Transform;
        (clip.AnchoredPosition, clip.Size) = (new Vector2(500, 0), new Vector2(10));
        Assert.Equal("2", Drawn());
    }

    [Fact]
    public void CamerasDrawWhatTheySeeInTheirOrder()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("controls").Add<Camera>(camera => (camera.Order, camera.CullingMask) = (1, 1 << 9));
        new SceneObject("world").Add<Camera>(camera => camera.CullingMask = 1);
        Make(1).Object.Layer = 9;
        Make(2);
        SceneObject.Ui("element").Add<Mark>(mark => mark.Number = 3);
        // Mark 2 is on layer 0, seen by the camera with the lower Order, so it precedes 1 on layer
        // 9. The UI is drawn on top of both.
        Assert.Equal("213", Drawn());
    }
}
