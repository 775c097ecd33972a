namespace Eightfold;

/// <summary>One line in the description of a skill level.</summary>
/// <param name="countsMagic">Whether the skill's damage also counts the hero's magic. The table only has its percentage of attack, which is the same.</param>
public sealed class SkillDescriptionRow(SheetRow row, bool countsMagic)
{
    private const int MaxParams = 10;

    private readonly string _title = row.String("attribute").Trim();
    private readonly string _detail = row.String("detail").Trim() is var detail && countsMagic && detail == "skill_percent" ? "skill_percent_magic" : detail;
    private readonly string[] _params = [.. Enumerable.Range(0, MaxParams).Select(i => row.String($"param_{i}").Trim()).Where(param => param != "")];

    public string Title => _title.Localize();

    /// <param name="color">Rich-text colour of the numbers in the text.</param>
    public string GetDetail(string color) => UtilityGame.Format(_detail.Localize(), [.. GetDetailParams(color)]);

    /// <summary>
    /// Returns the values that are inserted into the text. Parameters that begin with # are numbers. All others are text
    /// keys.
    /// </summary>
    public IEnumerable<string> GetDetailParams(string color) =>
        _params.Select(param => param[0] == '#' ? $"<color={color}>{UtilityGame.LocalizeNumber(param[1..])}</color>" : param.Localize());
}
