using System.Numerics;

namespace Eightfold.Tests;

public sealed class FrameEffectTests : HeroTestBase
{
    /// <summary>The light belongs to the Bishop's entrance, which a sleeping Bishop only plays when he wakes. It goes out when he is killed.</summary>
    [Fact]
    public void BishopsLightFollowsHisEntrance()
    {
        var bishop = EnemyController.Spawn(EnemyIdEnum.Bishop.Template(), _hero.Transform.Position + new Vector3(4, 0, 0), level: 1, isElite: false);
        bishop.FallAsleep();
        _world.Step(10);
        Assert.Null(FindLight());
        bishop.Wake();
        _world.Step(10);
        Assert.NotNull(FindLight());
        bishop.OnDead(default);
        _world.Step(2);
        Assert.Null(FindLight());

        SkeletonEffect? FindLight() => bishop.Object.GetInChildren<SkeletonEffect>();
    }
}
