namespace Eightfold;

/// <summary>Finds the equipment that gives a hero the highest combat power.</summary>
public static class BestGear
{
    /// <summary>Number of pieces to try for each slot: those with the highest main stat. Other bonuses make less of a difference.</summary>
    private const int MaxCandidatesPerSlot = 8;

    /// <summary>Returns the slots that can be improved, each with the unique id of the better piece.</summary>
    public static List<(EquipmentType Slot, int PieceUId)> FindUpgrades(PlayerHero hero, PlayerInventory bag)
    {
        var (improvedHero, hasImproved) = (hero, true);
        var candidatesBySlot = bag.Equipments
            .Concat(hero.Equipment.Values)
            .Where(piece => piece.ItemInfo is { } item && item.CanBeWornBy(hero.HeroId, item.Slot))
            .ToLookup(piece => piece.ItemInfo!.Slot);
        // Repeats until nothing improves: a change in one slot can make another piece the best in a different slot.
        while (hasImproved)
        {
            hasImproved = false;
            foreach (var candidates in candidatesBySlot)
            {
                var (best, maxPower) = ((EquipmentPiece?)null, HeroStatCalculator.GetCombatPower(improvedHero));
                foreach (var piece in candidates.OrderByDescending(MainStatOf).Take(MaxCandidatesPerSlot))
                    if (HeroStatCalculator.GetCombatPower(improvedHero.WithEquipment(candidates.Key, piece)) is var power && power > maxPower)
                        (best, maxPower) = (piece, power);
                if (best is null) continue;
                improvedHero = improvedHero.WithEquipment(candidates.Key, best);
                hasImproved = true;
            }
        }
        return [.. improvedHero.Equipment.Where(worn => !hero.IsWearing(worn.Value.UId)).Select(worn => ((EquipmentType)worn.Key, worn.Value.UId))];
    }

    /// <summary>
    /// Returns the unique ids of pieces that belong to the best equipment of any owned hero. Automatic selections for
    /// selling or enhancing leave them out.
    /// </summary>
    public static HashSet<int> FindPiecesForAllHeroes(IAccount account) =>
        [.. account.Heroes.Heroes.SelectMany(hero => FindUpgrades(hero, account.Bag)).Select(best => best.PieceUId)];

    private static float MainStatOf(EquipmentPiece piece) =>
        AssetPaths.MainStatRanges.Get()!.Find((int)piece.ItemInfo!.Slot, piece.Rarity) is { } mainStatRange
            ? mainStatRange.GetValue(piece.MainStatValue, piece.Level)
            : 0;
}
