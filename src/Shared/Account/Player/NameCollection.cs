namespace Eightfold;

/// <summary>Names for whoever has none yet, and those of made-up players.</summary>
public sealed class NameCollection : SheetAsset<NameCollection>
{
    /// <summary>One in so many keeps the name that he was given.</summary>
    private const int Content = 4;

    /// <summary>As players call themselves.</summary>
    private readonly List<string> _chosenNames = [];

    public List<string> FirstNames { get; } = [];

    public List<string> LastNames { get; } = [];

    public string GetRandomName(Random random) =>
        $"{FirstNames[random.Next(FirstNames.Count)]} {LastNames[random.Next(LastNames.Count)]}";

    /// <summary>The name of a made-up player.</summary>
    /// <param name="taken">No other one has these; his joins them.</param>
    public string GetPlayerName(Random random, HashSet<string> taken)
    {
        string name;
        do name = random.Next(Content) == 0 ? GetRandomName(random) : _chosenNames[random.Next(_chosenNames.Count)];
        while (!taken.Add(name));
        return name;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (row.String("first_name").Trim() is { Length: > 0 } first) FirstNames.Add(first);
            if (row.String("last_name").Trim() is { Length: > 0 } last) LastNames.Add(last);
            if (row.String("chosen_name").Trim() is { Length: > 0 } chosen) _chosenNames.Add(chosen);
        }
    }
}
