using System.Numerics;

namespace Eightfold;

/// <summary>
/// Distributes the guaranteed rewards of a battle over its enemies, which drop them when they die. The last enemies
/// drop what can't be divided.
/// </summary>
public sealed class Finds
{
    /// <summary>An elite drops as much as this number of normal enemies, in as many pieces.</summary>
    private const int SharesOfElite = 3;

    /// <summary>Maximum number of pieces of each reward that a boss drops. A boss drops all that is left.</summary>
    private const int PiecesOfBoss = 8;

    /// <summary>
    /// Maximum distance from a boss's centre at which drops appear. They are spread out because time nearly stands
    /// still at a boss's death.
    /// </summary>
    private const float SizeOfBoss = 1.4f;

    private readonly List<Resource> _left;
    private readonly Dictionary<(TypeResources Type, int Id), DamageNumber> _taken = [];
    private int _enemies;

    /// <param name="battle">Battle whose enemies drop the rewards.</param>
    /// <param name="enemies">Number of enemies in the battle.</param>
    public Finds(ManagerModeBase battle, IEnumerable<Resource> spoils, int enemies)
    {
        _left = [.. spoils.Where(IsThing).Select(static spoil => spoil.Clone())];
        _enemies = enemies;
        if (_left.Count == 0) return;
        SmartPool.Instance.Preload(World.Assets.Template("effects/common/find")!, enemies / 2);
        BattleSignals.KillEnemy.Listen(battle, Drop);
        // The remaining enemies also drop what this one would have dropped.
        BattleSignals.LeaveEnemy.Listen(battle, _ => _enemies--);
    }

    /// <summary>Shows the amount of a collected drop over the hero. Amounts that are collected in quick succession are added up.</summary>
    public void Take(Resource find, PlayerController hero)
    {
        var kind = (find.Type, find.Id);
        if (_taken.GetValueOrDefault(kind).OrNull()?.Add(find.Value, this) != true)
            _taken[kind] = BattleFx.Instance.ShowSum("effects/common/number_find", find.Value, hero.Head, this, ColorOf(find));
    }

    public static Color ColorOf(Resource find) =>
        find.Type == TypeResources.Money && find.Id == (int)MoneyType.Gold
            ? Ink.Gold
            : ItemHelper.GetRarityColor(ItemHelper.GetRarityByResource(find.Type, find.Id));

    /// <summary>Whether a reward can be dropped. Experience and new heroes can't.</summary>
    public static bool IsThing(Resource spoil) =>
        spoil.Type is not (TypeResources.HeroExp or TypeResources.Hero) && !(spoil.Type == TypeResources.Money && spoil.Id == (int)MoneyType.AccountExp);

    private void Drop(EnemyController enemy)
    {
        if (enemy.DontCountDie || _enemies <= 0) return;
        var (shares, most) = enemy.IsBoss ? (_enemies, PiecesOfBoss) : enemy.IsSpecial ? (SharesOfElite, SharesOfElite) : (1, 1);
        foreach (var spoil in _left)
        {
            var value = spoil.Value * Math.Min(shares, _enemies) / _enemies;
            spoil.Value -= value;
            var pieces = Math.Min(value, most);
            for (var i = 0; i < pieces; i++)
                SmartPool.Instance.Spawn<NewInventoryItemInGame>(World.Assets.Template("effects/common/find")!, PlaceIn(enemy), Quaternion.Identity)
                    .ThrowNewInventoryItem(new Resource(spoil.Type, spoil.Id, value * (i + 1) / pieces - value * i / pieces), this);
        }
        _enemies--;
    }

    private static Vector3 PlaceIn(EnemyController enemy) =>
        new(enemy.Middle + (enemy.IsBoss ? new Vector2(RandNumber.Random(-SizeOfBoss, SizeOfBoss), RandNumber.Random(-SizeOfBoss, SizeOfBoss)) : Vector2.Zero),
            0);
}
