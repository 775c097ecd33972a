/*
 * Fills separate lists of first and last names from the sheet and joins a random pick from each.
 */
namespace Eightfold;

/// <summary>Names to choose from for whoever has none yet.</summary>
public sealed class NameCollection : SheetAsset<NameCollection>
{
    public List<string> FirstNames { get; } = [];

    public List<string> LastNames { get; } = [];

    /// <summary>
    /// Both lists need an entry: Next(0) gives 0, and index 0 of an empty list throws.
    /// </summary>
    public string GetRandomName(Random random) =>
        $"{FirstNames[random.Next(FirstNames.Count)]} {LastNames[random.Next(LastNames.Count)]}";

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            // Blank cells are skipped per column, so the lists can differ in length.
            if (row.String("first_name").Trim() is { Length: > 0 } first) FirstNames.Add(first);
            if (row.String("last_name").Trim() is { Length: > 0 } last) LastNames.Add(last);
        }
    }
}
