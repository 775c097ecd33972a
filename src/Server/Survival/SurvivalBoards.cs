/*
 * Builds the three ranking boards of the survival modes: season score, lifetime score and waves.
 * The methods that answer a request read the account's own best, hand it to a SeasonBoard as a
 * single number, and turn the standings that come back into rows. Show adds place and percent, and
 * Introduce fills in who stands there, from a rival's card or from an account. The wave board
 * ranks by a number that packs wave and clear time together, so Encode and the decoding in OfWaves
 * must change together.
 */
namespace Eightfold.Server;

/// <summary>The boards of both survivals.</summary>
public sealed class SurvivalBoards(GameServer server)
{
    /// <summary>More than any wave can take.</summary>
    private const long TimeInWave = 1_000_000;

    private readonly SeasonBoard _season = new(server, "survival", GameEventType.SURVIVAL, ScoreAt);

    /// <summary>
    /// Takes the season's curve at 1.1 times the skill, so skill 1 scores about 153,750 here
    /// against 127,500 in the season.
    /// </summary>
    private readonly SeasonBoard _ever = new(server, "survival ever", null, skill => ScoreAt(skill * 1.1));

    private readonly SeasonBoard _waves = new(server, "waves", GameEventType.SURVIVAL2, skill =>
    {
        var wave = Math.Clamp((int)(21 * skill), 1, 20);
        // The time for each wave falls from 95 at skill 0 to 50 at skill 1, and no further. Skill
        // 0.5 gives wave 10 and time 725, encoded as 9,999,274.
        return Encode(wave, (long)(wave * (95 - 45 * Math.Min(1, skill))));
    });

    internal RankingBoard<SurvivalRankingInbound> OfSeason(Account account)
    {
        var own = account.Get<PlayerSurvival>();
        return Show(_season.Show(account, own.HighestScoreInSeason), RowOf(best => (best.HighestScoreInSeason, best.HighestWave)));
    }

    /// <summary>
    /// The wave of a lifetime best is estimated from its score, while the season board reads the
    /// stored HighestWave.
    /// </summary>
    internal RankingBoard<SurvivalRankingInbound> OfAllTime(Account account) =>
        Show(_ever.Show(account, account.Get<PlayerSurvival>().HighestScoreLifeTime), RowOf(best => (best.HighestScoreLifeTime, WaveAt(best.HighestScoreLifeTime))));

    internal RankingBoard<Survival2RankingInbound> OfWaves(Account account)
    {
        var run = account.Get<PlayerSurvival2>();
        // Undoes Encode: wave 3 with time 120 is 2,999,879; the division gives 2, plus 1 is wave
        // 3, and the remainder 999,879 leads back to 120. Without a saved wave the account enters
        // with 0.
        return Show(_waves.Show(account, run.SavedWave > 0 ? Encode(run.SavedWave, run.TotalClearTime) : 0), standing =>
            Introduce(standing, new Survival2RankingInbound { Wave = (int)(standing.Score / TimeInWave) + 1, TotalClearTime = TimeInWave - 1 - standing.Score % TimeInWave }));
    }

    /// <summary>Where an account ended that is about to begin another season; null where it hadn't fought.</summary>
    internal (int Place, int Percent)? Leave(Account account, GameEventType mode, int season) => mode switch
    {
        GameEventType.SURVIVAL when account.Get<PlayerSurvival>().HighestScoreInSeason is > 0 and var score => _season.Leave(score, season),
        GameEventType.SURVIVAL2 when account.Get<PlayerSurvival2>() is { SavedWave: > 0 } run => _waves.Leave(Encode(run.SavedWave, run.TotalClearTime), season),
        _ => null,
    };

    /// <summary>As it was measured: with good heroes one comes further, and each wave is worth more than the one before.</summary>
    private static long ScoreAt(double skill) => (long)(2_500 + 125_000 * skill * skill);

    /// <summary>
    /// Grows with the square root of the score: 10,000 gives 14.2, cut to 14, so wave 16.
    /// </summary>
    private static int WaveAt(long score) => 2 + (int)(0.142 * Math.Sqrt(score));

    /// <summary>More waves are better, and of equals the fastest.</summary>
    private static long Encode(int wave, long time) => (wave - 1) * TimeInWave + TimeInWave - 1 - Math.Min(time, TimeInWave - 1);

    private static RankingBoard<T> Show<T>((List<SeasonBoard.Standing> Best, int Place, int Percent) board, Func<SeasonBoard.Standing, T> row) where T : RankingRow =>
        new() { RankingList = board.Best.ConvertAll(standing => row(standing)), RankOrder = board.Place, RankPercent = board.Percent };

    private Func<SeasonBoard.Standing, SurvivalRankingInbound> RowOf(Func<PlayerSurvival, (long Score, int Wave)> best) => standing =>
    {
        if (standing.Rival is not null) return Introduce(standing, new SurvivalRankingInbound { Score = standing.Score, Wave = WaveAt(standing.Score), HeroList = server.Ladder.TeamAt(standing.Skill) });
        var account = server.Accounts.Open(standing.Id)!;
        // Score and wave come from the account itself, not from standing.Score; a rival has both
        // derived from its standing.
        var (score, wave) = best(account.Get<PlayerSurvival>());
        return Introduce(standing, new SurvivalRankingInbound { Score = score, Wave = wave, HeroList = Ladder.AsShown(account.Heroes.GetOwnFormation(TypeMode.SurvivalMode)) });
    };

    private T Introduce<T>(SeasonBoard.Standing standing, T row) where T : RankingRow
    {
        if (standing.Rival is { } card)
            (row.PlayerId, row.Server, row.PlayerName, row.PlayerAvatar, row.PlayerLevel) = (card.PlayerId, card.Server, card.PlayerName, card.PlayerAvatar, card.PlayerLevel);
        else if (server.Accounts.Open(standing.Id)!.Info is var info)
            (row.PlayerId, row.Server, row.PlayerName, row.PlayerAvatar, row.PlayerLevel) = (standing.Id, info.Server, info.Name, info.Avatar, info.Level);
        return row;
    }
}
