using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A part of a unit: its image, and a bone whose transform can be read and overridden.</summary>
public sealed class SkeletonPart
{
    private readonly SkeletonBody _body;

    internal SkeletonPart(SkeletonBody body, RigPart drawing, int index)
    {
        (_body, Drawing, Index, Order) = (body, drawing, index, index);
        Name = drawing.Name;
    }

    public string Name { get; }

    /// <summary>Position of the joint in the world.</summary>
    public Vector2 Position => Vector2.Transform(_body[Index].Position, _body.PosedToWorld);

    /// <summary>Position at which the joint is drawn: see <see cref="Transform.DrawnPosition"/>. For objects that aren't children of the unit.</summary>
    public Vector2 DrawnPosition => Position + _body.DrawnOffset;

    /// <summary>Normalised direction in the world, from the joint to the end of a limb or the tip of a weapon.</summary>
    public Vector2 Direction => Vector2.Normalize(Tip - Position);

    /// <summary>Position of the far end in the world: the tip of a weapon or the end of a limb.</summary>
    public Vector2 Tip => Vector2.Transform(_body[Index].ToUnitSpace(FarEnd), _body.PosedToWorld);

    /// <summary>Position at which the far end is drawn.</summary>
    public Vector2 DrawnTip => Tip + _body.DrawnOffset;

    /// <summary>Bounds of the ink layer, in the part's own space: see <see cref="ToWorld"/>.</summary>
    public Area Bounds => Drawing.Bounds;

    /// <summary>Transform from the part's own space (units of the drawing, y down, the joint at 0) to the world.</summary>
    public Matrix3x2 ToWorld => _body[Index].ToUnit * _body.PosedToWorld;

    public bool Visible { get; set; } = true;

    public Color Color { get; set; } = Color.White;

    /// <summary>Glow colour of this part; null for that of the unit.</summary>
    public Color? Glow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _body.Appearance?.InvalidateGlow();
        }
    }

    /// <summary>Sprite that replaces the drawing, with its pivot on the joint. One unit of the sprite is one unit of the drawing.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Drawing order. By default, the parts are numbered from 0, back to front.</summary>
    public int Order
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _body.Appearance?.InvalidateOrder();
        }
    }

    /// <summary>
    /// Transform that replaces the part's position and rotation in the pose; null for none. If the transform isn't
    /// rotated, the part is upright as in its drawing. Its child parts follow. Legs and cloth ignore it.
    /// </summary>
    public Transform? Driver { get; set; }

    /// <summary>Renderer that is drawn directly after this part, and nowhere else.</summary>
    public Renderer? AttachedRenderer
    {
        get;
        set
        {
            if (field is { } old && old != null) old.IsDrawnByHost = false;
            field = value;
            if (value is { } current && current != null) current.IsDrawnByHost = true;
        }
    }

    /// <summary>Whether this is the named part or one of its descendants.</summary>
    public bool IsWithin(string part)
    {
        for (var current = this; current is not null; current = current.Drawing.ParentName is { } parent ? _body.Part(parent) : null)
            if (current.Name == part)
                return true;
        return false;
    }

    internal int Index { get; }

    /// <summary>Rotation of the part's drawing in the unit's own space, in degrees, counterclockwise like that of transforms.</summary>
    internal float Rotation
    {
        get
        {
            var right = Vector2.TransformNormal(new Vector2(_body[Index].Cos, _body[Index].Sin), _body.FigureTransform);
            return MathF.Atan2(-right.Y, right.X) * (180 / MathF.PI);
        }
    }

    /// <summary>Drawing of the part in the current skin.</summary>
    internal RigPart Drawing { get; set; }

    /// <summary>Images of the part's layers; null until they are ready.</summary>
    internal PartImages? Images { get; set; }

    /// <summary>Returns the transform from the space of images, y up, to the world.</summary>
    internal Matrix3x2 ImageToWorld(in Matrix3x2 posedToWorld)
    {
        ref readonly var pose = ref _body[Index];
        var (x, y) = (pose.Scale.X, pose.Scale.Y);
        return new Matrix3x2(pose.Cos * x, pose.Sin * x, pose.Sin * y, -pose.Cos * y, pose.Position.X, pose.Position.Y) * posedToWorld;
    }

    /// <summary>Position of the far end, in the part's own space.</summary>
    internal Vector2 FarEnd => Drawing.Tip ?? new Vector2(0, Drawing.Length ?? Math.Max(1, Drawing.Bounds.Max.Y));
}
