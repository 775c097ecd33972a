namespace Eightfold.Engine;

/// <summary>A line as clusters of a shaped text. Its width is in shares of the font size, its height in lines.</summary>
/// <param name="VisibleEnd">Where the spaces begin that fall away because the text goes on below.</param>
internal readonly record struct LineRange(int First, int VisibleEnd, int End, float Width, float Height)
{
    /// <summary>Cuts a text into lines of at most a width; one word that is longer is cut too.</summary>
    /// <returns>The width of the widest line, and the height of all.</returns>
    public static (float Width, float Height) Break(ShapedText text, float width, float spacing, List<LineRange>? lines, out bool cutsWords)
    {
        var clusters = text.Clusters;
        var (widest, height) = (0f, 0f);
        cutsWords = false;
        for (var first = 0; ;)
        {
            var end = EndOfLine(clusters, first, width, ref cutsWords);
            var line = Between(clusters, first, end);
            lines?.Add(line);
            widest = Math.Max(widest, line.Width);
            height += line.Height * (first == 0 ? 1 : spacing);
            if (end == clusters.Length && (end == first || !clusters[end - 1].EndsLine)) return (widest, height);
            first = end;
        }
    }

    private static int EndOfLine(ReadOnlySpan<Cluster> clusters, int first, float width, ref bool cutsWords)
    {
        var (chance, x) = (first, 0f);
        for (var i = first; i < clusters.Length; i++)
        {
            ref readonly var cluster = ref clusters[i];
            if (cluster.EndsLine) return i + 1;
            if (cluster.MayBeginLine) chance = i;
            if (!cluster.IsSpace && i > first && x + cluster.Advance - cluster.Spacing > width)
            {
                if (chance > first) return chance;
                cutsWords = true;
                return i;
            }
            x += cluster.Advance;
        }
        return clusters.Length;
    }

    private static LineRange Between(ReadOnlySpan<Cluster> clusters, int first, int end)
    {
        var visibleEnd = end;
        if (end < clusters.Length && !clusters[end - 1].EndsLine)
            while (visibleEnd > first + 1 && clusters[visibleEnd - 1].IsSpace) visibleEnd--;
        var (width, height) = (0f, 0f);
        foreach (ref readonly var cluster in clusters[first..visibleEnd])
        {
            width += cluster.Advance;
            height = Math.Max(height, cluster.Scale);
        }
        // No room behind the last character, which a line break may follow.
        var last = end > first && clusters[end - 1].EndsLine ? end - 2 : visibleEnd - 1;
        if (last >= first) width -= clusters[last].Spacing;
        return new LineRange(first, visibleEnd, end, width, height == 0 ? 1 : height);
    }
}
