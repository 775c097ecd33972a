using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Sprite on a deformable grid mesh: cloth, water, a pulsing seal.</summary>
public sealed class BentSprite : Renderer, ITinted
{
    private Vector2[] _offsets = [];

    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;

    public Color Dark { get; set; }

    public bool Additive { get; set; }

    /// <summary>Size in world units; null for the sprite's natural size.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Number of vertices from left to right, at least 2.</summary>
    public int Columns { get; set; } = 9;

    /// <summary>Number of vertices from bottom to top, at least 2.</summary>
    public int Rows { get; set; } = 5;

    /// <summary>Amplitude of an automatic wave, in world units. It grows with the distance from <see cref="FixedEdge"/>.</summary>
    public float Wave { get; set; }

    /// <summary>In hertz.</summary>
    public float WaveSpeed { get; set; } = 0.6f;

    public FillOrigin FixedEdge { get; set; } = FillOrigin.Left;

    /// <summary>Offsets one vertex, in the object's space.</summary>
    public void Move(int column, int row, Vector2 offset)
    {
        var count = Columns * Rows;
        if (_offsets.Length != count) _offsets = new Vector2[count];
        _offsets[column * Rows + row] = offset;
    }

    protected internal override void Draw(Batch batch)
    {
        if (Sprite is not { Texture: { } texture } sprite) return;
        var size = Size ?? sprite.Size / SpriteRenderer.UnitsPerWorldUnit;
        var toWorld = Transform.ToPlane;
        var light = Batch.Pack(Color, Additive ? Blend.Additive : Blend.Normal);
        var dark = Batch.PackDark(Dark, Color.A);
        var (columns, rows) = (Math.Max(2, Columns), Math.Max(2, Rows));
        var hasOffsets = _offsets.Length == columns * rows;
        batch.UvArea = sprite.UvArea;
        var to = batch.Grid(texture, columns, rows);
        for (var i = 0; i < to.Length; i++)
        {
            var share = new Vector2((float)(i / rows) / (columns - 1), (float)(i % rows) / (rows - 1));
            var position = (share - sprite.Pivot) * size + WaveAt(share);
            if (hasOffsets) position += _offsets[i];
            var uv = sprite.UvArea.Min + new Vector2(share.X, 1 - share.Y) * sprite.UvArea.Size;
            to[i] = new Vertex(Vector2.Transform(position, toWorld), uv, light, dark);
        }
    }

    private Vector2 WaveAt(Vector2 share)
    {
        if (Wave == 0) return Vector2.Zero;
        var (distance, isUpright) = FixedEdge switch
        {
            FillOrigin.Left => (share.X, false),
            FillOrigin.Right => (1 - share.X, false),
            FillOrigin.Bottom => (share.Y, true),
            _ => (1 - share.Y, true),
        };
        var turn = (float)(World.Time.Now * WaveSpeed % 1) - distance * 0.8f;
        var shift = MathF.Sin(turn * MathF.Tau) * distance * Wave;
        return isUpright ? new Vector2(shift, 0) : new Vector2(0, shift);
    }
}
