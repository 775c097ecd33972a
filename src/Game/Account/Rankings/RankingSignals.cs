namespace Eightfold;

/// <summary>Signals for leaderboards that have arrived from the server.</summary>
public static class RankingSignals
{
    /// <summary>A request for leaderboards was answered, successfully or not.</summary>
    public static readonly Signal<GameRankingInbound> RequestAnswered = new();
    public static readonly Signal SurvivalRankingReceived = new();
    public static readonly Signal Survival2RankingReceived = new();
    public static readonly Signal ArenaGroupRankingReceived = new();
}
