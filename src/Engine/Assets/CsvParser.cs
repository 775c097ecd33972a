/*
 * Walks the text once, character by character, and yields a record whenever a line break outside
 * quotes ends it. The header comes out like any other record. Because Parse is an iterator,
 * nothing runs until the caller enumerates, and an unclosed quote is reported only after the last
 * record has been taken.
 */
using System.Text;

namespace Eightfold.Engine;

/// <summary>Reads CSV with column names in the first line. Quoted cells may contain commas, line breaks and doubled quotes.</summary>
public static class CsvParser
{
    /// <summary>Returns the cells of each line that isn't empty, with the line number.</summary>
    public static IEnumerable<(int Line, List<string> Cells)> Parse(string text, string file, Action<string> reportProblem)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        var (line, recordLine, openQuoteLine) = (1, 1, 0);
        for (var i = 0; i <= text.Length; i++)
        {
            // One line break is added behind the text, so that a last line without one still comes
            // out, even with an open quote.
            var character = i < text.Length ? text[i] : '\n';
            if (character == '\n') line++;
            if (openQuoteLine > 0 && i < text.Length)
            {
                // Inside quotes, a doubled quote stands for one: "a""b" becomes a"b.
                if (character != '"') cell.Append(character);
                else if (i + 1 < text.Length && text[i + 1] == '"') cell.Append(text[i++]);
                else openQuoteLine = 0;
                continue;
            }
            switch (character)
            {
                case '"' when cell.Length == 0:
                    openQuoteLine = line;
                    break;
                case ',':
                    cells.Add(cell.ToString());
                    cell.Clear();
                    break;
                case '\n':
                    cells.Add(cell.ToString());
                    cell.Clear();
                    if (cells.Count > 1 || cells[0].Length > 0) yield return (recordLine, cells);
                    // A new list instead of Clear, because the caller may keep the one it got.
                    cells = [];
                    recordLine = line;
                    break;
                case '\r':
                    break;
                default:
                    cell.Append(character);
                    break;
            }
        }
        if (openQuoteLine > 0) reportProblem(new FileLocation(file, openQuoteLine).Describe("a quote is never closed"));
    }
}
