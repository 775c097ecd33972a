namespace Eightfold;

/// <summary>What makes a hero strongest of all that lies in the bag.</summary>
public static class BestGear
{
    /// <summary>In each place only the best by their main stats are tried: what else they do makes less of a difference.</summary>
    private const int Tried = 8;

    /// <summary>For each place where something better can be worn; the rest of him stays as it is.</summary>
    public static List<(EquipmentType Slot, int Piece)> For(PlayerHero hero, PlayerInventory bag)
    {
        var (found, isBetter) = (hero, true);
        var places = bag.Equipments
            .Concat(hero.Equipment.Values)
            .Where(piece => piece.ItemInfo is { } item && item.CanBeWornBy(hero.HeroId, item.Slot))
            .ToLookup(piece => piece.ItemInfo!.Slot);
        // What is worn in one place can make something else the best in another.
        while (isBetter)
        {
            isBetter = false;
            foreach (var same in places)
            {
                var (best, most) = ((PlayerEquipment?)null, UnitStatsDisplay.GetCombatPower(found));
                foreach (var piece in same.OrderByDescending(MainOf).Take(Tried))
                    if (UnitStatsDisplay.GetCombatPower(found.WithEquipment(same.Key, piece)) is var power && power > most)
                        (best, most) = (piece, power);
                if (best is null) continue;
                found = found.WithEquipment(same.Key, best);
                isBetter = true;
            }
        }
        return [.. found.Equipment.Where(worn => !hero.IsEquipping(worn.Value.UId)).Select(worn => ((EquipmentType)worn.Key, worn.Value.UId))];
    }

    /// <summary>What any of his heroes would wear: it isn't sold or burnt unless the player chooses it himself.</summary>
    public static HashSet<int> Wanted(IAccount account) =>
        [.. account.Heroes.Heroes.SelectMany(hero => For(hero, account.Bag)).Select(best => best.Piece)];

    private static float MainOf(PlayerEquipment piece) =>
        Loaders.MainOpts.Get()!.Find((int)piece.ItemInfo!.Slot, piece.Rarity) is { } main ? main.GetValue(piece.MainValue, piece.Level) : 0;
}
