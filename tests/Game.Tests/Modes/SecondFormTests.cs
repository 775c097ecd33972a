using System.Numerics;

namespace Eightfold.Tests;

public sealed class SecondFormTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>After a change of form, the battle report contains the remaining health of the new form.</summary>
    /// <param name="season">Season of the boss trial, which determines the boss: 1 Lamia, 2 Ostrane, 6 Thanatos.</param>
    /// <param name="harm">Damage that triggers the change, as a multiple of the boss's maximum health.</param>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(2, 0.55f)]
    [InlineData(6, 0.55f)]
    public void TheOneWhoLivesIsTold(int season, float harm)
    {
        DataAccountPlayer.PlayerEventTimes.EventTimes[GameEventType.EVENT_BOSS_TRIAL] = new EventTime
        {
            StartTime = 0, EndTime = long.MaxValue, DataId = 1, Season = season
        };
        DataSceneManager.Instance.SaveDataTrialBoss(DifficultLevel.Normal, 0);
        ModeManager.Instance.CurrentModePlay = TypeMode.EventBossTrialMode;
        World.Scenes.Load(nameof(SceneName.gameplayBossTrialMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } battle && battle.UserInGame.CurrentController.State.IsControlled);
        var trial = ManagerModeBase.Instance!;
        var boss = trial.Enemies.First(enemy => enemy.IsBoss);
        boss.Wake();
        boss.SpineController.ClearTrack(SpineController.AppearTrack);
        boss.SetShowTime(false);
        boss.ProcessHealth.ReduceHealth(boss.Stat.Health.Max * harm, Vector3.UnitX);
        if (harm > 1) boss.OnDead(default);
        else boss.OnHpLost(boss.Stat.Health.Max * harm);
        _world.Step(600);
        var next = trial.Enemies.First(enemy => enemy.IsBoss && !enemy.State.IsDead);
        Assert.NotSame(boss, next);
        next.ProcessHealth.ReduceHealth(next.Stat.Health.Max * 0.1f, Vector3.UnitX);
        Assert.Equal((int)MathF.Ceiling(next.Stat.Health.Percent * 100), trial.Statistics.CreateReport().BossHealthPercent);
    }
}
