using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A picture in the world, its pivot where its object stands.</summary>
public sealed class SpriteRenderer : Renderer
{
    /// <summary>Units of a drawing that make one of the world.</summary>
    public const float UnitsPerWorldUnit = 100;

    public Sprite? Sprite { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Tints the dark parts: white makes a flash of the whole figure.</summary>
    public Color Dark { get; set; }

    public Blend Blend { get; set; }

    public SpriteDrawing Drawing { get; set; }

    /// <summary>How much is seen when <see cref="Drawing"/> is filled.</summary>
    public Fill Fill { get; set; } = new(FillMethod.Linear, 1);

    /// <summary>In world units; that of the drawing unless set.</summary>
    public Vector2? Size { get; set; }

    public bool FlipX { get; set; }

    public bool FlipY { get; set; }

    public override Area? Bounds => Sprite is { } sprite ? PlaceOf(sprite).Under(ToWorld) : null;

    protected internal override void Draw(Batch batch)
    {
        if (Sprite is not { } sprite) return;
        var place = PlaceOf(sprite);
        var toWorld = ToWorld;
        var color = Batch.Pack(Color, Blend);
        var dark = Batch.PackDark(Dark, Color.A);
        switch (Drawing)
        {
            case SpriteDrawing.Simple:
                SpriteShapes.Simple(batch, sprite, toWorld, place, color, dark);
                break;
            case SpriteDrawing.Sliced:
                SpriteShapes.Sliced(batch, sprite, toWorld, place, color, dark, 1 / UnitsPerWorldUnit);
                break;
            case SpriteDrawing.Tiled:
                SpriteShapes.Tiled(batch, sprite, toWorld, place, color, dark, 1 / UnitsPerWorldUnit);
                break;
            default:
                SpriteShapes.Filled(batch, sprite, toWorld, place, Fill, color, dark);
                break;
        }
    }

    private Matrix3x2 ToWorld
    {
        get
        {
            var plane = Transform.ToPlane;
            if (FlipX) (plane.M11, plane.M12) = (-plane.M11, -plane.M12);
            if (FlipY) (plane.M21, plane.M22) = (-plane.M21, -plane.M22);
            return plane;
        }
    }

    private Area PlaceOf(Sprite sprite)
    {
        var size = Size ?? sprite.Size / UnitsPerWorldUnit;
        return new Area(-size * sprite.Pivot, size);
    }
}

public enum SpriteDrawing : byte { Simple, Sliced, Tiled, Filled }
