namespace Eightfold.Engine;

/// <summary>Header of a table. It records which columns are read, so that the content checks can find unused ones.</summary>
public sealed class Columns
{
    private readonly Dictionary<string, int> _indexes = [];
    private readonly bool[] _isRead;

    public Columns(string file, int line, List<string> names)
    {
        (File, Line) = (file, line);
        _isRead = new bool[names.Count];
        for (var i = 0; i < names.Count; i++) _indexes.TryAdd(names[i].Trim(), i);
    }

    public string File { get; }

    public int Line { get; }

    /// <summary>Column names, from left to right.</summary>
    public IEnumerable<string> Names => _indexes.Keys;

    public IEnumerable<string> UnreadNames => _indexes.Where(column => !_isRead[column.Value]).Select(column => column.Key);

    /// <summary>Returns the index of a column, or −1 if there is none. Marks the column as read.</summary>
    public int FindAndMarkAsRead(string name)
    {
        if (!_indexes.TryGetValue(name, out var index)) return -1;
        _isRead[index] = true;
        return index;
    }
}
