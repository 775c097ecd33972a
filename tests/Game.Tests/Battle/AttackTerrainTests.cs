/*
 * Counts how often an attack hits an enemy on small maps drawn as text. CountHits builds a world
 * of its own for each call, places the hero and one or two enemies by their letters, presses the
 * key and returns the hits on enemy e. The tests compare this number with that on flat ground, or
 * with a fixed expectation.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Attacks of heroes beside walls, ledges and slopes.</summary>
public sealed class AttackTerrainTests
{
    private const int MapWidth = 24;

    /// <param name="rows">
    /// Rows of the map above the ground, which has a hole below ~. The hero @ faces right, towards the enemy e. Another enemy
    /// is at o.
    /// </param>
    [Theory]
    [InlineData(7, Key.Z, "# # # #@.e")]
    [InlineData(7, Key.W, "# # # #@e")]
    [InlineData(7, Key.W, "......@ ....====== .......e")]
    [InlineData(0, Key.Q, "....@..e ..======== .....o")]
    [InlineData(7, Key.E, ".......e ....====== . ....@")]
    [InlineData(7, Key.E, "....@e.......o")]
    [InlineData(7, Key.E, "....@.e~~~~o")]
    [InlineData(7, Key.E, "......e ......== . ....@...~~~~o")]
    [InlineData(7, Key.E, "........o...e .......======== . ....@....~~~")]
    [InlineData(0, Key.Z, ".......e ....@./#########")]
    [InlineData(5, Key.W, "....@e ..===== . .")]
    [InlineData(2, Key.Z, "........e ....@./#########")]
    [InlineData(5, Key.Z, "..@...e#####", "crawler")]
    [InlineData(4, Key.Q, ".....e ....==== . . ....@")]
    public void AttackHitsAsOftenAsOnFlatGround(int heroId, Key key, string rows, string enemy = "walker")
    {
        // The flat map keeps the horizontal distance. For "# # # #@.e" the columns are 1 and 3, so
        // the hero stands at 4 and the enemy at 6 in "....@.e".
        var distance = FindColumn(rows, 'e') - FindColumn(rows, '@');
        Assert.Equal(CountHits(heroId, key, "....@".PadRight(4 + distance, '.') + "e", enemy), CountHits(heroId, key, rows, enemy));

        // IndexOf returns -1 for rows without the letter, so the maximum is the column in the row
        // that has it.
        static int FindColumn(string rows, char letter) => rows.Split(' ').Max(row => row.IndexOf(letter));
    }

    /// <summary>The first strike happens above the enemy, the second one on the way down.</summary>
    [Theory]
    [InlineData(0, Key.Q, "....@ ..====== . .....e")]
    [InlineData(0, Key.Q, "..@ ### ###e")]
    [InlineData(0, Key.Q, ".@ .== ...e ...=== ~~~~~~~~")]
    [InlineData(0, Key.Q, "....@ ..==== . ......e .....=== .....~~~~~~~")]
    [InlineData(0, Key.Q, "....@....o ..========= . .....e")]
    [InlineData(3, Key.E, "....@ ..====== . .....e")]
    [InlineData(5, Key.W, "....@ ..==== .....e")]
    public void SecondStrikeHitsEnemyBelowLedge(int heroId, Key key, string rows) => Assert.Equal(1, CountHits(heroId, key, rows));

    /// <summary>
    /// The hero stands on a ledge that ends at column 4, and the crawler is beside it at column 5,
    /// one row lower.
    /// </summary>
    [Fact]
    public void LedgeUnderHeroDoesNotBlockAttack() => Assert.NotEqual(0, CountHits(0, Key.Z, "..@ #####e", "crawler"));

    private static int CountHits(int heroId, Key key, string rows, string kind = "walker")
    {
        using var world = new GameWorld();
        World.Assets.Template("effects/battle")!.Create();
        // The ground follows the last row: a hole below each ~, solid elsewhere. "....@.e~~~~o"
        // gives seven solid cells, four holes, and solid cells up to the map's width.
        var ground = string.Concat(rows.Split(' ')[^1].PadRight(MapWidth, '.').Select(static letter => letter == '~' ? '~' : '#'));
        var map = string.Join('\n', rows.Split(' ').Select(static row => row.PadRight(MapWidth, '.')).Append(ground));
        var hero = HeroBattle.Start(map).Hero;
        hero.LoadHero(new PlayerHero(heroId) { Level = 5, LevelsBySkill = new() { [1] = 1, [4] = 1, [7] = 1 } });
        hero.RecalculateStats();
        hero.EnterBattle();
        world.StepUntil(() => hero.State.IsControlled);
        var layout = new MapLayout(World.Scenes.Find<Tilemap>()!);
        // The entrance is over by now, so it can't move the hero away from his column any more.
        hero.SetPosition(FindPosition('@'));
        hero.SetFacingLeft(false);
        var hits = 0;
        // Only enemy e is observed, and damage without a hitbox doesn't count.
        SpawnEnemy('e').CombatEvents.Subscribe(
            CharacterEventType.OnTakeDamageAll, (_, damage) => hits += damage!.SourceHit.SourceHitbox == null ? 0 : 1);
        if (rows.Contains('o')) SpawnEnemy('o');
        world.Step(20);
        // The frames after the release give late strikes and projectiles time to hit before the
        // count is returned.
        world.Press(key, frames: key == Key.Z ? 100 : 2, framesAfterRelease: 200);
        return hits;

        EnemyController SpawnEnemy(char letter)
        {
            var enemy = World.Assets.Template("enemy/" + kind)!.Create(FindPosition(letter), Quaternion.Identity).Get<EnemyController>()!;
            enemy.OnSpawn();
            enemy.SetAppearing(false);
            // The enemy must survive all hits and keep its place, or later strikes would be
            // missing from the count.
            enemy.Stats.ReplaceMaxHealth(1e6f);
            enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immovable);
            return enemy;
        }

        // Single throws if the map lacks the letter or has it twice.
        Vector3 FindPosition(char letter) => new(layout.Find(letter).Single() + new Vector2(0, UnitMovement.SkinWidth), 0);
    }
}
