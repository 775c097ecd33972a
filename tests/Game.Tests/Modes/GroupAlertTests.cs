/*
 * Plays a custom stage with two enemy groups to check how an alert spreads between them. The two
 * constants stand in for the stage's wave and map files, and must be set before the scene loads.
 * The hero starts the first arena, hides until its enemy has lost track of him, then appears
 * before the second group.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Enemies in open arenas, which don't lock the hero in.</summary>
public sealed class GroupAlertTests
{
    /// <summary>
    /// Each turn has an amount of 1, so the search for the passed enemy finds exactly one.
    /// </summary>
    private const string Waves = """
        LocationId,TurnId,HellGateId,EnemyId,SpawnType,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft
        0,0,0,0,PrePose,false,1,1,false,0,false
        1,0,4,0,PrePose,false,1,1,false,0,true
        """;

    private const string Map = """
        <use template="campaign/common/forest" name="map"><object name="ground"><Tilemap><map>
          #..................................................................#
          #.@...{..........}..............................{..........}.......#
          ####################################################################
          ####################################################################
          ####################################################################
        </map></Tilemap></object></use>
        """;

    /// <summary>Enemies that the hero has run past join the chase once the next group sees him.</summary>
    [Fact]
    public void AlertSpreadsToPassedEnemies()
    {
        using var world = new GameWorld();
        World.Assets.TextOverride = file => file switch { "conf/campaign/stage_spawn/110101.csv" => Waves, "campaign/map/Forest_1.xml" => Map, _ => null };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } battle && battle.PlayerTeam.CurrentHero.State.IsControlled);
        var (battle, hero) = (ManagerModeBase.Instance!, ManagerModeBase.Instance!.PlayerTeam.CurrentHero);
        hero.Statuses.Request("test", UnitStatus.HitImmune);
        var (first, second) = (battle.Arenas[0], battle.Arenas[1]);
        hero.SetPosition(first.Transform.Position + new Vector3(0, 0.1f, 0));
        world.StepUntil(() => first.IsStarted);
        // Out of sight of both groups.
        hero.SetPosition(first.Transform.Position + new Vector3(25, 0.1f, 0));
        // Five seconds at 60 steps each, so that the sighting in the first arena is older than the
        // one second checked below.
        world.Step(300);
        var passedEnemy = battle.Enemies.Single(enemy => enemy.ArenaIndex == first.Index);
        Assert.False(passedEnemy.Sight.WasLostWithin(1));
        hero.SetPosition(second.Transform.Position + new Vector3(3, 0.1f, 0));
        world.StepUntil(() => second.DetectedHero != null);
        world.Step(2);
        // He doesn't see the hero himself, yet his last sighting is recent again. It was outdated
        // before the hero moved on, so the alert has renewed it.
        Assert.Equal((false, true), (passedEnemy.Sight.IsTargetInSight, passedEnemy.Sight.WasLostWithin(1)));
    }
}
