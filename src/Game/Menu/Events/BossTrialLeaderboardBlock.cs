namespace Eightfold;

/// <summary>Leaderboard of the boss trial: the fastest players of the season, with the heroes of the first three.</summary>
public sealed class BossTrialLeaderboardBlock : EventBlock
{
    private const RankingType Ranking = RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING;

    /// <summary>Whether the leaderboard is part of an event page, which provides the data. Otherwise it is requested from the server.</summary>
    public bool IsOnEventPage { get; set; }

    [FromTemplate] private RankBoard Board { get; set; } = null!;
    [FromTemplate] private UiHeroFigure[] TopHeroes { get; set; } = [];

    /// <summary>Player names, in the order of <see cref="TopHeroes"/>.</summary>
    [FromTemplate] private Text[] TopNames { get; set; } = [];

    /// <summary>Combat power of the heroes, in the order of <see cref="TopHeroes"/>.</summary>
    [FromTemplate] private Text[] TopPowers { get; set; } = [];

    [FromTemplate] private Text OwnRank { get; set; } = null!;

    public void OnClickLeaderBoardReward() => MainMenuCanvas.Open(PanelType.EventBossTrialLeaderboardRewards);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context) => Show((RankingBoard<BossTrialRankingRow>)progress);

    protected override void OnCreated()
    {
        if (!IsOnEventPage) RankingSignals.RequestAnswered.Listen(this, answer =>
        {
            if (answer.Data.ContainsKey(Ranking)) ShowCached();
        });
    }

    protected override void OnActivated()
    {
        if (IsOnEventPage) return;
        ShowCached();
        Board.Fetch(Ranking);
    }

    private void ShowCached()
    {
        if (DataAccountPlayer.Leaderboards.Get(Ranking) is RankingBoard<BossTrialRankingRow> board) Show(board);
    }

    private void Show(RankingBoard<BossTrialRankingRow> board)
    {
        Board.Show(Ranking, [.. board.RankingList.Select(row => new RankEntry(row, FormatTime(row.BattleTime)) { Details = DescribePower(row) })]);
        for (var i = 0; i < TopHeroes.Length && i < board.RankingList.Count; i++)
        {
            var row = board.RankingList[i];
            var hero = row.HeroList?.Find(candidate => candidate.HeroId == row.FirstHeroId);
            TopHeroes[i].Show(row.FirstHeroId, previewHero: hero ?? new PlayerHero(row.FirstHeroId));
            TopNames[i].Content = RichText.Escape(row.PlayerName);
            TopPowers[i].Content = hero is null
                ? FormatPower(row.CombatPower)
                : $"{ItemTexts.GetName(ResourceType.Hero, hero.HeroId)} {HeroStatCalculator.GetCombatPower(hero).Format()}";
        }
        // The server counts ranks from 0 here, unlike on other leaderboards.
        OwnRank.Content = board.Rank < 0 ? (IsOnEventPage ? "no_place_taken" : "no_place_yet").Localize() : $"{board.Rank + 1}.  {DescribeOwnBest(board)}";
    }

    /// <summary>
    /// Describes the player's best result. During the trial, it comes from the account, afterwards from the
    /// leaderboard. Empty if the player isn't on it.
    /// </summary>
    private string DescribeOwnBest(RankingBoard<BossTrialRankingRow> board)
    {
        if (IsOnEventPage)
            return board.RankingList.Find(row => row.PlayerId == NetworkController.ConnectionHandler?.PlayerId) is { } row
                ? WithDifficulty(row.Difficulty, FormatTime(row.BattleTime))
                : "";
        return LiveEvents.BossTrial.TypedProgress is { } trial
            ? WithDifficulty((DifficultyLevel)trial.BestTimes.Keys.DefaultIfEmpty().Max(), FormatTime(trial.GetSeasonBestTime()))
            : FormatTime(0);
    }

    /// <summary>Puts the difficulty before a text, unless the server hasn't sent it.</summary>
    private static string WithDifficulty(DifficultyLevel difficulty, string text) =>
        difficulty == 0 ? text : $"{UtilityGame.GetDifficultyName(difficulty)}  ·  {text}";

    /// <summary>
    /// Formats a combat power. If the server has sent the difficulty, that comes first, and the word "power" is left
    /// out to save space.
    /// </summary>
    private static string DescribePower(BossTrialRankingRow row) =>
        row.Difficulty == 0 ? FormatPower(row.GetCombatPower()) : WithDifficulty(row.Difficulty, row.GetCombatPower().Format());

    private static string FormatPower(double power) => $"{"power".Localize()} {power.Format()}";

    private static string FormatTime(long seconds) => seconds > 0 ? $"{seconds / 60:00}:{seconds % 60:00}" : "--:--";
}
