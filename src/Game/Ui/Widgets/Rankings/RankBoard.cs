namespace Eightfold;

/// <summary>A board of the best, however long it is.</summary>
public sealed class RankBoard : SceneComponent, IListSource
{
    private const float RowHeight = 82;

    private IReadOnlyList<RankEntry> _entries = [];
    private RankingType _kind;

    [FromTemplate] private Template RowTemplate { get; set; } = null!;

    [FromTemplate] private ListView View { get; set; } = null!;
    [FromTemplate] private ModuleWaitingData Waiting { get; set; } = null!;

    int IListSource.Count => _entries.Count;

    /// <param name="entries">The best first.</param>
    public void Show(RankingType kind, IReadOnlyList<RankEntry> entries)
    {
        (_kind, _entries) = (kind, entries);
        if (ReferenceEquals(View.Source, this)) View.Reload(keepPosition: true);
        else View.Source = this;
    }

    /// <summary>Brings a place into the middle.</summary>
    /// <param name="place">From 1 on.</param>
    public void GoTo(int place) => View.ScrollToRow(place - 1, viewPoint: 0.5f, rowPoint: 0.5f);

    /// <summary>Asks for the board if what is known of it is old; <see cref="RankingSignals.GetGameRanking"/> tells when it is there.</summary>
    public void Fetch(RankingType kind)
    {
        if (DataAccountPlayer.PlayerRanking.Get(kind)?.IsNeedRefresh() != false) Waiting.ShowAndCall(answered => RankingHandler.GetRankingData(answered, kind));
    }

    float IListSource.SizeOf(int index) => RowHeight;

    ListCell IListSource.CellAt(ListView list, int index)
    {
        var row = list.TakeCell<RankElement>(RowTemplate);
        row.Show(index + 1, _entries[index], _kind);
        return row;
    }
}

/// <summary>One player on a board.</summary>
/// <param name="Value">What he is measured by.</param>
/// <param name="Badge">Beside his picture; null for none.</param>
public sealed record RankEntry(RankingRow Player, string Value, Sprite? Badge = null)
{
    /// <summary>A small line below his name; empty for none.</summary>
    public string Details { get; init; } = "";
}
