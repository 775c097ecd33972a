using System.Numerics;

namespace Eightfold;

/// <summary>Image with an arched top edge, like a chapel window.</summary>
public sealed class ArchedPicture : Graphic
{
    private const int Columns = 33;

    /// <summary>Exponent of the superellipse that forms the arch: 2 is an ellipse, larger values are more angular.</summary>
    private const float Roundness = 2.2f;

    public Sprite Sprite { get; set; } = null!;

    /// <summary>Scale of the sprite inside the arch, around its centre.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Height at which the arch begins, as a fraction of the total height.</summary>
    public float Sides { get; set; } = 0.42f;

    protected override void Paint(Batch batch)
    {
        if (Sprite.Texture is not { } texture) return;
        var (area, toWorld, light) = (Rect.Area, Rect.ToPlane, Batch.Pack(Tint));
        var corners = batch.Grid(texture, Columns, rows: 2);
        for (var column = 0; column < Columns; column++)
        {
            var across = -MathF.Cos(MathF.PI * column / (Columns - 1));
            var height = Sides + (1 - Sides) * MathF.Pow(1 - MathF.Pow(MathF.Abs(across), Roundness), 1 / Roundness);
            var x = area.Center.X + area.Width / 2 * across;
            for (var row = 0; row < 2; row++)
            {
                var place = new Vector2(x, area.Min.Y + (row == 0 ? area.Height * height : 0));
                corners[column * 2 + row] = new Vertex(
                    Vector2.Transform(place, toWorld), SlantedPicture.PartAt(Sprite, (place - area.Center) / Zoom), light, 0);
            }
        }
    }
}
