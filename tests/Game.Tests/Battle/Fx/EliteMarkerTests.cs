/*
 * Checks where the name plates of elite enemies appear and when they are hidden. Each test creates
 * the battle effects, makes an elite, posts the spawn signal itself and steps the world before it
 * looks for an EliteMarker. The plate is the WorldText among the marker's children, so its
 * transform and size are what is measured.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class EliteMarkerTests
{
    [Fact]
    public void NamePlatesDoNotOverlap()
    {
        using var world = new GameWorld();
        World.Assets.Template("effects/battle")!.Create();
        for (var i = 0; i < 3; i++)
        {
            // The enemies stand only 0.2 apart, so their plates would cover each other unless they
            // were stacked.
            var enemy = World.Assets.Template("enemy/walker")!.Create(new Vector3(0.2f * i, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
            // The level and elite flag are set before OnSpawn, and the appearance is ended before
            // the signal is posted.
            enemy.SetStatLevel(1, isElite: true);
            enemy.OnSpawn();
            enemy.SetAppearing(false);
            BattleSignals.EnemySpawned.Post(enemy);
        }
        world.Step(90);
        var markers = new List<EliteMarker>();
        World.Scenes.FindAll(markers);
        var names = markers.Select(marker => marker.Object.GetInChildren<WorldText>()!).OrderBy(name => name.Transform.Position.Y).ToList();
        Assert.Equal(3, names.Count);
        // Sorted by height, three names give two neighbouring pairs. The gap must exceed 90
        // percent of the lower name's height, so their boxes may overlap slightly.
        Assert.All(names.Zip(names.Skip(1)),
            pair => Assert.True(pair.Second.Transform.Position.Y - pair.First.Transform.Position.Y > pair.First.PreferredSize.Y * 0.9f));
    }

    /// <summary>The enemy moves in fixed steps, which are longer than a frame.</summary>
    [Fact]
    public void NamePlateOfFallingEliteStaysStillAtEdgeOfView()
    {
        using var world = new GameWorld();
        World.Assets.Template("effects/battle")!.Create();
        _ = new SceneObject("camera").Add<Camera>();
        var elite = HeroBattle.SpawnEnemy(HeroBattle.Start("##########").Hero, "walker", new Vector3(5, 15, 0), isElite: true);
        BattleSignals.EnemySpawned.Post(elite);
        world.Step(5);
        var plate = World.Scenes.Find<EliteMarker>()!.Object.GetInChildren<WorldText>()!.Transform;
        var height = plate.Position.Y;
        for (var frame = 0; frame < 20; frame++)
        {
            world.Step();
            // The plate must keep its height in each single frame. Comparing only the first and
            // last frame would miss jitter.
            Assert.Equal(height, plate.Position.Y, 0.01f);
        }
        // Proves that the test meant something: the elite has fallen from 15 to below 14, yet is
        // still no lower than its plate.
        Assert.InRange(elite.Position2D.Y, height, 14);
    }

    /// <summary>The marker would show where a vanished enemy will return.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void VanishedEliteHasNoMarker(bool hasVanished)
    {
        using var world = new GameWorld();
        World.Assets.Template("effects/battle")!.Create();
        var witch = EnemyController.Spawn(World.Assets.Template("enemy/witch")!, Vector3.Zero, level: 1, isElite: true);
        witch.SetAppearing(false);
        BattleSignals.EnemySpawned.Post(witch);
        if (hasVanished) witch.Cast(witch.GetSkill(3)!);
        world.Step(40);
        var marker = World.Scenes.Find<EliteMarker>()!.Object;
        // The marker object is found in both cases. Only its text and particles must be gone while
        // the witch has vanished.
        Assert.Equal((!hasVanished, !hasVanished), (marker.GetInChildren<WorldText>() != null, marker.GetInChildren<ParticleEmitter>() != null));
    }
}
