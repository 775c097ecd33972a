/*
 * Keeps the localization keys and numbers of one sheet row, and builds the text from them at each
 * call.
 */
namespace Eightfold;

/// <summary>Title and description of a pet's skill.</summary>
public sealed class PetActiveSkillDescription : SheetAsset<PetActiveSkillDescription>
{
    private const int MaxNumbers = 11;

    private string _titleKey = "";
    private string _descriptionKey = "";
    private string[] _numbers = [];

    public string GetTitle() => _titleKey.Localize();

    public string GetDescription() => UtilityGame.Format(_descriptionKey.Localize(), [.. _numbers.Select(UtilityGame.LocalizeNumber)]);

    protected override void LoadData(List<SheetRow> rows)
    {
        var row = rows[0];
        (_titleKey, _descriptionKey) = (row.String("title"), row.String("description"));
        // Blank cells are dropped and later numbers move up: with only key_0 and key_2 filled,
        // key_2 becomes the second argument.
        _numbers = [.. Enumerable.Range(0, MaxNumbers).Select(i => row.String($"key_{i}")).Where(number => number.Length > 0)];
    }
}
