using System.Numerics;

namespace Eightfold.Tests;

/// <summary>The abandoned cannon, which fires once when a hero hits it.</summary>
public sealed class CannonTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The shot doesn't hurt the hero.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ItFiresForWhoStrikesIt(bool isLeft)
    {
        World.Assets.Template("effects/battle")!.Create();
        var hero = HeroBattle.Begin(new string('#', 60), column: 30).Hero;
        _world.StepUntil(() => hero.State.IsControlled);
        hero.SetPlayerFlip(isLeft);
        var (place, ahead) = (hero.Transform.Position, new Vector3(isLeft ? -1 : 1, 0, 0));
        var post = World.Assets.Template("campaign/props/cannon")!.Create(place + ahead, Quaternion.Identity);
        var (before, behind) = (Meet(place + 9 * ahead), Meet(place - 9 * ahead));
        _world.Press(Key.Z, 3);
        _world.StepUntil(() => !post.ActiveSelf);
        _world.Step(400);
        Assert.True(before.Stat.Health.Percent < 1);
        Assert.Equal((1f, 1f), (behind.Stat.Health.Percent, hero.Stat.Health.Percent));
        Assert.Empty(_world.Complaints);
    }

    private static EnemyController Meet(Vector3 place)
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create(place, Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetShowTime(false);
        enemy.Stat.SetNewValueToHealth(1e7f);
        enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Still);
        return enemy;
    }
}
