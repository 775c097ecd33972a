namespace Eightfold;

/// <summary>Summary of an arena battle for the result screen.</summary>
public sealed record ArenaInfoMessage(
    int BattleTime, long DmgDeal, long DmgReceived, string EnemyName, long EnemyElo, int CurrentEnemyHeroID, int CurrentMyPlayerHeroID);
