using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class TilemapColliderTests
{
    private static readonly Vector2[] Rise = [new(0, 0), new(1, 0), new(1, 0.5f)];
    private static readonly Vector2[] RiseOn = [new(0, 0), new(1, 0), new(1, 1), new(0, 0.5f)];

    [Fact]
    public void WhatIsSolidIsWhatTheCellsSay()
    {
        using var world = new TestWorld();
        var random = new Random(3);
        var cells = new Dictionary<(int X, int Y), Vector2[]?>();
        for (var i = 0; i < 400; i++)
            cells[(random.Next(-12, 12), random.Next(-12, 12))] = random.Next(4) switch { 0 => Rise, 1 => RiseOn, _ => null };
        var tiles = cells.Select(cell => new TileCell(cell.Key.X, cell.Key.Y, cell.Value)).ToList();
        var map = new SceneObject("map");
        map.Transform.Position = new Vector3(5000, 0, 0);
        map.Add<TilemapCollider>(collider => collider.SetCells(new Vector2(0.8f, 0.4f), tiles));

        var found = new Collider[1];
        for (var i = 0; i < 5000; i++)
        {
            var point = new Vector2(random.NextSingle() * 26 - 13, random.NextSingle() * 26 - 13);
            var cell = ((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y));
            var inCell = point - new Vector2(cell.Item1, cell.Item2);
            if (MathF.Min(MathF.Min(inCell.X, inCell.Y), MathF.Min(1 - inCell.X, 1 - inCell.Y)) < 0.01f) continue;
            var top = !cells.TryGetValue(cell, out var outline) ? 0 : outline is null ? 1 : inCell.X / 2 + (outline == Rise ? 0 : 0.5f);
            if (MathF.Abs(inCell.Y - top) < 0.01f) continue;
            var count = World.Collisions.OverlapPoint(new Vector2(5000, 0) + point * new Vector2(0.8f, 0.4f), found);
            Assert.True(inCell.Y < top == count > 0, $"{point} is {(count > 0 ? "solid" : "free")}");
        }

        var area = new TileGround(tiles).Outlines().Sum(line => ColliderShape.TwiceArea(line) / 2);
        Assert.Equal(cells.Values.Sum(outline => outline is null ? 1 : outline == Rise ? 0.25f : 0.75f), area, 1e-2f);
    }

    [Fact]
    public void NothingCatchesOnTheSeams()
    {
        using var world = new TestWorld();
        var map = new SceneObject("map") { Layer = World.Collisions.Layers["Ground"] };
        map.Add<TilemapCollider>(collider => collider.SetCells(Vector2.One, Enumerable.Range(0, 60).Select(x => new TileCell(x, x % 3 == 0 ? 0 : -1)).Concat(Enumerable.Range(0, 60).Select(x => new TileCell(x, 0)))));
        var sledge = new SceneObject("sledge");
        sledge.Transform.Position = new Vector3(2, 1.27f, 0);
        sledge.Add<BoxCollider>(box => box.Size = new Vector2(0.7f, 0.5f));
        var body = sledge.Add<LooseBody>(body => (body.Velocity, body.Friction) = (new Vector2(12, 0), 0));
        for (var i = 0; i < 200; i++)
        {
            world.Step();
            Assert.Equal(12, body.Velocity.X, 0.01f);
            Assert.InRange(sledge.Transform.Position.Y, 1.24f, 1.28f);
        }
    }
}
