namespace Eightfold;

/// <summary>What of a bag is to be used up: sold, fed to gear or made into something else.</summary>
public sealed record Offering(IReadOnlyList<PlayerEquipment> Pieces, IReadOnlyList<Resource> Things)
{
    public int Count => Pieces.Count + (int)Things.Sum(thing => thing.Value);

    /// <summary>Null when one of it isn't in the bag. What is worn isn't, and what is locked is kept.</summary>
    /// <param name="pieces">Their own numbers.</param>
    public static Offering? Of(IAccount account, IReadOnlyCollection<int> pieces, params IEnumerable<Resource> things)
    {
        var found = account.Bag.Equipments.FindAll(piece => pieces.Contains(piece.UId) && !piece.IsLock);
        List<Resource> counted = [.. things];
        return found.Count == pieces.Count && counted.TrueForAll(thing => thing.Value > 0 && account.Bag.GetCount(thing.Type, thing.Id) >= thing.Value)
            ? new Offering(found, counted) : null;
    }

    public static IEnumerable<Resource> Counted(TypeResources type, IReadOnlyDictionary<int, int> counts) =>
        counts.Select(count => new Resource(type, count.Key, count.Value));

    /// <summary>Runes that were set into a piece stay with the player.</summary>
    public void UseUp(IAccount account)
    {
        var bag = account.Bag;
        bag.Equipments.RemoveAll(Pieces.Contains);
        foreach (var rune in Pieces.SelectMany(piece => piece.ListSocket).Where(Runes.IsRune)) bag.Change(TypeResources.Rune, rune, 1);
        foreach (var thing in Things) bag.Change(thing.Type, thing.Id, -thing.Value);
    }
}
