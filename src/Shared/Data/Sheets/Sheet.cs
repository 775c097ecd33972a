namespace Eightfold;

/// <summary>A design table: comma-separated, column names first.</summary>
public static class Sheet
{
    /// <summary>The table of that name; null when there is none.</summary>
    public static List<SheetRow>? Read(AssetStore assets, string name)
    {
        var file = name + ".csv";
        if (assets.Text(file) is not { } text) return null;
        // Any bytes would make a table, of columns that nobody asks for.
        if (text.AsSpan().ContainsAny('\0', '\uFFFD')) throw new ContentException(file, 0, "it is damaged: some of it is no text");
        return Read(text, file, assets.TableRead);
    }

    public static List<SheetRow> Read(string text, string file, Action<Columns>? opened = null)
    {
        var rows = new List<SheetRow>();
        Columns? columns = null;
        foreach (var (line, cells) in Table.Split(text, file, Log.Error))
        {
            if (columns is null)
            {
                columns = new Columns(file, line, cells);
                opened?.Invoke(columns);
            }
            else if (!cells.TrueForAll(string.IsNullOrWhiteSpace)) rows.Add(new SheetRow(columns, cells, line));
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
