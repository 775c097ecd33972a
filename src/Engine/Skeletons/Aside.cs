using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Draws things aside and then shows them as one picture, so that parts that cover each other fade like one.
/// </summary>
internal sealed class Aside
{
    /// <summary>Grows in such steps, in pixels.</summary>
    private const int Step = 256;

    private Texture? _picture;
    private Area _area;
    private Vector2 _used;
    private (Matrix3x2 ToClip, Area View, Area? Clip, Mask? Mask, Material? Material) _before;

    /// <summary>From now on the batch draws aside, until <see cref="Show"/>. Answers no when nothing of the area is seen.</summary>
    public bool Begin(Batch batch, Area area)
    {
        _before.Clip = batch.Clip;
        batch.Clip = null;
        _area = area.Intersect(batch.View);
        (_before.ToClip, _before.View, _before.Mask, _before.Material) = (batch.ToClip, batch.View, batch.Mask, batch.Material);
        if (_area.Width <= 0 || _area.Height <= 0)
        {
            batch.Clip = _before.Clip;
            return false;
        }
        var perUnit = World.Painter.PictureSize / 2 * new Vector2(new Vector2(batch.ToClip.M11, batch.ToClip.M21).Length(),
            new Vector2(batch.ToClip.M12, batch.ToClip.M22).Length());
        _used = Make(_area.Size * perUnit);
        batch.Send();
        World.Painter.Graphics.DrawTo(_picture, Color.Clear);
        // The area's upper left corner is that of the picture.
        var scale = 2 * _used / _area.Size;
        batch.Begin(new Matrix3x2(scale.X, 0, 0, scale.Y, -1 - _area.Min.X * scale.X, 1 - _area.Max.Y * scale.Y), _area);
        batch.Material = _before.Material;
        return true;
    }

    /// <summary>Goes back and shows what was drawn, in the packed colours of a vertex.</summary>
    public void Show(Batch batch, uint color, uint dark = 0)
    {
        batch.Send();
        World.Painter.Graphics.DrawTo(World.Painter.Target);
        batch.Begin(_before.ToClip, _before.View);
        (batch.Clip, batch.Mask) = (_before.Clip, _before.Mask);
        batch.Quad(_picture!, new Area(Vector2.Zero, _used), Matrix3x2.Identity, _area, color, dark);
        // Another may come aside before the frame is over.
        batch.Send();
        batch.Material = _before.Material;
    }

    /// <summary>Makes room for so many pixels; answers the share of the picture that they take.</summary>
    private Vector2 Make(Vector2 pixels)
    {
        var (width, height) = (Rounded(pixels.X, _picture?.Width), Rounded(pixels.Y, _picture?.Height));
        if (_picture is null || _picture.Width < width || _picture.Height < height)
        {
            if (_picture is not null) World.Painter.Graphics.Release(_picture);
            _picture = World.Painter.Graphics.CreateTarget(width, height);
        }
        return pixels / new Vector2(_picture.Width, _picture.Height);

        static int Rounded(float need, int? had) => Math.Max(had ?? 0, ((int)MathF.Ceiling(need) / Step + 1) * Step);
    }
}
