using System.Numerics;

namespace Eightfold;

/// <summary>
/// Gold coin that falls from the ceiling. Coins are part of the dungeon's rewards; catching many also resets skill
/// cooldowns, see <see cref="ManagerDailyDungeonMode.CatchCoin"/>.
/// </summary>
public sealed class GoldCoin : SceneComponent
{
    private const float SpawnHeight = 12, LifetimeSeconds = 7;

    protected override void OnCreated() =>
        Object.Get<FallingItem>()!.PickedUp = static hero => (ManagerModeBase.Instance as ManagerDailyDungeonMode)?.CatchCoin(hero);

    protected override void OnActivated()
    {
        Transform.Position += new Vector3(0, SpawnHeight, 0);
        Object.Get<FallingItem>()!.StartFall(LifetimeSeconds);
    }
}
