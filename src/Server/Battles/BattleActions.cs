namespace Eightfold.Server;

/// <summary>Reports the kills and combos of a battle, in any mode, to statistics and quests.</summary>
internal static class BattleActions
{
    /// <param name="killsByEnemy">Number of kills by enemy id.</param>
    public static void Report(GameServer server, Account account, BattleResultMessage result, Dictionary<int, int> killsByEnemy)
    {
        var (statistics, actions) = (account.Get<PlayerStatistics>(), result.Statistics);
        statistics.HighestCombo = Math.Max(statistics.HighestCombo, result.HighestCombo);
        foreach (var (enemyId, killCount) in killsByEnemy)
        {
            // Unknown enemies are skipped: a forged message could contain any number of them, and all other requests would wait.
            if (killCount <= 0 || server.GetTable(AssetPaths.EnemyInfoConfig).GetEnemyInfo(enemyId) is not { } enemy) continue;
            server.CountAction(account, QuestType.ENEMY_KILLER, killCount, enemyId);
            if (enemy.IsBoss && result.HeroIds.Contains(PlayerHeroes.DeraZududedId))
                server.CountAction(account, QuestType.DERA_ZUDUDED_KILL_BOSS, killCount);
        }
        if (actions.DashAttackKills > 0) server.CountAction(account, QuestType.KILL_ENEMY_WITH_DASH_ATTACK, actions.DashAttackKills);
        if (actions.SkillKills > 0) server.CountAction(account, QuestType.KILL_ENEMY_WITH_SKILL, actions.SkillKills);
    }
}
