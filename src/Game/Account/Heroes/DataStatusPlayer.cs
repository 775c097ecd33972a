namespace Eightfold;

/// <summary>Ratings of a hero's strengths, for the radar chart on the hero's page.</summary>
public sealed class DataStatusPlayer : SheetAsset<DataStatusPlayer>
{
    /// <summary>Axes of the chart, in display order.</summary>
    public List<StatusPlayer> StatusPlayerList { get; } = [];

    public static DataStatusPlayer Of(int heroId) => GameLoaders.HeroStatus.Get(heroId)!;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) StatusPlayerList.Add(new StatusPlayer(row.String("attribute"), row.Float("value")));
    }
}

/// <param name="AttributeValue">From 0 to 1.</param>
public sealed record StatusPlayer(string AttributeName, float AttributeValue)
{
    public string Name => AttributeName.ToLowerInvariant().Localize();
}
