namespace Eightfold.Engine;

/// <summary>A texture that many pictures share. Each new one goes where it lies lowest on those already there.</summary>
internal sealed class AtlasPage
{
    /// <summary>Pictures begin at multiples of this, so that the smaller copies of a page mix no two of them.</summary>
    private const int Grid = 4;

    private readonly List<Step> _skyline;

    public AtlasPage(Texture texture)
    {
        Texture = texture;
        _skyline = [new Step(0, 0, texture.Width)];
    }

    public Texture Texture { get; }

    /// <summary>Finds room for a picture; its upper left corner, or null when the page is full.</summary>
    public (int X, int Y)? Place(int width, int height)
    {
        (width, height) = (OnGrid(width), OnGrid(height));
        var best = -1;
        var bestY = int.MaxValue;
        for (var i = 0; i < _skyline.Count; i++)
            if (Rest(i, width) is { } y && y + height <= Texture.Height && y < bestY)
                (best, bestY) = (i, y);
        if (best < 0) return null;
        var x = _skyline[best].X;
        Cover(best, new Step(x, bestY + height, width));
        return (x, bestY);
    }

    private static int OnGrid(int length) => (length + Grid - 1) / Grid * Grid;

    /// <summary>The line at which something of this width rests if it begins at a step, or null beyond the edge.</summary>
    private int? Rest(int step, int width)
    {
        if (_skyline[step].X + width > Texture.Width) return null;
        var y = 0;
        for (var left = width; left > 0; left -= _skyline[step++].Width) y = Math.Max(y, _skyline[step].Y);
        return y;
    }

    private void Cover(int at, Step added)
    {
        _skyline.Insert(at, added);
        var end = added.X + added.Width;
        while (++at < _skyline.Count && _skyline[at].X < end)
        {
            var covered = _skyline[at];
            _skyline.RemoveAt(at);
            if (covered.X + covered.Width <= end)
            {
                at--;
                continue;
            }
            _skyline.Insert(at, new Step(end, covered.Y, covered.X + covered.Width - end));
            break;
        }
    }

    /// <summary>A level stretch of the pictures' lower edge.</summary>
    private readonly record struct Step(int X, int Y, int Width);
}
