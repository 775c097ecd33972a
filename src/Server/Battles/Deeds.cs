namespace Eightfold.Server;

/// <summary>What was done in a battle, wherever it was fought: records and quests hear of it.</summary>
internal static class Deeds
{
    public static void Count(GameServer server, Account account, Dictionary<int, int> enemyKilled, int highestCombo, InGameStatisticsMessage fought)
    {
        var statistics = account.Get<PlayerStatistics>();
        statistics.HighestCombo = Math.Max(statistics.HighestCombo, highestCombo);
        // Whatever a message says: there are only so many kinds of enemies, and the others wait while they are counted.
        foreach (var (enemy, number) in enemyKilled)
            if (number > 0 && server.Rules(Loaders.EnemyInfoConfig).GetEnemyInfo(enemy) is not null)
                server.Count(account, QuestType.ENEMY_KILLER, number, enemy);
        if (fought.EnemyKillByDashAttack > 0) server.Count(account, QuestType.KILL_ENEMY_WITH_DASH_ATTACK, fought.EnemyKillByDashAttack);
        if (fought.EnemyKillBySkill > 0) server.Count(account, QuestType.KILL_ENEMY_WITH_SKILL, fought.EnemyKillBySkill);
    }
}
