/*
 * Draws the Survival 2 leaderboard and, apart from the list, the player's own place and best
 * result. Opening the panel draws the board already held in the account data and then fetches it;
 * the received signal draws it again.
 */
namespace Eightfold;

/// <summary>Season leaderboard of Survival 2, by highest wave, then by shortest time. The player's own rank is always visible.</summary>
public sealed class ModuleUISurvival2SeasonRanking : AnimatedPanel
{
    [FromTemplate] private RankBoard Board { get; set; } = null!;
    [FromTemplate] private Text PlayerRank { get; set; } = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        RankingSignals.Survival2RankingReceived.Listen(this, ShowLeaderboard);
    }

    protected override void OnShow()
    {
        ShowLeaderboard();
        Board.Fetch(RankingType.RANKING_SURVIVAL2);
    }

    private void ShowLeaderboard()
    {
        // Leaves the panel as it is while no board of this type is held.
        if (DataAccountPlayer.Leaderboards.Get(RankingType.RANKING_SURVIVAL2) is not RankingBoard<Survival2RankingRow> board) return;
        var ranks = AssetPaths.Survival2RankRewards.Get()!;
        // Rows keep the order of the received list. Positions start at 0 and badges at 1, so the
        // first row gets badge 1.
        Board.Show(RankingType.RANKING_SURVIVAL2, [.. board.RankingList.Select((player, position) =>
            new RankEntry(player, $"{"wave".Localize()} {player.Wave}", World.Assets.Sprite($"survival/ranking_icon/{ranks.GetBadge(position + 1)}"))
            {
                Details = $"{"finish_time".Localize()} {TimeHelper.FormatTime(player.TotalClearTime)}",
            })]);
        var best = DataAccountPlayer.PlayerSurvival2!.BestResult;
        // A rank of 0 or below means that the player has no place.
        PlayerRank.Content = board.Rank > 0
            ? $"{"place".Localize()} {board.Rank.Format()}   <color=#F2F4FA>{"wave".Localize()} {best.Wave}   {TimeHelper.FormatTime(best.Time)}</color>"
            : "no_place_yet".Localize();
    }
}
