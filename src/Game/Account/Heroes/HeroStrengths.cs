namespace Eightfold;

/// <summary>Ratings of a hero's strengths, for the radar chart on the hero's page.</summary>
public sealed class HeroStrengths : SheetAsset<HeroStrengths>
{
    /// <summary>Axes of the chart, in display order.</summary>
    public List<HeroStrength> ChartAxes { get; } = [];

    public static HeroStrengths Of(int heroId) => GameAssetPaths.HeroStrengths.Get(heroId)!;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) ChartAxes.Add(new HeroStrength(row.String("attribute"), row.Float("value")));
    }
}

/// <param name="Value">Rating from 0 to 1.</param>
public sealed record HeroStrength(string NameKey, float Value)
{
    public string Name => NameKey.ToLowerInvariant().Localize();
}
