using System.Text;

namespace Eightfold.Engine;

/// <summary>
/// Comma-separated text with column names in its first line. A cell in quotes may hold commas, line breaks and
/// doubled quotes.
/// </summary>
public static class Table
{
    /// <summary>
    /// Makes an object of each row: members marked with <see cref="ColumnAttribute"/> take the cells of that column, an
    /// empty cell leaves them as they are. Mistakes are told one by one and the rest is read.
    /// </summary>
    /// <param name="file">The name of the text, for mistakes.</param>
    public static List<T> Read<T>(string text, string file, Action<string> tell) where T : new()
    {
        var rows = new List<T>();
        var columns = new List<(Member Member, int Index)>();
        foreach (var (line, cells) in Split(text, file, tell))
        {
            var place = new Place(file, line);
            if (columns.Count == 0) columns = Match(typeof(T), cells, place, tell);
            else rows.Add((T)Fill(new T(), columns, cells, place, tell));
        }
        return rows;
    }

    /// <summary>The cells of each line that isn't empty, with the number of the line.</summary>
    public static IEnumerable<(int Line, List<string> Cells)> Split(string text, string file, Action<string> tell)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        var (line, start, quotedSince) = (1, 1, 0);
        for (var i = 0; i <= text.Length; i++)
        {
            var at = i < text.Length ? text[i] : '\n';
            if (at == '\n') line++;
            if (quotedSince > 0 && i < text.Length)
            {
                if (at != '"') cell.Append(at);
                else if (i + 1 < text.Length && text[i + 1] == '"') cell.Append(text[i++]);
                else quotedSince = 0;
                continue;
            }
            switch (at)
            {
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
                    if (cells.Count > 1 || cells[0].Length > 0) yield return (start, cells);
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
        if (quotedSince > 0) tell(new Place(file, quotedSince).Name("a quote is never closed"));
    }

    private static List<(Member, int)> Match(Type type, List<string> names, Place place, Action<string> tell)
    {
        var columns = new List<(Member, int)>();
        foreach (var member in Member.Of(type).Values)
        {
            if (member.Column is not { } column) continue;
            var index = names.FindIndex(name => name.Trim() == column.Name);
            if (index >= 0) columns.Add((member, index));
            else if (!column.Optional) tell(place.Name($"there is no column \"{column.Name}\""));
        }
        return columns;
    }

    private static object Fill(object row, List<(Member Member, int Index)> columns, List<string> cells, Place place, Action<string> tell)
    {
        foreach (var (member, index) in columns)
        {
            if (index >= cells.Count || cells[index].Length == 0) continue;
            if (Literals.Read(member.Type, cells[index]) is { } value) member.Set(row, value);
            else tell(place.Name($"\"{cells[index]}\" is no {Literals.Describe(member.Type)} for {member.Column!.Name}"));
        }
        return row;
    }
}
