using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Attacks of heroes beside walls, ledges and slopes.</summary>
public sealed class AttackTerrainTests
{
    private const int MapWidth = 24;

    /// <param name="rows">Rows of the map above the ground. The hero @ faces right, towards the enemy e.</param>
    [Theory]
    [InlineData(7, Key.Z, "# # # #@.e")]
    [InlineData(7, Key.W, "# # # #@e")]
    public void AttackHitsAsOftenAsOnFlatGround(int heroId, Key key, string rows)
    {
        var distance = FindColumn(rows, 'e') - FindColumn(rows, '@');
        Assert.Equal(CountHits(heroId, key, "....@".PadRight(4 + distance, '.') + "e"), CountHits(heroId, key, rows));

        static int FindColumn(string rows, char letter) => rows.Split(' ').Max(row => row.IndexOf(letter));
    }

    private static int CountHits(int heroId, Key key, string rows)
    {
        using var world = new GameWorld();
        World.Assets.Template("effects/battle")!.Create();
        var map = string.Join('\n', rows.Split(' ').Select(static row => row.PadRight(MapWidth, '.')).Append(new string('#', MapWidth)));
        var hero = HeroBattle.Start(map).Hero;
        hero.LoadHero(new PlayerHero(heroId) { Level = 5, LevelsBySkill = new() { [1] = 1, [4] = 1, [7] = 1 } });
        hero.RecalculateStats();
        hero.EnterBattle();
        world.StepUntil(() => hero.State.IsControlled);
        var layout = new MapLayout(World.Scenes.Find<Tilemap>()!);
        hero.SetPosition(FindPosition('@'));
        hero.SetFacingLeft(false);
        var hits = 0;
        SpawnEnemy('e').CombatEvents.Subscribe(
            CharacterEventType.OnTakeDamageAll, (_, damage) => hits += damage!.SourceHit.SourceHitbox == null ? 0 : 1);
        world.Step(20);
        world.Press(key, frames: key == Key.Z ? 100 : 2, framesAfterRelease: 200);
        return hits;

        EnemyController SpawnEnemy(char letter)
        {
            var enemy = World.Assets.Template("enemy/walker")!.Create(FindPosition(letter), Quaternion.Identity).Get<EnemyController>()!;
            enemy.OnSpawn();
            enemy.SetAppearing(false);
            enemy.Stats.ReplaceMaxHealth(1e6f);
            enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immovable);
            return enemy;
        }

        Vector3 FindPosition(char letter) => new(layout.Find(letter).Single() + new Vector2(0, UnitMovement.SkinWidth), 0);
    }
}
