using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Offscreen texture for fading figures. Overlapping parts are drawn to it first, and then faded as one image.</summary>
internal sealed class OffscreenTexture
{
    /// <summary>The texture's width and height are multiples of this, in pixels.</summary>
    private const int SizeStep = 256;

    private Texture? _texture;
    private Area _area;
    private Vector2 _usedFraction;
    private (Matrix3x2 ToClip, Area View, Area? Clip, Mask? Mask, Material? Material) _batchState;

    /// <summary>
    /// Redirects the batch to the texture until <see cref="EndAndDraw"/> is called. Returns false, and changes nothing, if
    /// the area isn't visible.
    /// </summary>
    public bool Begin(Batch batch, Area area)
    {
        _batchState.Clip = batch.Clip;
        batch.Clip = null;
        _area = area.Intersect(batch.View);
        (_batchState.ToClip, _batchState.View, _batchState.Mask, _batchState.Material) = (batch.ToClipSpace, batch.View, batch.Mask, batch.Material);
        if (_area.Width <= 0 || _area.Height <= 0)
        {
            batch.Clip = _batchState.Clip;
            return false;
        }
        var pixelsPerUnit = World.Painter.RenderSize / 2 * new Vector2(new Vector2(batch.ToClipSpace.M11, batch.ToClipSpace.M21).Length(),
            new Vector2(batch.ToClipSpace.M12, batch.ToClipSpace.M22).Length());
        _usedFraction = EnsureSize(_area.Size * pixelsPerUnit);
        batch.Flush();
        World.Painter.Graphics.SetTarget(_texture, Color.Transparent);
        // Maps the upper left corner of the area to that of the texture.
        var scale = 2 * _usedFraction / _area.Size;
        batch.Begin(new Matrix3x2(scale.X, 0, 0, scale.Y, -1 - _area.Min.X * scale.X, 1 - _area.Max.Y * scale.Y), _area);
        batch.Material = _batchState.Material;
        return true;
    }

    /// <summary>Restores the batch and draws the texture, tinted with a colour that is packed like that of a vertex.</summary>
    public void EndAndDraw(Batch batch, uint color)
    {
        batch.Flush();
        World.Painter.Graphics.SetTarget(World.Painter.Target);
        batch.Begin(_batchState.ToClip, _batchState.View);
        (batch.Clip, batch.Mask) = (_batchState.Clip, _batchState.Mask);
        batch.DrawQuad(_texture!, new Area(Vector2.Zero, _usedFraction), Matrix3x2.Identity, _area, color);
        // The texture may be reused in the same frame.
        batch.Flush();
        batch.Material = _batchState.Material;
    }

    /// <summary>Enlarges the texture if necessary. Returns the used fraction of its width and height.</summary>
    private Vector2 EnsureSize(Vector2 pixels)
    {
        var (width, height) = (RoundUp(pixels.X, _texture?.Width), RoundUp(pixels.Y, _texture?.Height));
        if (_texture is null || _texture.Width < width || _texture.Height < height)
        {
            if (_texture is not null) World.Painter.Graphics.Release(_texture);
            _texture = World.Painter.Graphics.CreateTarget(width, height);
        }
        return pixels / new Vector2(_texture.Width, _texture.Height);

        static int RoundUp(float required, int? current) => Math.Max(current ?? 0, ((int)MathF.Ceiling(required) / SizeStep + 1) * SizeStep);
    }
}
