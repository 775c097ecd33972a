using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Draws a skeleton: its skins, the drawing order of its parts, and their lighting.</summary>
internal sealed class SkeletonAppearance(Skeleton skeleton, SkeletonBody body)
{
    /// <summary>Maximum distance of any part from the feet, in units of the drawing.</summary>
    private const float MaxExtent = 1000;

    /// <summary>Minimum opacity for drawing a figure directly. A more transparent figure is drawn to an offscreen texture first.</summary>
    private const float MinDirectOpacity = 0.99f;

    /// <summary>Width of the rim light, in units of the drawing.</summary>
    private const float RimWidth = 3.5f;

    /// <summary>Blend factor of a smear, from additive (0) to opaque (1).</summary>
    private const float SmearBlendFactor = 0.95f;

    /// <summary>Maximum scale at which the normal resolution is sufficient.</summary>
    private const float MaxNormalScale = 1.3f;

    private readonly SkeletonPart[] _drawOrder = [.. body.Parts];
    private readonly List<string> _skins = [];
    private RigSheet? _sheet;
    private bool _isSorted = true;

    /// <summary>Whether a texture of the look is still missing. Until it's ready, the parts have their default or previous look.</summary>
    private bool _isLoading;

    /// <summary>Colour of the glowing shapes.</summary>
    public Color Glow => skeleton.Glow ?? body.Data.Rig.Glow;

    private bool NeedsHighResolution => skeleton.Transform is UiTransform || MathF.Abs(skeleton.Transform.WorldScale.Y) > MaxNormalScale;

    /// <summary>Whether the textures of all skins are ready.</summary>
    public bool IsSkinReady => !World.Painter.Graphics.HasDisplay || UpdateImages() is not null && !_isLoading;

    /// <summary>Must be called when the drawing order of a part has changed.</summary>
    public void InvalidateOrder() => _isSorted = false;

    /// <summary>Must be called when the glow colour of a part has changed.</summary>
    public void InvalidateGlow() => _sheet = null;

    public void ApplySkins(ReadOnlySpan<string> skins)
    {
        _skins.Clear();
        _skins.AddRange(skins);
        _sheet = null;
    }

    public void Reset(PoseReset parts)
    {
        foreach (var part in body.Parts)
        {
            if ((parts & PoseReset.Parts) != 0) (part.Sprite, part.Color, part.Visible) = (null, Color.White, true);
            if ((parts & PoseReset.DrawOrder) != 0) part.Order = part.Index;
        }
    }

    public void Draw(Batch batch, Color tint)
    {
        var toWorld = body.ToWorld;
        if (tint.A <= 0 || !IsInView(batch, toWorld) || UpdateImages() is not { } texture) return;
        if (!_isSorted) SortParts();
        if (body.HidesBelowGround) batch.Clip = AboveGround(batch.View, toWorld.Translation.Y);
        body.Smear.Draw(batch, texture, _sheet!.Smear.UvAreaOn(_sheet.Sprite), PartLight.PackLight(tint, SmearBlendFactor), Batch.PackDark(Glow, tint.A));

        var posedToWorld = body.PosedToWorld;
        var (darkness, rage) = (body.GetChannel("veil", 0), body.GetChannel("glow", 1));
        var opacity = tint.A * (1 - darkness);
        if (opacity > MinDirectOpacity) DrawFigure(batch, toWorld, posedToWorld, tint, rage);
        else if (World.Skeletons.Offscreen.Begin(batch, Bounds))
        {
            DrawFigure(batch, toWorld, posedToWorld, tint with { A = 1 }, rage);
            World.Skeletons.Offscreen.EndAndDraw(batch, Batch.Pack(Color.White.Fade(opacity)));
        }
        if (darkness > 0) DrawGlow(batch, posedToWorld, new PartLight(tint, default, Math.Min(1, rage)));
        if (rage > 1.05f) DrawRageHalo(batch, texture, posedToWorld, tint, rage - 1);
    }

