using System.Numerics;

namespace Eightfold.Engine;

/// <summary>How a skeleton is drawn: its skins, the order of its parts, and the light on them.</summary>
internal sealed class SkeletonLook(Skeleton skeleton, SkeletonBody body)
{
    /// <summary>A figure reaches no further from its feet, in units of the drawing.</summary>
    private const float Reach = 1000;

    /// <summary>A figure that is seen so much is drawn at once; one that fades takes a way round.</summary>
    private const float Whole = 0.99f;

    /// <summary>In units of the drawing.</summary>
    private const float EdgeWidth = 3.5f;

    /// <summary>How much of a smear covers what is behind it; the rest only adds its light.</summary>
    private const float SmearCovers = 0.95f;

    /// <summary>Whoever is enlarged more needs finer pixels.</summary>
    private const float LargestUsual = 1.3f;

    private readonly SkeletonPart[] _order = [.. body.Parts];
    private readonly List<string> _skins = [];
    private RigSheet? _sheet;
    private bool _isInOrder = true;

    /// <summary>Pixels of a skin are on their way; until then its parts look as before.</summary>
    private bool _isWaiting;

    /// <summary>The colour of all that shines on it.</summary>
    public Color Glow => skeleton.Glow ?? body.Data.Rig.Glow;

    private bool IsLarge => skeleton.Transform is UiTransform || MathF.Abs(skeleton.Transform.WorldScale.Y) > LargestUsual;

    /// <summary>Nothing that it wears is still being painted.</summary>
    public bool IsDressed => !World.Painter.Graphics.IsSeen || Dress() is not null && !_isWaiting;

    /// <summary>To be called when a part changed its place in the drawing order.</summary>
    public void OrderChanged() => _isInOrder = false;

    /// <summary>To be called when a part shines in another colour.</summary>
    public void GlowChanged() => _sheet = null;

    public void Wear(ReadOnlySpan<string> skins)
    {
        _skins.Clear();
        _skins.AddRange(skins);
        _sheet = null;
    }

    public void Reset(SetupPose what)
    {
        foreach (var part in body.Parts)
        {
            if ((what & SetupPose.Parts) != 0) (part.Sprite, part.Color, part.Visible) = (null, Color.White, true);
            if ((what & SetupPose.DrawOrder) != 0) part.Order = part.Index;
        }
    }

    public void Draw(Batch batch, Color tint)
    {
        var toWorld = body.ToWorld;
        if (tint.A <= 0 || !IsInView(batch, toWorld) || Dress() is not { } texture) return;
        if (!_isInOrder) SortParts();
        if (body.IsBuried) batch.Clip = AboveGround(batch.View, toWorld.Translation.Y);
        body.Smear.Draw(batch, texture, _sheet!.Smear.On(_sheet.Sprite), PartLight.Shine(tint, SmearCovers), Batch.PackDark(Glow, tint.A));

        var posed = body.PosedToWorld;
        var (veil, rage) = (body.Number("veil", 0), body.Number("glow", 1));
        var seen = tint.A * (1 - veil);
        if (seen > Whole) DrawFigure(batch, toWorld, posed, tint, rage);
        else if (World.Skeletons.Aside.Begin(batch, Bounds))
        {
            DrawFigure(batch, toWorld, posed, tint with { A = 1 }, rage);
            World.Skeletons.Aside.Show(batch, Batch.Pack(Color.White.Fade(seen)));
        }
        if (veil > 0) DrawLights(batch, posed, new PartLight(tint, default, Math.Min(1, rage)));
        if (rage > 1.05f) DrawRage(batch, texture, posed, tint, rage - 1);
    }

