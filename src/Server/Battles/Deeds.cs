namespace Eightfold.Server;

/// <summary>What was done in a battle, wherever it was fought: records and quests hear of it.</summary>
internal static class Deeds
{
    public static void Count(GameServer server, Account account, Dictionary<int, int> enemyKilled, int highestCombo, InGameStatisticsMessage fought)
    {
        var statistics = account.Get<PlayerStatistics>();
        statistics.HighestCombo = Math.Max(statistics.HighestCombo, highestCombo);
        foreach (var (enemy, number) in enemyKilled) server.Count(account, QuestType.ENEMY_KILLER, number, enemy);
        if (fought.EnemyKillByDashAttack > 0) server.Count(account, QuestType.KILL_ENEMY_WITH_DASH_ATTACK, fought.EnemyKillByDashAttack);
        if (fought.EnemyKillBySkill > 0) server.Count(account, QuestType.KILL_ENEMY_WITH_SKILL, fought.EnemyKillBySkill);
    }
}
