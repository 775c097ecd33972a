/*
 * Checks that damage numbers stay readable when many appear at once. Each test creates the battle
 * effects before it uses BattleFx.Instance, shows a burst of numbers without stepping in between,
 * and then collects them from the scene. Where the layout matters, 15 steps pass first so that the
 * numbers can move to their places.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class DamageNumberTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Neighbouring numbers must not read as one, or cover the enemy's health bar.</summary>
    [Fact]
    public void NumbersAtSamePositionDoNotOverlap()
    {
        World.Assets.Template("effects/battle")!.Create();
        var healthBar = World.Assets.Template("enemy/walker")!.Create(new Vector3(0, -1, 0), Quaternion.Identity).Get<EnemyController>()!.HealthBar!;
        // The fifth number is critical, so the layout is also tested with a mix of kinds.
        for (var i = 0; i < 8; i++) BattleFx.Instance.ShowNumber(1234, Vector2.Zero, isLeft: false,
            i == 4 ? DamageNumberKind.Critical : DamageNumberKind.Physical);
        healthBar.Show(0.5f, 1);
        _world.Step(15);
        List<DamageNumber> numbers = [];
        World.Scenes.FindAll(numbers);
        var areas = numbers.Select(number => (Position: number.Transform.Position, Size: number.Object.GetInChildren<WorldText>()!.PreferredSize)).ToList();
        Assert.Equal(8, areas.Count);
        for (var i = 0; i < areas.Count; i++)
        for (var k = 0; k < i; k++)
        {
            // Two boxes are clear of each other if their centres are at least half the sum of
            // their sizes apart on one axis. Widths of 2 and 1 need 1.5. Sideways another 0.1 is
            // required, because digits that touch would read as one number.
            var (distance, minDistance) = (Vector3.Abs(areas[i].Position - areas[k].Position), (areas[i].Size + areas[k].Size) / 2);
            Assert.True(distance.X > minDistance.X + 0.1f || distance.Y > minDistance.Y, $"{areas[i]} hides {areas[k]}");
        }
        Assert.All(areas, number => Assert.True(
            MathF.Abs(number.Position.X - healthBar.Transform.Position.X) > number.Size.X / 2 + 0.5f
            || MathF.Abs(number.Position.Y - healthBar.Transform.Position.Y) > number.Size.Y / 2,
                $"{number} hides the health at {healthBar.Transform.Position}"));
    }

    /// <summary>Sixty hits give a readable count of numbers with the same total.</summary>
    [Fact]
    public void ManyNumbersAreMerged()
    {
        World.Assets.Template("effects/battle")!.Create();
        for (var i = 0; i < 60; i++) BattleFx.Instance.ShowNumber(10, new Vector2(i % 8, 0), isLeft: false, DamageNumberKind.Physical);
        List<WorldText> numbers = [];
        World.Scenes.FindAll(numbers);
        // The hits fall on 8 positions, hence at least 8 numbers.
        Assert.InRange(numbers.Count, 8, 20);
        // 60 hits of 10 make 600, so merging must add the values up and not drop any.
        Assert.Equal(600, numbers.Sum(number => int.Parse(number.Content)));
    }

    /// <summary>Hits at the edge of the view, or above it, also have readable numbers.</summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(0, 7)]
    [InlineData(-0.98f, 0)]
    [InlineData(0.98f, 2)]
    public void NumbersStayInsideView(float side, float height)
    {
        var camera = new SceneObject("camera").Add<Camera>();
        World.Assets.Template("effects/battle")!.Create();
        _world.Step();
        // side is a fraction of half the view's width: in a view 10 wide, -0.98 lies 4.9 left of
        // the centre. height is a distance in world units above the centre.
        for (var i = 0; i < 6; i++)
            BattleFx.Instance.ShowNumber(1234, camera.View.Center + new Vector2(side * camera.View.Width / 2, height), isLeft: false,
                DamageNumberKind.Physical);
        _world.Step(15);
        List<DamageNumber> numbers = [];
        World.Scenes.FindAll(numbers);
        // Six hits at one point are few enough to stay separate, so none may be merged or left out
        // at the edge.
        Assert.Equal(6, numbers.Count);
        // The centre has to be inside with a margin, or too little of the text would be visible.
        var visibleArea = camera.View.Grow(-0.15f);
        Assert.All(numbers, number => Assert.True(visibleArea.Contains(new Vector2(number.Transform.Position.X, number.Transform.Position.Y)),
            $"{number.Transform.Position} lies outside of {visibleArea}"));
    }
}
