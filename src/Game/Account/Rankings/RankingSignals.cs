namespace Eightfold;

/// <summary>Received leaderboards.</summary>
public static class RankingSignals
{
    public static readonly Signal<GameRankingInbound> GetGameRanking = new();
    public static readonly Signal SurvivalUpdateRankingPlayer = new();
    public static readonly Signal Survival2UpdateRankingPlayer = new();
    public static readonly Signal ArenaUpdateYourRankingPlayer = new();
}
