/*
 * Plays one scripted battle and checks star quests against what the battle recorded. StartBattle
 * loads the scene, TakeDamage and KillEnemy feed hits with a chosen source into the normal hit
 * receivers, and IsComplete asks a fresh StageQuests about one target. Battle and Hero are looked
 * up on each use, so after a switch the same helpers act on the second hero.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Star quests of a stage, in a battle with two heroes.</summary>
public sealed class StageQuestTests : IDisposable
{
    private readonly GameWorld _world = new();

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    public void Dispose() => _world.Dispose();

    /// <summary>Each quest is checked with the strictest value that the battle meets, and with the next one.</summary>
    [Fact]
    public void QuestsAreCompletedExactlyAtTheirLimits()
    {
        (StageQuestType Type, int Met, int Missed)[] limits =
        [
            (StageQuestType.WinLimitedTime, 90, 89), (StageQuestType.CompleteGreaterHealth, 80, 81), (StageQuestType.HealthNeverBelow, 60, 61),
            (StageQuestType.TakeHitNotExceed, 3, 2), (StageQuestType.KillEnemyBySkill, 2, 3), (StageQuestType.KillEnemyByDashAttack, 1, 2),
            (StageQuestType.KillEnemyConsecutive, 3, 4), (StageQuestType.UseHero, 1, 2),
        ];
        // The first hero goes from 100% to 80%, 60% and, healed, 90%. The second ends at 80%. So
        // the lowest health is 60%, and the final health target is met at 80 but not at 81.
        StartBattle();
        // Burning costs health, but isn't a hit. Only the first hero is healed.
        TakeDamage(0.2f, DamageSource.Attack);
        TakeDamage(0.2f, DamageSource.Effect);
        Hero.Stats.Heal(Hero.Stats.Health.GetAmount(0.3f));
        Assert.True(Battle.HeroSwitch.Switch(useSwitchSkill: false));
        _world.StepUntil(() => !Battle.HeroSwitch.IsSwitching);
        TakeDamage(0.2f, DamageSource.Attack);
        // Three kills in a row make the streak of 3. With the later skill kill, skills have 2
        // kills and the dash attack 1.
        foreach (var source in (DamageSource[])[DamageSource.Skill, DamageSource.Effect, DamageSource.DashAttack]) KillEnemy(source);
        // The pause breaks the streak, otherwise the next kill would raise it to 4.
        _world.Step(90);
        KillEnemy(DamageSource.Skill);
        // Set last, so that the steps taken above don't affect the time.
        Battle.SetClock(90);

        // Both values are already reached here, but these quests count only once the battle is
        // won.
        Assert.False(IsComplete(StageQuestType.WinLimitedTime, 90) || IsComplete(StageQuestType.CompleteGreaterHealth, 80));
        Battle.Finish(isWin: true);
        Assert.Equal(limits.Select(limit => (limit.Type, true, false)),
            limits.Select(limit => (limit.Type, IsComplete(limit.Type, limit.Met), IsComplete(limit.Type, limit.Missed))));
    }

    /// <summary>The result of a lost battle only shows what was missing.</summary>
    [Fact]
    public void DefeatShowsNoShortfallForTargetsThatWereReached()
    {
        StartBattle();
        Battle.SetClock(30);
        Battle.Finish(isWin: false);
        var quests = new StageQuests(Battle,
            [new(StageQuestType.WinLimitedTime, 60), new(StageQuestType.CompleteGreaterHealth, 50), new(StageQuestType.WinLimitedTime, 20)],
            isHiddenRewardFound: false);
        // 30 seconds are within 60, and health is still full, so both texts are empty despite the
        // defeat. Only the limit of 20 seconds was exceeded.
        Assert.Equal(["", "", "0:30 / 0:20"], Enumerable.Range(0, 3).Select(quests.DescribeShortfall));
    }

    private void StartBattle()
    {
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
    }

    private static bool IsComplete(StageQuestType type, int value) =>
        new StageQuests(Battle, [new StageQuestData(type, value)], isHiddenRewardFound: false).IsComplete(0);

    private static void TakeDamage(float healthFraction, DamageSource source) => Hero.HitReceiver.Receive(new AttackerDamage
    {
        Source = source, DamageModifiers = [HeroBattle.CreateDamage(Hero.Stats.Health.GetAmount(healthFraction))]
    });

    private static void KillEnemy(DamageSource source)
    {
        var enemy = EnemyController.Spawn(EnemyIdEnum.Walker.Template(), Hero.Transform.Position + new Vector3(3, 0, 0), level: 1, isElite: false);
        // Ends the appearing phase at once, so that the hit lands on a fully present enemy.
        enemy.SetAppearing(false);
        enemy.HitReceiver.Receive(new AttackerDamage { Source = source, DamageModifiers = [HeroBattle.CreateDamage(1e9f)] });
    }
}