    /// <summary>Bounds of the figure in the world, including its glow.</summary>
    public Area Bounds
    {
        get
        {
            // Before the figure is first drawn, its parts have no images yet.
            UpdateImages();
            var posedToWorld = body.PosedToWorld;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var part in _drawOrder)
                foreach (var (_, cell) in part.Images?.Cells ?? [])
                {
                    var area = cell.Area.Transformed(part.ImageToWorld(posedToWorld));
                    (min, max) = (Vector2.Min(min, area.Min), Vector2.Max(max, area.Max));
                }
            return min.X > max.X ? default : Area.Between(min, max);
        }
    }

    private void DrawFigure(Batch batch, in Matrix3x2 toWorld, in Matrix3x2 posedToWorld, Color tint, float rage)
    {
        var light = new PartLight(tint, skeleton.DarkTint, Math.Min(1, rage));
        DrawRimLight(batch, toWorld, posedToWorld, light.RimLight);
        foreach (var part in _drawOrder)
        {
            if (part.Visible) Draw(batch, part, part.ImageToWorld(posedToWorld), part.Color == Color.White ? light : light.WithTint(part.Color));
            if (part.AttachedRenderer is { } attached && attached != null) DrawAttached(batch, attached);
        }
    }

    /// <summary>Draws only the glowing shapes. They stay visible while the rest of the figure fades into darkness.</summary>
    private void DrawGlow(Batch batch, in Matrix3x2 posedToWorld, in PartLight light)
    {
        foreach (var part in _drawOrder)
        {
            if (!part.Visible || part.Sprite is not null || part.Images is not { Sheet.Texture: { } texture } images) continue;
            foreach (var (layer, cell) in images.Cells)
                if (layer >= PartLayer.Light)
                    batch.DrawQuad(texture, cell.UvAreaOn(images.Sheet), part.ImageToWorld(posedToWorld), cell.Area, light[layer]);
        }
    }

    /// <summary>Captures the ink layer of each part at its current position, for an after-image. Returns the number of shapes.</summary>
    public int Capture(Span<PartShape> shapes)
    {
        if (UpdateImages() is null) return 0;
        var (count, posedToWorld) = (0, body.PosedToWorld);
        foreach (var part in _drawOrder)
        {
            if (!part.Visible || part.Images is not { } images) continue;
            foreach (var (layer, cell) in images.Cells)
                if (layer == PartLayer.Ink && count < shapes.Length)
                    shapes[count++] = new PartShape(images.Sheet, cell, part.ImageToWorld(posedToWorld));
        }
        return count;
    }

    private static void Draw(Batch batch, SkeletonPart part, in Matrix3x2 toWorld, in PartLight light)
    {
        if (part.Sprite is { } sprite)
        {
            SpriteShapes.DrawStretched(batch, sprite, toWorld, AreaOf(sprite), light[PartLayer.Ink], light.DarkTint);
            return;
        }
        if (part.Images is not { Sheet.Texture: { } texture } images) return;
        foreach (var (layer, cell) in images.Cells)
            batch.DrawQuad(texture, cell.UvAreaOn(images.Sheet), toWorld, cell.Area, light[layer], layer <= PartLayer.Rim ? light.DarkTint : 0);
    }

    /// <summary>
    /// Draws the rim light on the side that faces the scene's light, whichever way the unit faces: the silhouette in
    /// the light's colour, slightly shifted towards the light and behind all parts.
    /// </summary>
    private void DrawRimLight(Batch batch, in Matrix3x2 toWorld, Matrix3x2 posedToWorld, uint color)
    {
        if (color == 0) return;
        posedToWorld.Translation += World.Skeletons.LightDirection * (RimWidth * MathF.Sqrt(MathF.Abs(toWorld.GetDeterminant())));
        foreach (var part in _drawOrder)
        {
            if (!part.Visible) continue;
            var imageToWorld = part.ImageToWorld(posedToWorld);
            // With the same tint for bright and dark areas, the image becomes a plain silhouette.
            var darkTint = color & 0xFFFFFF;
            if (part.Sprite is { } sprite) SpriteShapes.DrawStretched(batch, sprite, imageToWorld, AreaOf(sprite), color, darkTint);
            else if (part.Images is { Sheet.Texture: { } texture } images)
                foreach (var (layer, cell) in images.Cells)
                    if (layer == PartLayer.Ink)
                        batch.DrawQuad(texture, cell.UvAreaOn(images.Sheet), imageToWorld, cell.Area, color, darkTint);
        }
    }

    private void DrawAttached(Batch batch, Renderer renderer)
    {
        if (!renderer.IsActive) return;
        batch.Material = renderer.Material;
        renderer.Draw(batch);
        batch.Material = skeleton.Material;
    }

    /// <summary>Draws the halo around the eye of an enraged unit.</summary>
    private void DrawRageHalo(Batch batch, Texture texture, in Matrix3x2 posedToWorld, Color tint, float rage)
    {
        if (body.Part("head") is not { Drawing.Eye: { } eye } head) return;
        var halo = _sheet!.Halo;
        var size = (40 + 50 * rage) / halo.Area.Max.X;
        var eyePosition = body[head.Index].ToUnitSpace(eye);
        var tinted = tint.Fade(Math.Min(1, rage));
        batch.DrawQuad(
            texture, halo.UvAreaOn(_sheet.Sprite), new Matrix3x2(size, 0, 0, size, eyePosition.X, eyePosition.Y) * posedToWorld, halo.Area,
            Batch.Pack(tinted, Blend.Additive), Batch.PackDark(Glow, tinted.A));
    }

    /// <summary>Updates the images of all parts. Returns the texture that most of them share, or null while it isn't ready.</summary>
    public Texture? UpdateImages()
    {
        var rig = body.Data.Rig;
        var sheet = rig.GetSheet(skeleton.Glow, NeedsHighResolution);
        var isMissing = sheet.Sprite.Texture is null;
        if (isMissing) sheet = rig.GetSheet();
        else if (sheet == _sheet && !_isLoading) return sheet.Sprite.Texture;
        (_sheet, _isLoading) = (sheet, isMissing);
        foreach (var part in body.Parts) (part.Drawing, part.Images) = (rig.Parts[part.Index], sheet.GetImages(rig.Parts[part.Index]));
        foreach (var skin in _skins) ApplySkins(rig, sheet, skin);
        foreach (var part in body.Parts)
            if (part.Glow is { } glow) ApplyGlow(part, part.Drawing.Rig.GetSheet(part.Drawing, glow, NeedsHighResolution));
        return sheet.Sprite.Texture;
    }

    private void ApplySkins(Rig rig, RigSheet sheet, string skin)
    {
        if (!rig.Skins.TryGetValue(skin, out var drawings))
        {
            if (World.Assets.Get<Rig>(skin) is not { } skinRig) return;
            (drawings, sheet) = (skinRig.Parts, skinRig.GetSheet(skeleton.Glow, NeedsHighResolution));
        }
        if (!sheet.Sprite.IsReady)
        {
            _isLoading = true;
            return;
        }
        foreach (var drawing in drawings)
            if (body.Part(drawing.Name) is { } part)
                (part.Drawing, part.Images) = (drawing, sheet.GetImages(drawing));
    }

    private void ApplyGlow(SkeletonPart part, RigSheet sheet)
    {
        if (sheet.Sprite.IsReady) part.Images = sheet.GetImages(part.Drawing);
        else _isLoading = true;
    }

    private void SortParts()
    {
        _isSorted = true;
        // Insertion sort, since there are few parts and they are nearly sorted. Parts with the same order stay as in the drawing.
        for (var i = 1; i < _drawOrder.Length; i++)
            for (var j = i; j > 0 && IsBelow(_drawOrder[j], _drawOrder[j - 1]); j--)
                (_drawOrder[j], _drawOrder[j - 1]) = (_drawOrder[j - 1], _drawOrder[j]);

        static bool IsBelow(SkeletonPart a, SkeletonPart b) => a.Order < b.Order || a.Order == b.Order && a.Index < b.Index;
    }

    private static Area AreaOf(Sprite sprite) => new(-sprite.Size * sprite.Pivot, sprite.Size);

    private static bool IsInView(Batch batch, in Matrix3x2 toWorld)
    {
        var extent = MaxExtent * MathF.Sqrt(MathF.Abs(toWorld.GetDeterminant()));
        return batch.View.Overlaps(new Area(toWorld.Translation, Vector2.Zero).Grow(extent));
    }

    private static Area AboveGround(Area view, float ground) =>
        Area.Between(new Vector2(view.Min.X, Math.Clamp(ground, view.Min.Y, view.Max.Y)), view.Max);
}

/// <summary>Captured ink layer of a part, with its transform at that time.</summary>
internal readonly record struct PartShape(Sprite Sheet, SheetCell Cell, Matrix3x2 ToWorld);
