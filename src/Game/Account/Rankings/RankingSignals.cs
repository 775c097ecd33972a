namespace Eightfold;

/// <summary>Boards of the best, and whom the player met on his way there.</summary>
public static class RankingSignals
{
    public static readonly Signal<GameRankingInbound> GetGameRanking = new();
    public static readonly Signal SurvivalUpdateRankingPlayer = new();
    public static readonly Signal Survival2UpdateRankingPlayer = new();
    public static readonly Signal ArenaUpdateYourRankingPlayer = new();
    public static readonly Signal<ArenaBattleLogInbound> ArenaBattleLog = new();
}
