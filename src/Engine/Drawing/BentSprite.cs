using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A picture on a sheet whose corners can be moved: cloth, water, a seal that breathes.</summary>
public sealed class BentSprite : Renderer, ITinted
{
    private Vector2[] _offsets = [];

    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;

    public Color Dark { get; set; }

    public bool Additive { get; set; }

    /// <summary>In world units; that of the drawing unless set.</summary>
    public Vector2? Size { get; set; }

    /// <summary>Corners from left to right, at least 2.</summary>
    public int Columns { get; set; } = 9;

    /// <summary>Corners from bottom to top, at least 2.</summary>
    public int Rows { get; set; } = 5;

    /// <summary>How far the edges wave of themselves, in world units; the side at <see cref="HeldAt"/> stays where it is.</summary>
    public float Wave { get; set; }

    /// <summary>Waves a second.</summary>
    public float WaveSpeed { get; set; } = 0.6f;

    public FillOrigin HeldAt { get; set; } = FillOrigin.Left;

    /// <summary>Moves one corner away from its place, in the space of its object.</summary>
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
        batch.Part = sprite.Part;
        var to = batch.Sheet(texture, columns, rows);
        for (var i = 0; i < to.Length; i++)
        {
            var share = new Vector2((float)(i / rows) / (columns - 1), (float)(i % rows) / (rows - 1));
            var place = (share - sprite.Pivot) * size + WaveAt(share);
            if (hasOffsets) place += _offsets[i];
            var part = sprite.Part.Min + new Vector2(share.X, 1 - share.Y) * sprite.Part.Size;
            to[i] = new Vertex(Vector2.Transform(place, toWorld), part, light, dark);
        }
    }

    private Vector2 WaveAt(Vector2 share)
    {
        if (Wave == 0) return Vector2.Zero;
        var (away, isUpright) = HeldAt switch
        {
            FillOrigin.Left => (share.X, false),
            FillOrigin.Right => (1 - share.X, false),
            FillOrigin.Bottom => (share.Y, true),
            _ => (1 - share.Y, true),
        };
        var turn = (float)(World.Time.Now * WaveSpeed % 1) - away * 0.8f;
        var shift = MathF.Sin(turn * MathF.Tau) * away * Wave;
        return isUpright ? new Vector2(shift, 0) : new Vector2(0, shift);
    }
}
