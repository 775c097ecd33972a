namespace Eightfold;

/// <summary>A design table: comma-separated, column names first.</summary>
public static class Sheet
{
    public static List<SheetRow> Read(string text, string file)
    {
        var rows = new List<SheetRow>();
        List<string>? names = null;
        foreach (var (line, cells) in Table.Split(text, file, Log.Error))
        {
            if (names is null)
            {
                names = cells.ConvertAll(name => name.Trim());
                continue;
            }
            if (cells.TrueForAll(string.IsNullOrWhiteSpace)) continue;
            var row = new Dictionary<string, string>(names.Count);
            for (var i = 0; i < Math.Min(names.Count, cells.Count); i++) row[names[i]] = cells[i];
            rows.Add(new SheetRow(row, $"{file}({line})"));
        }
        return rows;
    }

    /// <summary>
    /// Records that span several rows: a new one begins where the column holds another value; rows without one belong
    /// to the record before them.
    /// </summary>
    public static List<List<SheetRow>> Group(IEnumerable<SheetRow> rows, string column)
    {
        var groups = new List<List<SheetRow>>();
        string? current = null;
        foreach (var row in rows)
        {
            var key = row.String(column).Trim();
            if (groups.Count == 0 || (key.Length > 0 && current is not null && key != current)) groups.Add([]);
            if (key.Length > 0) current = key;
            groups[^1].Add(row);
        }
        return groups;
    }
}
