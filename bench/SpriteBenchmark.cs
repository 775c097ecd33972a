/*
 * Compares the engine's way of drawing 20,000 sprites with a hand-written one. Build fills
 * _positions and creates a scene object from each entry, and DrawDirectly computes the same quads
 * from the same array, so both draw the same picture. Run first lets frames pass until the sprite
 * has a texture, which DrawDirectly needs, and then times both in turn, each including the buffer
 * swap in Show.
 */
using System.Numerics;
using Raylib = Raylib_cs.Raylib;

namespace Eightfold.Bench;

/// <summary>
/// Draws small rotated sprites as scene objects. The result is the duration relative to drawing the same triangles with
/// the same shader, but written directly into vertex buffers.
/// </summary>
internal sealed class SpriteBenchmark() : Benchmark("20,000 sprites", 1.5)
{
    private const int Count = 20_000;
    private const float Size = 0.12f;

    /// <summary>
    /// X and Y are the place in the world, Z is the rotation in degrees.
    /// </summary>
    private readonly Vector3[] _positions = new Vector3[Count];
    private readonly Vertex[] _vertices = new Vertex[Count * 4];
    private readonly ushort[] _indices = new ushort[Count * 6];

    public override double Run()
    {
        using var window = new Window("sprites", 1920, 1080);
        window.Open();
        World.Start(new WorldOptions("content", window.Graphics));
        var sprite = World.Assets.Atlas.CreateSprite("bench", new Vector2(12), canvas => canvas.Clear(SkiaSharp.SKColors.Orange));
        Build(sprite);
        while (sprite.Texture is null) World.RunFrame();
        var (seconds, directSeconds) = Medians(61, () => Show(() => World.RunFrame()), () => Show(() => DrawDirectly(window.Graphics, sprite)));
        World.Stop();
        return seconds / directSeconds;
    }

    private void Build(Sprite sprite)
    {
        new SceneObject("camera").Add<Camera>();
        // The fixed seed gives the same layout in each run, which keeps results comparable.
        var random = new Random(1);
        for (var i = 0; i < Count; i++)
        {
            _positions[i] = new Vector3(random.NextSingle() * 19 - 9.5f, random.NextSingle() * 10 - 5, random.NextSingle() * 360);
            var spriteObject = new SceneObject("sprite");
            spriteObject.Transform.Position = new Vector3(_positions[i].X, _positions[i].Y, 0);
            spriteObject.Transform.LocalEuler = new Vector3(0, 0, _positions[i].Z);
            spriteObject.Add<SpriteRenderer>(renderer => (renderer.Sprite, renderer.Size) = (sprite, new Vector2(Size)));
        }
    }

    private void DrawDirectly(IGraphics graphics, Sprite sprite)
    {
        var (min, max) = (sprite.UvArea.Min, sprite.UvArea.Max);
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(_positions[i].Z));
            var right = new Vector2(cos, sin) * (Size / 2);
            // This is right turned by 90 degrees, so the two span a square with sides of length
            // Size.
            var up = new Vector2(-right.Y, right.X);
            var center = new Vector2(_positions[i].X, _positions[i].Y);
            // The vertical texture coordinate runs against the world's y axis: the lower corners
            // get max.Y and the upper ones min.Y.
            _vertices[i * 4] = new Vertex(center - right - up, new Vector2(min.X, max.Y), uint.MaxValue, 0);
            _vertices[i * 4 + 1] = new Vertex(center + right - up, max, uint.MaxValue, 0);
            _vertices[i * 4 + 2] = new Vertex(center + right + up, new Vector2(max.X, min.Y), uint.MaxValue, 0);
            _vertices[i * 4 + 3] = new Vertex(center - right + up, min, uint.MaxValue, 0);
        }
        // Indices are 16 bits wide, and 16,384 quads use them up exactly: the last vertex is
        // 16,383 * 4 + 3 = 65,535. The 20,000 sprites therefore take two calls, with 16,384 and
        // 3,616 quads.
        const int maxBatchSize = 16_384;
        graphics.SetTarget(null, Color.Black);
        for (var first = 0; first < Count; first += maxBatchSize)
        {
            var count = Math.Min(maxBatchSize, Count - first);
            for (var i = 0; i < count; i++)
            {
                ReadOnlySpan<int> quad = [0, 1, 2, 0, 2, 3];
                // Indices count from the start of the batch, as Draw gets a slice of the vertices
                // that begins there.
                for (var j = 0; j < 6; j++) _indices[i * 6 + j] = (ushort)(i * 4 + quad[j]);
            }
            graphics.Draw(_vertices.AsSpan(first * 4, count * 4), _indices.AsSpan(0, count * 6),
                [new DrawCall(sprite.Texture!, null, default, null, null, 0, count * 6)], Matrix3x2.CreateScale(2 / 19.2f, 2 / 10.8f));
        }
    }

    private static void Show(Action draw)
    {
        draw();
        Raylib.SwapScreenBuffer();
    }
}
