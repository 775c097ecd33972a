using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Sprite on a grid mesh that moves in waves: cloth, water, grass.</summary>
public sealed class DeformableSprite : Renderer, ITinted
{
    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Colour for the dark parts of the image (two-colour tinting).</summary>
    public Color DarkTint { get; set; }

    public bool Additive { get; set; }

    /// <summary>Size in world units; null for the sprite's natural size.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Number of vertices from left to right, at least 2.</summary>
    public int ColumnCount { get; set; } = 9;

    /// <summary>Number of vertices from bottom to top, at least 2.</summary>
    public int RowCount { get; set; } = 5;

    /// <summary>Amplitude of the wave, in world units. It grows with the distance from <see cref="FixedEdge"/>.</summary>
    public float WaveAmplitude { get; set; }

    /// <summary>In hertz.</summary>
    public float WaveFrequency { get; set; } = 0.6f;

    public FillOrigin FixedEdge { get; set; } = FillOrigin.Left;

    protected internal override void Draw(Batch batch)
    {
        if (Sprite is not { Texture: { } texture } sprite) return;
        var size = Size ?? sprite.Size / SpriteRenderer.SpriteUnitsPerWorldUnit;
        var toWorld = Transform.ToWorld2D;
        var color = Batch.Pack(Color, Additive ? Blend.Additive : Blend.Normal);
        var packedDarkTint = Batch.PackDark(DarkTint, Color.A);
        var (columns, rows) = (Math.Max(2, ColumnCount), Math.Max(2, RowCount));
        batch.UvArea = sprite.UvArea;
        var vertices = batch.ReserveGrid(texture, columns, rows);
        for (var i = 0; i < vertices.Length; i++)
        {
            var normalized = new Vector2((float)(i / rows) / (columns - 1), (float)(i % rows) / (rows - 1));
            var position = (normalized - sprite.Pivot) * size + WaveOffset(normalized);
            var uv = sprite.UvArea.Min + new Vector2(normalized.X, 1 - normalized.Y) * sprite.UvArea.Size;
            vertices[i] = new Vertex(Vector2.Transform(position, toWorld), uv, color, packedDarkTint);
        }
    }

    private Vector2 WaveOffset(Vector2 normalized)
    {
        if (WaveAmplitude == 0) return Vector2.Zero;
        var (distance, isEdgeHorizontal) = FixedEdge switch
        {
            FillOrigin.Left => (normalized.X, false),
            FillOrigin.Right => (1 - normalized.X, false),
            FillOrigin.Bottom => (normalized.Y, true),
            _ => (1 - normalized.Y, true),
        };
        var phase = (float)(World.Time.Now * WaveFrequency % 1) - distance * 0.8f;
        var shift = MathF.Sin(phase * MathF.Tau) * distance * WaveAmplitude;
        return isEdgeHorizontal ? new Vector2(shift, 0) : new Vector2(0, shift);
    }
}
