using System.Numerics;

namespace Eightfold;

/// <summary>
/// A coin out of the ceiling. It is a part of what the dungeon pays, and catching many makes greedy: see <see cref="ManagerDailyDungeonMode.Catch"/>.
/// </summary>
public sealed class GoldCoin : SceneComponent
{
    private const float Height = 12, Seconds = 7;

    protected override void OnCreated() =>
        Object.Get<ItemDropInGame>()!.OnTriggerPlayer = static hero => (ManagerModeBase.Instance as ManagerDailyDungeonMode)?.Catch(hero);

    protected override void OnActivated()
    {
        Transform.Position += new Vector3(0, Height, 0);
        Object.Get<ItemDropInGame>()!.SetTimeDeActive(Seconds);
    }
}
