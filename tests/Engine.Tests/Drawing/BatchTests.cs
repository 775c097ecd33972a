/*
 * Renders small scenes into a recorder and checks the draw calls and vertices that the batch
 * produces. CountDrawCalls builds a fresh world with one renderer per draw action, runs a step and
 * returns the number of calls, while the vertices stay readable in _graphics afterwards. The tests
 * cover when a batch must be split, what is skipped, and the geometry of partly filled sprites.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class BatchTests
{
    private sealed class CustomRenderer(Action<Batch> draw) : Renderer
    {
        /// <summary>
        /// Add passes no constructor arguments, so the renderer starts with an empty action until
        /// DrawAction is set.
        /// </summary>
        public CustomRenderer() : this(static _ => { }) { }
        public Action<Batch> DrawAction { get; set; } = draw;
        protected internal override void Draw(Batch batch) => DrawAction(batch);
    }

    private static readonly Area UnitSquare = new(0, 0, 1, 1);
    private readonly RecordingGraphics _graphics = new();

    /// <summary>
    /// The actions are drawn in the order given. Tests call this repeatedly with the same recorder
    /// and expect exact counts, so the recorder must hold only the latest frame.
    /// </summary>
    private int CountDrawCalls(params Action<Batch>[] drawActions)
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        foreach (var drawAction in drawActions) new SceneObject("painted").Add<CustomRenderer>(renderer => renderer.DrawAction = drawAction);
        world.Step();
        return _graphics.Calls.Length;
    }

    [Fact]
    public void OnlyStateChangesStartANewDrawCall()
    {
        var (page, otherTexture) = (new Texture(100, 8, 8), new Texture(101, 8, 8));
        page.WhitePixelUv = new Vector2(0.5f);
        Action<Batch> Quad(Texture texture, Area? clip = null, Blend blend = Blend.Normal, float x = 0) => batch =>
        {
            // Set even when it is null, so that this quad never depends on a clip left by another
            // action.
            batch.Clip = clip;
            batch.DrawQuad(texture, UnitSquare, Matrix3x2.Identity, new Area(x, 0, 1, 1), Color.White, default, blend);
        };
        var clip = new Area(0, 0, 2, 2);

        // Neither the blend mode nor a plain fill needs another call: the fill can use the white
        // pixel of the page that is already bound.
        Assert.Equal(1, CountDrawCalls(Quad(page), Quad(page, blend: Blend.Additive), batch => batch.Fill(Matrix3x2.Identity, UnitSquare, Color.Black)));
        Assert.Equal(2, CountDrawCalls(Quad(page), Quad(page, clip), Quad(page, clip)));
        // Quads must keep their order, so the two that share a page can't be merged across the one
        // between them.
        Assert.Equal(3, CountDrawCalls(Quad(page), Quad(otherTexture), Quad(page)));
        // Quads outside of the view or of their clip area are skipped.
        Assert.Equal(1, CountDrawCalls(Quad(page), Quad(otherTexture, x: 12), Quad(otherTexture, clip, x: 3), Quad(page)));
        // Fully transparent quads are skipped, too.
        Assert.Equal(1,
            CountDrawCalls(Quad(page), batch => batch.DrawQuad(otherTexture, UnitSquare, Matrix3x2.Identity, UnitSquare, default(Color)), Quad(page)));
    }

    /// <summary>The atlas releases its textures when the size of the window changes.</summary>
    [Fact]
    public void PlainColourDoesNotUseATextureOfThePreviousFrame()
    {
        using var world = new TestWorld(_graphics);
        new SceneObject("camera").Add<Camera>();
        var page = new Texture(100, 8, 8) { WhitePixelUv = new Vector2(0.5f) };
        var renderer = new SceneObject("painted").Add<CustomRenderer>();
        renderer.DrawAction = batch => batch.DrawQuad(page, UnitSquare, Matrix3x2.Identity, UnitSquare, Color.White);
        world.Step();
        // Only a plain fill is drawn now. The first frame's page must not be taken for its white
        // pixel, as it could have been released in between.
        renderer.DrawAction = batch => batch.Fill(Matrix3x2.Identity, UnitSquare, Color.White);
        world.Step();
        Assert.NotSame(page, _graphics.Calls[0].Texture);
    }

    [Fact]
    public void LargeBatchesAreSplit()
    {
        var page = new Texture(100, 8, 8);
        const int count = 40_000;
        // These 40,000 quads make 240,000 vertices, too many for one call. The column i % 5 keeps
        // each quad in view and marks its place in the sequence.
        Assert.Equal(3, CountDrawCalls(batch =>
        {
            for (var i = 0; i < count; i++) batch.DrawQuad(page, UnitSquare, Matrix3x2.Identity, new Area(i % 5, 0, 1, 1), Color.White);
        }));
        Assert.Equal(count * 6, _graphics.Vertices.Length);
        // Splitting must neither lose nor reorder quads: number 7, for example, starts at vertex
        // 42 with X = 2.
        for (var i = 0; i < count; i++) Assert.Equal(i % 5, _graphics.Vertices[i * 6].Position.X);
    }

    [Theory]
    [InlineData(FillMethod.Linear)]
    [InlineData(FillMethod.Radial90)]
    [InlineData(FillMethod.Radial180)]
    [InlineData(FillMethod.Radial360)]
    public void FillCoversItsAmountWithoutMovingTheTexture(FillMethod method)
    {
        var sprite = new Sprite("filled", new Vector2(40, 20)) { Texture = new Texture(100, 8, 8), UvArea = new Area(0.25f, 0.5f, 0.5f, 0.25f) };
        foreach (var origin in Enum.GetValues<FillOrigin>())
        {
            foreach (var clockwise in (bool[])[true, false])
            {
                foreach (var amount in (float[])[0.001f, 0.25f, 0.5f, 0.9f, 1])
                {
                    var fill = new Fill(method, amount, origin, clockwise);
                    // The count is ignored; the call is made for the vertices it leaves in the
                    // recorder.
                    CountDrawCalls(batch => SpriteShapes.DrawFilled(batch, sprite, Matrix3x2.Identity, new Area(1, 2, 4, 2), fill, uint.MaxValue));
                    var area = 0f;
                    for (var i = 0; i < _graphics.Vertices.Length; i += 3)
                    {
                        var (a, b, c) = (_graphics.Vertices[i].Position, _graphics.Vertices[i + 1].Position, _graphics.Vertices[i + 2].Position);
                        // Half the cross product is the triangle's area, whatever its winding, and
                        // 8 is the area of the whole 4 × 2 rectangle. Overlapping triangles would
                        // count twice and exceed the amount.
                        area += MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y)) / 2 / 8;
                    }
                    // At other amounts, the covered area isn't quite proportional to the angle of a radial fill.
                    if (method == FillMethod.Linear || amount is 0.5f or 1 || amount == 0.25f && method == FillMethod.Radial360)
                        Assert.Equal(amount, area, 1e-3f);
                    else Assert.InRange(area, amount - 0.13f, amount + 0.13f);
                    foreach (var vertex in _graphics.Vertices)
                    {
                        var fraction = (vertex.Position - new Vector2(1, 2)) / new Vector2(4, 2);
                        // V runs downwards while Y runs upwards, hence 1 - fraction.Y. The lower
                        // left corner (1, 2) has the fraction (0, 0) and must show the UV (0.25,
                        // 0.75), however much is filled.
                        var uv = sprite.UvArea.Min + new Vector2(fraction.X, 1 - fraction.Y) * sprite.UvArea.Size;
                        Assert.True(Vector2.Distance(uv, vertex.Uv) < 1e-4f, $"{fill}: {vertex.Position} shows {vertex.Uv}");
                    }
                }
            }
        }
    }
}
