/*
 * Simulates fights of several enemies against a hero who doesn't fight back, and checks how they
 * share space, turns and terrain. The tests follow one order: create a world, start a battle on a
 * text map, wait until the hero is controlled, make him immune to disturbances, then spawn enemies
 * relative to him. Each test owns its world through a using declaration instead of a shared field,
 * because the overlap test needs a fresh one for each seed. Results are counted frame by frame or
 * read after a fixed number of frames.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Groups of enemies that attack a hero from the same side.</summary>
public sealed class CrowdTests
{
    /// <summary>
    /// Together, these are 18,000 frames for each case, of which fewer than 900 may show an
    /// overlap.
    /// </summary>
    private const int FightCount = 12, FramesPerFight = 1500;

    /// <summary>Maximum fraction of frames in which enemies overlap. Above 0, because they pass each other.</summary>
    private const float MaxOverlapFraction = 0.05f;

    /// <summary>The enemies must keep attacking and take turns, but rarely cover each other.</summary>
    [Theory]
    [InlineData("walker walker walker walker", false)]
    [InlineData("walker sword walker sword walker", false)]
    [InlineData("walker walker walker walker", true)]
    [InlineData("walker sword walker sword walker", true)]
    [InlineData("runner walker helldog sword exploder", false)]
    public void AttackingEnemiesRarelyOverlap(string enemyNames, bool isElite)
    {
        var (overlapFrames, attackerCount, attackCount, hitCount) = (0, 0, 0, 0);
        for (var seed = 1; seed <= FightCount; seed++)
        {
            using var world = new GameWorld();
            // Each fight has its own fixed seed, so the twelve differ from each other but a
            // failure can be repeated.
            RandNumber.ResetRandom(seed);
            var hero = HeroBattle.Start(new string('#', 60), column: 14).Hero;
            world.StepUntil(() => hero.State.IsControlled);
            // He isn't immune to hits here, since the loop recognises them by his lost health.
            hero.Statuses.Request("test", UnitStatus.CCImmune);
            EnemyController[] crowd =
                [.. enemyNames.Split(' ').Select((kind, i) =>
                    HeroBattle.SpawnEnemy(hero, kind, hero.Transform.Position + new Vector3(5 + 2 * i, 0, 0), isElite))];
            var attackers = new HashSet<EnemyController>();
            for (var frame = 0; frame < FramesPerFight; frame++)
            {
                // This sees the damage of the previous step, before the health is restored.
                // Several hits in one frame count once, and a hit in the last frame isn't counted.
                if (hero.Stats.Health.Fraction < 1) hitCount++;
                hero.ReviveWithFullHealth();
                var previousCount = crowd.Count(enemy => enemy.CurrentSkill is not null);
                world.Step();
                var attacking = crowd.Where(enemy => enemy.CurrentSkill is not null).ToList();
                attackers.UnionWith(attacking);
                // Only a net rise counts as new attacks: from 1 to 2 attackers adds 1, and from 2
                // to 1 adds 0. If one attack ends in the frame in which another begins, the new
                // one is missed.
                attackCount += Math.Max(0, attacking.Count - previousCount);
                if (DoEnemiesOverlap(crowd)) overlapFrames++;
            }
            attackerCount += attackers.Count;
        }
        var overlapFraction = overlapFrames / (float)(FightCount * FramesPerFight);
        var message = $"{overlapFraction:0.000} hidden, {attackerCount} of {FightCount * enemyNames.Split(' ').Length} have struck, "
            + $"{attackCount} blows, {hitCount} hits";
        // On average, more than 2 different enemies must strike in each fight. The attack limit is
        // 1500 / 60 * 12 / 3 = 100, or about 8 per fight. The number of hits appears only in the
        // message.
        Assert.True(overlapFraction < MaxOverlapFraction && attackerCount > FightCount * 2 && attackCount > FramesPerFight / 60 * FightCount / 3, message);
    }

    [Fact]
    public void EnemiesDoNotPushEachOtherIntoPits()
    {
        using var world = new GameWorld();
        var hero = HeroBattle.Start(new string('#', 21), column: 14).Hero;
        world.StepUntil(() => hero.State.IsControlled);
        hero.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.HitImmune);
        EnemyController[] crowd =
            [.. Enumerable.Range(2, 5).Select(x => HeroBattle.SpawnEnemy(hero, "walker", hero.Transform.Position + new Vector3(x, 0, 0)))];
        world.Step(FramesPerFight);
        // The ground's surface is one cell above 0, so an enemy below 0 has fallen off the map.
        Assert.All(crowd, enemy => Assert.True(enemy.Position2D.Y > 0));
    }

    /// <summary>
    /// Enemies that stand between a wall and each other have to leave the corner, or the hero would wait for them in vain.
    /// In some groups, the one at the wall has met the hero before the others came.
    /// </summary>
    [Theory]
    [InlineData("serpentsoldier serpentsoldier serpentsoldier", false)]
    [InlineData("walker walker helldog", true)]
    [InlineData("runner runner witch", true)]
    public void EnemiesLeaveCornerToFindHero(string enemyNames, bool hasMetHero)
    {
        using var world = new GameWorld();
        var wall = new string('.', 39) + "#\n";
        var hero = HeroBattle.Start(wall + wall + wall + new string('#', 40)).Hero;
        world.StepUntil(() => hero.State.IsControlled);
        hero.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.HitImmune);
        var (start, crowd) = (hero.Transform.Position, new List<EnemyController>());
        // The hero waits near the corner only for the first enemy. The loop then puts him back at
        // the start, before the others spawn.
        if (hasMetHero) hero.SetPosition(start with { X = 42 });
        foreach (var kind in enemyNames.Split(' '))
        {
            // The count is read before the enemy is added, so the positions are 48.8, 47.5 and
            // 46.2, and the first enemy is the one at the wall.
            crowd.Add(HeroBattle.SpawnEnemy(hero, kind, start with { X = 48.8f - 1.3f * crowd.Count }));
            crowd[^1].SetPatrolArea(0, 50);
            if (kind == "witch") crowd[^1].HoldPosition(1);
            if (hasMetHero) world.Step(10);
            hero.SetPosition(start);
        }
        world.Step(FramesPerFight);
        // A single enemy that sees the hero in the last frame is enough, since the others may
        // still be waiting.
        Assert.Contains(crowd, enemy => enemy.Sight.IsTargetInSight);
    }

    /// <summary>The ground ends behind the hero, behind the enemy who jumps back, or before the one who comes down.</summary>
    [Theory]
    [InlineData("banshee", 1, -3)]
    [InlineData("centaur", 2, -3)]
    [InlineData("burner", 0, 2)]
    [InlineData("banshee", 1, 4.5f, 2)]
    public void AttacksDoNotCarryEnemiesIntoPits(string kind, int slot, float offset, float height = 0)
    {
        using var world = new GameWorld();
        var hero = HeroBattle.Start(new string('#', 21), column: 18).Hero;
        world.StepUntil(() => hero.State.IsControlled);
        hero.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.HitImmune);
        var enemy = HeroBattle.SpawnEnemy(hero, kind, hero.Transform.Position + new Vector3(offset, height, 0));
        // A positive offset places the enemy to the right of the hero, so it has to face left to
        // attack him.
        enemy.SetFacingLeft(offset > 0);
        enemy.Cast(enemy.GetSkill(slot)!);
        world.StepUntil(() => enemy.CurrentSkill is null);
        // An enemy that ends its attack beyond the edge needs this time to fall below 0.
        world.Step(60);
        Assert.True(enemy.Position2D.Y > 0);
    }

    /// <summary>The Bell Ringer doesn't leave the area around its position. It still attacks a hero whom it can reach from there.</summary>
    [Theory]
    [InlineData(12, false)]
    [InlineData(10.5f, true)]
    public void EnemiesPassGuardWhoCannotReachHero(float distance, bool canReach)
    {
        using var world = new GameWorld();
        var hero = HeroBattle.Start(new string('#', 40), column: 7).Hero;
        world.StepUntil(() => hero.State.IsControlled);
        hero.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.HitImmune);
        var (guard, other) = (Spawn("bellringer", distance), Spawn("walker", distance + 2));
        guard.GetSkill(1)!.IsDisabled = true;
        // The fight ends with the first attack by either enemy. The walker starts 2 units behind
        // the guard and has to pass it to attack first.
        for (var frame = 0; frame < FramesPerFight && guard.CurrentSkill is null && other.CurrentSkill is null; frame++)
        {
            // As in an arena, in which other enemies see the hero.
            other.Sight.Alert();
            guard.Sight.Alert();
            world.Step();
        }
        // Exactly one of them must have attacked. If neither does within the time limit, both
        // cases fail.
        Assert.Equal((canReach, !canReach), (guard.CurrentSkill is not null, other.CurrentSkill is not null));

        EnemyController Spawn(string kind, float offsetX) => HeroBattle.SpawnEnemy(hero, kind, hero.Transform.Position + new Vector3(offsetX, 0, 0));
    }

    /// <summary>Only in the first two stages, enemies attack one at a time. Other modes number their maps from 1, too.</summary>
    [Theory]
    [InlineData("second stage", 1)]
    [InlineData("third stage", 2)]
    [InlineData("fourth map", 3)]
    [InlineData("survival", 2)]
    [InlineData("crystal mine", 2)]
    [InlineData("first tower floor", 2)]
    public void AttackerLimitDependsOnStage(string battle, int expected)
    {
        using var world = new GameWorld();
        // The parameters are a shared instance, and have to be prepared before the battle starts.
        var parameters = BattleParameters.Instance;
        switch (battle)
        {
            case "second stage": parameters.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 2, battleId: 0); break;
            case "third stage": parameters.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 3, battleId: 0); break;
            case "fourth map": parameters.PrepareCampaign(DifficultyLevel.Normal, mapId: 4, stageId: 1, battleId: 0); break;
            case "survival": parameters.PrepareSurvival(SurvivalBattles.MapId); break;
            case "crystal mine": parameters.PrepareDungeon((int)DungeonType.Crystal, DifficultyLevel.Normal, battleId: 0); break;
            case "first tower floor": parameters.PrepareTower(1, DifficultyLevel.Normal, battleId: 0, season: 1, "Tower_Hall"); break;
        }
        var hero = HeroBattle.Start(new string('#', 21)).Hero;
        var crowd = Enumerable.Range(2, 5).Select(x => HeroBattle.SpawnEnemy(hero, "walker", hero.Transform.Position + new Vector3(x, 0, 0)));
        // The query is lazy, so each walker spawns just before it requests its slot, and another
        // enumeration would spawn five more. All five ask the same token object, and the count is
        // the number of requests that it grants.
        Assert.Equal(expected, crowd.Count(AttackTokens.Of(hero).RequestSlot));
    }

    /// <summary>Whether any two enemies overlap by more than a third of their width.</summary>
    private static bool DoEnemiesOverlap(EnemyController[] crowd)
    {
        // With k below i, each pair is compared once, and no enemy with itself.
        for (var i = 0; i < crowd.Length; i++)
            for (var k = 0; k < i; k++)
            {
                var (boundsA, boundsB) = (crowd[i].Links.HitCollider!.Bounds, crowd[k].Links.HitCollider!.Bounds);
                // Half the sum of the widths, minus the distance between the centers. It is
                // negative if there is a gap. Widths of 1 and 1.2 with centers 0.6 apart overlap
                // by 0.5, which is more than a third of 1. Height is ignored.
                var overlap = (boundsA.Width + boundsB.Width) / 2 - Math.Abs(boundsA.Center.X - boundsB.Center.X);
                if (overlap > Math.Min(boundsA.Width, boundsB.Width) / 3) return true;
            }
        return false;
    }
}
