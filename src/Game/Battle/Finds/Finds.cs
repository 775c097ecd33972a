using System.Numerics;

namespace Eightfold;

/// <summary>What a victory pays for sure lies in the enemies: each drops its share, and the last ones what can't be shared.</summary>
public sealed class Finds
{
    /// <summary>An elite has as much on him as so many others, and falls into as many pieces.</summary>
    private const int SharesOfElite = 3;

    /// <summary>What a boss falls into; he has all that is left.</summary>
    private const int PiecesOfBoss = 8;

    /// <summary>They come out of all of him, so far to each side: time nearly stands still then.</summary>
    private const float SizeOfBoss = 1.4f;

    private readonly List<Resource> _left;
    private readonly Dictionary<(TypeResources Type, int Id), DamageNumber> _taken = [];
    private int _enemies;

    /// <param name="battle">It is watched as long as it lives.</param>
    /// <param name="enemies">So many are to come.</param>
    public Finds(ManagerModeBase battle, IEnumerable<Resource> spoils, int enemies)
    {
        _left = [.. spoils.Where(IsThing).Select(static spoil => spoil.Clone())];
        _enemies = enemies;
        if (_left.Count == 0) return;
        SmartPool.Instance.Preload(World.Assets.Template("effects/common/find")!, enemies / 2);
        BattleSignals.KillEnemy.Listen(battle, Drop);
        // What it would have dropped, the others do.
        BattleSignals.LeaveEnemy.Listen(battle, _ => _enemies--);
    }

    /// <summary>What one takes in a row adds up.</summary>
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

    /// <summary>Experience and new heroes lie on no ground.</summary>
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
