/*
 * Checks the tower mode on two levels. The first tests read the floor tables directly and build
 * each map without a battle, while the later ones launch a floor through TowerLauncher and step
 * the world to its end. Battle casts the current mode, so it is usable only after a launch has
 * created a tower battle.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class TowerBattleTests : IDisposable
{
    private readonly GameWorld _world = new();

    private static ManagerTowerMode Battle => (ManagerTowerMode)ManagerModeBase.Instance!;

    public void Dispose() => _world.Dispose();

    /// <summary>Each floor needs enemies, and a map with enough positions for them and the hazards.</summary>
    [Fact]
    public void EveryFloorIsPlayable()
    {
        foreach (var difficulty in (DifficultyLevel[])[DifficultyLevel.Normal, DifficultyLevel.Hard])
        {
            var floors = TowerFloors.Of(difficulty).Floors;
            // Floors must be listed in order from 1 to the last one, without gaps or duplicates.
            Assert.Equal(Enumerable.Range(1, TowerHelper.FinalFloor), floors.Select(floor => floor.FloorId));
            foreach (var floor in floors)
            {
                var map = GameAssetPaths.NamedMap.Get<Template>(floor.MapName)!.Create().Get<BattleMap>()!;
                foreach (var (hazard, position) in TowerHelper.GetHazards(floor.FloorId, difficulty, seasonVariant: 1))
                    map.PlaceHazard(GameAssetPaths.TowerHazard.Get<Template>(hazard.EffectType)!, position);
                var waves = TowerHelper.GetTowerSpawn(floor.FloorId, difficulty, seasonVariant: 1);
                // Each zone of enemies needs an arena of its own, and a floor without zones
                // couldn't be won.
                Assert.InRange(waves.Zones.Count, 1, map.Arenas.Count);
                Assert.All(waves.EnemyIds, enemy => Assert.NotNull(((EnemyIdEnum)enemy).FindTemplate()));
                // Removed immediately, so that maps don't pile up over all floors and
                // difficulties.
                map.Object.DestroyNow();
            }
        }
        // Catches problems that were only logged while maps and hazards were created.
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>On hard difficulty, the last floor has the enemies of the other season.</summary>
    [Fact]
    public void FinalFloorDependsOnSeasonAndDifficulty()
    {
        // The id is season × 10000 + difficulty × 1000 + floor, and -1 leaves the season out: 2 ×
        // 10000 + 3 × 1000 + 50 = 23050.
        Assert.Equal((50, 2050, 23050),
            (TowerHelper.GetTableId(50, 0, -1), TowerHelper.GetTableId(50, 2, -1), TowerHelper.GetTableId(50, 3, 2)));
        Assert.Equal([EnemyIdEnum.BossTowerPhysic, EnemyIdEnum.BossTowerMagic], GetFinalEnemies(DifficultyLevel.Normal));
        Assert.Equal([EnemyIdEnum.BossTowerMagic, EnemyIdEnum.BossTowerPhysic], GetFinalEnemies(DifficultyLevel.Hard));

        static IEnumerable<EnemyIdEnum> GetFinalEnemies(DifficultyLevel difficulty) =>
            TowerHelper.GetTowerSpawn(50, difficulty, seasonVariant: 1).EnemyIds.Select(id => (EnemyIdEnum)id);
    }

    /// <summary>Reaching the time limit is a defeat, but no death.</summary>
    [Fact]
    public void TimeLimitEndsBattleWithDefeat()
    {
        TowerLauncher.StartFloor(4, DifficultyLevel.Normal, [0, 1]);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        // The clock counts down, so it starts at the limit.
        Assert.Equal(Battle.Floor.TimeLimit, Battle.DisplayedSeconds);
        var deaths = new List<string>();
        BattleSignals.HeroKilled.Listen(Battle, _ => deaths.Add("dead"));
        // Nobody can die now, which leaves the time limit as the only way to lose.
        foreach (var hero in Battle.PlayerTeam.Heroes) hero.Statuses.Request(this, UnitStatus.Invulnerable);
        // 60 steps are one second. The two extra seconds keep the loop finite if the battle
        // doesn't end.
        for (var second = 0; second < Battle.Floor.TimeLimit + 2 && !Battle.IsFightInactive; second++) _world.Step(60);
        Assert.Equal((true, false, 0), (Battle.IsFightInactive, Battle.HasWon, deaths.Count));
    }

    /// <summary>Damage over time may kill the last enemy after the hero's death. The result then appears at once, even after a boss.</summary>
    [Fact]
    public void DeathJustBeforeLastEnemyIsVictory()
    {
        // Replaces the spawn table of this floor with a single enemy, so that his death is the
        // last one. It has to be set before the floor starts.
        World.Assets.TextOverride = static file => file == "conf/tower/stage_spawn/1001.csv"
            ? "LocationId,TurnId,HellGateId,EnemyId,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft\n0,0,0,0,false,1,1,false,0,true"
            : null;
        TowerLauncher.StartFloor(1, DifficultyLevel.Normal, [0]);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Battle.PlayerTeam.CurrentHero.State.IsControlled);
        var hero = Battle.PlayerTeam.CurrentHero;
        hero.SetPosition(Battle.Arenas[0].Transform.Position + new Vector3(0, 0.1f, 0));
        _world.StepUntil(() => Battle.Enemies.Count == 1);
        hero.Stats.Health.SetFraction(0);
        hero.OnDead(default);
        // With a team of one, his death ends the fight at once, yet the result must still be open
        // for the enemy's death five steps later.
        Assert.True(Battle.IsFightInactive);
        _world.Step(5);
        Battle.Enemies[0].IsBoss = true;
        Battle.Enemies[0].OnDead(default);
        _world.StepUntil(() => Battle.HasWon);
        _world.Step(2);
        Assert.True(GameApp.IsPaused);
    }
}
