namespace Eightfold;

/// <summary>Items of the bag that are used up: sold, fed to gear, or made into something else.</summary>
public sealed record ConsumedItems(IReadOnlyList<EquipmentPiece> Pieces, IReadOnlyList<Resource> Resources)
{
    public int Count => Pieces.Count + (int)Resources.Sum(resource => resource.Value);

    /// <summary>Returns null if any of the items isn't in the bag. Equipped and locked gear can't be used up.</summary>
    /// <param name="gearUIds">Unique ids of the gear.</param>
    public static ConsumedItems? FindInBag(IAccount account, IReadOnlyCollection<int> gearUIds, params IEnumerable<Resource> resources)
    {
        var foundGear = account.Bag.Equipments.FindAll(piece => gearUIds.Contains(piece.UId) && !piece.IsLocked);
        List<Resource> resourceList = [.. resources];
        return foundGear.Count == gearUIds.Count
            && resourceList.TrueForAll(resource => resource.Value > 0 && account.Bag.GetCount(resource.Type, resource.Id) >= resource.Value)
            ? new ConsumedItems(foundGear, resourceList) : null;
    }

    /// <summary>Converts item counts by id to resources of one type.</summary>
    public static IEnumerable<Resource> ToResources(ResourceType type, IReadOnlyDictionary<int, int> counts) =>
        counts.Select(count => new Resource(type, count.Key, count.Value));

    /// <summary>Removes the items from the bag. The player keeps runes from the sockets of the gear.</summary>
    public void Consume(IAccount account)
    {
        var bag = account.Bag;
        bag.Equipments.RemoveAll(Pieces.Contains);
        foreach (var rune in Pieces.SelectMany(piece => piece.Sockets).Where(Runes.IsRune)) bag.Change(ResourceType.Rune, rune, 1);
        foreach (var resource in Resources) bag.Change(resource.Type, resource.Id, -resource.Value);
    }
}
