namespace Eightfold;

/// <summary>What a hero is good at, for the chart that introduces him.</summary>
public sealed class DataStatusPlayer : SheetAsset<DataStatusPlayer>
{
    /// <summary>The corners of the chart, in their order.</summary>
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
