namespace Eightfold.Server;

/// <summary>Reports the kills and combos of a battle, in any mode, to statistics and quests.</summary>
internal static class BattleActions
{
    public static void Report(GameServer server, Account account, Dictionary<int, int> killsByEnemy, int highestCombo, InGameStatisticsMessage actions)
    {
        var statistics = account.Get<PlayerStatistics>();
        statistics.HighestCombo = Math.Max(statistics.HighestCombo, highestCombo);
        // Unknown enemies are skipped: a forged message could contain any number of them, and all other requests would wait.
        foreach (var (enemyId, killCount) in killsByEnemy)
            if (killCount > 0 && server.GetTable(AssetPaths.EnemyInfoConfig).GetEnemyInfo(enemyId) is not null)
                server.CountAction(account, QuestType.ENEMY_KILLER, killCount, enemyId);
        if (actions.DashAttackKills > 0) server.CountAction(account, QuestType.KILL_ENEMY_WITH_DASH_ATTACK, actions.DashAttackKills);
        if (actions.SkillKills > 0) server.CountAction(account, QuestType.KILL_ENEMY_WITH_SKILL, actions.SkillKills);
    }
}
