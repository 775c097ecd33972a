using System.Numerics;

namespace Eightfold.Engine;

/// <summary>What a row and a column have in common.</summary>
/// <param name="along">The direction in which the children follow each other: 0 for x, 1 for y.</param>
public abstract class LineLayout(int along) : LayoutGroup
{
    /// <summary>Between two children; less than 0 lets them overlap.</summary>
    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>Makes every child as high as the row, or as wide as the column.</summary>
    public bool Stretch { get; set => Set(ref field, value); }

    public sealed override SizeWish WishWidth()
    {
        var sum = new LineRoom(Spacing);
        var widest = default(SizeWish);
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (Placed(i) is not { } child) continue;
            var wish = child.Layout.WidthInGroup(child);
            sum.Add(wish);
            widest = widest.Or(wish);
        }
        return Padded(along == 0 ? sum.Wish : widest, Padding.X + Padding.Z);
    }

    public sealed override SizeWish WishHeight(float width)
    {
        width -= Padding.X + Padding.Z;
        var widths = Widths(width);
        var sum = new LineRoom(Spacing);
        var highest = default(SizeWish);
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (Placed(i) is not { } child) continue;
            var wish = child.Layout.HeightInGroup(child, WidthOf(child, widths, width));
            sum.Add(wish);
            highest = highest.Or(wish);
        }
        return Padded(along == 1 ? sum.Wish : highest, Padding.Y + Padding.W);
    }

    internal sealed override void Arrange()
    {
        var room = Rect.CurrentSize - new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        var widths = Widths(room.X);
        var line = along == 0 ? widths : Heights(room);
        var start = new Vector2(Padding.X, Padding.W);
        start[along] += (room[along] - line.Taken) * FromStart(along);
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (Placed(i) is not { } child) continue;
            var width = WidthOf(child, widths, room.X);
            var wish = child.Layout.HeightInGroup(child, width);
            var size = new Vector2(width, along == 1 ? line.Of(wish) : wish.In(room.Y, Stretch));
            var across = 1 - along;
            var corner = start;
            corner[across] += (room[across] - size[across]) * FromStart(across);
            child.Give(corner, size);
            start[along] += size[along] + Spacing;
        }
    }

    private float WidthOf(UiTransform child, in LineRoom widths, float room)
    {
        var wish = child.Layout.WidthInGroup(child);
        return along == 0 ? widths.Of(wish) : wish.In(room, Stretch);
    }

    /// <summary>How a row shares its width out.</summary>
    private LineRoom Widths(float room)
    {
        var line = new LineRoom(Spacing);
        if (along == 1) return line;
        for (var i = 0; i < Rect.ChildCount; i++)
            if (Placed(i) is { } child)
                line.Add(child.Layout.WidthInGroup(child));
        line.ShareOut(room);
        return line;
    }

    private LineRoom Heights(Vector2 room)
    {
        var line = new LineRoom(Spacing);
        for (var i = 0; i < Rect.ChildCount; i++)
            if (Placed(i) is { } child)
                line.Add(child.Layout.HeightInGroup(child, child.Layout.WidthInGroup(child).In(room.X, Stretch)));
        line.ShareOut(room.Y);
        return line;
    }

    /// <summary>The share of the free room that lies before the children: left of them or above.</summary>
    private float FromStart(int axis) => axis == 0 ? Align.X : 1 - Align.Y;

    private static SizeWish Padded(SizeWish wish, float by) => wish with { Min = wish.Min + by, Preferred = wish.Preferred + by };
}
