namespace Eightfold;

/// <summary>Leaderboard of any length.</summary>
public sealed class RankBoard : SceneComponent, IListSource
{
    private const float RowHeight = 82;

    private IReadOnlyList<RankEntry> _entries = [];
    private RankingType _type;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    int IListSource.Count => _entries.Count;

    /// <param name="entries">Entries, sorted by rank.</param>
    public void Show(RankingType type, IReadOnlyList<RankEntry> entries)
    {
        (_type, _entries) = (type, entries);
        if (ReferenceEquals(View.Source, this)) View.Reload(keepPosition: true);
        else View.Source = this;
    }

    /// <summary>Scrolls a rank to the middle of the list.</summary>
    /// <param name="rank">Rank, starting at 1.</param>
    public void ScrollToRank(int rank) => View.ScrollToRow(rank - 1, viewPoint: 0.5f, rowPoint: 0.5f);

    /// <summary>
    /// Requests the leaderboard if the cached one is outdated. <see cref="RankingSignals.RequestAnswered"/> is posted
    /// when it has arrived.
    /// </summary>
    public void Fetch(RankingType type)
    {
        if (DataAccountPlayer.Leaderboards.Get(type)?.NeedsReload() != false)
            Waiting.ShowAndSend(callback => RankingHandler.RequestLeaderboards(callback, type));
    }

    float IListSource.SizeOf(int index) => RowHeight;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var row = list.TakeCell<RankElement>(RowTemplate);
        row.Show(index + 1, _entries[index], _type);
        return row;
    }
}

/// <summary>Entry of a leaderboard.</summary>
/// <param name="Value">Formatted score.</param>
/// <param name="Badge">Icon beside the player's avatar; null for none.</param>
public sealed record RankEntry(RankingRow Player, string Value, Sprite? Badge = null)
{
    /// <summary>Small text below the player's name; empty for none.</summary>
    public string Details { get; init; } = "";
}
