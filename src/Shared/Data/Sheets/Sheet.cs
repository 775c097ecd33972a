namespace Eightfold;

/// <summary>A table of game data: CSV with a header row.</summary>
public static class Sheet
{
    /// <summary>Reads the table of that name; null if there is none.</summary>
    public static List<SheetRow>? Read(AssetStore assets, string name)
    {
        var file = name + ".csv";
        if (assets.ReadText(file) is not { } text) return null;
        // A binary file would parse as a table with unknown columns.
        if (text.AsSpan().ContainsAny('\0', '\uFFFD')) throw new ContentException(file, 0, "it is damaged: some of it is no text");
        return Read(text, file, assets.OnTableRead);
    }

    public static List<SheetRow> Read(string text, string file, Action<Columns>? onHeaderRead = null)
    {
        var rows = new List<SheetRow>();
        Columns? columns = null;
        foreach (var (line, cells) in CsvParser.Parse(text, file, Log.Error))
        {
            if (columns is null)
            {
                columns = new Columns(file, line, cells);
                onHeaderRead?.Invoke(columns);
            }
            else if (!cells.TrueForAll(string.IsNullOrWhiteSpace)) rows.Add(new SheetRow(columns, cells, line));
        }
        return rows;
    }

    /// <summary>
    /// Groups rows into records that span several rows. A new record begins where the value of the column changes. Rows
    /// without a value belong to the previous record.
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
