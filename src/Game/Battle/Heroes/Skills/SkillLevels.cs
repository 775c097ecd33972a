namespace Eightfold;

/// <summary>Levels of a skill. A level is parsed on first use, because a hero only uses one of about sixty.</summary>
public sealed class SkillLevels(List<SheetRow> rows)
{
    private readonly List<List<SheetRow>> _rowsByLevel = Sheet.Group(rows, "level");
    private readonly Dictionary<int, SkillLevelData> _parsedLevels = [];

    public int Count => _rowsByLevel.Count;

    /// <summary>Returns the data of a level, or of the first level if this one doesn't exist.</summary>
    public SkillLevelData Get(int level)
    {
        var index = IndexOf(level);
        if (!_parsedLevels.TryGetValue(index, out var data)) _parsedLevels[index] = data = new SkillLevelData(_rowsByLevel[index][0], rows);
        return data;
    }

    /// <summary>Returns the lines that describe a level to the player; empty for skills without a description.</summary>
    /// <param name="countsMagic">Whether the skill's damage also counts the hero's magic.</param>
    public List<SkillDescriptionRow> GetDescriptionRows(int level, bool countsMagic) =>
        [.. _rowsByLevel[IndexOf(level)].Where(row => row.String("attribute").Trim() != "").Select(row => new SkillDescriptionRow(row, countsMagic))];

    private int IndexOf(int level) => level >= 1 && level <= Count ? level - 1 : 0;
}
