namespace Eightfold;

/// <summary>Leaderboard of the whole server, or of the player's rank.</summary>
public sealed class ArenaLeaderboardPage : ArenaPage
{
    /// <summary>The player's leaderboard position at the last scroll to it.</summary>
    private int _lastScrolledPosition;

    /// <summary>Whether the leaderboard covers the whole server.</summary>
    public bool IsServerWide { get; set; }

    [FromTemplate] private RankBoard Board { get; set; } = null!;

    /// <summary>Badge of the highest rank on the whole server's leaderboard, otherwise of the player's rank.</summary>
    [FromTemplate] private Image Badge { get; set; } = null!;

    [FromTemplate] private Text Header { get; set; } = null!;

    /// <summary>Ratings that the player's rank covers.</summary>
    [FromTemplate] private Text EloRange { get; set; } = null!;

    private RankingType Kind => IsServerWide ? RankingType.ARENA_SERVER_RANKING : RankingType.ARENA_GROUP_RANKING;

    public override void Show()
    {
        ShowHeader();
        if (DataAccountPlayer.Leaderboards.Get(Kind) is not RankingBoard<ArenaRankingRow> board) return;
        Board.Show(Kind, [.. board.RankingList.Select((player, position) =>
            new RankEntry(WithCurrentTeam(player), Math.Max(0, player.Elo).Format(),
                ArenaRankDisplay.GetRank(player.Elo)?.GetBadge(ArenaBadges.GetBadge(player.Elo, position))))]);
        if (IsServerWide || board.Rank == _lastScrolledPosition) return;
        _lastScrolledPosition = board.Rank;
        Board.ScrollToRank(_lastScrolledPosition);
    }

    protected override void OnActivated()
    {
        // The list has scrolled to its start, except when the player returns to the arena.
        if (Object.GetInParents<MenuPanel>() is { IsReturning: false }) _lastScrolledPosition = 0;
        Board.Fetch(Kind);
    }

    /// <summary>Replaces the heroes of the local player, because the leaderboard may contain an old team.</summary>
    private static HeroRankingRow WithCurrentTeam(ArenaRankingRow player) =>
        player.PlayerId == NetworkController.ConnectionHandler?.PlayerId && DataAccountPlayer.PlayerHeroes is { } heroes
            ? player.WithHeroes(heroes.GetFormation(TypeMode.PVPMode))
            : player;

    private void ShowHeader()
    {
        var ranks = AssetPaths.ArenaRanks.Get()!.Ranks;
        if (IsServerWide)
        {
            (Badge.Sprite, Header.Content, EloRange.Content) = (ranks[^1].GetBadge(0), "top_server".Localize(), "");
            return;
        }
        if (ArenaRankDisplay.GetRank(DataAccountPlayer.PlayerArena?.Elo ?? 0) is not { } rank) return;
        (Badge.Sprite, Header.Content) = (rank.GetBadge(ArenaRankDisplay.OwnBadgeIndex), rank.GetName(ArenaRankDisplay.OwnBadgeIndex));
        EloRange.Content = $"{"elo".Localize()}  <color={TextColors.Good}>{FormatRange(rank, ranks)}</color>";
    }

    private static string FormatRange(ArenaRank rank, List<ArenaRank> ranks) =>
        rank == ranks[0] ? $"{"less_than".Localize()} {rank.MaxElo.Format()}"
        : rank == ranks[^1] ? $"{"higher_than".Localize()} {rank.MinElo.Format()}"
        : $"{rank.MinElo.Format()} – {rank.MaxElo.Format()}";
}
