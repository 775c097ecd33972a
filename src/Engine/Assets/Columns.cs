namespace Eightfold.Engine;

/// <summary>
/// The names above the cells of a table. They note which were asked for, so that the check of all content finds those
/// that nobody reads.
/// </summary>
public sealed class Columns
{
    private readonly Dictionary<string, int> _indexes = [];
    private readonly bool[] _asked;

    public Columns(string file, int line, List<string> names)
    {
        (File, Line) = (file, line);
        _asked = new bool[names.Count];
        for (var i = 0; i < names.Count; i++) _indexes.TryAdd(names[i].Trim(), i);
    }

    public string File { get; }

    public int Line { get; }

    /// <summary>In their order.</summary>
    public IEnumerable<string> Names => _indexes.Keys;

    public IEnumerable<string> Unread => _indexes.Where(column => !_asked[column.Value]).Select(column => column.Key);

    /// <summary>Where the cells of a column stand in each row; −1 without such a column.</summary>
    public int Find(string name)
    {
        if (!_indexes.TryGetValue(name, out var index)) return -1;
        _asked[index] = true;
        return index;
    }
}
