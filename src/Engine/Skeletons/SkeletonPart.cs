using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A part of one unit: a bone that can be read and driven, and the picture it carries.</summary>
public sealed class SkeletonPart
{
    private readonly SkeletonBody _body;

    internal SkeletonPart(SkeletonBody body, RigPart drawing, int index)
    {
        (_body, Drawing, Index, Order) = (body, drawing, index, index);
        Name = drawing.Name;
    }

    public string Name { get; }

    /// <summary>Its joint in the world.</summary>
    public Vector2 Position => Vector2.Transform(_body[Index].At, _body.PosedToWorld);

    /// <summary>Where it points in the world: a limb to its end, a weapon to its tip. Length 1.</summary>
    public Vector2 Axis => Vector2.Normalize(Tip - Position);

    /// <summary>The tip of a weapon, the end of a limb, in the world.</summary>
    public Vector2 Tip => Vector2.Transform(_body[Index].Outside(End), _body.PosedToWorld);

    /// <summary>The area that its ink covers, in its own space: see <see cref="ToWorld"/>.</summary>
    public Area Box => Drawing.Box;

    /// <summary>From its own space (units of the drawing, y down, the joint at 0) to the world.</summary>
    public Matrix3x2 ToWorld => _body[Index].ToUnit * _body.PosedToWorld;

    public bool Visible { get; set; } = true;

    public Color Color { get; set; } = Color.White;

    /// <summary>What shines on it, if that has another colour than on the rest of the unit.</summary>
    public Color? Glow
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _body.Look?.GlowChanged();
        }
    }

    /// <summary>Shown in place of its drawing, the sprite's pivot on the joint, a unit of it as large as one of the drawing.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Its place in the drawing order; the drawing numbers its parts from 0, back to front.</summary>
    public int Order
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _body.Look?.OrderChanged();
        }
    }

    /// <summary>Stands where this is, upright as it is drawn, instead of where the pose puts it; what it carries comes along.</summary>
    public Transform? Driver { get; set; }

    /// <summary>Drawn between this part and the one above it, and nowhere else.</summary>
    public Renderer? Above
    {
        get;
        set
        {
            if (field is { } old && old != null) old.IsHosted = false;
            field = value;
            if (value is { } now && now != null) now.IsHosted = true;
        }
    }

    /// <summary>It is that part, or another one that it carries.</summary>
    public bool BelongsTo(string part)
    {
        for (var at = this; at is not null; at = at.Drawing.Parent is { } carrier ? _body.Part(carrier) : null)
            if (at.Name == part)
                return true;
        return false;
    }

    internal int Index { get; }

    /// <summary>Degrees that its drawing is turned in the unit's own space, counted as transforms do.</summary>
    internal float Turned
    {
        get
        {
            var right = Vector2.TransformNormal(new Vector2(_body[Index].Cos, _body[Index].Sin), _body.Whole);
            return MathF.Atan2(-right.Y, right.X) * (180 / MathF.PI);
        }
    }

    /// <summary>As the skin that it wears draws it.</summary>
    internal RigPart Drawing { get; set; }

    /// <summary>What is drawn for it; null until the pixels are there.</summary>
    internal PartLook? Look { get; set; }

    /// <summary>From the space of pictures, y up, to the world.</summary>
    internal Matrix3x2 ToPicture(in Matrix3x2 posedToWorld)
    {
        ref readonly var pose = ref _body[Index];
        var (x, y) = (pose.Size.X, pose.Size.Y);
        return new Matrix3x2(pose.Cos * x, pose.Sin * x, pose.Sin * y, -pose.Cos * y, pose.At.X, pose.At.Y) * posedToWorld;
    }

    /// <summary>Its far end, in its own space.</summary>
    internal Vector2 End => Drawing.Tip ?? new Vector2(0, Drawing.Length ?? Math.Max(1, Drawing.Box.Max.Y));
}
