namespace Eightfold;

/// <summary>Finds the equipment that gives a hero the highest combat power.</summary>
public static class BestGear
{
    /// <summary>Number of pieces to try for each slot, by main stat. Secondary bonuses make less of a difference.</summary>
    private const int Tried = 8;

    /// <summary>Returns the slots that can be improved, each with the unique id of the better piece.</summary>
    public static List<(EquipmentType Slot, int Piece)> For(PlayerHero hero, PlayerInventory bag)
    {
        var (found, isBetter) = (hero, true);
        var places = bag.Equipments
            .Concat(hero.Equipment.Values)
            .Where(piece => piece.ItemInfo is { } item && item.CanBeWornBy(hero.HeroId, item.Slot))
            .ToLookup(piece => piece.ItemInfo!.Slot);
        // Repeats until nothing improves: a change in one slot can make another piece the best in a different slot.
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

    /// <summary>
    /// Returns the unique ids of pieces that belong to the best equipment of any owned hero. Automatic selections for
    /// selling or enhancing leave them out.
    /// </summary>
    public static HashSet<int> Wanted(IAccount account) =>
        [.. account.Heroes.Heroes.SelectMany(hero => For(hero, account.Bag)).Select(best => best.Piece)];

    private static float MainOf(PlayerEquipment piece) =>
        Loaders.MainOpts.Get()!.Find((int)piece.ItemInfo!.Slot, piece.Rarity) is { } main ? main.GetValue(piece.MainValue, piece.Level) : 0;
}
