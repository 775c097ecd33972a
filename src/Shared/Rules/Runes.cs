namespace Eightfold;

/// <summary>Runes are set into the sockets of gear, taken out again, and made into better ones.</summary>
public static class Runes
{
    public const int Empty = -1, NeededForNext = 3;

    /// <summary>From a rune to the same of the next rarity.</summary>
    public const int NextRarity = 1000;

    public static bool IsRune(int socket) => socket > 0;

    /// <summary>Into the first free socket.</summary>
    public static Deal Set(IAccount account, int uid, int rune, RuleBook rules)
    {
        if (account.FindPiece(uid) is not { } piece
            || rules.Find(TypeResources.Rune, rune) is null
            || Offering.Of(account, [], new Resource(TypeResources.Rune, rune, 1)) is not { } taken)
            return LogicCode.ITEM_NOT_FOUND;
        var free = piece.ListSocket.FindIndex(socket => !IsRune(socket));
        if (free < 0) return LogicCode.ITEM_NOT_ENOUGH_SOCKET;
        return new Deal([], () =>
        {
            taken.UseUp(account);
            piece.ListSocket[free] = rune;
        });
    }

    /// <param name="sockets">Their places in the piece.</param>
    public static Deal TakeOut(IAccount account, int uid, IReadOnlyCollection<int> sockets, RuleBook rules)
    {
        if (account.FindPiece(uid) is not { } piece) return LogicCode.ITEM_NOT_FOUND;
        var runes = sockets.Distinct().Select(socket => piece.ListSocket.ElementAtOrDefault(socket)).ToList();
        if (runes.Count == 0 || runes.Count < sockets.Count || !runes.TrueForAll(IsRune)) return LogicCode.INVALID_INPUT_DATA;
        var prices = rules.Get(Loaders.RunePrices);
        return new Deal(Money.Sum(runes.Select(rune => prices.GetRemoveCost(rules.Find(TypeResources.Rune, rune)?.Rarity ?? RarityType.None))), () =>
        {
            foreach (var rune in runes) account.Bag.Change(TypeResources.Rune, rune, 1);
            foreach (var socket in sockets) piece.ListSocket[socket] = Empty;
        });
    }

    /// <summary>Three of one kind are one of the next rarity.</summary>
    public static Deal Combine(IAccount account, int rune, RuleBook rules)
    {
        if (rules.Find(TypeResources.Rune, rune) is not { } kind || rules.Find(TypeResources.Rune, rune + NextRarity) is not { } next)
            return LogicCode.INVALID_INPUT_DATA;
        if (Offering.Of(account, [], new Resource(TypeResources.Rune, rune, NeededForNext)) is not { } used) return LogicCode.NOT_ENOUGH_RESOURCES;
        return new Deal([rules.Get(Loaders.RunePrices).GetCombineCost(kind.Rarity)], () =>
        {
            used.UseUp(account);
            account.Bag.Change(TypeResources.Rune, next.Id, 1);
        });
    }
}
