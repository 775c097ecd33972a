namespace Eightfold;

/// <summary>Leaderboard of survival, for this season or all time.</summary>
public sealed class SurvivalLeaderboard : SceneComponent
{
    public bool IsHallOfFame { get; set; }

    [FromTemplate] private RankBoard Board { get; set; } = null!;

    /// <summary>Badge of the highest rank bracket in the hall of fame, otherwise of the player's own.</summary>
    [FromTemplate] private Image Badge { get; set; } = null!;

    [FromTemplate] private Text Header { get; set; } = null!;
    [FromTemplate] private Text RankRange { get; set; } = null!;

    private RankingType Kind => IsHallOfFame ? RankingType.RANKING_SURVIVAL_HALL_OF_FAME : RankingType.RANKING_SURVIVAL;

    private static SeasonRewards Ranks => AssetPaths.SurvivalRankRewards.Get()!;

    protected override void OnCreated() => RankingSignals.RequestAnswered.Listen(this, answer =>
    {
        if (answer.Data.ContainsKey(Kind)) Show();
    });

    protected override void OnActivated()
    {
        Show();
        Board.Fetch(Kind);
    }

    private void Show()
    {
        if (DataAccountPlayer.Leaderboards.Get(Kind) is not RankingBoard<SurvivalRankingRow> board) return;
        ShowHeader(board);
        Board.Show(Kind, [.. board.RankingList.Select((player, position) => new RankEntry(player, player.Score.Format(), GetIcon(Ranks.GetBadge(position + 1)))
        {
            Details = UtilityGame.Format("survival_standing".Localize(), player.Wave, player.GetCombatPower().Format()),
        })]);
    }

    /// <summary>Shows the player's own rank bracket, or the title of the hall of fame.</summary>
    private void ShowHeader(RankingBoard board)
    {
        var own = IsHallOfFame ? Ranks.Ranges[0] : Ranks.Find(board.Rank, board.RankPercent);
        Badge.Sprite = GetIcon(own?.IconName ?? "ranking_0");
        Header.Key = IsHallOfFame ? "hall_of_fame" : own?.RangeTextKey ?? "no_place_yet";
        RankRange.Content = IsHallOfFame || own is null ? "" : Ranks.GetCaption(own);
    }

    private static Sprite? GetIcon(string name) => World.Assets.Sprite($"survival/ranking_icon/{name}");
}