    /// <summary>What the figure covers in the world, with the light around it.</summary>
    public Area Bounds
    {
        get
        {
            var posed = body.PosedToWorld;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var part in _order)
                foreach (var (_, cell) in part.Look?.Cells ?? [])
                {
                    var area = cell.Place.Under(part.ToPicture(posed));
                    (min, max) = (Vector2.Min(min, area.Min), Vector2.Max(max, area.Max));
                }
            return min.X > max.X ? default : Area.Between(min, max);
        }
    }

    private void DrawFigure(Batch batch, in Matrix3x2 toWorld, in Matrix3x2 posed, Color tint, float rage)
    {
        var light = new PartLight(tint, skeleton.Dark, Math.Min(1, rage));
        DrawEdge(batch, toWorld, posed, light.Edge);
        foreach (var part in _order)
        {
            if (part.Visible) Draw(batch, part, part.ToPicture(posed), part.Color == Color.White ? light : light.On(part.Color));
            if (part.Above is { } above && above != null) DrawHosted(batch, above);
        }
    }

    /// <summary>Out of the dark what shines is seen first.</summary>
    private void DrawLights(Batch batch, in Matrix3x2 posed, in PartLight light)
    {
        foreach (var part in _order)
        {
            if (!part.Visible || part.Sprite is not null || part.Look is not { Sheet.Texture: { } texture } look) continue;
            foreach (var (layer, cell) in look.Cells)
                if (layer >= PartLayer.Light)
                    batch.Quad(texture, cell.On(look.Sheet), part.ToPicture(posed), cell.Place, light[layer]);
        }
    }

    /// <summary>Notes what an after-image needs: the ink of each part where it is now.</summary>
    public int Capture(Span<PartShape> shapes)
    {
        if (Dress() is null) return 0;
        var (count, posed) = (0, body.PosedToWorld);
        foreach (var part in _order)
        {
            if (!part.Visible || part.Look is not { } look) continue;
            foreach (var (layer, cell) in look.Cells)
                if (layer == PartLayer.Ink && count < shapes.Length)
                    shapes[count++] = new PartShape(look.Sheet, cell, part.ToPicture(posed));
        }
        return count;
    }

    private static void Draw(Batch batch, SkeletonPart part, in Matrix3x2 toWorld, in PartLight light)
    {
        if (part.Sprite is { } sprite)
        {
            SpriteShapes.Simple(batch, sprite, toWorld, PlaceOf(sprite), light[PartLayer.Ink], light.Dark);
            return;
        }
        if (part.Look is not { Sheet.Texture: { } texture } look) return;
        foreach (var (layer, cell) in look.Cells)
            batch.Quad(texture, cell.On(look.Sheet), toWorld, cell.Place, light[layer], layer <= PartLayer.Rim ? light.Dark : 0);
    }

    /// <summary>
    /// The edge that faces the light of the scene, whatever way the unit turns: its outline in that light, a little
    /// towards it and behind everything.
    /// </summary>
    private void DrawEdge(Batch batch, in Matrix3x2 toWorld, Matrix3x2 posed, uint color)
    {
        if (color == 0) return;
        posed.Translation += World.Skeletons.LightFrom * (EdgeWidth * MathF.Sqrt(MathF.Abs(toWorld.GetDeterminant())));
        foreach (var part in _order)
        {
            if (!part.Visible) continue;
            var at = part.ToPicture(posed);
            // The same colour for bright and dark leaves only the outline.
            var dark = color & 0xFFFFFF;
            if (part.Sprite is { } sprite) SpriteShapes.Simple(batch, sprite, at, PlaceOf(sprite), color, dark);
            else if (part.Look is { Sheet.Texture: { } texture } look)
                foreach (var (layer, cell) in look.Cells)
                    if (layer == PartLayer.Ink)
                        batch.Quad(texture, cell.On(look.Sheet), at, cell.Place, color, dark);
        }
    }

    private void DrawHosted(Batch batch, Renderer renderer)
    {
        if (!renderer.IsActive) return;
        batch.Material = renderer.Material;
        renderer.Draw(batch);
        batch.Material = skeleton.Material;
    }

    /// <summary>A halo that grows around the eye.</summary>
    private void DrawRage(Batch batch, Texture texture, in Matrix3x2 posed, Color tint, float rage)
    {
        if (body.Part("head") is not { Drawing.Eye: { } eye } head) return;
        var halo = _sheet!.Halo;
        var size = (40 + 50 * rage) / halo.Place.Max.X;
        var at = body[head.Index].Outside(eye);
        var tinted = tint.Fade(Math.Min(1, rage));
        batch.Quad(
            texture, halo.On(_sheet.Sprite), new Matrix3x2(size, 0, 0, size, at.X, at.Y) * posed, halo.Place,
            Batch.Pack(tinted, Blend.Additive), Batch.PackDark(Glow, tinted.A));
    }

    /// <summary>Gives every part its picture; answers the texture that most of them share, null while it isn't there.</summary>
    private Texture? Dress()
    {
        var rig = body.Data.Rig;
        var sheet = rig.Sheet(skeleton.Glow, IsLarge);
        if (sheet.Sprite.Texture is null) sheet = rig.Sheet();
        if (sheet == _sheet && !_isWaiting) return sheet.Sprite.Texture;
        (_sheet, _isWaiting) = (sheet, false);
        foreach (var part in body.Parts) (part.Drawing, part.Look) = (rig.Parts[part.Index], sheet.Look(rig.Parts[part.Index]));
        foreach (var skin in _skins) Wear(rig, sheet, skin);
        foreach (var part in body.Parts)
            if (part.Glow is { } glow) Light(part, part.Drawing.Rig.Sheet(part.Drawing, glow, IsLarge));
        return sheet.Sprite.Texture;
    }

    private void Wear(Rig rig, RigSheet sheet, string skin)
    {
        if (!rig.Skins.TryGetValue(skin, out var drawings))
        {
            if (World.Assets.Get<Rig>(skin) is not { } other) return;
            (drawings, sheet) = (other.Parts, other.Sheet(skeleton.Glow, IsLarge));
        }
        if (!sheet.Sprite.IsReady)
        {
            _isWaiting = true;
            return;
        }
        foreach (var drawing in drawings)
            if (body.Part(drawing.Name) is { } part)
                (part.Drawing, part.Look) = (drawing, sheet.Look(drawing));
    }

    private void Light(SkeletonPart part, RigSheet sheet)
    {
        if (sheet.Sprite.IsReady) part.Look = sheet.Look(part.Drawing);
        else _isWaiting = true;
    }

    private void SortParts()
    {
        _isInOrder = true;
        // Few and nearly in order; equal ones stay as they are drawn.
        for (var i = 1; i < _order.Length; i++)
            for (var j = i; j > 0 && IsBelow(_order[j], _order[j - 1]); j--)
                (_order[j], _order[j - 1]) = (_order[j - 1], _order[j]);

        static bool IsBelow(SkeletonPart a, SkeletonPart b) => a.Order < b.Order || a.Order == b.Order && a.Index < b.Index;
    }

    private static Area PlaceOf(Sprite sprite) => new(-sprite.Size * sprite.Pivot, sprite.Size);

    private static bool IsInView(Batch batch, in Matrix3x2 toWorld)
    {
        var reach = Reach * MathF.Sqrt(MathF.Abs(toWorld.GetDeterminant()));
        return batch.View.Overlaps(new Area(toWorld.Translation, Vector2.Zero).Grow(reach));
    }

    private static Area AboveGround(Area view, float ground) =>
        Area.Between(new Vector2(view.Min.X, Math.Clamp(ground, view.Min.Y, view.Max.Y)), view.Max);
}

/// <summary>A part's ink where it was at some moment.</summary>
internal readonly record struct PartShape(Sprite Sheet, SheetCell Cell, Matrix3x2 ToWorld);
