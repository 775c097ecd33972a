namespace Eightfold;

/// <summary>Received leaderboards.</summary>
public static class RankingSignals
{
    /// <summary>A request for leaderboards was answered, successfully or not.</summary>
    public static readonly Signal<GameRankingInbound> GetGameRanking = new();
    public static readonly Signal SurvivalUpdateRankingPlayer = new();
    public static readonly Signal Survival2UpdateRankingPlayer = new();
    public static readonly Signal ArenaUpdateYourRankingPlayer = new();
}
