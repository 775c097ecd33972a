using System.Numerics;

namespace Eightfold.Tests;

public sealed class BossFormChangeTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>After a change of form, the battle report contains the remaining health of the new form.</summary>
    /// <param name="season">Season of the boss trial, which determines the boss: 1 Lamia, 2 Ostrane, 6 Thanatos.</param>
    /// <param name="damageRatio">Damage that triggers the change, as a multiple of the boss's maximum health.</param>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(2, 0.55f)]
    [InlineData(6, 0.55f)]
    public void BattleReportContainsHealthOfNewForm(int season, float damageRatio)
    {
        DataAccountPlayer.PlayerEventTimes.Runs[GameEventType.EVENT_BOSS_TRIAL] = new EventRun
        {
            StartTime = 0, EndTime = long.MaxValue, DataId = 1, Season = season
        };
        BattleParameters.Instance.PrepareBossTrial(DifficultyLevel.Normal, 0);
        ModeManager.Instance.CurrentMode = TypeMode.EventBossTrialMode;
        World.Scenes.Load(nameof(SceneName.gameplayBossTrialMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } battle && battle.PlayerTeam.CurrentHero.State.IsControlled);
        var battle = ManagerModeBase.Instance!;
        var boss = battle.Enemies.First(enemy => enemy.IsBoss);
        boss.Wake();
        boss.Animator.ClearTrack(UnitAnimator.AppearTrack);
        boss.SetAppearing(false);
        boss.HealthAndEndurance.ReduceHealth(boss.Stats.Health.Max * damageRatio, Vector3.UnitX);
        if (damageRatio > 1) boss.OnDead(default);
        else boss.OnHpLost(boss.Stats.Health.Max * damageRatio);
        _world.Step(600);
        var newForm = battle.Enemies.First(enemy => enemy.IsBoss && !enemy.State.IsDead);
        Assert.NotSame(boss, newForm);
        newForm.HealthAndEndurance.ReduceHealth(newForm.Stats.Health.Max * 0.1f, Vector3.UnitX);
        Assert.Equal((int)MathF.Ceiling(newForm.Stats.Health.Fraction * 100), battle.Statistics.CreateReport().BossHealthPercent);
    }
}
