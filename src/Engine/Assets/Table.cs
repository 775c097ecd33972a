/*
 * Splits CSV text in one pass and lazily, so an unclosed quote is reported only if the caller
 * enumerates to the end.
 */
using System.Text;

namespace Eightfold.Engine;

/// <summary>Reads CSV with column names in the first line. Quoted cells may contain commas, line breaks and doubled quotes.</summary>
public static class Table
{
    /// <summary>Returns the cells of each line that isn't empty, with the line number.</summary>
    public static IEnumerable<(int Line, List<string> Cells)> Split(string text, string file, Action<string> report)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        var (line, start, quotedSince) = (1, 1, 0);
        for (var i = 0; i <= text.Length; i++)
        {
            // A line break is simulated past the end, so that the last row is returned even
            // without one or with a quote still open.
            var at = i < text.Length ? text[i] : '\n';
            if (at == '\n') line++;
            if (quotedSince > 0 && i < text.Length)
            {
                // Of a doubled quote, one is kept and the other skipped: "a""b" gives a"b.
                if (at != '"') cell.Append(at);
                else if (i + 1 < text.Length && text[i + 1] == '"') cell.Append(text[i++]);
                else quotedSince = 0;
                continue;
            }
            switch (at)
            {
                // Later in a cell, a quote is plain text: 5" stays 5".
                case '"' when cell.Length == 0:
                    quotedSince = line;
                    break;
                case ',':
                    cells.Add(cell.ToString());
                    cell.Clear();
                    break;
                case '\n':
                    cells.Add(cell.ToString());
                    cell.Clear();
                    // An empty line has one empty cell and is skipped; a lone comma gives two and
                    // is returned.
                    if (cells.Count > 1 || cells[0].Length > 0) yield return (start, cells);
                    // The caller holds the old list, so clearing it would empty the returned row.
                    cells = [];
                    start = line;
                    break;
                case '\r':
                    break;
                default:
                    cell.Append(at);
                    break;
            }
        }
        if (quotedSince > 0) report(new FileLocation(file, quotedSince).Describe("a quote is never closed"));
    }
}
