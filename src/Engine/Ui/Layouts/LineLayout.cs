/*
 * Lines up children along one axis, chosen by the constructor: rows run along x, columns along y.
 * Measuring reports what the children need together, summed along the main axis and the largest
 * request across it. Arranging then divides the actual size among the same children and places
 * them one after another. Widths are settled before heights in both passes, because a child's
 * height request can depend on its width.
 */
using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Base of row and column layouts. A child keeps its explicit size. Where that is 0, it gets the preferred size of its
/// content.
/// </summary>
/// <param name="mainAxis">Main axis: 0 for x, 1 for y.</param>
public abstract class LineLayout(int mainAxis) : LayoutGroup
{
    /// <summary>Space between two children; a negative one lets them overlap.</summary>
    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>Whether every child is stretched to the height of the row, or the width of the column.</summary>
    public bool Stretch { get; set => Set(ref field, value); }

    public sealed override SizeRequest MeasureWidth()
    {
        var sum = new SpaceDistribution(Spacing);
        var widest = default(SizeRequest);
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (LaidOutChild(i) is not { } child) continue;
            var request = child.Layout.GetWidthInGroup(child);
            sum.Add(request);
            widest = widest.MaxWith(request);
        }
        return AddPadding(mainAxis == 0 ? sum.Request : widest, Padding.X + Padding.Z);
    }

    public sealed override SizeRequest MeasureHeight(float width)
    {
        // The given width includes the padding, while the children only get what is inside it.
        width -= Padding.X + Padding.Z;
        var widthDistribution = DistributeWidths(width);
        var sum = new SpaceDistribution(Spacing);
        var tallest = default(SizeRequest);
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (LaidOutChild(i) is not { } child) continue;
            var request = child.Layout.GetHeightInGroup(child, WidthOf(child, widthDistribution, width));
            sum.Add(request);
            tallest = tallest.MaxWith(request);
        }
        return AddPadding(mainAxis == 1 ? sum.Request : tallest, Padding.Y + Padding.W);
    }

    internal sealed override void Arrange()
    {
        var available = Rect.CurrentSize - new Vector2(Padding.X + Padding.Z, Padding.Y + Padding.W);
        var widthDistribution = DistributeWidths(available.X);
        var mainAxisDistribution = mainAxis == 0 ? widthDistribution : DistributeHeights(available);
        var start = new Vector2(Padding.X, Padding.W);
        // Moves the whole line by its share of the unused space. With 300 available, 200 used and
        // Align.X 0.5, a row starts 50 further right.
        start[mainAxis] += (available[mainAxis] - mainAxisDistribution.UsedLength) * StartFraction(mainAxis);
        for (var i = 0; i < Rect.ChildCount; i++)
        {
            if (LaidOutChild(i) is not { } child) continue;
            var width = WidthOf(child, widthDistribution, available.X);
            var request = child.Layout.GetHeightInGroup(child, width);
            var size = new Vector2(width, mainAxis == 1 ? mainAxisDistribution.LengthOf(request) : request.FitInto(available.Y, Stretch));
            var crossAxis = 1 - mainAxis;
            var corner = start;
            // Aligns each child by itself across the line: in a row 100 high, a child 40 high with
            // Align.Y 0.5 starts 30 below the top padding.
            corner[crossAxis] += (available[crossAxis] - size[crossAxis]) * StartFraction(crossAxis);
            child.SetByLayout(corner, size);
            start[mainAxis] += size[mainAxis] + Spacing;
        }
    }

    private float WidthOf(UiTransform child, in SpaceDistribution widthDistribution, float available)
    {
        var request = child.Layout.GetWidthInGroup(child);
        return mainAxis == 0 ? widthDistribution.LengthOf(request) : request.FitInto(available, Stretch);
    }

    /// <summary>Distributes the width of a row.</summary>
    private SpaceDistribution DistributeWidths(float available)
    {
        var mainAxisDistribution = new SpaceDistribution(Spacing);
        // A column has no widths to share out. The empty distribution is never read, since WidthOf
        // then fits each child on its own.
        if (mainAxis == 1) return mainAxisDistribution;
        for (var i = 0; i < Rect.ChildCount; i++)
            if (LaidOutChild(i) is { } child)
                mainAxisDistribution.Add(child.Layout.GetWidthInGroup(child));
        mainAxisDistribution.Distribute(available);
        return mainAxisDistribution;
    }

    /// <summary>
    /// Used for columns only. The width passed for each child must match the one from WidthOf, or
    /// the heights shared out here would belong to differently wrapped content than the ones placed
    /// in Arrange.
    /// </summary>
    private SpaceDistribution DistributeHeights(Vector2 available)
    {
        var mainAxisDistribution = new SpaceDistribution(Spacing);
        for (var i = 0; i < Rect.ChildCount; i++)
            if (LaidOutChild(i) is { } child)
                mainAxisDistribution.Add(child.Layout.GetHeightInGroup(child, child.Layout.GetWidthInGroup(child).FitInto(available.X, Stretch)));
        // Comes after the loop because the shares depend on the requests of all children.
        mainAxisDistribution.Distribute(available.Y);
        return mainAxisDistribution;
    }

    /// <summary>Fraction of the remaining space that is before the children: left of them or above.</summary>
    private float StartFraction(int axis) => axis == 0 ? Align.X : 1 - Align.Y;

    /// <summary>
    /// Flexible stays as it is, being a weight and not a length.
    /// </summary>
    private static SizeRequest AddPadding(SizeRequest request, float padding) =>
        request with { Min = request.Min + padding, Preferred = request.Preferred + padding };
}
