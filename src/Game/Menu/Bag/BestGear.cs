namespace Eightfold;

/// <summary>What makes a hero strongest of all that lies in the bag.</summary>
public static class BestGear
{
    /// <summary>In each place only the best by their main stats are tried: what else they do makes less of a difference.</summary>
    private const int Tried = 8;

    /// <summary>For each place where something better can be worn; the rest of him stays as it is.</summary>
    public static List<(EquipmentType Slot, int Piece)> For(PlayerHero hero, PlayerInventory bag)
    {
        var found = new List<(EquipmentType, int)>();
        foreach (var same in bag.Equipments.Where(piece => piece.ItemInfo is not null).ToLookup(piece => piece.ItemInfo!.ItemType))
        {
            var (best, most) = ((PlayerEquipment?)null, UnitStatsDisplay.GetCombatPower(hero));
            foreach (var piece in same.Where(piece => piece.ItemInfo!.Fits(hero.HeroId, same.Key)).OrderByDescending(MainOf).Take(Tried))
                if (UnitStatsDisplay.GetCombatPower(hero.With(same.Key, piece)) is var power && power > most)
                    (best, most) = (piece, power);
            if (best is null) continue;
            found.Add((same.Key, best.UId));
            hero = hero.With(same.Key, best);
        }
        return found;
    }

    private static float MainOf(PlayerEquipment piece) =>
        Loaders.MainOpts.Get()!.Find((int)piece.ItemInfo!.ItemType, piece.Rarity) is { } main ? main.GetValue(piece.MainValue, piece.Level) : 0;
}
