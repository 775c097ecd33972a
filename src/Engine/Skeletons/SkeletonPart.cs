using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A part of one unit: a bone that can be read and driven, and the picture it carries.</summary>
public sealed class SkeletonPart
{
    public string Name { get; internal init; } = "";

    /// <summary>Its joint in the world.</summary>
    public Vector2 Position => default;

    /// <summary>Where it points in the world: a limb to its end, a weapon to its tip. Length 1.</summary>
    public Vector2 Axis => Vector2.UnitX;

    /// <summary>The tip of a weapon, the end of a limb, in the world.</summary>
    public Vector2 Tip => default;

    /// <summary>The area that its drawing covers, in its own space: see <see cref="ToWorld"/>.</summary>
    public Area Box => default;

    /// <summary>From its own space (units of the drawing, y down, the joint at 0) to the world.</summary>
    public Matrix3x2 ToWorld => Matrix3x2.Identity;

    public bool Visible { get; set; } = true;

    public Color Color { get; set; } = Color.White;

    /// <summary>Shown in place of its drawing, the sprite's pivot on the joint.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Its place in the drawing order; the drawing numbers its parts from 0, back to front.</summary>
    public int Order { get; set; }

    /// <summary>Stands where this is instead of where the pose puts it; what it carries comes along.</summary>
    public Transform? Driver { get; set; }

    /// <summary>Drawn between this part and the one above it, and nowhere else.</summary>
    public Renderer? Above { get; set; }
}
