using System.Numerics;

namespace Eightfold.Tests;

public sealed class DamageNumberTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void NumbersOfOnePlaceDontHideEachOther()
    {
        World.Assets.Template("effects/battle")!.Create();
        for (var i = 0; i < 8; i++) BattleFx.Instance.ShowNumber(1234, Vector2.Zero, isLeft: false, isCritical: i == 4);
        _world.Step(15);
        List<DamageNumber> numbers = [];
        World.Scenes.FindAll(numbers);
        var seen = numbers.Select(number => (Place: number.Transform.Position, Size: number.Object.GetInChildren<WorldText>()!.PreferredSize)).ToList();
        Assert.Equal(8, seen.Count);
        for (var i = 0; i < seen.Count; i++)
        for (var k = 0; k < i; k++)
        {
            var (apart, needed) = (Vector3.Abs(seen[i].Place - seen[k].Place), (seen[i].Size + seen[k].Size) / 2.1f);
            Assert.True(apart.X > needed.X || apart.Y > needed.Y, $"{seen[i]} hides {seen[k]}");
        }
    }
}
