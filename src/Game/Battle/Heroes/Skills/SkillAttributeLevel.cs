namespace Eightfold;

/// <summary>What players read about one level of a skill, line by line.</summary>
public sealed class SkillAttributeLevel(List<SheetRow> rows)
{
    public List<SkillAttributeRow> Attributes { get; } =
        [.. rows.Where(row => row.String("attribute").Trim() != "").Select(row => new SkillAttributeRow(row))];
}

public sealed class SkillAttributeRow(SheetRow row)
{
    private const int MostParams = 10;

    private readonly string _title = row.String("attribute").Trim();
    private readonly string _detail = row.String("detail").Trim();
    private readonly string[] _params = [.. Enumerable.Range(0, MostParams).Select(i => row.String($"param_{i}").Trim()).Where(param => param != "")];

    public string Title => _title.Localize();

    /// <param name="color">Of the numbers in it, as rich text names it.</param>
    public string GetDetail(string color) => UtilityGame.Format(_detail.Localize(), [.. GetDetailParams(color)]);

    /// <summary>What begins with # is a number to be shown as it is; the rest are texts by their key.</summary>
    public IEnumerable<string> GetDetailParams(string color) =>
        _params.Select(param => param[0] == '#' ? $"<color={color}>{param[1..]}</color>" : param.Localize());
}
