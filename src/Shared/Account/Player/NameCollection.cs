namespace Eightfold;

/// <summary>Random names for new players and for bots.</summary>
public sealed class NameCollection : SheetAsset<NameCollection>
{
    /// <summary>One in this many bots gets a first and last name instead of a nickname.</summary>
    private const int FullNameOdds = 4;

    /// <summary>Nicknames such as players choose.</summary>
    private readonly List<string> _nicknames = [];

    public List<string> FirstNames { get; } = [];

    public List<string> LastNames { get; } = [];

    public string GetRandomFullName(Random random) =>
        $"{FirstNames[random.Next(FirstNames.Count)]} {LastNames[random.Next(LastNames.Count)]}";

    /// <summary>Picks a unique name for a bot.</summary>
    /// <param name="usedNames">Names in use. The new name is added to them.</param>
    public string GetUniqueBotName(Random random, HashSet<string> usedNames)
    {
        string name;
        do name = random.Next(FullNameOdds) == 0 ? GetRandomFullName(random) : _nicknames[random.Next(_nicknames.Count)];
        while (!usedNames.Add(name));
        return name;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (row.String("first_name").Trim() is { Length: > 0 } first) FirstNames.Add(first);
            if (row.String("last_name").Trim() is { Length: > 0 } last) LastNames.Add(last);
            if (row.String("chosen_name").Trim() is { Length: > 0 } nickname) _nicknames.Add(nickname);
        }
    }
}
