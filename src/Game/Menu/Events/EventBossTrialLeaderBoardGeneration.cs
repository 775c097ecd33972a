namespace Eightfold;

/// <summary>The fastest of the season; the first three stand there in person.</summary>
public sealed class EventBossTrialLeaderBoardGeneration : EventBlock
{
    private const RankingType Kind = RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING;

    /// <summary>It is on the page of an event, which brings the board along. Elsewhere it is asked for.</summary>
    public bool IsLeaderBoard { get; set; }

    [FromTemplate] private RankBoard Board { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer[] TopHeroes { get; set; } = [];

    /// <summary>In the same order.</summary>
    [FromTemplate] private Text[] TopNames { get; set; } = [];

    /// <inheritdoc cref="TopNames"/>
    [FromTemplate] private Text[] TopPowers { get; set; } = [];

    [FromTemplate] private Text OwnPlace { get; set; } = null!;

    public void OnClickLeaderBoardReward() => MainMenuCanvas.Open(MainMenuPanelType.EventBossTrialLeaderBoardReward);

    internal override void Show(LiveEvent live, object standing, EventContext now) => Show((RankingBoard<EventBossTrialRanking>)standing);

    protected override void OnCreated()
    {
        if (!IsLeaderBoard) RankingSignals.GetGameRanking.Listen(this, answer =>
        {
            if (answer.Data.ContainsKey(Kind)) ShowKnown();
        });
    }

    protected override void OnActivated()
    {
        if (IsLeaderBoard) return;
        ShowKnown();
        Board.Fetch(Kind);
    }

    private void ShowKnown()
    {
        if (DataAccountPlayer.PlayerRanking.Get(Kind) is RankingBoard<EventBossTrialRanking> board) Show(board);
    }

    private void Show(RankingBoard<EventBossTrialRanking> board)
    {
        Board.Show(Kind, [.. board.RankingList.Select(row => new RankEntry(row, TimeOf(row.BattleTime)) { Details = DetailsOf(row) })]);
        for (var i = 0; i < TopHeroes.Length && i < board.RankingList.Count; i++)
        {
            var row = board.RankingList[i];
            var hero = row.HeroList?.Find(one => one.HeroId == row.FirstHeroId);
            TopHeroes[i].Show(row.FirstHeroId, previewHero: hero ?? new PlayerHero(row.FirstHeroId));
            TopNames[i].Content = row.PlayerName;
            TopPowers[i].Content = hero is null
                ? PowerOf(row.CombatPower)
                : $"{ThingTexts.GetLocalizeFromType(TypeResources.Hero, hero.HeroId)} {UnitStatsDisplay.GetCombatPower(hero).Format()}";
        }
        // This board alone counts from 0.
        OwnPlace.Content = board.Rank < 0 ? (IsLeaderBoard ? "no_place_taken" : "no_place_yet").Localize() : $"{board.Rank + 1}.  {OwnBest(board)}";
    }

    /// <summary>While the trial is held, the account knows it. Afterwards only the board does, as long as it has room for him.</summary>
    private string OwnBest(RankingBoard<EventBossTrialRanking> board)
    {
        if (IsLeaderBoard)
            return board.RankingList.Find(row => row.PlayerId == NetworkController.ConnectionHandler?.PlayerId) is { } row
                ? Join(row.Difficulty, TimeOf(row.BattleTime))
                : "";
        return LiveEvents.BossTrial.Player is { } trial
            ? Join((DifficultLevel)trial.ClearTimeMap.Keys.DefaultIfEmpty().Max(), TimeOf(trial.GetCurrentBestScore()))
            : TimeOf(0);
    }

    /// <summary>Not every server tells against which form it was.</summary>
    private static string Join(DifficultLevel difficulty, string what) =>
        difficulty == 0 ? what : $"{UtilityGame.GetLocalizeTypeLevelMap(difficulty)}  ·  {what}";

    /// <summary>Beside the form there is only room for the number.</summary>
    private static string DetailsOf(EventBossTrialRanking row) =>
        row.Difficulty == 0 ? PowerOf(row.GetCombatPower()) : Join(row.Difficulty, row.GetCombatPower().Format());

    private static string PowerOf(double power) => $"{"power".Localize()} {power.Format()}";

    private static string TimeOf(long seconds) => seconds > 0 ? $"{seconds / 60:00}:{seconds % 60:00}" : "--:--";
}
