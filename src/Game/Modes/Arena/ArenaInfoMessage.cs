namespace Eightfold;

/// <summary>An arena battle in short, for the screen that tells how it ended.</summary>
public sealed record ArenaInfoMessage(
    int BattleTime, long DmgDeal, long DmgReceived, string EnemyName, long EnemyElo, int CurrentEnemyHeroID, int CurrentMyPlayerHeroID);
