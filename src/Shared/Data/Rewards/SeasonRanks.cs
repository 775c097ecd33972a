namespace Eightfold;

/// <summary>What a season earns, from the first place to the last: by place at first, then by which share of all stands better.</summary>
public sealed class SeasonRanks : SheetAsset<SeasonRanks>
{
    public List<SeasonRankDetail> Ranks { get; private set; } = [];

    /// <summary>Null for who has no place.</summary>
    /// <param name="percent">The place as a share of all.</param>
    public SeasonRankDetail? Find(int place, int percent) => Ranks.Find(range => range.Holds(range.TypeReward == TypeReward.Percent ? percent : place));

    /// <summary>On a board nobody knows how many there are: behind the places, all wear the badge of the first share.</summary>
    public string GetBadge(int place) => Ranks.Find(range => range.TypeReward == TypeReward.Percent || range.Holds(place))?.IconName ?? "";

    /// <summary>From where to where it goes. The first share begins behind the places.</summary>
    public string GetCaption(SeasonRankDetail range)
    {
        var before = Ranks.ElementAtOrDefault(Ranks.IndexOf(range) - 1);
        return (range.TypeReward, before?.TypeReward) switch
        {
            (TypeReward.Number, _) => $"{"rank".Localize()} {range.StartTop}{(range.EndTop > range.StartTop ? $" - {range.EndTop}" : "")}",
            (_, TypeReward.Number) => UtilityGame.Format("first_percent_rank".Localize(), before.EndTop + 1, range.EndTop),
            _ => $"{range.StartTop}% - {range.EndTop}%",
        };
    }

    protected override void LoadData(List<SheetRow> rows) => Ranks = SeasonRankDetail.Read(rows);
}
