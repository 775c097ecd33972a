namespace Eightfold.Engine;

/// <summary>A line as a range of clusters. Its width is relative to the font size, its height is in lines.</summary>
/// <param name="VisibleEnd">End of the visible clusters. The trailing spaces of a wrapped line aren't shown.</param>
internal readonly record struct LineRange(int FirstIndex, int VisibleEnd, int End, float Width, float Height)
{
    /// <summary>Breaks a text into lines of a maximum width. Longer words are broken, too.</summary>
    /// <returns>Width of the widest line, and total height.</returns>
    public static (float Width, float Height) BreakIntoLines(ShapedText text, float width, float lineSpacing, List<LineRange>? lines, out bool cutsWords)
    {
        var clusters = text.Clusters;
        var (widest, height) = (0f, 0f);
        cutsWords = false;
        for (var firstIndex = 0; ;)
        {
            var end = EndOfLine(clusters, firstIndex, width, ref cutsWords);
            var line = CreateRange(clusters, firstIndex, end);
            lines?.Add(line);
            widest = Math.Max(widest, line.Width);
            height += line.Height * (firstIndex == 0 ? 1 : lineSpacing);
            if (end == clusters.Length && (end == firstIndex || !clusters[end - 1].IsLineBreak)) return (widest, height);
            firstIndex = end;
        }
    }

    private static int EndOfLine(ReadOnlySpan<Cluster> clusters, int firstIndex, float width, ref bool cutsWords)
    {
        var (lastBreak, x) = (firstIndex, 0f);
        for (var i = firstIndex; i < clusters.Length; i++)
        {
            ref readonly var cluster = ref clusters[i];
            if (cluster.IsLineBreak) return i + 1;
            if (cluster.MayBeginLine) lastBreak = i;
            if (!cluster.IsSpace && i > firstIndex && x + cluster.Advance - cluster.LetterSpacing > width)
            {
                if (lastBreak > firstIndex) return lastBreak;
                cutsWords = true;
                return i;
            }
            x += cluster.Advance;
        }
        return clusters.Length;
    }

    private static LineRange CreateRange(ReadOnlySpan<Cluster> clusters, int firstIndex, int end)
    {
        var visibleEnd = end;
        if (end < clusters.Length && !clusters[end - 1].IsLineBreak)
            while (visibleEnd > firstIndex + 1 && clusters[visibleEnd - 1].IsSpace) visibleEnd--;
        var (width, height) = (0f, 0f);
        foreach (ref readonly var cluster in clusters[firstIndex..visibleEnd])
        {
            width += cluster.Advance;
            height = Math.Max(height, cluster.Scale);
        }
        // No letter spacing after the last visible character, which may be followed by a line break.
        var last = end > firstIndex && clusters[end - 1].IsLineBreak ? end - 2 : visibleEnd - 1;
        if (last >= firstIndex) width -= clusters[last].LetterSpacing;
        return new LineRange(firstIndex, visibleEnd, end, width, height == 0 ? 1 : height);
    }
}
