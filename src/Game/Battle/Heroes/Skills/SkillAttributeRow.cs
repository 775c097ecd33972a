namespace Eightfold;

/// <summary>A line of what players read about a level of a skill.</summary>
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
