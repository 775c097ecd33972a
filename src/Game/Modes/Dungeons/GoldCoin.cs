using System.Numerics;

namespace Eightfold;

/// <summary>
/// Gold coin that falls from the ceiling. Coins are part of the dungeon's rewards; catching many also resets skill
/// cooldowns, see <see cref="ManagerDailyDungeonMode.Catch"/>.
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
