namespace Eightfold;

/// <summary>What a season earns, from the first place to the last.</summary>
public sealed class SeasonRanks : SheetAsset<SeasonRanks>
{
    public List<SeasonRankDetail> Ranks { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => Ranks = SeasonRankDetail.Read(rows);
}
