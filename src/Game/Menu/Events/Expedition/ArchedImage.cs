using System.Numerics;

namespace Eightfold;

/// <summary>Image with an arched top edge.</summary>
public sealed class ArchedImage : Graphic
{
    private const int ColumnCount = 33;

    /// <summary>Exponent of the superellipse that forms the arch: 2 is an ellipse, larger values are more angular.</summary>
    private const float ArchExponent = 2.2f;

    public Sprite Sprite { get; set; } = null!;

    /// <summary>Scale of the sprite inside the arch, around its centre.</summary>
    public float ImageScale { get; set; } = 1;

    /// <summary>Height at which the arch begins, as a fraction of the total height.</summary>
    public float ArchStart { get; set; } = 0.42f;

    protected override bool IsLoaded => Sprite.IsReady;

    protected override void Paint(Batch batch)
    {
        if (Sprite.Texture is not { } texture) return;
        var (area, toWorld, color) = (Rect.Area, Rect.ToWorld2D, Batch.Pack(Tint));
        var vertices = batch.ReserveGrid(texture, ColumnCount, rows: 2);
        for (var column = 0; column < ColumnCount; column++)
        {
            var normalizedX = -MathF.Cos(MathF.PI * column / (ColumnCount - 1));
            var height = ArchStart + (1 - ArchStart) * MathF.Pow(1 - MathF.Pow(MathF.Abs(normalizedX), ArchExponent), 1 / ArchExponent);
            var x = area.Center.X + area.Width / 2 * normalizedX;
            for (var row = 0; row < 2; row++)
            {
                var position = new Vector2(x, area.Min.Y + (row == 0 ? area.Height * height : 0));
                vertices[column * 2 + row] = new Vertex(
                    Vector2.Transform(position, toWorld), SlantedImage.UvAt(Sprite, (position - area.Center) / ImageScale), color, 0);
            }
        }
    }
}
