namespace Eightfold;

/// <summary>One line in the description of a skill level.</summary>
/// <param name="countsMagic">Whether the skill's damage also counts the hero's magic. The table only has its percentage of attack, which is the same.</param>
public sealed class SkillDescriptionRow(SheetRow row, bool countsMagic)
{
    private const int MaxParams = 10;

    // With magic, the title names both stats: they don't fit next to the values of two levels.
    private readonly (string Title, string Detail) _keys = (row.String("attribute").Trim(), row.String("detail").Trim()) is var keys
        && countsMagic && keys == ("skill_damage", "skill_percent") ? ("skill_damage_magic", "skill_percent_magic") : keys;
    private readonly string[] _params = [.. Enumerable.Range(0, MaxParams).Select(i => row.String($"param_{i}").Trim()).Where(param => param != "")];

    public string Title => _keys.Title.Localize();

    /// <param name="color">Rich-text colour of the numbers in the text.</param>
    public string GetDetail(string color) => UtilityGame.Format(_keys.Detail.Localize(), [.. GetDetailParams(color)]);

    /// <summary>
    /// Returns the values that are inserted into the text. Parameters that begin with # are numbers. All others are text
    /// keys.
    /// </summary>
    public IEnumerable<string> GetDetailParams(string color) =>
        _params.Select(param => param[0] == '#' ? $"<color={color}>{UtilityGame.LocalizeNumber(param[1..])}</color>" : param.Localize());
}
