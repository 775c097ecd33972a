namespace Eightfold;

/// <summary>The levels of a sheet, each read when it is first asked for: a hero has one of sixty.</summary>
public sealed class SkillLevels(List<SheetRow> rows)
{
    private readonly List<List<SheetRow>> _rows = Sheet.Group(rows, "level");
    private readonly Dictionary<int, DataSkillLevel> _read = [];

    public int Count => _rows.Count;

    /// <summary>The first one for a level that isn't there.</summary>
    public DataSkillLevel Get(int level)
    {
        var index = IndexOf(level);
        if (!_read.TryGetValue(index, out var data)) _read[index] = data = new DataSkillLevel(_rows[index][0], rows);
        return data;
    }

    /// <summary>What players read about it, line by line; nothing for a skill that needs no words.</summary>
    public List<SkillAttributeRow> GetAttributeLevel(int level) =>
        [.. _rows[IndexOf(level)].Where(row => row.String("attribute").Trim() != "").Select(row => new SkillAttributeRow(row))];

    private int IndexOf(int level) => level >= 1 && level <= Count ? level - 1 : 0;
}
