using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// The ways in which a sprite covers an area, for the world and the user interface alike. Colours are packed by
/// <see cref="Batch.Pack"/> and <see cref="Batch.PackDark"/>. Nothing is drawn while the sprite has no pixels.
/// </summary>
public static class SpriteShapes
{
    /// <summary>Stretched.</summary>
    public static void Simple(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0) { }

    /// <summary>In nine parts: the corners keep their size, edges and middle stretch.</summary>
    /// <param name="scale">Units of the area for one of the drawing.</param>
    public static void Sliced(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0, float scale = 1, bool hollow = false) { }

    /// <summary>Repeated from the lower left; the last ones are cut off.</summary>
    public static void Tiled(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, uint color, uint dark = 0, float scale = 1) { }

    /// <summary>As much of the stretched sprite as <paramref name="fill"/> shows.</summary>
    public static void Filled(Batch batch, Sprite sprite, in Matrix3x2 toWorld, Area place, Fill fill, uint color, uint dark = 0) { }
}

/// <summary>How much of a picture is seen, and where it begins.</summary>
/// <param name="Amount">0 to 1.</param>
/// <param name="From">Linear: the edge at which it begins. Radial: the side at which the hand of the clock starts.</param>
public readonly record struct Fill(FillMethod Method, float Amount, FillOrigin From = FillOrigin.Left, bool Clockwise = true);

/// <summary>Radial90 turns about the corner clockwise of the origin, Radial180 about the middle of its edge, Radial360 about the centre.</summary>
public enum FillMethod : byte { Linear, Radial90, Radial180, Radial360 }

public enum FillOrigin : byte { Left, Bottom, Right, Top }
