/*
 * Fills the boss trial's ranking page from the ranking held in the player's data. Activation draws
 * the board that is already there and then fetches it. When a ranking answer contains this kind of
 * ranking, Show runs again and replaces the rows.
 */
namespace Eightfold;

/// <summary>The fastest of the season; the first three stand there in person.</summary>
public sealed class EventBossTrialLeaderBoardGeneration : SceneComponent
{
    private const RankingType Kind = RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING;

    [FromTemplate] private RankBoard Board { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer[] TopHeroes { get; set; } = [];

    /// <summary>In the same order.</summary>
    [FromTemplate] private Text[] TopNames { get; set; } = [];

    [FromTemplate] private Text OwnPlace { get; set; } = null!;

    public void OnClickLeaderBoardReward() => MainMenuCanvas.Open(MainMenuPanelType.EventBossTrialLeaderBoardReward);

    protected override void OnCreated() => RankingSignals.GetGameRanking.Listen(this, answer =>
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
        // Until a board of this type has been received, the page stays as it is.
        if (DataAccountPlayer.PlayerRanking.Get(Kind) is not RankingBoard<EventBossTrialRanking> board) return;
        Board.Show([.. board.RankingList.Select(row => new RankEntry(row, TimeOf(row.BattleTime)) { Details = $"{"power".Localize()} {row.GetCombatPower():N0}" })]);
        // Stops at the shorter of the two lists: with two ranked players, the third place isn't
        // touched.
        for (var i = 0; i < TopHeroes.Length && i < board.RankingList.Count; i++)
        {
            TopHeroes[i].Show(board.RankingList[i].FirstHeroId);
            TopNames[i].Content = board.RankingList[i].PlayerName;
        }
        // This board alone counts from 0.
        OwnPlace.Content = board.RankOrder < 0 ? "no_place_yet".Localize() : $"{board.RankOrder + 1}.  {TimeOf(board.RankingList[board.RankOrder].BattleTime)}";
    }

    /// <summary>
    /// Minutes aren't split into hours: 75 seconds give 01:15, and 3725 give 62:05.
    /// </summary>
    private static string TimeOf(long seconds) => $"{seconds / 60:00}:{seconds % 60:00}";
}
