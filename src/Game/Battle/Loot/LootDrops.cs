using System.Numerics;

namespace Eightfold;

/// <summary>
/// Distributes the guaranteed rewards of a battle over its enemies, which drop them when they die. Amounts that can't
/// be divided evenly are dropped by the last enemies.
/// </summary>
public sealed class LootDrops
{
    /// <summary>An elite drops as much as this number of normal enemies, and splits each reward into at most this number of pieces.</summary>
    private const int EliteShares = 3;

    /// <summary>Maximum number of pieces into which a boss splits each reward. A boss drops everything that is left.</summary>
    private const int MaxBossPieces = 8;

    /// <summary>
    /// Maximum horizontal and vertical distance from a boss's centre at which drops appear. They are spread out because
    /// time nearly stands still at a boss's death.
    /// </summary>
    private const float MaxBossDropOffset = 1.4f;

    private readonly List<Resource> _remainingRewards;
    private readonly Dictionary<(ResourceType Type, int Id), DamageNumber> _amountLabels = [];
    private int _remainingEnemies;

    /// <param name="battle">Battle whose enemies drop the rewards.</param>
    /// <param name="enemyCount">Number of enemies in the battle.</param>
    public LootDrops(ManagerModeBase battle, IEnumerable<Resource> rewards, int enemyCount)
    {
        _remainingRewards = [.. rewards.Where(CanDrop).Select(static reward => reward.Clone())];
        _remainingEnemies = enemyCount;
        if (_remainingRewards.Count == 0) return;
        SmartPool.Instance.Preload(World.Assets.Template("effects/common/find")!, enemyCount / 2);
        BattleSignals.EnemyKilled.Listen(battle, DropRewards);
        // An enemy that leaves drops nothing. The remaining enemies share its rewards.
        BattleSignals.EnemyLeft.Listen(battle, _ => _remainingEnemies--);
    }

    /// <summary>Shows the amount of a collected drop over the hero. Amounts that are collected in quick succession are added up.</summary>
    public void ShowCollected(Resource drop, PlayerController hero)
    {
        var kind = (drop.Type, drop.Id);
        if (_amountLabels.GetValueOrDefault(kind).OrNull()?.Add(drop.Value, this) != true)
            _amountLabels[kind] = BattleFx.Instance.ShowSum("effects/common/number_find", drop.Value, hero.HeadPosition, this, ColorOf(drop));
    }

    public static Color ColorOf(Resource drop) =>
        drop.Type == ResourceType.Money && drop.Id == (int)MoneyType.Gold
            ? TextColors.Gold
            : ItemHelper.GetRarityColor(ItemHelper.GetRarity(drop.Type, drop.Id));

    /// <summary>Whether a reward can be dropped. Experience and new heroes can't.</summary>
    public static bool CanDrop(Resource reward) =>
        reward.Type is not (ResourceType.HeroExp or ResourceType.Hero) && !(reward.Type == ResourceType.Money && reward.Id == (int)MoneyType.AccountExp);

    private void DropRewards(EnemyController enemy)
    {
        if (enemy.IsOptional || _remainingEnemies <= 0) return;
        var (shareCount, maxPieces) = enemy.IsBoss ? (_remainingEnemies, MaxBossPieces) : enemy.IsElite ? (EliteShares, EliteShares) : (1, 1);
        foreach (var reward in _remainingRewards)
        {
            var value = reward.Value * Math.Min(shareCount, _remainingEnemies) / _remainingEnemies;
            reward.Value -= value;
            var pieces = Math.Min(value, maxPieces);
            for (var i = 0; i < pieces; i++)
                SmartPool.Instance.Spawn<LootItem>(World.Assets.Template("effects/common/find")!, GetDropPosition(enemy), Quaternion.Identity)
                    .Throw(new Resource(reward.Type, reward.Id, value * (i + 1) / pieces - value * i / pieces), this);
        }
        _remainingEnemies--;
    }

    private static Vector3 GetDropPosition(EnemyController enemy) =>
        new(enemy.Middle
            + (enemy.IsBoss ? new Vector2(RandNumber.Random(-MaxBossDropOffset, MaxBossDropOffset), RandNumber.Random(-MaxBossDropOffset, MaxBossDropOffset))
                : Vector2.Zero),
            0);
}
