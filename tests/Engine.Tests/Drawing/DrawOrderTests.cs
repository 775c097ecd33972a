/*
 * Checks the order in which cameras and canvases draw their renderers. Each NumberedRenderer
 * leaves its number in the position of its quad, and DrawnNumbers runs a frame and reads the
 * recorded vertices back as a string such as "641235". The tests then change layers, orders,
 * hierarchy or visibility and compare the next string.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class DrawOrderTests
{
    /// <summary>Draws a quad whose X position encodes the renderer's number.</summary>
    private sealed class NumberedRenderer : Renderer
    {
        public int Number { get; set; }
        protected internal override void Draw(Batch batch) =>
            batch.Fill(Matrix3x2.Identity, new Area(Number * 0.01f, 0, 0.01f, 0.01f), Color.White);
    }

    private readonly RecordingGraphics _graphics = new();

    /// <summary>
    /// A quad has six vertices, so the first of each six gives its left edge: number 4 is drawn at
    /// 0.04 and read back as 4. Numbers must have one digit for the string to be unambiguous.
    /// </summary>
    private string DrawnNumbers()
    {
        World.RunFrame();
        var order = "";
        for (var i = 0; i < _graphics.Vertices.Length; i += 6) order += MathF.Round(_graphics.Vertices[i].Position.X * 100);
        return order;
    }

    private static NumberedRenderer CreateRenderer(int number, Transform? parent = null, SortingLayer layer = default, int order = 0) =>
        new SceneObject("mark", parent).Add<NumberedRenderer>(renderer => (renderer.Number, renderer.SortingLayer, renderer.Order) = (number, layer, order));

    [Fact]
    public void SortsByLayerThenOrderThenHierarchy()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        var first = CreateRenderer(1);
        var second = CreateRenderer(2, first.Transform);
        var third = CreateRenderer(3);
        var fourth = CreateRenderer(4, order: -5);
        CreateRenderer(5, layer: "Effect", order: -9);
        CreateRenderer(6, layer: "Background", order: 9);
        // The layer outranks the order: 6 comes first despite its 9, and 5 last despite its -9.
        // Among equals, the hierarchy decides, so child 2 follows its parent 1 and precedes 3.
        Assert.Equal("641235", DrawnNumbers());

        third.Transform.SetAsFirstSibling();
        Assert.Equal("643125", DrawnNumbers());
        fourth.Order = 1;
        Assert.Equal("631245", DrawnNumbers());
        // This hides child 2 as well.
        first.Object.ActiveSelf = false;
        Assert.Equal("6345", DrawnNumbers());
        first.Object.ActiveSelf = true;
        // The child leaves its parent's place in the sequence, as ForeGround is drawn after
        // Effect.
        second.SortingLayer = "ForeGround";
        third.Enabled = false;
        Assert.Equal("61452", DrawnNumbers());
        // Depth doesn't sort: 1 keeps its place at z = 3. Its child ends up near z = -97, since it
        // moves along with the parent, and is no longer drawn.
        second.Transform.Position = new Vector3(0, 0, -100);
        first.Transform.Position = new Vector3(0, 0, 3);
        Assert.Equal("6145", DrawnNumbers());
        first.Object.Destroy();
        Assert.Equal("645", DrawnNumbers());
    }

    [Theory]
    [InlineData(int.MinValue, "21")]
    [InlineData(int.MaxValue, "12")]
    public void ExtremeOrdersStayInTheirLayer(int order, string expected)
    {
        // Renderers 0 and 3 have the most extreme orders towards the default layer. Whatever order
        // 2 has, an overflow into a neighbouring layer would move it past one of them.
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        CreateRenderer(3, layer: "Effect", order: int.MinValue);
        CreateRenderer(1);
        CreateRenderer(2, order: order);
        CreateRenderer(0, layer: "Background", order: int.MaxValue);
        Assert.Equal($"0{expected}3", DrawnNumbers());
    }

    private sealed class FailingRenderer : Renderer
    {
        protected internal override void Draw(Batch batch) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void FailingRendererIsDisabledAndLogged()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        CreateRenderer(1);
        new SceneObject("culprit").Add<FailingRenderer>();
        CreateRenderer(2);
        Assert.Equal("12", DrawnNumbers());
        // The second frame must neither fail nor log again, which shows that the renderer was
        // switched off after its first exception.
        Assert.Equal("12", DrawnNumbers());
        Assert.Contains("culprit", Assert.Single(world.LoggedProblems));
    }

    [Fact]
    public void CanvasElementsAreSortedAndClippedWithTheirCanvas()
    {
        using var world = new TestWorld(_graphics);
        var screen = SceneObject.CreateUi("screen");
        screen.Add<Canvas>(canvas => canvas.Order = 5);
        var popup = SceneObject.CreateUi("popup", screen.Transform);
        popup.Add<Canvas>(canvas => canvas.Order = 1);
        SceneObject Element(SceneObject parent) => SceneObject.CreateUi("element", parent.Transform);
        Element(popup).Add<NumberedRenderer>(renderer => (renderer.Number, renderer.Order) = (1, -9));
        Element(screen).Add<NumberedRenderer>(renderer => (renderer.Number, renderer.Order) = (2, 9));
        // The popup is drawn after the canvas it is nested in, although its own order and its
        // element's are lower.
        Assert.Equal("21", DrawnNumbers());

        // The elements draw near the origin whatever their transform says, so a clip area at 500
        // cuts off the popup's element. The one outside of the popup stays.
        var clip = (UiTransform)popup.Add<ClipArea>().Transform;
        (clip.AnchoredPosition, clip.Size) = (new Vector2(500, 0), new Vector2(10));
        Assert.Equal("2", DrawnNumbers());
    }

    [Fact]
    public void CamerasDrawTheirLayersInOrder()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("controls").Add<Camera>(camera => (camera.Order, camera.CullingMask) = (1, 1 << 9));
        new SceneObject("world").Add<Camera>(camera => camera.CullingMask = 1);
        CreateRenderer(1).Object.Layer = 9;
        CreateRenderer(2);
        SceneObject.CreateUi("element").Add<NumberedRenderer>(renderer => renderer.Number = 3);
        // The controls' camera was created first but draws second because of its Order. The UI
        // element comes last, without a camera object of its own.
        Assert.Equal("213", DrawnNumbers());
    }
}
