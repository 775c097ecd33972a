namespace Eightfold;

/// <summary>What the player puts into packs himself, before he buys them.</summary>
/// <param name="Request">Tells the server.</param>
/// <param name="Chosen">The numbers of what he chose, from 1 on, by the pack.</param>
public sealed record PackFilling(OpCode Request, Func<Buyer, Dictionary<int, List<int>>> Chosen)
{
    /// <summary>Each purchase asks anew.</summary>
    public bool IsForOnce { get; init; }

    /// <summary>Nothing until he has chosen.</summary>
    public List<Resource> Of(PurchasePack pack, Buyer buyer) => [.. Numbers(pack, buyer).Select(number => pack.Selection[number - 1])];

    /// <summary>What goes with that.</summary>
    public List<Resource> BonusOf(PurchasePack pack, Buyer buyer) => [.. Numbers(pack, buyer).SelectMany(number => pack.ChoiceBonus[number])];

    /// <summary>He hasn't chosen, or he has got elsewhere what he chose.</summary>
    public bool IsMissing(PurchasePack pack, Buyer buyer) => Of(pack, buyer).Count(thing => !buyer.Has(thing)) < pack.FreePlaces;

    /// <summary>As many as there are places, each once, and nothing that he has already.</summary>
    public static bool IsPossible(PurchasePack pack, IReadOnlyList<int> numbers, Buyer buyer) =>
        pack.FreePlaces > 0 && numbers.Count == pack.FreePlaces && numbers.Distinct().Count() == numbers.Count
        && numbers.All(number => number > 0 && number <= pack.Selection.Count && !buyer.Has(pack.Selection[number - 1]));

    /// <summary>He has so much of what he could put into it that he can't fill it any more.</summary>
    public static bool IsOwned(PurchasePack pack, Buyer buyer) => pack.Selection.Count(thing => !buyer.Has(thing)) < pack.FreePlaces;

    /// <summary>Whoever has paid gets something, also when nobody knows any more what he chose.</summary>
    public void Complete(PurchasePack pack, Buyer buyer)
    {
        if (IsMissing(pack, buyer))
            Chosen(buyer)[pack.Id] =
                [.. Enumerable.Range(1, pack.Selection.Count).OrderBy(number => buyer.Has(pack.Selection[number - 1])).Take(pack.FreePlaces)];
    }

    private IEnumerable<int> Numbers(PurchasePack pack, Buyer buyer) =>
        Chosen(buyer).GetValueOrDefault(pack.Id, []).Where(number => number <= pack.Selection.Count);
}
