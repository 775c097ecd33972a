namespace Eightfold;

/// <summary>Summary of an arena battle for the result screen.</summary>
public sealed record ArenaBattleSummary(
    int BattleSeconds, long DamageDealt, long DamageReceived, string OpponentName, long OpponentElo, int OpponentHeroId, int OwnHeroId);
