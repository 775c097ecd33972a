namespace Eightfold.Engine;

/// <summary>A texture shared by many sprites, packed with the skyline algorithm: each sprite is placed as near to the top as possible.</summary>
internal sealed class AtlasPage
{
    /// <summary>Alignment of the sprites in pixels, so that the mipmaps don't mix neighbours.</summary>
    private const int Alignment = 4;

    private readonly List<Segment> _skyline;

    public AtlasPage(Texture texture)
    {
        Texture = texture;
        _skyline = [new Segment(0, 0, texture.Width)];
    }

    public Texture Texture { get; }

    /// <summary>Allocates space for an image. Returns its upper left corner, or null if the page is full.</summary>
    public (int X, int Y)? Allocate(int width, int height)
    {
        (width, height) = (Align(width), Align(height));
        var bestIndex = -1;
        var bestY = int.MaxValue;
        for (var i = 0; i < _skyline.Count; i++)
            if (MinFreeY(i, width) is { } y && y + height <= Texture.Height && y < bestY)
                (bestIndex, bestY) = (i, y);
        if (bestIndex < 0) return null;
        var x = _skyline[bestIndex].X;
        RaiseSkyline(bestIndex, new Segment(x, bestY + height, width));
        return (x, bestY);
    }

    private static int Align(int length) => (length + Alignment - 1) / Alignment * Alignment;

    /// <summary>Smallest free y for an image of this width that starts at the segment's left end; null if it's too wide.</summary>
    private int? MinFreeY(int segmentIndex, int width)
    {
        if (_skyline[segmentIndex].X + width > Texture.Width) return null;
        var y = 0;
        for (var remainingWidth = width; remainingWidth > 0; remainingWidth -= _skyline[segmentIndex++].Width) y = Math.Max(y, _skyline[segmentIndex].Y);
        return y;
    }

    private void RaiseSkyline(int index, Segment added)
    {
        _skyline.Insert(index, added);
        var end = added.X + added.Width;
        while (++index < _skyline.Count && _skyline[index].X < end)
        {
            var covered = _skyline[index];
            _skyline.RemoveAt(index);
            if (covered.X + covered.Width <= end)
            {
                index--;
                continue;
            }
            _skyline.Insert(index, new Segment(end, covered.Y, covered.X + covered.Width - end));
            break;
        }
    }

    /// <summary>A horizontal segment of the skyline.</summary>
    private readonly record struct Segment(int X, int Y, int Width);
}
